/*
 * Shows the building screen, the level tables, the base information and the repair plant. The
 * state behind a window is prepared with pm commands and ordinary requests, so a sample logs in
 * first, sets the levels it needs and opens its window after that. OpenBuildingScreen replaces the
 * tap on a building in the scene: it makes a bare space that knows little more than its id and
 * passes it on as the focus.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/screens/buildings/CommonBuildingUi.h"
#include "base/screens/repair/MaintenancePlantUI.h"
#include "core/config/ConstantDefine.h"
#include "protocol/messages/Battles.h"
#include "samples/Sample.h"
#include "ships/screens/shipyard/DestroyDamagedShipPanel.h"
#include "tables/base/BuildingSettings.h"
#include "tools/standin/rules/ships/Ships.h"
#include "tutorial/NewbieManager.h"
#include "views/forms/FormUiInitData.h"

namespace {

// These number spaces and not buildings: the build sample puts building 10015 on space 31. Some
// commands below spell out 31 and 41 as text, so those have to change along with the constants.
constexpr int HeadquartersSpace = 1, FarmSpace = 31, RepairPlantSpace = 28, RemovableSpace = 41;

/// On a space without a scene around it.
CommonBuildingUi& OpenBuildingScreen(Samples::Stage& stage, int spaceId, int buildingId = 0) {
    // The object is switched off before BuildingSpace is added to it, and _spaceId is then set by
    // hand for the screen to go by. A buildingId is passed only for a building yet to be built;
    // otherwise it stays 0.
    Engine::SceneObject& place = Engine::SceneObject::Create("Space");
    place.SetActive(false);
    const auto focus = std::make_shared<CurrentFocusSpace>();
    focus->buildingSpace = &place.Add<BuildingSpace>();
    focus->buildingSpace->_spaceId = spaceId;
    return stage.Open<CommonBuildingUi>(UIName::CommonBuildingUI,
                                        std::make_shared<CommonBuildingUiData>(focus, buildingId));
}

// The command takes the space first and then the level: space 1 and level 4 give "pm
// setcitybuildinglevel 1 4".
void LogInWithLevel(Samples::Stage& stage, int spaceId, int level) {
    stage.LogIn();
    stage.Command("pm setcitybuildinglevel " + std::to_string(spaceId) + " " + std::to_string(level));
}

// Leaves the farm under way from level 2 to 3. Settling lets the answer arrive before a caller
// opens a window on that state.
void StartFarmUpgrade(Samples::Stage& stage) {
    LogInWithLevel(stage, HeadquartersSpace, 4);
    stage.Command("pm setcitybuildinglevel 31 2");
    BuildRequestResult result{};
    GetSubsystem<BuildingSystem>()->SendUpgradeBuilding(FarmSpace, result);
    stage.Settle();
}

// The order matters: the headquarters is raised before area 2 is requested, the lesson is locked
// out before the unlocking that would bring it up, and space 41 gets its building last.
CommonBuildingUi& OpenRemovable(Samples::Stage& stage) {
    LogInWithLevel(stage, HeadquartersSpace, 4);
    NewbieManager::Instance()->lockShow = true;  // a lesson follows the new area
    GetSubsystem<BuildingSystem>()->SendUnlockArea(2);
    stage.Command("pm setcitybuildinglevel 41 3");
    return OpenBuildingScreen(stage, RemovableSpace);
}

// The row is dereferenced unchecked, so buildingId must be in the building table.
void OpenLevelTable(Samples::Stage& stage, int buildingId) {
    stage.Open(UIName::FormUI,
               FormUiInitData::GetBuildingInitData(*TableManager::BuildingSettings::Get(buildingId), 2));
}

MaintenancePlantUI& OpenRepairPlant(Samples::Stage& stage) {
    // The pairs are ship id and amount. The ships are arranged in the login callback, before the
    // plant is raised and its window opens.
    stage.LogIn([](Standin::Player& player) {
        Standin::MoveShips(player, {{401, 12}, {203, 40}, {201, 130}, {102, 25}, {301, 6}}, EArmyState::eDead,
                           EArmyState::eDamaged);
    });
    stage.Command("pm setcitybuildinglevel " + std::to_string(RepairPlantSpace) + " 2");
    return stage.Open<MaintenancePlantUI>(UIName::MaintenancePlantUI);
}

}  // namespace

WINDOW_SAMPLE(CommonBuildingUI, build) {
    stage.LogIn();
    OpenBuildingScreen(stage, FarmSpace, 10015);
}

WINDOW_SAMPLE(CommonBuildingUI, upgrade) {
    LogInWithLevel(stage, HeadquartersSpace, 3);
    stage.Command("pm setcitybuildinglevel 31 2");
    OpenBuildingScreen(stage, FarmSpace);
}

WINDOW_SAMPLE(CommonBuildingUI, lacking) {
    StartFarmUpgrade(stage);
    // The farm keeps the builders busy while the screen is opened on the headquarters.
    OpenBuildingScreen(stage, HeadquartersSpace);
}

WINDOW_SAMPLE(CommonBuildingUI, working) {
    StartFarmUpgrade(stage);
    OpenBuildingScreen(stage, FarmSpace);
}

WINDOW_SAMPLE(CommonBuildingUI, highestLevel) {
    LogInWithLevel(stage, HeadquartersSpace, 5);
    OpenBuildingScreen(stage, HeadquartersSpace);
}

WINDOW_SAMPLE(CommonBuildingUI, askingToDemolish) {
    OpenRemovable(stage).OnDemolishClick();
}

WINDOW_SAMPLE(CommonBuildingUI, demolishing) {
    OpenRemovable(stage).OnDemolishUseTimeClick();
}

WINDOW_SAMPLE(FormUI, headquarters) {
    OpenLevelTable(stage, ConstantDefine::HeadquarterId);
}

WINDOW_SAMPLE(FormUI, informationCenter) {
    OpenLevelTable(stage, ConstantDefine::InformationCenterId);
}

WINDOW_SAMPLE(BaseInformationUI, usual) {
    LogInWithLevel(stage, FarmSpace, 3);
    stage.Open(UIName::BaseInformationUI);
}

WINDOW_SAMPLE(MaintenancePlantUI, empty) {
    stage.LogIn();
    stage.Open(UIName::MaintenancePlantUI);
}

WINDOW_SAMPLE(MaintenancePlantUI, choosing) {
    OpenRepairPlant(stage).OnAllSelectClick();
}

WINDOW_SAMPLE(MaintenancePlantUI, repairing) {
    MaintenancePlantUI& window = OpenRepairPlant(stage);
    // Repairing works on the chosen ships, so the selection has to come before it.
    window.OnQuicklySelectClick();
    window.OnFixClick();
}

WINDOW_SAMPLE(MaintenancePlantUI, scrapping) {
    // Ship 203 and the 40 agree with the entry {203, 40} in OpenRepairPlant.
    OpenRepairPlant(stage).destroyShipPanel->Show(203, 3, EShipType::EDestroyer, 15, 40);
}
