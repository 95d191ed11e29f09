/*
 * Shows the aerial view of a stage with a unit tapped, and the window for choosing a stage's
 * captains. Both helpers hire captains in the login callback, so a crew exists before a window
 * opens. Scout goes round the map: it fills the list of units itself and hands the tapped one
 * directly to the info views.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/hud/BattleWindowData.h"
#include "battle/screens/setup/AerialViewController.h"
#include "battle/screens/setup/BaseUnitInfoView.h"
#include "battle/screens/setup/StageFleetSave.h"
#include "battle/screens/setup/StageFleetUI.h"
#include "engine/device/StoredSettings.h"
#include "player/system/PlayerSystem.h"
#include "samples/Sample.h"
#include "samples/battle/SampleUnits.h"
#include "tables/ships/ShipGroupSettings.h"
#include "world/screens/fleets/CaptainCrew.h"

namespace {

// There are five places for captains; the samples pass {}, which sets them all to zero, so the
// window starts with nobody chosen.
StageFleetUI& OpenFleet(Samples::Stage& stage, int stageId, const std::array<int, 5>& captains) {
    stage.LogIn([](Standin::Player& player) { Standin::HireCrew(player, {4, 9, 12, 6, 2, 1, 20}); });
    const auto data = std::make_shared<StageFleetUIData>();
    const auto save = std::make_shared<StageFleetSave>();
    save->captains = captains;
    data->stageId = stageId;
    data->save = save;
    return stage.Open<StageFleetUI>(UIName::StageFleetUI, data);
}

/// The aerial view of a stage with some ships and towers, of which the player has tapped one.
void Scout(Samples::Stage& stage, std::size_t tapped) {
    stage.LogIn([](Standin::Player& player) { Standin::HireCrew(player, {4, 9, 12}); });
    // Saved under the player's id, which is known only after the login, and before the window
    // opens that may read it. The three places not named stay zero.
    Engine::Service<Engine::StoredSettings>().Set(
        StageFleetSave::SettingKey,
        StageFleetSave{.playerId = GetSubsystem<PlayerSystem>()->PlayerId().Value(), .captains = {3, 2}}.ToJson());
    auto& enemies = Engine::Service<SampleUnits>();
    const auto data = std::make_shared<BattleInputInitData>();
    data->stageId = 3;
    // The order gives tapped its meaning: 0 and 1 are the ships, 2 to 4 the towers. at() below
    // throws for anything higher.
    for (const int group : {1022, 1032})
        data->units.push_back(enemies.Ships(*TableManager::ShipGroupSettings::Get(group)));
    for (const int tower : {101, 101, 701}) data->units.push_back(enemies.Tower(tower));
    stage.Open(UIName::BattleInputUI, data);
    auto& panel = stage.Object("_unitScout");
    panel.SetActive(true);
    GameLogic::EmptyVisibleUnitImpl tap;
    tap.SetUnit(data->units.at(tapped).Get());
    // Includes inactive views, so that one which is still switched off gets the unit as well.
    for (auto* const view : panel.GetAllInChildren<BaseUnitInfoView>(Engine::Inactive::Include))
        view->SetVisibleUnit(*stage.Window().GetInChildren<AerialViewController>(), tap);
    stage.Step(3);
    // The window shares this data, so the units are let go only after the step that shows them.
    data->units.clear();
}

}  // namespace

WINDOW_SAMPLE(BattleInputUI, ship) {
    Scout(stage, 0);
}

WINDOW_SAMPLE(BattleInputUI, tower) {
    Scout(stage, 2);
}

WINDOW_SAMPLE(StageFleetUI, empty) {
    OpenFleet(stage, 1, {});
}

WINDOW_SAMPLE(StageFleetUI, chosen) {
    // Starts from empty places, so the captains shown are the ones picked from the crew hired at
    // login.
    OpenFleet(stage, 1, {}).AutoSelectCaptain();
}
