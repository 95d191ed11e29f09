#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <string>
#include <vector>

#include "core/types/OrderedMap.h"

namespace GameLogic {

/// The memory of one battle module. It keeps every block that is given back for the next request of that size, so a
/// battle that is like an earlier one never reaches the heap. It has no lock.
class BattleMemory {
public:
    static constexpr std::size_t Alignment = alignof(std::max_align_t);

    BattleMemory();
    BattleMemory(const BattleMemory&) = delete;
    BattleMemory& operator=(const BattleMemory&) = delete;
    ~BattleMemory();

    void* Take(std::size_t size);
    /// The size is the one that the block was taken with.
    void GiveBack(void* block, std::size_t size) noexcept;
    /// Between battles. Lists that last begin the next one with the blocks that they grew into, so it needs a few more.
    void KeepReserve();

private:
    struct FreeBlock;

    std::byte* Cut(std::size_t size);
    std::byte* NewChunk(std::size_t size);
    void RenewUncut();

    std::array<FreeBlock*, 128> _free{};  ///< by class of size
    std::vector<std::unique_ptr<std::byte[]>> _chunks;
    std::byte* _uncut = nullptr;
    std::size_t _uncutSize = 0;
};

/// Lets containers live in a battle's memory. Without one it uses the heap.
template <class T>
class BattleAllocator {
public:
    using value_type = T;

    BattleAllocator() = default;
    explicit BattleAllocator(BattleMemory* memory) : _memory(memory) {}
    template <class Other>
    BattleAllocator(const BattleAllocator<Other>& other) : _memory(other.Memory()) {}

    T* allocate(std::size_t count) {
        static_assert(alignof(T) <= BattleMemory::Alignment);
        return _memory ? static_cast<T*>(_memory->Take(count * sizeof(T))) : std::allocator<T>().allocate(count);
    }
    void deallocate(T* block, std::size_t count) noexcept {
        if (_memory)
            _memory->GiveBack(block, count * sizeof(T));
        else
            std::allocator<T>().deallocate(block, count);
    }
    /// A copy may outlive the battle, so it lies on the heap.
    BattleAllocator select_on_container_copy_construction() const { return {}; }

    BattleMemory* Memory() const { return _memory; }
    friend bool operator==(const BattleAllocator&, const BattleAllocator&) = default;

private:
    BattleMemory* _memory = nullptr;
};

/// What Pooled::Memory() and BattleContext::Memory() answer; any container of the battle can be made from it.
using MemorySource = BattleAllocator<std::byte>;

// The containers for members of pooled objects and for the local lists of a step. Whatever lasts as long as the module
// keeps its capacity anyway and can use the ordinary ones.
template <class T>
using BattleList = std::vector<T, BattleAllocator<T>>;
using BattleString = std::basic_string<char, std::char_traits<char>, BattleAllocator<char>>;
template <class Key, class Value>
using BattleMap = Core::OrderedMap<Key, Value, Core::KeyHash<Key>, MemorySource>;
template <class Key>
using BattleSet = Core::OrderedSet<Key, Core::KeyHash<Key>, MemorySource>;

}  // namespace GameLogic
