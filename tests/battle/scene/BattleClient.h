#pragma once

#include "base/screens/buildings/ScreenClient.h"
#include "battle/UserInputEvent.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/stage/BattleSystem.h"
#include "protocol/messages/Battles.h"
#include "tools/standin/Rules.h"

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
    /// Confirms a fleet in the aerial view, and waits for the fight.
    void PrepareStage() {
        ASSERT_TRUE(PlayUntil([this] { return Battle().GetBattleModuleElapsedFrame() > 0; }));
        std::vector<std::shared_ptr<Wire::ShipInfo>> ships;
        for (const int shipId : {405, 205, 105, 305}) Standin::AddTo(ships).nShipId = shipId;
        Get<BattleSystem>().RequestPrepareStage(ships, {});
        ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    }
    /// Frames that do not wait for the server, so that battles take little time.
    bool FightUntil(const std::function<bool()>& isOver, double seconds = 300, double frame = 0.05) {
        for (double fought = 0; fought < seconds && !isOver(); fought += frame) Fight(frame);
        return isOver();
    }
    void Fight(double frame) {
        world.Step(frame);
        // Else battles pass faster than the sockets answer a keep-alive.
        if ((_unsettled += frame) >= 5) {
            _unsettled = 0;
            Settle();
        }
    }
    void FightFor(double seconds) {
        FightUntil([] { return false; }, seconds);
    }
    void PlaceFleet(int index, const Engine::Vector3& place) {
        Send(UserInputEvent::Allocate(GameLogic::UserInputType::CreateUnit, index, nullptr, place, {}));
    }
    /// The first ones, side by side.
    void PlaceFleets(int count) {
        for (int fleet = 0; fleet < count; ++fleet) PlaceFleet(fleet, {float(fleet * 5 - 5), 0, -28});
    }
    void UseSkill(int skillId, const Engine::Vector3& place) {
        Send(UserInputEvent::Allocate(GameLogic::UserInputType::UseSkill, skillId, nullptr, place, {}));
    }
    /// As a window does, at once.
    static void Send(Utility::MemoryManagement::Counted<CommonUtility::EventSystem::IEvent> event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), true);
    }

private:
    double _unsettled = 0;
};
