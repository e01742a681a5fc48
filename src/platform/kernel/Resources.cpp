#include "platform/kernel/Resources.h"

#include "platform/kernel/Files.h"
#include "platform/kernel/HostText.h"
#include "platform/kernel/Numbers.h"
#include "platform/kernel/Region.h"
#include "platform/kernel/ResourceFiles.h"

#include <QFile>
#include <QResource>
#include <QStandardPaths>
#include <QtEndian>

#include <dlfcn.h>

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

// Qt's macro needs the global namespace.
static void RegisterOwnResources()
{
    Q_INIT_RESOURCE(resources);
}

namespace {

// Hosts use charts up to their last destructors. Qt asks for the user's language with each resource, and
// keeps it until what was there before this object has ended.
const QLocale KeptLanguage;

constexpr QLatin1String OwnRoot(":/qcgrpcs/");
constexpr QLatin1String LibraryRoot("/qcgrpcs-library");
constexpr QLatin1String LibraryFiles(":/qcgrpcs-library/qcgrpcs/");

using StringTable = std::vector<std::pair<int, std::string>>;

// Lines of a number, a blank and the text; "\n" in a text is a line feed.
StringTable ParseStrings(std::string_view file)
{
    StringTable table;
    while (!file.empty()) {
        const std::string_view line = file.substr(0, file.find('\n'));
        file.remove_prefix(std::min(line.size() + 1, file.size()));
        const size_t blank = line.find(' ');
        if (const int id = ParseInt(line); id > 0) {
            std::string text(line.substr(blank == std::string_view::npos ? line.size() : blank + 1));
            for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) {
                text.erase(at, 1);
                text[at] = '\n';
            }
            table.emplace_back(id, std::move(text));
        }
    }
    std::ranges::stable_sort(table, {}, &StringTable::value_type::first);
    return table;
}

const std::string *FindText(const StringTable &table, int id)
{
    const auto found = std::ranges::lower_bound(table, id, {}, &StringTable::value_type::first);
    return found != table.end() && found->first == id ? &found->second : nullptr;
}

struct ResourceLibrary {
    // Qt reads the resources where they lie, so the bytes stay as long as the library is open.
    std::vector<unsigned char> Bytes;
    int CharSet = 0;
    std::optional<StringTable> Strings; // once a text is asked for
};

// Never deleted: charts that a host leaves behind read texts while the process ends.
ResourceLibrary &Current()
{
    static auto *library = new ResourceLibrary;
    return *library;
}

// Qt trusts the offsets inside a resource file. This follows the directory as Qt does and refuses a file that
// was cut or damaged where that would lead outside.
class DirectoryCheck {
public:
    explicit DirectoryCheck(const std::vector<unsigned char> &file) : bytes(file) {}

    bool Passes()
    {
        constexpr size_t headerSize = 20;
        if (bytes.size() < headerSize || !std::equal(bytes.begin(), bytes.begin() + 4, "qres"))
            return false;
        version = Number(4);
        tree = Number(8);
        data = Number(12);
        names = Number(16);
        return version >= 1 && version <= 3 && Entry(0, {});
    }

    const std::vector<QString> &Files() const { return files; }

private:
    // An entry: name, flags, then the number and place of its children, or language and place of its bytes.
    // A child always lies behind its directory, so that the walk ends.
    bool Entry(uint64_t index, QString path)
    {
        constexpr uint64_t size = 14, sizeWithTime = 22, directory = 2;
        const uint64_t at = tree + index * (version >= 2 ? sizeWithTime : size);
        if (!Holds(at, version >= 2 ? sizeWithTime : size))
            return false;
        if (index > 0 && !Name(names + Number(at)))
            return false;
        if (index > 0)
            path += u'/' + NameAt(names + Number(at));
        if (path.size() > longestPath)
            return false;
        const bool isRoot = index == 0; // Qt takes it for a directory without asking
        if (!isRoot && !(Word(at + 4) & directory)) {
            const uint64_t place = data + Number(at + 10);
            files.push_back(path);
            return Holds(place, 4) && Holds(place + 4, Number(place));
        }
        const uint64_t count = Number(at + 6), first = Number(at + 10);
        if (count > 0 && first <= index)
            return false;
        for (uint64_t child = first; child < first + count; ++child) {
            if (++visited > mostEntries || !Entry(child, path))
                return false;
        }
        return true;
    }
    // A name: its length in characters, a hash, the characters.
    bool Name(uint64_t at) const { return Holds(at, 6) && Holds(at + 6, uint64_t(Word(at)) * 2); }
    QString NameAt(uint64_t at) const
    {
        QString name;
        for (uint64_t i = 0; i < Word(at); ++i)
            name += QChar(Word(at + 6 + i * 2));
        return name;
    }
    bool Holds(uint64_t at, uint64_t count) const { return at <= bytes.size() && count <= bytes.size() - at; }
    uint32_t Number(uint64_t at) const { return qFromBigEndian<uint32_t>(bytes.data() + at); }
    uint16_t Word(uint64_t at) const { return qFromBigEndian<uint16_t>(bytes.data() + at); }

    // Far more than any library has: a small file could name the same entries again and again.
    static constexpr int mostEntries = 4096;
    static constexpr qsizetype longestPath = 1000;

    const std::vector<unsigned char> &bytes;
    uint32_t version = 0;
    uint64_t tree = 0, data = 0, names = 0;
    int visited = 0;
    std::vector<QString> files;
};

// Files that are damaged inside cannot be unpacked, or claim a size that would take all memory.
bool AllFilesOpen(const std::vector<unsigned char> &library, const std::vector<QString> &files)
{
    const QString root = QStringLiteral("/qcgrpcs-check");
    if (!QResource::registerResource(library.data(), root))
        return false;
    qint64 bytesLeft = 1 << 26;
    const bool isWhole = std::ranges::all_of(files, [&](const QString &path) {
        const QResource file(u':' + root + path);
        return file.isValid() && (bytesLeft -= file.uncompressedSize()) >= 0 &&
               file.uncompressedData().size() == file.uncompressedSize();
    });
    QResource::unregisterResource(library.data(), root);
    return isWhole;
}

// The text of a file, which may begin with a mark that says UTF-8.
std::string ReadText(std::string file, int charSet)
{
    constexpr std::string_view mark = "\xEF\xBB\xBF";
    if (file.starts_with(mark))
        file.erase(0, mark.size());
    return ToUtf8(std::move(file), charSet);
}

// Texts between quotation marks may begin or end with blanks.
std::string_view Unquoted(std::string_view text)
{
    const size_t first = text.find_first_not_of(" \t");
    if (first == std::string_view::npos)
        return {};
    text = text.substr(first, text.find_last_not_of(" \t\r") + 1 - first);
    if (text.size() > 1 && text.front() == text.back() && (text.front() == '"' || text.front() == '\''))
        text = text.substr(1, text.size() - 2);
    return text;
}

bool SameName(std::string_view a, std::string_view b)
{
    return QByteArrayView(a).compare(QByteArrayView(b), Qt::CaseInsensitive) == 0;
}

// The user's settings: "qcgrpcs.ini" in the configuration folder. Read anew each time; that is once per
// process.
std::optional<std::string> FindSetting(std::string_view section, std::string_view key)
{
    const QString folder = QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation);
    std::vector<unsigned char> bytes;
    if (!ReadFile((folder + QStringLiteral("/qcgrpcs.ini")).toStdString(), bytes))
        return std::nullopt;
    const std::string text = ReadText({bytes.begin(), bytes.end()}, 0);
    std::string_view file = text;
    bool isInside = false;
    while (!file.empty()) {
        const std::string_view line = file.substr(0, file.find('\n'));
        file.remove_prefix(std::min(line.size() + 1, file.size()));
        const size_t equals = line.find('=');
        if (line.starts_with('['))
            isInside = SameName(line.substr(1, line.find(']') - 1), section);
        else if (isInside && equals != std::string_view::npos &&
                 SameName(Unquoted(line.substr(0, equals)), key))
            return std::string(Unquoted(line.substr(equals + 1)));
    }
    return std::nullopt;
}

} // namespace

QString OwnResourceFile(const QString &name)
{
    RegisterOwnResources();
    return OwnRoot + name;
}

QString ResourceFile(const QString &name)
{
    const QString chosen = LibraryFiles + name;
    return !Current().Bytes.empty() && QFile::exists(chosen) ? chosen : OwnResourceFile(name);
}

std::string ReadResourceText(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? ReadText(file.readAll().toStdString(), Current().CharSet)
                                          : std::string();
}

std::string LoadString(int id)
{
    const QString name = QStringLiteral("strings.txt");
    static auto *const own = new StringTable(ParseStrings(ReadResourceText(OwnResourceFile(name))));
    ResourceLibrary &library = Current();
    if (!library.Strings)
        library.Strings =
            library.Bytes.empty() ? StringTable() : ParseStrings(ReadResourceText(ResourceFile(name)));
    const std::string *text = FindText(*library.Strings, id);
    if (!text)
        text = FindText(*own, id);
    return text ? *text : std::string();
}

bool OpenResourceLibrary(const std::string &fileName, int charSet)
{
    ResourceLibrary next;
    next.CharSet = charSet;
    if (!ReadFile(fileName, next.Bytes))
        return false;
    DirectoryCheck directory(next.Bytes);
    if (!directory.Passes() || !AllFilesOpen(next.Bytes, directory.Files()))
        return false;
    CloseResourceLibrary();
    if (!QResource::registerResource(next.Bytes.data(), LibraryRoot))
        return false;
    Current() = std::move(next);
    return true;
}

void CloseResourceLibrary()
{
    if (!Current().Bytes.empty())
        QResource::unregisterResource(Current().Bytes.data(), LibraryRoot);
    Current() = {};
}

std::string LibraryFolder()
{
    Dl_info library = {};
    if (!dladdr(reinterpret_cast<const void *>(&LibraryFolder), &library) || !library.dli_fname)
        return {};
    const std::string file = library.dli_fname;
    return file.substr(0, file.rfind('/') + 1);
}

std::string GetRegionalText(const char *name, const std::string &missing)
{
    const std::optional<std::string> own = FindSetting("intl", name);
    return own ? *own : RegionalSetting(name, QLocale::system()).value_or(missing);
}

int GetRegionalNumber(const char *name, int missing)
{
    return ParseInt(GetRegionalText(name, FormatInt(missing)));
}
