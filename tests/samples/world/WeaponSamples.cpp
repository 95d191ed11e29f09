/*
 * Shows the weapon windows before and after weapons have struck the player's own port. FireAtHome
 * logs in with the material, unlocks the weapons and fires them through WorldWeaponSystem, so the
 * strikes take the same path as in play. The samples then open a window, two of them after
 * fetching the map again.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Toggle.h"
#include "player/system/PlayerSystem.h"
#include "samples/Sample.h"
#include "tools/standin/rules/items/Stock.h"
#include "ui/hints/HintManager.h"
#include "world/sync/WorldMapSystem.h"
#include "world/weapons/WorldMapWeaponBuffUiInitData.h"
#include "world/weapons/WorldWeaponSystem.h"

namespace Samples {

namespace {

constexpr int Antimatter = 35, EmpCannon = 100001, DomeGenerator = 100002, IronDome = 100004;

WorldMapPosition Home() {
    return GetSubsystem<PlayerSystem>()->PlayerPosition().Value();
}

/// All weapons are unlocked, and these have struck at the player's own port.
void FireAtHome(Stage& stage, std::initializer_list<int> weapons) {
    stage.LogIn([](auto& player) { Standin::Give(player, {{Antimatter, 100}}); });
    // Set before the first shot, so that the lock is in place when firing brings up hints.
    HintManager::Instance()->lockShow = true;
    stage.Command("pm weapondebug 1");
    for (const int weapon : weapons) {
        GetSubsystem<WorldWeaponSystem>()->RequestUseWarWeapon(weapon, Home().x, Home().y);
        // Settles after every shot, so one request is answered before the next is sent.
        stage.Settle();
    }
}

}  // namespace

WINDOW_SAMPLE(WorldMapWeaponUI, locked) {
    stage.LogIn();
    stage.Open(UIName::WorldMapWeaponUI);
}

WINDOW_SAMPLE(WorldMapWeaponUI, fired) {
    FireAtHome(stage, {DomeGenerator, IronDome});
    stage.Open(UIName::WorldMapWeaponUI);
}

WINDOW_SAMPLE(WorldMapWeaponUI, ultimate) {
    stage.LogIn();
    // Toggles are picked by their order beneath the window, counted from zero, so moving one in
    // the layout changes which page is shown.
    stage.Open(UIName::WorldMapWeaponUI).GetAllInChildren<Engine::Toggle>()[1]->SetOn(true);
}

WINDOW_SAMPLE(WorldMapWeaponUI, resistance) {
    FireAtHome(stage, {IronDome});
    stage.Open(UIName::WorldMapWeaponUI).GetAllInChildren<Engine::Toggle>()[2]->SetOn(true);
}

WINDOW_SAMPLE(WorldMapWeaponChooseTargetUI, usual) {
    stage.LogIn();
    stage.Open(UIName::WorldMapWeaponChooseTargetUI);
}

WINDOW_SAMPLE(WorldMapWeaponBuffUI, struck) {
    FireAtHome(stage, {DomeGenerator, IronDome});
    auto& map = *GetSubsystem<WorldMapSystem>();
    // The map is requested after the strikes, so that the tile under the port comes with their
    // effects. The tile is looked up once the answer has settled.
    map.RequestWorldMapData(Home());
    stage.Settle();
    stage.Open(UIName::WorldMapWeaponBuffUI,
               std::make_shared<WorldMapWeaponBuffUiInitData>(map.WorldMapInfo().GetTileInfoAt(Home().x, Home().y)));
}

// Takes the same steps as the struck sample but fires nothing, so the window opens on a port
// without strikes.
WINDOW_SAMPLE(WorldMapWeaponBuffUI, spared) {
    stage.LogIn();
    auto& map = *GetSubsystem<WorldMapSystem>();
    map.RequestWorldMapData(Home());
    stage.Settle();
    stage.Open(UIName::WorldMapWeaponBuffUI,
               std::make_shared<WorldMapWeaponBuffUiInitData>(map.WorldMapInfo().GetTileInfoAt(Home().x, Home().y)));
}

}  // namespace Samples
