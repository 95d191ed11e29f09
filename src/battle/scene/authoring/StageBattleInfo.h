#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class MappingUnitBase;
class StageSave;

/// Turns the open scene, in which a stage was laid out, into what battles are fought with.
class StageBattleInfo {
public:
    /// The camps one after the other, each by slots, and those of one slot in the order of the scene.
    struct UnitComparer {
        /// Negative when a comes first.
        static int Compare(const MappingUnitBase& a, const MappingUnitBase& b);
    };

    /// The units of the scene in this order.
    static std::vector<MappingUnitBase*> FindUnits();
    /// The description of the battlefield (StageDescription.h). Throws for a unit that no stage can have, and without a
    /// StageEditor in the scene.
    static std::string Serialize(bool isPve);
    /// What was laid out for such a description. Throws std::invalid_argument, which says what is wrong with it.
    static std::unique_ptr<StageSave> Deserialize(std::string_view description);
};
