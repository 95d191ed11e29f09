#pragma once

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <vector>

#include "battle/BattleTypes.h"

namespace GameLogic {

/// What the battle's side knows of the player's parts; a service of the runtime that the military subsystem fills in.
struct MilitaryParts {
    struct Part {
        int Type = 0;  ///< a PartType
        int abilityType = 0;
        float abilityValue = 0;
    };

    /// By unique id. Empty while the subsystem is not ready.
    std::function<std::optional<Part>(int uniqueId)> GetPart;
};

/// One of the player's parts in a slot.
class EquipPartInfo {
public:
    EquipPartInfo(int slotID, int uniqueID) : SlotID(slotID), UniqueID(uniqueID) {}

    int SlotID;
    int UniqueID;

    /// A PartType; the first one that is found is kept. -1, with a line in the log, for a part that cannot be found.
    int PartType() const;

private:
    mutable int _partType = -1;
};
using IEquipPartInfo = EquipPartInfo;

/// The parts that one type of ship carries, and what they add up to. For the main thread. A part that cannot be found
/// is logged and adds nothing.
class PartModule {
public:
    static constexpr int s_MaxPartCount = 5;  ///< the highest slot

    /// Sums by the type of ability.
    using Attributes = std::map<int, float>;
    struct Difference {
        Attributes totals;
        std::vector<int> differRefValue;  ///< the abilities of the new part and of the one that it replaces
    };

    /// It replaces the part in the slot; unique id 0 only empties it. A slot that is too high gets a warning.
    void AddPart(int slotId, int uniqueId);
    void RemovePart(int slotId);
    void RemoveAllPart() { _partDictionary.clear(); }

    /// Null for an empty slot.
    const EquipPartInfo* GetPart(int slotId) const;
    std::vector<EquipPartInfo> GetEquipPartList() const;
    int GetPartAmount(PartType partType) const;
    bool IsPartInUse(int uId) const { return FindByUniqueId(uId) != nullptr; }
    /// 0 also for a part that is not in use.
    int GetSlotIdx(int uId) const;

    Attributes GetAttribute() const;
    static Attributes GetAttribute(std::span<const int> equipPartList);
    static void GetAttribute(int uId, Attributes& sums);
    /// How it would be with this part in this slot.
    Difference GetDifferAttribute(int slotId, int uniqueId) const;

private:
    const EquipPartInfo* FindByUniqueId(int uId) const;

    std::map<int, EquipPartInfo> _partDictionary;
};
using IPartModule = PartModule;

}  // namespace GameLogic
