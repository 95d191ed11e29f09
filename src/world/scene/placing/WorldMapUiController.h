#pragma once

#include <memory>

#include "resources/loading/ObjectFieldSaveAsString.h"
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
class March;
class WorldMapCameraController;

/// The widgets over the world map: it lends labels to the things there, opens the modes in which the player places a
/// building or aims a weapon, and says when the main HUD must go.
///
/// It is not built yet: there are no labels and no modes.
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

    /// Ends when the labels and modes can be shown.
    Engine::Routine Initialize() { co_return; }

    // Labels, at a place in the world. Null when the template is missing. Give them back when they are no longer seen;
    // only the bar of a battle ends by itself.
    CapitalInfoUi* CreateCapitalInfoUi(const Engine::Transform&) { return nullptr; }
    ResourceInfoUi* CreateResourceInfoUi(const Engine::Transform&) { return nullptr; }
    SuperResourceInfoUi* CreateSuperResourceInfoUi(const Engine::Transform&) { return nullptr; }
    AlienInfoUi* CreateAlienInfoUi(const Engine::Transform&) { return nullptr; }
    BuildingInfoInSceneUi* CreateBuildingInfoUi(const Engine::Transform&) { return nullptr; }
    CampFlag* CreateCampFlagImage(const Engine::Transform&) { return nullptr; }
    WorldMapBattleInfoView* CreateBattleInfo(const Engine::Transform&) { return nullptr; }
    void RecycleCapitalInfoUi(CapitalInfoUi&) {}
    void RecycleResourceInfoUi(ResourceInfoUi&) {}
    void RecycleSuperResourceInfoUi(SuperResourceInfoUi&) {}
    void RecycelGuerrillasInfoUi(AlienInfoUi&) {}
    void RecycleBuildingInfoUi(BuildingInfoInSceneUi&) {}
    void RecycleCampImage(CampFlag&) {}

    // The panel of a march. Opening it ends build mode, and the other way round.
    void ShowTroopUI(const std::shared_ptr<March>&) {}
    void HideTroopUI() {}
    void HideAllUi() {}

    // Build mode.
    bool IsBuildMode() const { return false; }
    /// Null until the start-up has made it.
    ::BuildModeUi* BuildModeUi() const { return nullptr; }
    void HideBuildModeUi() {}
    // The square stays on the map.
    void MoveBuildModeUiTo(int, int) {}
    void MoveBuildModeUiTo(Engine::Vector3) {}

    // Aiming a weapon.
    bool IsWeaponTargetSelectMode() const { return false; }
    /// Null until the start-up has made it.
    ::WarWeaponTargetSelectUi* WarWeaponTargetSelectUi() const { return nullptr; }
    void WarWeaponTargetTapAt(Engine::Vector3) {}

    /// Tells the main HUD whether it may be seen. The two modes call it when they begin and end.
    void RefreshMainUIVisibility() {}
};
