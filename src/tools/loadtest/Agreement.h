#pragma once

#include <string>
#include <vector>

namespace Standin {
class Player;
}

namespace Subsystems {
class ISystemManager;
}

namespace LoadTest {

/// Where a client knows its player otherwise than the server does, a line each: "item 20102: 3 here, 4 there". Nothing
/// may be under way between the two. What grows by itself may differ by a step, and the bonuses of subsystems that the
/// client lacks are left out.
std::vector<std::string> Differences(const Subsystems::ISystemManager& client, Standin::Player& there);

}  // namespace LoadTest
