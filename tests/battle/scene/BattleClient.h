#pragma once

#include "base/screens/ScreenClient.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/stage/BattleSystem.h"

/// A player in his port who goes into battle.
class BattleClient : public ScreenClient {
protected:
    using State = BattleSceneEntry::BattleState;

    BattleSceneEntry& Battle() {
        if (auto* const entry = world.GetScenes().FindFirst<BattleSceneEntry>()) return *entry;
        throw std::logic_error("The battle scene is not loaded");
    }
    void EnterStage(int stageId) {
        Get<BattleSystem>().RequestScoutStage(stageId);
        ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::BattleScene); }, 30))
            << testing::PrintToString(world.complaints);
    }
};
