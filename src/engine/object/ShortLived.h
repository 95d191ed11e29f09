#pragma once

#include <cstddef>
#include <memory_resource>
#include <vector>

namespace Engine {

/// Memory for what comes and goes in every frame. It keeps what it gets back, so the heap is asked only at first.
std::pmr::memory_resource& ShortLivedMemory();

/// The base of objects that live there when they are made with `new`. Heirs that others inherit from need a virtual
/// destructor.
struct InShortLivedMemory {
    static void* operator new(std::size_t size) { return ShortLivedMemory().allocate(size); }
    static void operator delete(void* memory, std::size_t size) { ShortLivedMemory().deallocate(memory, size); }
};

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
