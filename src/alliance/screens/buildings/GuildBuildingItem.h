#pragma once

#include "alliance/screens/buildings/GuildBuildingStateView.h"
#include "ui/images/IconIdToSpriteCollection.h"

class GuildBuildingDetailUI;
class LanguageSwitcher;
class LocationTextUI;
namespace TableManager {
class WorldBuildingLevelSetting;
class WorldBuildingSetting;
}  // namespace TableManager

/// A kind of building in the lists of an alliance's buildings, with the one that stands.
class GuildBuildingItem : public GuildBuildingStateView {
public:
    GuildBuildingItem() : GuildBuildingStateView({"buildingHpText", "timeText", "iconSetting"}) {}

    /// `buildingInfo` is null while the alliance has none of this kind.
    void SetWorldBuildingSetting(const TableManager::WorldBuildingSetting& buildingSetting,
                                 const std::shared_ptr<GuildBuildingInfo>& buildingInfo);
    /// Leads to it on the map.
    void OnGoToClick();
    void OnIconClick();

private:
    void ShowBuilt();

    // One of these two is shown.
    Engine::Field<Engine::SceneObject> notBuiltRoot{this, "notBuiltRoot"};
    Engine::Field<Engine::SceneObject> builtRoot{this, "builtRoot"};
    Engine::Field<Engine::Image> buildingIcon{this, "buildingIcon"};
    Engine::Field<LanguageSwitcher> buildingName{this, "buildingName"};
    Engine::Field<LocationTextUI> positionText{this, "positionText"};
    Engine::Field<Engine::SceneObject> gotoButton{this, "gotoButton"};
    Engine::Field<Engine::SceneObject> buildingState{this, "buildingState", Engine::Unset::StaysEmpty};
    Engine::Field<GuildBuildingDetailUI> detailUI{this, "detailUI"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> worldBuildingIconCollection{this,
                                                                                         "worldBuildingIconCollection"};

    const TableManager::WorldBuildingSetting* _buildingSetting = nullptr;
    const TableManager::WorldBuildingLevelSetting* _buildingLevelSetting = nullptr;
};
