// Moving the state of a chart out of the library and back: in global memory blocks and in chart files.
#include "frame/Charts.h"

#include "frame/SettingsBackup.h"
#include "frame/properties/Rules.h"
#include "platform/kernel/Files.h"
#include "qccodes.h"

#include <cstring>
#include <optional>
#include <span>

namespace {

using Bytes = std::span<const unsigned char>;

// A variable for the size that holds more than this was never set by the host.
constexpr unsigned LargestSizeOnEntry = 65535;

// 44 bytes in front of the state stream.
struct ChartFileHeader {
    std::uint16_t Kind = 3;
    std::uint16_t Reserved = 0;
    std::uint32_t ObjectType = 0;
    std::uint32_t Length = 0; // of the stream
    std::uint8_t Unused[32] = {};
};
// The header is copied to and from the file as raw bytes, so its layout is the file format: 2 + 2
// + 4 + 4 + 32 = 44, with no room for padding.
static_assert(sizeof(ChartFileHeader) == 44);

// Storing and loading share SerializeState. An archive made without bytes collects them, one made
// from bytes supplies them.
std::vector<unsigned char> StoredState(RBaseEnt &chart, StatePart part)
{
    Archive archive;
    chart.SerializeState(archive, part);
    return archive.Bytes();
}

// False when the stream is damaged, which is noticed at its end only: the chart is as before then.
bool LoadState(RBaseEnt &chart, Bytes state, StatePart part)
try {
    // Kept for the comparison after loading, when the chart may hold other names.
    const std::string helpFile = chart.HelpFile, exportFile = chart.ExportDefaults.FileName;
    // Has to exist before the first value is read: each way out before Finish, exceptions
    // included, puts the old settings back.
    SettingsBackup backup(chart);
    Archive archive(state);
    chart.SerializeState(archive, part);
    if (part == StatePart::Full)
        FitCountsToData(chart);
    backup.Finish();
    // Comes after the last step that can undo the load, so a chart that was put back is not marked
    // by it.
    chart.NeedsReinitialize = 1;
    // A name that came with the stream is marked as foreign. If it equals the old one, the flag
    // stays as the stream or the chart had it.
    if (chart.HelpFile != helpFile)
        chart.HelpFileIsForeign = 1;
    if (chart.ExportDefaults.FileName != exportFile)
        chart.ExportDefaults.IsForeign = 1;
    return true;
} catch (const ArchiveException &) {
    // Only damage to the stream ends here. Other exceptions, such as a lack of memory, also
    // restore the chart but go on to the caller.
    return false;
}

int StoreToBlock(int chart, HGLOBAL *block, unsigned *size, StatePart part)
{
    // The size is read before it is written, so the host must initialise it: 65535 is accepted,
    // 65536 is refused.
    if (!size || !block || *size > LargestSizeOnEntry) {
        Report(Diagnostic::InvalidStoreArgument);
        return 0;
    }
    return withChart(chart, 0, [=](RBaseEnt &c) {
        *block = 0;
        // The block is already 0 here, so an exception leaves the host no stale handle. The size
        // is written before the block is made and thus stands even if that fails.
        const std::vector<unsigned char> state = StoredState(c, part);
        *size = unsigned(state.size());
        const std::optional<GlobalBlock> made = MakeGlobalBlock(state);
        if (made)
            *block = made->Handle;
        return made.has_value();
    });
}

int LoadFromBlock(int chart, const HGLOBAL *block, StatePart part)
{
    if (!block || !*block) {
        Report(Diagnostic::InvalidLoadArgument);
        return 0;
    }
    return withChart(chart, 0, [=](RBaseEnt &c) {
        const auto *const memory = static_cast<const unsigned char *>(GlobalLock(*block));
        if (!memory)
            return false;
        // Unlocks the block on every way out, including an exception from LoadState.
        struct Unlock {
            HGLOBAL Block;
            ~Unlock() { GlobalUnlock(Block); }
        } unlock{*block};
        // GlobalSize can be larger than the size asked for at allocation, so spare bytes may
        // follow the stream.
        return LoadState(c, {memory, GlobalSize(*block)}, part);
    });
}

struct ChartFile {
    int ObjectType = 0;
    std::vector<unsigned char> State;
};

// None when the file is missing or shorter than it says.
std::optional<ChartFile> ReadChartFile(const char *fileName)
{
    std::vector<unsigned char> bytes;
    ChartFileHeader header;
    if (!fileName || !ReadFile(fileName, bytes) || bytes.size() < sizeof header)
        return std::nullopt;
    std::memcpy(&header, bytes.data(), sizeof header);
    bytes.erase(bytes.begin(), bytes.begin() + sizeof header);
    // A file of 100 bytes has 56 after its header: a stated length of 60 is refused, while with 50
    // the last 6 bytes are dropped.
    if (header.Length > bytes.size())
        return std::nullopt;
    bytes.resize(header.Length);
    return ChartFile{int(header.ObjectType), std::move(bytes)};
}

} // namespace

int QCstore(int chart, HGLOBAL *block, unsigned *size)
{
    return StoreToBlock(chart, block, size, StatePart::Full);
}

int QCstorepartial(int chart, HGLOBAL *block, unsigned *size)
{
    return StoreToBlock(chart, block, size, StatePart::SettingsOnly);
}

int QCload(int chart, HGLOBAL *block)
{
    return LoadFromBlock(chart, block, StatePart::Full);
}

int QCloadpartial(int chart, HGLOBAL *block)
{
    return LoadFromBlock(chart, block, StatePart::SettingsOnly);
}

int QCsavetofile(int chart, const char *fileName)
{
    // FindChart needs the turn already here, before withChart takes its own.
    const Turn turn;
    if (!FindChart(chart)) // without a diagnostic
        return 0;
    return withChart(chart, 0, [fileName](RBaseEnt &c) {
        const std::vector<unsigned char> state = StoredState(c, StatePart::Full);
        ChartFileHeader header;
        header.ObjectType = std::uint32_t(c.ObjectType);
        header.Length = std::uint32_t(state.size());
        std::vector<unsigned char> file(sizeof header);
        std::memcpy(file.data(), &header, sizeof header);
        file.insert(file.end(), state.begin(), state.end());
        return fileName && WriteFile(fileName, file, FileCare::OnDisk);
    });
}

int QCloadfromfile(int chart, const char *fileName)
{
    return withChart(chart, 0, [fileName](RBaseEnt &c) {
        const std::optional<ChartFile> file = ReadChartFile(fileName);
        // The type is compared first, so a file of another type does not touch the chart.
        if (!file || file->ObjectType != c.ObjectType || !LoadState(c, file->State, StatePart::Full))
            return false;
        Rebuild(c, true);
        return true;
    });
}

int QCcreatefromfile(const char *fileName, HWND parent, const RECT *rect, int controlId)
try {
    const Turn turn;
    if (!parent || !rect)
        return 0;
    const std::optional<ChartFile> file = ReadChartFile(fileName);
    if (!file)
        return 0;
    // A missing control id is reported, but only once the file has been read; a missing parent or
    // rectangle fails silently.
    if (!controlId) {
        Report(Diagnostic::InvalidCreateArguments);
        return 0;
    }
    // A damaged file opens no window.
    const ChartOwner reader = MakeChart(file->ObjectType);
    // The trial chart has no window and goes away with this function. The chart that is registered
    // below loads the same state once more.
    if (!reader || !LoadState(*reader, file->State, StatePart::Full))
        return 0;
    const int chart = RegisterChart(MakeChart(file->ObjectType), {WS_VISIBLE, *rect, parent, controlId});
    if (!chart)
        return 0;
    const bool loaded = withChart(chart, 0, [&file](RBaseEnt &c) {
        const bool isWhole = LoadState(c, file->State, StatePart::Full);
        if (isWhole)
            Rebuild(c, true);
        return isWhole;
    });
    // The window exists by now, so a load that fails the second time has to remove it.
    if (!loaded)
        QCdestroy(chart);
    // Looked up again because the chart may have been destroyed above or during its rebuild; a
    // dead handle is not returned.
    return FindChart(chart) ? chart : 0;
} catch (...) {
    return 0;
}

int QCserializetofile(int chart, const char *fileName)
{
    return withChart(chart, 0, [fileName](RBaseEnt &c) { return fileName && c.SerializeToFile(fileName); });
}

int QCserializetohglobal(int chart, HGLOBAL *block)
{
    return withChart(chart, 0, [block](RBaseEnt &c) {
        if (!block)
            return 0;
        // On success the result is the number of bytes, not 1. On failure both the block and the
        // result are 0.
        const std::optional<GlobalBlock> made = c.SerializeToHGlobal();
        *block = made ? made->Handle : 0;
        return made ? made->ByteCount : 0;
    });
}
