// Objects of the process that are never destroyed: charts that a host leaves behind are ended after other
// static objects are gone.
#pragma once

#include <cstddef>
#include <new>
#include <utility>

// There is one of each type. It stands in static memory, so that charts can also be ended when no other is
// left.
template <class Object, class... Arguments> Object &Lasting(Arguments &&...arguments)
{
    alignas(Object) static std::byte place[sizeof(Object)];
    static Object &object = *new (place) Object(std::forward<Arguments>(arguments)...);
    return object;
}
