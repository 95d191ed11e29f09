#pragma once

#include <cstddef>

namespace LoadTest {

class Panel;

/// All robots share their switches, and some shut others out: leaving undoes joining, recalls end marches before their
/// fights, single mail hides alliance mail. So they play in phases that go round.
inline constexpr std::size_t PhaseCount = 6;

/// Sets the switches of the phase with this running number, and has the game master hand out what it uses up.
void BeginPhase(const Panel& panel, std::size_t number);

}  // namespace LoadTest
