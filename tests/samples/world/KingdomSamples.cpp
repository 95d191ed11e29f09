/*
 * Shows the planet of kingdoms and the rankings as different players see them. What sets the
 * players apart is given at login: an item, an alliance or neither. The list of kingdoms is built
 * by hand and handed to the window, while the rankings are left to settle after their tab is
 * chosen.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ui/Toggle.h"
#include "items/ItemSystem.h"
#include "protocol/messages/Session.h"
#include "samples/Sample.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/scene/planets/KingdomSelectUIController.h"
#include "world/screens/kingdoms/KingdomSelectUI.h"

namespace Samples {

namespace {

/// The planet of the player's kingdom, with 300 kingdoms in all.
KingdomSelectUIController& SeeKingdoms(Stage& stage) {
    // Carries only the first 50 areas, while maxId tells the window that there are 300.
    const auto list = std::make_shared<Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE>();
    list->maxId = 300;
    for (int id = 1; id <= 50; ++id) list->areas.emplace_back(std::make_shared<Wire::SeaArea>())->kingdomId = id;
    stage.Open(UIName::KingdomSelectUI, list);
    // The controller lives in a scene and not in the window, so it is searched for there, and only
    // after the window has opened.
    return *stage.GetScenes().FindAll<KingdomSelectUIController>().front();
}

void TapFirst(KingdomSelectUIController& planets) {
    // A fresh area that shares just its id with the one in the list. The handler is called
    // directly, so no tap has to hit the planet.
    const auto kingdom = std::make_shared<Wire::SeaArea>();
    kingdom->kingdomId = 1;
    planets.OnKingdomClick(kingdom);
}

void SeeRankings(Stage& stage, std::string_view target, bool isMember = false) {
    stage.LogIn([isMember](Standin::Player& player) {
        Standin::Kingdom::Of(player).Natives();
        if (isMember) Standin::FoundAlliance(player, "Gulls", "GUL");
    });
    stage.Open(UIName::RankingUI);
    // The toggle is found by its object name, so the names passed by the samples must match the
    // layout.
    stage.Object(target).Get<Engine::Toggle>()->SetOn(true);
    stage.Settle();
}

}  // namespace

WINDOW_SAMPLE(KingdomSelectUI, planet) {
    stage.LogIn();
    SeeKingdoms(stage);
}

WINDOW_SAMPLE(KingdomSelectUI, newcomer) {
    stage.LogIn([](Standin::Player& player) { Standin::Give(player, {{27305, 1}}); });
    TapFirst(SeeKingdoms(stage));
}

WINDOW_SAMPLE(KingdomSelectUI, refused) {
    // The tap is the same as for the newcomer; only the alliance in place of the item differs.
    stage.LogIn([](Standin::Player& player) { Standin::FoundAlliance(player, "Gulls", "GUL"); });
    TapFirst(SeeKingdoms(stage));
}

WINDOW_SAMPLE(KingdomSelectUI, overview) {
    stage.LogIn();
    SeeKingdoms(stage).MoveCameraToOverView();
    // Twenty steps of 0.1 give the camera time 2 to travel.
    for (int frame = 0; frame < 20; ++frame) stage.Step(0.1);
}

WINDOW_SAMPLE(RankingUI, players) {
    SeeRankings(stage, "playerToggle");
}

WINDOW_SAMPLE(RankingUI, alliances) {
    SeeRankings(stage, "guildToggle", true);
}

WINDOW_SAMPLE(RankingUI, outsider) {
    SeeRankings(stage, "guildToggle");
}

}  // namespace Samples
