// A recorded picture: drawing calls and changes of state, one after the other in flat memory.
#pragma once

#include "platform/gdi/DrawingTarget.h"

#include <cstddef>
#include <cstring>
#include <type_traits>
#include <utility>
#include <vector>

class Picture {
public:
    // Pictures follow each other all the time. A new one takes over the memory of one that has ended.
    Picture();
    ~Picture();
    Picture(const Picture &) = delete;
    Picture &operator=(const Picture &) = delete;

    POINT Extent = {}; // logical units that the whole picture takes; 0 when nobody said
    POINT Place = {};  // of its upper left corner where a host plays it

    void Add(const DrawingCall &call)
    {
        Put(Header{int32_t(call.What), int32_t(call.Points.size()),
                   int32_t(call.Text.size() + call.Fractions.size_bytes())});
        PutBytes(call.Points.data(), call.Points.size_bytes());
        PutBytes(call.Text.data(), call.Text.size());
        PutBytes(call.Fractions.data(), call.Fractions.size_bytes());
        bytes.resize(Aligned(bytes.size()));
    }
    void Add(const DrawingState &state)
    {
        Put(Header{StateChange, 0, 0});
        Put(state);
        lastState = state;
    }
    void Add(const Clip &clip)
    {
        Put(Header{ClipChange, 0, 0});
        Put(clip);
        lastClip = clip;
    }

    void Append(const Picture &other)
    {
        PutBytes(other.bytes.data(), other.bytes.size());
        lastState = other.lastState;
        lastClip = other.lastClip;
    }
    // What holds behind the last entry.
    std::pair<DrawingState, Clip> LastState() const { return {lastState, lastClip}; }

    // Goes through the picture and hands each entry to the function that takes it.
    template <class Visitor> void Read(Visitor &&visit) const
    {
        const std::byte *at = bytes.data(), *end = at + bytes.size();
        while (at < end) {
            const auto header = Get<Header>(at);
            if (header.What == StateChange) {
                visit(Get<DrawingState>(at));
            } else if (header.What == ClipChange) {
                visit(Get<Clip>(at));
            } else {
                const auto *points = reinterpret_cast<const POINT *>(at);
                const std::byte *rest = at + size_t(header.Points) * sizeof(POINT);
                const auto length = size_t(header.Length);
                at = rest + Aligned(length);
                DrawingCall call = {Shape(header.What), {points, size_t(header.Points)}};
                if (call.What == Shape::Text)
                    call.Text = {reinterpret_cast<const char *>(rest), length};
                else
                    call.Fractions = {reinterpret_cast<const Fraction *>(rest), length / sizeof(Fraction)};
                visit(call);
            }
        }
    }

private:
    enum : int32_t { StateChange = -1, ClipChange = -2 };
    struct Header {
        int32_t What;
        int32_t Points;
        int32_t Length; // of what follows the points, bytes: a text, or the fractions of a curve
    };

    // Each entry begins where its numbers can be read in place.
    static size_t Aligned(size_t size)
    {
        return (size + alignof(POINT) - 1) / alignof(POINT) * alignof(POINT);
    }

    void PutBytes(const void *from, size_t count)
    {
        const auto *first = static_cast<const std::byte *>(from);
        bytes.insert(bytes.end(), first, first + count);
    }
    template <class Value> void Put(const Value &value)
    {
        static_assert(std::is_trivially_copyable_v<Value> && sizeof value % alignof(POINT) == 0);
        PutBytes(&value, sizeof value);
    }
    template <class Value> static Value Get(const std::byte *&at)
    {
        Value value;
        std::memcpy(static_cast<void *>(&value), at, sizeof value);
        at += sizeof value;
        return value;
    }

    std::vector<std::byte> bytes;
    DrawingState lastState;
    Clip lastClip;
};

std::shared_ptr<const Picture> FindPicture(HMETAFILE picture); // null for a dead handle

// Plays a picture onto a target; the state is the one that holds there and is not touched.
void Play(const Picture &picture, const ContextState &at, DrawingTarget &target);
