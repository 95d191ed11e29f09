/*
 * Serves blocks by class of size: Take pops a block from the free list of its class, and only if
 * that is empty does Cut slice one off the current chunk. The lists run through the free blocks
 * themselves, so giving back needs no memory. Chunks return to the heap only with the
 * BattleMemory, so no block may be used after it.
 */
#include "battle/memory/BattleMemory.h"

#include <sanitizer/asan_interface.h>

#include <algorithm>
#include <bit>

namespace GameLogic {

namespace {

constexpr std::size_t ChunkSize = 64 * 1024;
constexpr std::size_t LargestFineSize = 1024;

struct SizeClass {
    std::size_t index, size;
};

/// Small blocks come in every aligned size, large ones in powers of two.
SizeClass ClassOfSize(std::size_t size) {
    constexpr std::size_t Step = BattleMemory::Alignment;
    if (size <= LargestFineSize) {
        // Size 0 counts as 1, so even that block has room for a FreeBlock. With an alignment of
        // 16, 20 bytes take 2 steps and get 32.
        const std::size_t steps = (std::max<std::size_t>(size, 1) + Step - 1) / Step;
        return {steps, steps * Step};
    }
    // For 3000 bytes, 2999 / 1024 is 2, which is 2 bits wide, so the class lies 2 past the last
    // fine one and its blocks have 4096 bytes.
    return {LargestFineSize / Step + std::bit_width((size - 1) / LargestFineSize), std::bit_ceil(size)};
}

}  // namespace

struct BattleMemory::FreeBlock {
    FreeBlock* next;
};

BattleMemory::BattleMemory() = default;
BattleMemory::~BattleMemory() = default;

void* BattleMemory::Take(std::size_t size) {
    const SizeClass sizeClass = ClassOfSize(size);
    FreeBlock*& first = _free[sizeClass.index];
    if (!first) return Cut(sizeClass.size);
    // Must come before first->next is read, since GiveBack poisoned the link along with the block.
    ASAN_UNPOISON_MEMORY_REGION(first, sizeClass.size);
    return std::exchange(first, first->next);
}

void BattleMemory::GiveBack(void* block, std::size_t size) noexcept {
    const SizeClass sizeClass = ClassOfSize(size);
    FreeBlock*& first = _free[sizeClass.index];
    first = new (block) FreeBlock{first};
    ASAN_POISON_MEMORY_REGION(block, sizeClass.size);
}

void BattleMemory::KeepReserve() {
    if (_uncutSize < ChunkSize / 2) RenewUncut();
}

std::byte* BattleMemory::NewChunk(std::size_t size) {
    return _chunks.emplace_back(std::make_unique_for_overwrite<std::byte[]>(size)).get();
}

void BattleMemory::RenewUncut() {
    _uncut = NewChunk(ChunkSize);
    _uncutSize = ChunkSize;
}

std::byte* BattleMemory::Cut(std::size_t size) {
    // Blocks above 8 KiB get a chunk of their own, so a renewal below leaves less than 8 KiB of
    // the old chunk unused.
    if (size > ChunkSize / 8) return NewChunk(size);
    if (size > _uncutSize) RenewUncut();
    _uncutSize -= size;
    return std::exchange(_uncut, _uncut + size);
}

}  // namespace GameLogic
