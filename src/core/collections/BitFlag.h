#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

/// The bits of a list of words, the lowest of the first word first.
class BitFlag {
public:
    explicit BitFlag(std::span<const std::uint64_t> words) : _bitArray(words.begin(), words.end()) {}

    int Count() const { return int(_bitArray.size()) * 64; }
    /// Adds clear bits until there are at least so many.
    void GrowTo(int count) { _bitArray.resize(std::max(_bitArray.size(), (std::size_t(count) + 63) / 64)); }
    // Throw std::out_of_range for a bit that is not there.
    bool Get(int index) const { return _bitArray.at(std::size_t(index) / 64) & Mask(index); }
    void Set(int index, bool value) {
        std::uint64_t& word = _bitArray.at(std::size_t(index) / 64);
        word = value ? word | Mask(index) : word & ~Mask(index);
    }

private:
    static std::uint64_t Mask(int index) { return std::uint64_t(1) << (unsigned(index) % 64); }

    std::vector<std::uint64_t> _bitArray;
};
