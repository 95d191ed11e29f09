#pragma once

#include <array>
#include <deque>
#include <memory>

#include "resources/loading/ObjectFieldSaveAsString.h"
#include "ui/UIName.h"
#include "world/scene/entry/WorldMapBattleInfoView.h"
#include "world/scene/labels/AlienInfoUi.h"
#include "world/scene/labels/BuildingInfoInSceneUi.h"
#include "world/scene/labels/CampFlag.h"
#include "world/scene/labels/CampFlagColorConfig.h"
#include "world/scene/labels/CapitalInfoUi.h"
#include "world/scene/labels/ResourceInfoUi.h"
#include "world/scene/labels/SuperResourceInfoUi.h"
#include "world/scene/placing/BuildModeUi.h"
#include "world/scene/weapons/WarWeaponTargetSelectUi.h"

namespace Engine {
class Canvas;
}
class BuildWorldBuildingEvent;
class FullScreenEvent;
class March;
class ShowWeaponTargetSelectUiEvent;
class TeleportCapitalEvent;
class WorldMapCameraController;

/// The widgets over the world map: it lends labels to the things there, opens the modes in which the player places a
/// building or aims a weapon, and says when the main HUD must go.
///
/// A mode lasts as long as its panel is active. Placing a building and the panel of a march end each other.
class WorldMapUiController : public BaseComponent {
public:
    template <class Widget>
    using Wrap = Utility::ObjectFieldSaveAsString<Widget>;
    using CapitalInfoUiWrap = Wrap<CapitalInfoUi>;
    using ResourceInfoUiWrap = Wrap<ResourceInfoUi>;
    using AlienInfoUiWrap = Wrap<AlienInfoUi>;
    using BuildingInfoInSceneUiWrap = Wrap<BuildingInfoInSceneUi>;
    using SuperResourceInfoUiWrap = Wrap<SuperResourceInfoUi>;
    using WorldMapBattleInfoViewWrap = Wrap<WorldMapBattleInfoView>;
    using CampFlagWrap = Wrap<CampFlag>;
    using BuildModeUiWrap = Wrap<::BuildModeUi>;
    using WarWeaponTargetSelectUiWrap = Wrap<::WarWeaponTargetSelectUi>;

    Engine::Field<WorldSceneEntry> worldSceneEntry{this, "worldSceneEntry", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Canvas> flagCanvas{this, "flagCanvas"};
    Engine::Field<Engine::Canvas> nameCanvas{this, "nameCanvas"};
    Engine::Field<Engine::Canvas> battleInfoCanvas{this, "battleInfoCanvas"};
    Engine::Field<Engine::Canvas> uiCanvas{this, "uiCanvas"};  ///< of the two modes; placing happens at its height
    Engine::Field<CapitalInfoUiWrap> capitalInfoTemplate{this, "capitalInfoTemplate"};
    Engine::Field<ResourceInfoUiWrap> resourceInfoUiTemplate{this, "resourceInfoUiTemplate"};
    Engine::Field<AlienInfoUiWrap> alienInfoUiTemplate{this, "alienInfoUiTemplate"};
    Engine::Field<BuildingInfoInSceneUiWrap> buildingInfoUiTemplate{this, "buildingInfoUiTemplate"};
    Engine::Field<SuperResourceInfoUiWrap> superResourceInfoUiTemplate{this, "superResourceInfoUiTemplate"};
    Engine::Field<WorldMapBattleInfoViewWrap> battleInfoView{this, "battleInfoView"};
    Engine::Field<CampFlagWrap> campFlagTemplate{this, "campFlagTemplate"};
    Engine::Field<BuildModeUiWrap> buildModeUiTemplate{this, "buildModeUiTemplate"};
    Engine::Field<WarWeaponTargetSelectUiWrap> weaponTargetSelectUiTemplate{this, "weaponTargetSelectUiTemplate"};
    Engine::Field<std::shared_ptr<CampFlagColorConfig>> campFlagColorConfig{this, "campFlagColorConfig"};
    Engine::Field<WorldMapCameraController> worldMapCameraController{this, "worldMapCameraController",
                                                                     Engine::Unset::StaysEmpty};

    /// The main HUD hides while one of these windows is shown.
    static constexpr std::array NoMainUiNames{UIName::EmptyTileTapUI,      UIName::CapitalProfileUI,
                                              UIName::AliensProfileUI,     UIName::MineInfoUI,
                                              UIName::SuperMineInfoUI,     UIName::WorldBuildingTapUI,
                                              UIName::GuildBuildingListUI, UIName::WorldMapWeaponChooseTargetUI,
                                              UIName::WorldMapWeaponUI,    UIName::KingdomSelectUI};

    /// Ends when the labels and modes can be shown.
    Engine::Routine Initialize();

    // Labels, at a place in the world. Null when the template is missing. Give them back when they are no longer seen;
    // only the bar of a battle ends by itself.
    CapitalInfoUi* CreateCapitalInfoUi(const Engine::Transform& infoPos);
    ResourceInfoUi* CreateResourceInfoUi(const Engine::Transform& infoPos);
    SuperResourceInfoUi* CreateSuperResourceInfoUi(const Engine::Transform& infoPos);
    AlienInfoUi* CreateAlienInfoUi(const Engine::Transform& infoPos);
    BuildingInfoInSceneUi* CreateBuildingInfoUi(const Engine::Transform& infoPos);
    CampFlag* CreateCampFlagImage(const Engine::Transform& campMarkPos);
    WorldMapBattleInfoView* CreateBattleInfo(const Engine::Transform& infoTextPos);
    void RecycleCapitalInfoUi(CapitalInfoUi& label);
    void RecycleResourceInfoUi(ResourceInfoUi& label);
    void RecycleSuperResourceInfoUi(SuperResourceInfoUi& label);
    void RecycelGuerrillasInfoUi(AlienInfoUi& label);
    void RecycleBuildingInfoUi(BuildingInfoInSceneUi& label);
    void RecycleCampImage(CampFlag& flag);

    /// Opens the panel of a march that has troops.
    void ShowTroopUI(const std::shared_ptr<March>& march);
    void HideTroopUI();
    void HideAllUi();

    // Build mode, for a building of the player's alliance or for his port. Its square stays on the map.
    bool IsBuildMode() const;
    /// Null until the start-up has made it.
    ::BuildModeUi* BuildModeUi() const { return _buildModeUi; }
    using Building = TableManager::WorldBuildingSetting;
    using BuildingLevel = TableManager::WorldBuildingLevelSetting;
    /// In the middle of the view.
    void ShowBuildModeUi(const Building* building, const BuildingLevel* level, bool useGold, int goldCost);
    void ShowBuildModeUi(int indexX, int indexY, const Building* building, const BuildingLevel* level, bool useGold,
                         int goldCost);
    void ShowBuildModeUiForTeleport(int targetX, int targetY, const TableManager::ItemSetting* itemSetting,
                                    bool useGold);
    void HideBuildModeUi();
    void MoveBuildModeUiTo(int indexX, int indexY);
    void MoveBuildModeUiTo(Engine::Vector3 point);

    // Aiming a weapon.
    bool IsWeaponTargetSelectMode() const;
    /// Null until the start-up has made it.
    ::WarWeaponTargetSelectUi* WarWeaponTargetSelectUi() const { return _warWeaponTargetSelectUi; }
    void ShowWarWeaponTargetSelectUi(const std::shared_ptr<WarWeaponClientInfo>& weapon);
    void HideWarWeaponTargetSelectUi();
    void WarWeaponTargetTapAt(Engine::Vector3 point);

    /// Tells the main HUD whether it may be seen. The two modes call it when they begin and end.
    void RefreshMainUIVisibility();

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    /// Idle ones; the first is lent next.
    template <class Label>
    using Pool = std::deque<Engine::Ref<Label>>;

    bool MayShowMainUi() const;
    void ShowCanvases(bool show);
    /// Opens the panel for a square that begins at this tile, or as near as the map allows.
    void OpenBuildModeUi(int& indexX, int& indexY, int size);
    void PlaceBuildModeUi(int& indexX, int& indexY, int size);

    void OnBuildWorldBuilding(const BuildWorldBuildingEvent& event);
    void OnTeleportCapital(const TeleportCapitalEvent& event);
    void OnShowWeaponTargetSelectUi(const ShowWeaponTargetSelectUiEvent& event);
    void OnBackKey();
    void OnRecvFullScreenEvent(const FullScreenEvent& event);

    Pool<CapitalInfoUi> _capitalInfoUiQueue;
    Pool<ResourceInfoUi> _resourceInfoUiQueue;
    Pool<SuperResourceInfoUi> _superResourceInfoUiQueue;
    Pool<AlienInfoUi> _alienInfoUiQueue;
    Pool<BuildingInfoInSceneUi> _builgingInfoUiQueue;
    Pool<CampFlag> _campImageQueue;
    Engine::Ref<::BuildModeUi> _buildModeUi;
    Engine::Ref<::WarWeaponTargetSelectUi> _warWeaponTargetSelectUi;
    bool _isTroopUiWanted = false;
    double _timer = 0;  ///< when the labels were last counted, in seconds of real time
};
