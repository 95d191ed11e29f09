#pragma once

#include <cstdint>

namespace Engine {

class Runtime;

/// The random numbers of everything that is only seen and heard. Battles have their own generator, whose sequence
/// must not depend on what is drawn here.
class Random {
public:
    /// Starts differently in each run.
    explicit Random(Runtime& runtime);

    /// From here on the same numbers follow each time.
    void Seed(std::uint64_t seed) { _state = seed; }

    /// From `from` up to but without `end`; `from` when the range is empty.
    int Between(int from, int end);
    /// Both ends included.
    float Between(float from, float to);

private:
    std::uint64_t Next();

    std::uint64_t _state;
};

}  // namespace Engine
