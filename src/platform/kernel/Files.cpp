#include "platform/kernel/Files.h"

#include "platform/kernel/Turn.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <optional>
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

int OpenFile(const std::string &name, int flags)
{
    KeepStandardStreams();
    return open(name.c_str(), flags | O_CLOEXEC, 0666);
}

bool WriteAll(const File &file, std::span<const unsigned char> bytes)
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

// Links are followed, so that the file behind them is replaced and not the link. Empty for one that leads to
// no file yet.
std::string RealName(const std::string &fileName)
{
    const std::unique_ptr<char, decltype(&std::free)> real(realpath(fileName.c_str(), nullptr), &std::free);
    if (real)
        return real.get();
    struct stat status;
    return lstat(fileName.c_str(), &status) == 0 ? std::string() : fileName;
}

std::string FolderOf(const std::string &name)
{
    const size_t slash = name.rfind('/');
    return slash == std::string::npos ? "." : name.substr(0, slash + 1);
}

// A new file with the permissions that new files get. The name gives it the name that it has.
int CreateBeside(const std::string &name, std::string &created)
{
    static std::atomic<unsigned> next = 0;
    constexpr int attempts = 1000; // others may use the same names
    for (int i = 0; i < attempts; ++i) {
        created = FolderOf(name) + "/.qc-" + std::to_string(getpid()) + "-" + std::to_string(next++);
        const int file = OpenFile(created, O_WRONLY | O_CREAT | O_EXCL);
        if (file >= 0 || errno != EEXIST)
            return file;
    }
    return -1;
}

// Gives the new file what the old one has besides its bytes. False when it cannot have all of that.
bool TakeOver(int file, const std::string &name, const struct stat &old)
{
    struct stat status;
    const bool hasAccessList = getxattr(name.c_str(), "system.posix_acl_access", nullptr, 0) > 0;
    return old.st_nlink == 1 && !hasAccessList && fstat(file, &status) == 0 &&
           ((status.st_uid == old.st_uid && status.st_gid == old.st_gid) ||
            fchown(file, old.st_uid, old.st_gid) == 0) &&
           fchmod(file, old.st_mode & 07777) == 0;
}

enum class Outcome { Written, Failed, Impossible };

Outcome Replace(const std::string &name, const struct stat *old, std::span<const unsigned char> bytes,
                FileCare care)
{
    std::string temporary;
    File file(CreateBeside(name, temporary));
    if (!file.IsOpen())
        return Outcome::Impossible;
    Outcome outcome = Outcome::Impossible;
    if (!old || TakeOver(file.Descriptor(), name, *old)) {
        const bool isWritten = WriteAll(file, bytes) &&
                               (care != FileCare::OnDisk || fsync(file.Descriptor()) == 0) && file.Close();
        if (isWritten && rename(temporary.c_str(), name.c_str()) == 0)
            return Outcome::Written;
        if (!isWritten)
            outcome = Outcome::Failed; // what was there is whole still
    }
    unlink(temporary.c_str());
    return outcome;
}

// How many bytes there were, at most as many as fit; none when they cannot be read.
std::optional<size_t> Fill(std::span<unsigned char> bytes, const File &file)
{
    size_t length = 0;
    while (length < bytes.size()) {
        const ssize_t count = read(file.Descriptor(), bytes.data() + length, bytes.size() - length);
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return std::nullopt;
        if (count == 0)
            break;
        length += size_t(count);
    }
    return length;
}

// What the file lacks in length comes first, because a full disk refuses that before anything is lost. Some
// disks say only later that they are full; what was there is put back then.
bool WriteOver(const File &file, size_t oldSize, std::span<const unsigned char> bytes)
{
    std::vector<unsigned char> old(std::min(oldSize, bytes.size()));
    if (Fill(old, file) != old.size())
        return false;
    const int number = file.Descriptor();
    const auto write = [&](size_t place, std::span<const unsigned char> part) {
        return lseek(number, off_t(place), SEEK_SET) >= 0 && WriteAll(file, part);
    };
    if (write(old.size(), bytes.subspan(old.size())) && write(0, bytes.first(old.size())) &&
        fsync(number) == 0 && ftruncate(number, off_t(bytes.size())) == 0)
        return true;
    if (ftruncate(number, off_t(oldSize)) == 0)
        write(0, old);
    return false;
}

bool WriteInto(const std::string &name, std::span<const unsigned char> bytes, FileCare care)
{
    struct stat status;
    const bool exists = stat(name.c_str(), &status) == 0;
    if (exists && !S_ISREG(status.st_mode)) { // a device or pipe takes the bytes as they come
        File file(OpenFile(name, O_WRONLY));
        return file.IsOpen() && WriteAll(file, bytes) && file.Close();
    }
    File file(OpenFile(name, O_RDWR | O_CREAT));
    if (!file.IsOpen())
        return false;
    const bool isWritten = WriteOver(file, exists ? size_t(status.st_size) : 0, bytes) &&
                           (care != FileCare::OnDisk || fsync(file.Descriptor()) == 0) && file.Close();
    if (!isWritten && !exists)
        unlink(RealName(name).c_str());
    return isWritten;
}

} // namespace

void KeepStandardStreams()
{
    constexpr int streams = 3;
    int number;
    do // nobody can write to such a descriptor, or read from it
        number = open("/", O_PATH | O_CLOEXEC);
    while (number >= 0 && number < streams);
    if (number >= 0)
        close(number);
}

bool WriteFile(const std::string &fileName, std::span<const unsigned char> bytes, FileCare care)
{
    const Interlude others; // a disk or pipe may be slow
    const std::string name = RealName(fileName);
    struct stat old;
    const bool exists = !name.empty() && stat(name.c_str(), &old) == 0;
    if (exists && access(name.c_str(), W_OK) != 0)
        return false;
    if (!name.empty() && (!exists || S_ISREG(old.st_mode))) {
        const Outcome outcome = Replace(name, exists ? &old : nullptr, bytes, care);
        if (outcome != Outcome::Impossible)
            return outcome == Outcome::Written;
    }
    return WriteInto(fileName, bytes, care);
}

bool CanOpenForWriting(const std::string &fileName)
{
    struct stat status;
    if (stat(fileName.c_str(), &status) == 0)
        return !S_ISDIR(status.st_mode) && access(fileName.c_str(), W_OK) == 0;
    return access(FolderOf(fileName).c_str(), W_OK) == 0;
}

bool ReadFile(const std::string &fileName, std::vector<unsigned char> &bytes)
{
    constexpr size_t most = size_t(1) << 28;
    // Nobody waits for the other end of a pipe.
    const File file(OpenFile(fileName, O_RDONLY | O_NONBLOCK));
    struct stat status;
    if (!file.IsOpen() || fstat(file.Descriptor(), &status) != 0 || !S_ISREG(status.st_mode) ||
        size_t(status.st_size) > most)
        return false;
    // The size is only a guess: a file may grow, and those of the system have none.
    constexpr size_t least = 4096;
    std::vector<unsigned char> read(size_t(status.st_size) + 1);
    size_t length = 0;
    for (;;) {
        const std::optional<size_t> count = Fill(std::span(read).subspan(length), file);
        if (!count)
            return false;
        length += *count;
        if (length < read.size())
            break;
        if (length > most)
            return false;
        read.resize(std::max(least, read.size() * 2));
    }
    read.resize(length);
    bytes = std::move(read);
    return true;
}
