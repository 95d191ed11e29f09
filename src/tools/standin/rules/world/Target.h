#pragma once

#include <optional>

#include "tools/standin/rules/world/Kingdom.h"

enum class EErrorCode : std::int32_t;

namespace Standin {

/// An object of the map as troops and weapons see it. It holds only within a rule.
struct Target {
    /// None for a march or an unknown id.
    static std::optional<Target> Find(Server& server, std::uint64_t id);
    /// None for a player without one.
    static std::optional<Target> CapitalOf(Player& player);

    Server* server = nullptr;
    std::uint64_t id = 0;
    Square place;
    // One of them is set.
    MapCapital* capital = nullptr;
    MapField* field = nullptr;
    MapAlien* alien = nullptr;
    MapBuilding* building = nullptr;

    EBattleTargetType Kind() const;
    /// The owner of a capital or the first gatherer on a field; else null.
    Player* Holder() const;
    /// 0 when it belongs to none.
    int AllianceId() const;
    /// It is his or his alliance's.
    bool IsOnSideOf(Player& player) const;
    bool IsShielded() const;
    /// Success, or why the player may not move against it.
    EErrorCode CheckEnemyOf(Player& player) const;

    /// Its middle.
    std::shared_ptr<Wire::AreaObjectInfo> Point() const;
    /// Kingdom, x and y.
    std::vector<std::int32_t> Position() const { return {Kingdom::Id, place.x, place.y}; }
};

/// Empty when there is no such alliance.
std::string ShortNameOfAlliance(Server& server, int allianceId);

}  // namespace Standin
