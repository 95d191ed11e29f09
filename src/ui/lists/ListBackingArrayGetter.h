#pragma once

#include <span>
#include <vector>

/// Gives direct access to the elements of a list. It ends with the next change of the list's length.
struct ListBackingArrayGetter {
    template <class T>
    static std::span<T> GetBackingArray(std::vector<T>& list) {
        return list;
    }
};
