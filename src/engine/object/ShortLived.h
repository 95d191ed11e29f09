#pragma once

#include <memory_resource>
#include <vector>

namespace Engine {

/// Memory for what comes and goes in every frame. It keeps what it gets back, so the heap is asked only at first.
std::pmr::memory_resource& ShortLivedMemory();

/// A list that may move and be filled like any other.
template <class T>
class ShortLivedList : public std::pmr::vector<T> {
public:
    ShortLivedList() : std::pmr::vector<T>(&ShortLivedMemory()) {}
    template <class Range>
    explicit ShortLivedList(const Range& range)
        : std::pmr::vector<T>(range.begin(), range.end(), &ShortLivedMemory()) {}
};

}  // namespace Engine
