/*
 * Shows the labels, battle bars and placing buttons of the world map on plain screens, without the
 * map itself. The layouts are written as text, and where effects or battles are needed, the
 * components found in them are fed by hand.
 */
#include "protocol/messages/WorldMap.h"
#include "samples/Sample.h"
#include "services/time/TimeManager.h"
#include "world/map/MapNotices.h"
#include "world/scene/entry/WorldMapBattleInfoView.h"
#include "world/scene/labels/WeaponBuffDisplayOnObject.h"
#include "world/weapons/WeaponEffectClientInfo.h"

namespace Samples {

/// The labels over the things on the map, whatever war weapons have left there.
WINDOW_SAMPLE(MapLabels, struck) {
    // Set before any end time is worked out, so that the countdowns don't hang on the real clock.
    Utility::Time::TimeManager::Instance()->SetServerTime(1'800'000'000, 0, false);
    const Engine::SceneObject& screen = stage.OpenLines(R"(Screen
  Row at=center width=fit height=fit gap=wide
    Box size=emblem
      CapitalLabel +CapitalInfoUi "14" "Tern" relation=relation.own
    Box size=emblem
      FieldLabel +ResourceInfoUi "3" relation=relation.enemy
    Box size=emblem
      CapitalLabel +SuperResourceInfoUi "6" "Deep Rig" time relation=relation.friend
    Box size=emblem
      BuildingLabel +BuildingInfoInSceneUi "Fort" relation=relation.alliance)");
    std::vector<WeaponEffectClientInfo> effects;
    for (const int id : {1, 2, 1, 3}) {
        Wire::WeaponEffectInfo info;
        info.effectId = id;
        info.endTimeOffset = MapNotices::Now() + 600;
        effects.emplace_back(info);
    }
    // Each display gets one effect fewer than the last: 1, 2, 1, 3, then 1, 2, 1, then 1, 2, then
    // 1. There must be at least as many effects as displays, since pop_back on an empty vector is
    // undefined. Inactive displays are searched too, so hidden ones aren't passed over.
    for (auto* const display : screen.GetAllInChildren<WeaponBuffDisplayOnObject>(Engine::Inactive::Include)) {
        display->SetBuffInfos(effects);
        effects.pop_back();
    }
}

/// The bars of two battles: an alliance attacks a player, and players attack each other.
WINDOW_SAMPLE(MapBattles, running) {
    stage.LogIn();
    const Engine::SceneObject& screen = stage.OpenLines(R"(Screen
  Column at=center width=fit height=fit gap=wide
    Box width=dialog height=emblem
      MapBattle
    Box width=dialog height=emblem
      MapBattle)");
    const auto flag = std::make_shared<Wire::GuildFlag>();
    flag->flagShape = 201;
    flag->flagPattern = 301;
    flag->flagColor = 55;
    const auto bars = screen.GetAllInChildren<WorldMapBattleInfoView>();
    // Names and flags go in through one overload, the numbers of the two sides through the other.
    // A side without an alliance has no flag and passes nullptr.
    bars.at(0)->InitView("Ann", "Bob", flag, nullptr);
    bars.at(0)->InitView(1'250'000, 480'000);
    bars.at(1)->InitView("Ann", "Bob", nullptr, nullptr);
    // One side stands at 0, the edge case for the bar.
    bars.at(1)->InitView(0, 85);
}

/// The buttons around what is being placed.
WINDOW_SAMPLE(MapPlacing, anywhere) {
    stage.OpenLines(R"(Screen
  PlacingPanel "K:1 X:1198 Y:1107")");
}

}  // namespace Samples
