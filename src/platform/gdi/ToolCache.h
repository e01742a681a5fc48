// Qt's pens and brushes live on the heap; those that were used before are used again.
#pragma once

#include <cstddef>
#include <map>

template <class Key, class Tool> class ToolCache {
public:
    template <class Make> const Tool &Get(const Key &key, Make make)
    {
        constexpr size_t most = 1000;
        const auto found = tools.find(key);
        if (found != tools.end())
            return found->second;
        if (tools.size() >= most)
            tools.clear();
        return tools.emplace(key, make()).first->second;
    }

private:
    std::map<Key, Tool> tools;
};
