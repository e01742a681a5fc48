// Handles: 32-bit numbers that stand for windows, contexts, bitmaps and the like in host programs and chart
// records. A number is used again only when all others have been, so that one whose object is gone, or that
// stands for something else, is recognised.
#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <utility>

// Gives out the numbers of a range, those that are free again as late as possible.
class HandleNumbers {
public:
    HandleNumbers(int32_t lowest, int32_t highest) : first(lowest), last(highest), next(lowest) {}
    int32_t Take();
    void GiveBack(int32_t number) { inUse.erase(number); }

private:
    const int32_t first, last;
    int32_t next, pass = 0;
    std::unordered_set<int32_t> inUse;
};

int32_t NewHandle(); // 65536 and above
void FreeHandle(int32_t handle);

// The objects of one kind. A value stays at its address until it is removed. Tables are lasting objects.
template <class Value> class HandleTable {
public:
    int32_t Add(Value value)
    {
        const int32_t handle = NewHandle();
        values.emplace(handle, std::move(value));
        return handle;
    }
    // Null for a number that is not, or no longer, in this table.
    Value *Find(int32_t handle)
    {
        const auto found = values.find(handle);
        return found == values.end() ? nullptr : &found->second;
    }
    std::optional<Value> Take(int32_t handle)
    {
        auto node = values.extract(handle);
        if (node.empty())
            return std::nullopt;
        FreeHandle(handle);
        return std::move(node.mapped());
    }
    size_t Size() const { return values.size(); }
    auto begin() { return values.begin(); }
    auto end() { return values.end(); }

private:
    std::unordered_map<int32_t, Value> values;
};
