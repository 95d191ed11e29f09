#pragma once

#include <memory>
#include <span>

class PartInfoBind;
namespace GameLogic {
class BattlePartInfo;
enum class PartType;
enum class UnitType;
}  // namespace GameLogic

/// Which parts a ship's model carries. An id of 0 stands for the type's basic part, a quality of 0 for Common.
struct AvatarConfig {
    AvatarConfig() = default;
    explicit AvatarConfig(const GameLogic::BattlePartInfo& parts);
    /// Of several parts of one kind the last is shown. Any may be null.
    explicit AvatarConfig(std::span<const std::shared_ptr<PartInfoBind>> parts);

    /// Writes out what the zeros stand for. Only the four types of warship have basic parts.
    void HandleDefaultValue(GameLogic::UnitType unitType);
    /// 0 where there is none.
    static int DefaultPartID(GameLogic::UnitType unitType, GameLogic::PartType partType);

    struct Part {
        int id = 0, quality = 0;
    };
    /// Nothing for a kind that is not shown.
    Part PartOf(GameLogic::PartType partType) const;

    bool useHighPoly = true;
    int weaponPartID = 0, weaponPartQuality = 0;
    int armorPartID = 0, armorPartQuality = 0;
    int otherPartID = 0, otherPartQuality = 0;
    int enginePartID = 0, enginePartQuality = 0;
};
