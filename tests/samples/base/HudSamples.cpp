/*
 * Shows the main HUD over a scene, the ring of buttons around a building and the power-up window.
 * A sample usually prepares levels, ships or running jobs first, settles so that the server's
 * answers are in, and then opens the window through ShowHudOver or ShowRingAround. What comes
 * after that call acts on the open window, such as a press, a change of attributes or a skip in
 * time to something that appears later.
 */
#include "app/scenes/SceneType.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/screens/hud/MainUi.h"
#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "jobs/screens/MainScheduleUI.h"
#include "protocol/messages/Battles.h"
#include "research/tech/TechSystem.h"
#include "samples/Sample.h"
#include "ships/ShipSystem.h"
#include "social/chat/ChatSystem.h"
#include "store/StoreSystem.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/ships/Ships.h"
#include "tools/standin/rules/world/Troops.h"
#include "ui/windows/UIRootHandler.h"
#include "world/screens/troops/FocusTroopProgress.h"

namespace {

using Utility::Scene::SceneType;

// Logs in only if no server is there yet. A sample that needs a prepared player logs in itself
// beforehand, and the others can call this straight away.
void ShowHudOver(Samples::Stage& stage, SceneType scene) {
    if (!stage.server) stage.LogIn();
    auto& hud = stage.Open<Utility::UI::UIRootHandler>(UIName::MainUI);
    // ShowBySceneType is called by its name in a string, with the scene as an int, so the compiler
    // won't notice if the method is renamed or its parameter changes.
    const Engine::Value argument{int(scene)};
    Engine::Operations::Call(hud, "ShowBySceneType", {&argument, 1});
}

// The ring gets a space without a scene: the object is inactive before BuildingSpace is added, and
// _spaceId is set by hand.
void ShowRingAround(Samples::Stage& stage, int spaceId) {
    Engine::SceneObject& object = Engine::SceneObject::Create("Space");
    object.SetActive(false);
    auto& space = object.Add<BuildingSpace>();
    space._spaceId = spaceId;
    const auto focus = std::make_shared<CurrentFocusSpace>(CurrentFocusSpace{space});
    stage.Open(UIName::BuildingFocusUI, std::make_shared<FocusUiShowData>(focus));
}

}  // namespace

WINDOW_SAMPLE(MainUI, port) {
    stage.LogIn();
    for (const char* const line : {"Anybody selling ore? I pay in uranium.", "Enough to glow in the dark. ;-)"})
        GetSubsystem<ChatSystem>()->SendChat(line, nullptr);
    stage.Settle();
    ShowHudOver(stage, SceneType::MainScene);
}

WINDOW_SAMPLE(MainUI, jobs) {
    // The stock and the levels come before the three jobs that build on them: space 31 is upgraded
    // from level 2, and the ships are ordered at space 21, which has level 3.
    stage.LogIn([](Standin::Player& player) { Standin::Give(player, {{21, 90000}, {22, 90000}, {23, 90000}}); });
    for (const char* const level : {"1 4", "4 2", "21 3", "31 2"})
        stage.Command(std::string("pm setcitybuildinglevel ") + level);
    BuildRequestResult result{};
    GetSubsystem<BuildingSystem>()->SendUpgradeBuilding(31, result);
    GetSubsystem<ShipSystem>()->RequestProduceShip(21, 201, 40, false, 0);
    GetSubsystem<TechSystem>()->UpgradeTech(100101);
    // One settling is enough for all three requests above.
    stage.Settle();
    ShowHudOver(stage, SceneType::MainScene);
}

WINDOW_SAMPLE(MainUI, offers) {
    stage.LogIn();
    stage.Command("pm buypackage 10006");
    auto& store = *GetSubsystem<StoreSystem>();
    stage.Command("pm setcitybuildinglevel 1 4");
    // Opens two offers at most, and fewer if none is waiting. Settling inside the loop lets the
    // server's answer arrive before the next check, which could otherwise find the same offer
    // still waiting.
    for (int offer = 0; offer < 2 && store.CheckWaitingLimitPackage(); ++offer) {
        store.SendOpenLimitPackage({});
        stage.Settle();
    }
    ShowHudOver(stage, SceneType::MainScene);
    stage.Skip(5);  // until the first event is named
}

WINDOW_SAMPLE(MainUI, defences) {
    stage.LogIn([](Standin::Player& player) {
        Standin::MoveShips(player, {{201, 130}, {102, 25}}, EArmyState::eDead, EArmyState::eDamaged);
    });
    for (const char* const level : {"1 4", "28 2"}) stage.Command(std::string("pm setcitybuildinglevel ") + level);
    ShowHudOver(stage, SceneType::MainScene);
    // Works on the window that is open, so the HUD must be shown first.
    stage.Window().Get<MainUi>()->ClickSchedule(int(ShowScheduleType::Military));
}

WINDOW_SAMPLE(MainUI, hint) {
    ShowHudOver(stage, SceneType::MainScene);
    // There is no login of its own here: ShowHudOver does that, so the command can't come earlier.
    // The stamina falls while the HUD is already open.
    stage.Command("pm addattr stamina -20");
    stage.Object("Stamina").Get<Engine::Button>()->Press();
}

WINDOW_SAMPLE(MainUI, idle) {
    ShowHudOver(stage, SceneType::MainScene);
    stage.Skip(16);  // until the arrow over the chapter comes
}

WINDOW_SAMPLE(MainUI, world) {
    ShowHudOver(stage, SceneType::WorldScene);
}

WINDOW_SAMPLE(BuildingFocusUI, upgrading) {
    stage.LogIn();
    BuildRequestResult result{};
    GetSubsystem<BuildingSystem>()->SendUpgradeBuilding(1, result);
    // Without this the ring could open before the upgrade is known to be running.
    stage.Settle();
    ShowRingAround(stage, 1);
}

WINDOW_SAMPLE(BuildingFocusUI, shipyard) {
    stage.LogIn();
    ShowRingAround(stage, 21);
}

WINDOW_SAMPLE(BuildingFocusUI, fleets) {
    stage.LogIn([](Standin::Player& player) {
        Fleet fleet;
        // Twelve ships of 201 and eight of 101 set out for the capital of player 78. This happens
        // in the login callback, so the troop is already on its way when the ring opens.
        fleet.ShipList = {{{201, 12}, {101, 8}}};
        const Standin::PlayerTroop troop =
            Standin::RaiseTroop(player, ETroopType::eREINFORCE, *fleet.ToTroopMemberInfo(), 0);
        Standin::SetCourse({troop}, *Standin::Target::CapitalOf(player.GetServer().PlayerOf(78)));
    });
    ShowRingAround(stage, 1);
    // Switched on before the search below, which doesn't ask for inactive children.
    stage.Object("focusTroopListGo").SetActive(true);
    stage.Window().GetInChildren<FocusTroopProgress>()->OnButtonClick();
}

WINDOW_SAMPLE(BuildingFocusUI, farm) {
    stage.LogIn();
    stage.Command("pm setcitybuildinglevel 31 3");
    stage.Command("pm addattr food 10000000");  // a full store
    ShowRingAround(stage, 31);
}

WINDOW_SAMPLE(BuildingFocusUI, empty) {
    stage.LogIn();
    stage.Command("pm setcitybuildinglevel 1 5");
    GetSubsystem<BuildingSystem>()->SendUnlockArea(4);
    stage.Settle();
    // Space 51 is given no level, unlike the spaces in the other samples that set one.
    ShowRingAround(stage, 51);
}

WINDOW_SAMPLE(PowerUpUI, rise) {
    stage.LogIn();
    stage.BeInPort();
    // Opened before the ships are added, so that the power rises while the window is there to show
    // it. The short skip stops soon after the change.
    stage.Open(UIName::PowerUpUI);
    stage.Command("pm addship 201 100");
    stage.Skip(0.5);
}
