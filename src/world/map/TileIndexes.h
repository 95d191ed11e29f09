#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

/// Which record of the pool holds each position of a square map. Only the squares of the map in which any does take
/// memory.
class TileIndexes {
public:
    static constexpr int None = -1;

    explicit TileIndexes(int mapLength) : _blocksInRow(std::size_t(mapLength + Side - 1) / Side) {}

    // The position lies on the map.
    int At(int x, int y) const {
        const Block* const block = _blocks.empty() ? nullptr : _blocks[BlockOf(x, y)].get();
        return block ? block->indexes[PlaceOf(x, y)] : None;
    }
    /// Of a position that has none.
    void Put(int x, int y, int index) {
        _blocks.resize(_blocksInRow * _blocksInRow);
        std::unique_ptr<Block>& block = _blocks[BlockOf(x, y)];
        if (!block) block = std::make_unique<Block>();
        block->indexes[PlaceOf(x, y)] = std::int16_t(index);
        ++block->count;
    }
    /// Of a position that has one.
    void Remove(int x, int y) {
        std::unique_ptr<Block>& block = _blocks[BlockOf(x, y)];
        block->indexes[PlaceOf(x, y)] = None;
        if (--block->count == 0) block.reset();
    }
    void Clear() { _blocks.clear(); }

private:
    static constexpr std::size_t Side = 32;
    struct Block {
        Block() { indexes.fill(None); }

        std::array<std::int16_t, Side * Side> indexes;
        int count = 0;
    };

    std::size_t BlockOf(int x, int y) const { return std::size_t(x) / Side + std::size_t(y) / Side * _blocksInRow; }
    static std::size_t PlaceOf(int x, int y) { return std::size_t(x) % Side + std::size_t(y) % Side * Side; }

    const std::size_t _blocksInRow;
    std::vector<std::unique_ptr<Block>> _blocks;
};
