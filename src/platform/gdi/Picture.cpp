// Recording, keeping and playing pictures.
#include "platform/gdi/Picture.h"

#include "platform/gdi/Pictures.h"
#include "platform/kernel/Handles.h"
#include "platform/kernel/Lasting.h"

#include <array>
#include <tuple>

namespace {

using KeptPicture = std::shared_ptr<const Picture>;

HandleTable<KeptPicture> &KeptPictures()
{
    return Lasting<HandleTable<KeptPicture>>();
}

// Writes a change of state down when something is drawn with it: what callers set and set back in between
// leaves no trace.
class Recording : public DrawingTarget {
public:
    DeviceMetrics Metrics() const override { return {}; }
    bool IsRecording() const override { return true; }
    void Draw(const ContextState &state, const DrawingCall &call) override
    {
        // Both members begin with defaults, as Player does, so a first call with default tools and
        // no clip writes no state entry.
        if (!(state.Drawing == drawing)) {
            drawing = state.Drawing;
            picture->Add(drawing);
        }
        if (!AreSame(state.Clip, clip)) {
            clip = state.Clip;
            picture->Add(clip);
        }
        picture->Add(call);
    }
    // Takes over a whole picture as it is. Pictures begin without any state.
    void Append(const Picture &whole)
    {
        // The pasted entries count on starting from defaults, so whatever this recording has
        // changed by now is put back first.
        if (!(drawing == DrawingState{}))
            picture->Add(DrawingState{});
        if (clip)
            picture->Add(Clip{});
        picture->Append(whole);
        // Draw has to compare with what the pasted entries leave behind, or the next call could be
        // played under their state.
        std::tie(drawing, clip) = whole.LastState();
    }
    std::shared_ptr<Picture> Finish() { return std::move(picture); }

private:
    std::shared_ptr<Picture> picture = std::make_shared<Picture>();
    DrawingState drawing;
    Clip clip;
};

// Draws the calls of a picture under the state of its own.
class Player {
public:
    Player(const ContextState &at, POINT extent, DrawingTarget &output)
        : state(at), outerClip(at.Clip), target(output)
    {
        state.Drawing = {};
        // An extent of 200 x 100 replaces the window extent, so 200 recorded units span what the
        // caller's window did. Without one the caller's mapping stays.
        if (extent.x > 0 && extent.y > 0 && !target.IsRecording())
            state.Map.WindowExt = extent;
    }
    void operator()(const DrawingState &drawing) { state.Drawing = drawing; }
    void operator()(Clip clip)
    {
        if (clip && !target.IsRecording()) {
            clip->Bounds = state.Map.ToPixels(clip->Bounds);
            if (clip->Ellipse)
                clip->Ellipse = state.Map.ToPixels(*clip->Ellipse);
        }
        // Starts from the outer clip each time, so a clip entry replaces the one before it instead
        // of narrowing it further.
        state.Clip = Intersect(outerClip, clip);
    }
    void operator()(const DrawingCall &call) { target.Draw(state, call); }

private:
    ContextState state;
    const Clip outerClip;
    DrawingTarget &target;
};

} // namespace

std::shared_ptr<const Picture> FindPicture(HMETAFILE picture)
{
    const KeptPicture *found = KeptPictures().Find(picture);
    return found ? *found : nullptr;
}

namespace {

class SpareMemory {
public:
    std::vector<std::byte> Take() { return count ? std::move(blocks[--count]) : std::vector<std::byte>(); }
    void Keep(std::vector<std::byte> &&block)
    {
        constexpr size_t largest = 8 << 20;
        // A block refused here stays with the caller. At most 8 blocks of up to 8 MiB each are
        // held.
        if (block.capacity() == 0 || block.capacity() > largest || count == blocks.size())
            return;
        block.clear();
        blocks[count++] = std::move(block);
    }

private:
    std::array<std::vector<std::byte>, 8> blocks; // the first ones are taken
    size_t count = 0;
};

SpareMemory &Spare()
{
    return Lasting<SpareMemory>();
}

} // namespace

Picture::Picture() : bytes(Spare().Take())
{
}

Picture::~Picture()
{
    Spare().Keep(std::move(bytes));
}

void Play(const Picture &picture, const ContextState &at, DrawingTarget &target)
{
    // Without an outer clip the entries can be copied as one block; with one, Player has to cut
    // each recorded clip. The cast needs Recording to be the only target that says it records.
    if (target.IsRecording() && !at.Clip)
        static_cast<Recording &>(target).Append(picture);
    else
        picture.Read(Player(at, picture.Extent, target));
}

DeviceContext *CreateMetaFile()
{
    return new DeviceContext(std::make_unique<Recording>());
}

HMETAFILE CloseMetaFile(DeviceContext *recording)
{
    if (!recording || !recording->Target().IsRecording())
        return 0;
    const std::shared_ptr<Picture> picture = static_cast<Recording &>(recording->Target()).Finish();
    const Mapping &map = recording->FullState().Map;
    // An extent of 1 or less in either direction leaves Extent at 0 x 0, which Player takes as not
    // given.
    if (map.WindowExt.x > 1 && map.WindowExt.y > 1)
        picture->Extent = map.WindowExt;
    picture->Place = map.ViewportOrg;
    // The map is a reference into the context, so it has to be read before this.
    delete recording;
    return KeptPictures().Add(picture);
}

bool DeleteMetaFile(HMETAFILE picture)
{
    return KeptPictures().Take(picture).has_value();
}

bool DeviceContext::PlayMetaFile(HMETAFILE picture)
{
    // A share of its own keeps the picture alive while it plays, even if its handle is deleted
    // meanwhile.
    const KeptPicture playing = FindPicture(picture);
    if (!playing)
        return false;
    Play(*playing, *state, *target);
    return true;
}
