#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace ProtocolDefine {
struct CombatUnit;
struct GuildFlag;
struct MSG_GS2CL_AREA_OBJECT_SYNC_BATTLE_NOTIFY;
}  // namespace ProtocolDefine

/// A battle that is shown on the world map. Each notice makes a new one.
struct WorldMapBattleInfo {
    using Units = std::vector<std::shared_ptr<ProtocolDefine::CombatUnit>>;

    std::uint64_t AreaObjId = 0;
    Units CombatUnit;  ///< of both sides; none once it is over
    std::string AttackerName, DefenderName;
    std::shared_ptr<const ProtocolDefine::GuildFlag> AttackerFlag, DefenderFlag;  ///< null without an alliance

    WorldMapBattleInfo() = default;
    explicit WorldMapBattleInfo(const ProtocolDefine::MSG_GS2CL_AREA_OBJECT_SYNC_BATTLE_NOTIFY& info);
    explicit WorldMapBattleInfo(Units input) : CombatUnit(std::move(input)) {}
};
