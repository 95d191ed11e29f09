#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

class FullShipViewInfo;

/// The captains whom a player has chosen for his ships in stages. The device keeps one choice.
struct StageFleetSave {
    static constexpr std::string_view SettingKey = "StageFleetSave";

    std::uint64_t playerId = 0;
    std::array<int, 5> captains{};  ///< ids by slot; 0 for an empty one

    /// What the device has kept, as text.
    std::string ToJson() const;
    /// Null for a text that is no such choice.
    static std::shared_ptr<StageFleetSave> FromJson(std::string_view text);

    /// Takes out whom the player no longer has.
    void CheckCaptains();
    /// A stack of ships with the parts that the player has fitted, led by these captains.
    FullShipViewInfo GetViewInfo(int shipId, int count) const;
};
