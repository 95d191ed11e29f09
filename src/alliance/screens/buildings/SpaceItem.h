#pragma once

#include "alliance/screens/buildings/GuildBuildingStateView.h"
#include "ui/images/IconIdToSpriteCollection.h"

class GuildBuildingDetailUI;
class GuildBuildingSpaceInfo;
class LanguageSwitcher;
class SpaceListPanel;
namespace TableManager {
class WorldBuildingLevelSetting;
}

/// A strategic base: who holds it, what stands on it and how far it is from the player's port.
class SpaceItem : public GuildBuildingStateView {
public:
    SpaceItem() : GuildBuildingStateView({"buildingHpText", "timeText", "iconSetting"}) {}

    void SetSapceInfo(const std::shared_ptr<GuildBuildingSpaceInfo>& spaceInfo);
    /// Leads to it on the map.
    void OnGotoClick();
    void OnIconClick();

private:
    void ShowDistance();
    void ShowOwner(int ownGuildId);
    /// It is the player's own alliance's.
    void ShowOwnBuilding();
    void ShowIcon(const TableManager::WorldBuildingLevelSetting* levelSetting);
    /// "[ABC]Radar station"
    std::string BuildingName() const;

    Engine::Field<SpaceListPanel> spaceListPanel{this, "spaceListPanel"};
    // One of these two is shown.
    Engine::Field<Engine::SceneObject> notBuiltRoot{this, "notBuiltRoot"};
    Engine::Field<Engine::SceneObject> builtRoot{this, "builtRoot"};
    Engine::Field<Engine::Image> buildingIcon{this, "buildingIcon"};
    Engine::Field<LanguageSwitcher> stateText{this, "stateText"};
    Engine::Field<LanguageSwitcher> buildingName{this, "buildingName"};
    Engine::Field<Engine::Text> distanceText{this, "distanceText"};
    Engine::Field<GuildBuildingDetailUI> detailUI{this, "detailUI"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> worldBuildingIconCollection{this,
                                                                                         "worldBuildingIconCollection"};

    std::shared_ptr<GuildBuildingSpaceInfo> _spaceInfo;
};
