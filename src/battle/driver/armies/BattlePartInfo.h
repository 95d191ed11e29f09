#pragma once

#include <array>

#include "battle/UnitType.h"
#include "core/memory/RefCountedObject.h"

namespace GameLogic {

enum class PartType;

/// The parts that a ship carries into battle, one of each PartType.
class BattlePartInfo : public Utility::MemoryManagement::RefCountedObject<BattlePartInfo> {
public:
    static constexpr int ReserveSize = 500;

    /// The four types of warship begin with their basic parts, of no quality; other units with none.
    static Utility::MemoryManagement::Counted<BattlePartInfo> Allocate(UnitType type);

    /// Puts the part into the slot of its type. Id 0 stands for none; an unknown part is logged and left out.
    void AddPart(int partID, int quality);
    /// Both are 0 for an empty slot.
    void GetPartData(PartType partType, int& partID, int& partQuality) const;

private:
    std::array<int, 5> _parts{};
    std::array<int, 5> _qualities{};
};

}  // namespace GameLogic
