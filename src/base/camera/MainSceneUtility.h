#pragma once

#include <memory>
#include <optional>

#include "ui/UIName.h"

namespace TableManager {
class ConditionSetting;
}
class BuildingSpaceInfo;

/// Leads the player to something in the home port. From other scenes that begins with a change to it. Focus means a
/// close-up, with which the window opens.
struct MainSceneUtility {
    using Space = std::shared_ptr<BuildingSpaceInfo>;

    /// To where the building has its highest level, else to the first space for it. When that cannot be used yet, a
    /// hint says why and the answer is null.
    static Space MoveCameraToBuildingSpaceByBuildingId(int buildingId, bool focus, bool smoothly,
                                                       std::optional<UIName> window = {});
    static Space MoveCameraToBuildingSpaceBySpaceId(int spaceId, bool focus, bool smoothly,
                                                    std::optional<UIName> window = {});
    /// Towers count from 1.
    static void MoveCameraToCityWallTowerPosition(int index, bool smoothly, bool focus);
    /// Changes no scene.
    static void MoveCameraToAreaByAreaID(int areaId);

    /// Tells the player which level of which building a space's condition asks for.
    static void HintBuildingLevel(const TableManager::ConditionSetting& condition);
};
