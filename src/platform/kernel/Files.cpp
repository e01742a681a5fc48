#include "platform/kernel/Files.h"

#include "platform/kernel/Turn.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <utility>

namespace {

// An open file; closing it can still report that bytes were lost.
class File {
public:
    explicit File(int number) : descriptor(number) {}
    ~File() { Close(); }
    File(const File &) = delete;
    File &operator=(const File &) = delete;

    bool IsOpen() const { return descriptor >= 0; }
    int Descriptor() const { return descriptor; }
    bool Close() { return !IsOpen() || close(std::exchange(descriptor, -1)) == 0; }

private:
    int descriptor;
};

bool WriteAll(File &file, std::span<const unsigned char> bytes)
{
    while (!bytes.empty()) {
        const ssize_t count = write(file.Descriptor(), bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR)
            continue;
        if (count <= 0)
            return false;
        bytes = bytes.subspan(size_t(count));
    }
    return true;
}

// Links are followed, so that the file behind them is replaced and not the link.
std::string RealName(const std::string &fileName)
{
    const std::unique_ptr<char, decltype(&std::free)> real(realpath(fileName.c_str(), nullptr), &std::free);
    return real ? real.get() : fileName;
}

// The permissions that the file has, or that a new one gets.
mode_t Permissions(const struct stat *existing)
{
    if (existing)
        return existing->st_mode & 07777;
    const mode_t mask = umask(0);
    umask(mask);
    return 0666 & ~mask;
}

} // namespace

bool WriteFile(const std::string &fileName, std::span<const unsigned char> bytes)
{
    const Interlude others; // a disk or pipe may be slow
    const std::string name = RealName(fileName);
    struct stat existing;
    const bool exists = stat(name.c_str(), &existing) == 0;
    if (exists && !S_ISREG(existing.st_mode)) { // a device or pipe takes the bytes as they come
        File file(open(name.c_str(), O_WRONLY | O_CLOEXEC));
        return file.IsOpen() && WriteAll(file, bytes) && file.Close();
    }

    if (exists && access(name.c_str(), W_OK) != 0)
        return false;
    std::string temporary = name + ".XXXXXX";
    File file(mkostemp(temporary.data(), O_CLOEXEC));
    if (!file.IsOpen())
        return false;
    const bool written =
        WriteAll(file, bytes) && fchmod(file.Descriptor(), Permissions(exists ? &existing : nullptr)) == 0 &&
        fsync(file.Descriptor()) == 0 && file.Close() && rename(temporary.c_str(), name.c_str()) == 0;
    if (!written)
        unlink(temporary.c_str());
    return written;
}

bool CanOpenForWriting(const std::string &fileName)
{
    const std::string name = RealName(fileName), folder = name.substr(0, name.rfind('/') + 1);
    struct stat status;
    if (stat(name.c_str(), &status) == 0 && (S_ISDIR(status.st_mode) || access(name.c_str(), W_OK) != 0))
        return false;
    return access(folder.empty() ? "." : folder.c_str(), W_OK) == 0;
}

bool ReadFile(const std::string &fileName, std::vector<unsigned char> &bytes)
{
    File file(open(fileName.c_str(), O_RDONLY | O_CLOEXEC));
    struct stat status;
    if (!file.IsOpen() || fstat(file.Descriptor(), &status) != 0 || S_ISDIR(status.st_mode))
        return false;
    // The size is only a guess: a file may grow, and a pipe has none.
    constexpr size_t least = 4096;
    std::vector<unsigned char> read(size_t(status.st_size) + 1);
    size_t length = 0;
    for (;;) {
        if (length == read.size())
            read.resize(std::max(least, read.size() * 2));
        const ssize_t count = ::read(file.Descriptor(), read.data() + length, read.size() - length);
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return false;
        if (count == 0)
            break;
        length += size_t(count);
    }
    read.resize(length);
    bytes = std::move(read);
    return true;
}
