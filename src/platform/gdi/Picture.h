// A recorded picture: drawing calls and changes of state, one after the other in flat memory.
#pragma once

#include "platform/gdi/DrawingTarget.h"

#include <cstring>
#include <type_traits>
#include <vector>

class Picture {
public:
    POINT Extent = {}; // logical units that the whole picture takes; 0 when nobody said

    void Add(const DrawingCall &call)
    {
        Put(Header{int32_t(call.What), int32_t(call.Points.size()), int32_t(call.Text.size())});
        PutBytes(call.Points.data(), call.Points.size_bytes());
        PutBytes(call.Text.data(), call.Text.size());
    }
    void Add(const DrawingState &state)
    {
        Put(Header{StateChange, 0, 0});
        Put(state);
    }
    void Add(const Clip &clip)
    {
        Put(Header{ClipChange, 0, 0});
        Put(clip);
    }

    // Goes through the picture and hands each entry to the function that takes it.
    template <class Visitor> void Read(Visitor &&visit) const
    {
        const int32_t *word = words.data(), *end = word + words.size();
        while (word < end) {
            const auto header = Get<Header>(word);
            if (header.What == StateChange) {
                visit(Get<DrawingState>(word));
            } else if (header.What == ClipChange) {
                visit(Get<Clip>(word));
            } else {
                const auto *points = reinterpret_cast<const POINT *>(word);
                const auto *text = reinterpret_cast<const char *>(points + header.Points);
                word += WordCount(size_t(header.Points) * sizeof(POINT)) + WordCount(size_t(header.Length));
                visit(DrawingCall{
                    Shape(header.What), {points, size_t(header.Points)}, {text, size_t(header.Length)}});
            }
        }
    }

private:
    enum : int32_t { StateChange = -1, ClipChange = -2 };
    struct Header {
        int32_t What;
        int32_t Points;
        int32_t Length; // of the text, bytes
    };

    static size_t WordCount(size_t bytes) { return (bytes + sizeof(int32_t) - 1) / sizeof(int32_t); }
    void PutBytes(const void *bytes, size_t count)
    {
        if (count == 0)
            return;
        const size_t at = words.size();
        words.resize(at + WordCount(count));
        std::memcpy(&words[at], bytes, count);
    }
    template <class Value> void Put(const Value &value)
    {
        static_assert(std::is_trivially_copyable_v<Value>);
        PutBytes(&value, sizeof value);
    }
    template <class Value> static Value Get(const int32_t *&word)
    {
        Value value;
        std::memcpy(static_cast<void *>(&value), word, sizeof value);
        word += WordCount(sizeof value);
        return value;
    }

    std::vector<int32_t> words;
};

std::shared_ptr<const Picture> FindPicture(HMETAFILE picture); // null for a dead handle

// Plays a picture onto a target; the state is the one that holds there and is not touched.
void Play(const Picture &picture, const ContextState &at, DrawingTarget &target);
