/*
 * Sends two events that carry counted objects and follows the use counts. Sending queues an event,
 * world.Step() delivers it, and in between the event itself must keep its cargo alive. After
 * delivery the counts must be back where they were, or the cargo would leak.
 */
#include "battle/scene/BattleUnitEvents.h"

#include <gtest/gtest.h>

#include "battle/TestBattle.h"
#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"

namespace GameLogic {
namespace {

using CommonUtility::EventSystem::EventSystem;

class Signal final : public BattleEvent::EventBase<Signal> {};

TEST(BattleUnitEvents, HoldWhatTheyCarryUntilTheyWereDelivered) {
    TestBattle battle;
    Engine::TestWorld world;
    EventSystemEntry::Instance();
    const auto info = battle.Info();
    const auto signal = Signal::Allocate(battle.module.Context());
    // The battle may hold the info too, so its count is compared with this start value and not
    // with a fixed number.
    const int infoUses = info->UseCount();
    int heard = 0;
    EventSystem::Instance().RegisterListener<AddPositionSyncEvent>([&](const AddPositionSyncEvent& event) {
        heard += event.hpInfo == info && event.maxHpValue == 100 && event.scaleSize == 1;
    });
    EventSystem::Instance().RegisterListener<ModuleEventPasser>(
        [&](const ModuleEventPasser& event) { heard += event.passEvent == signal; });
    EventSystem::Instance().SendEvent(
        AddPositionSyncEvent::Allocate(Engine::SceneObject::Create("Fort"), *info, 1, 1, 0, false));
    EventSystem::Instance().SendEvent(ModuleEventPasser::Allocate(signal));
    // One use is the test's own handle, the other the queued event.
    EXPECT_EQ(signal->UseCount(), 2);
    EXPECT_EQ(info->UseCount(), infoUses + 1);
    world.Step();
    // Each listener adds 1 if the content is right, so 2 means that both events arrived intact and
    // once.
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(signal->UseCount(), 1);
    EXPECT_EQ(info->UseCount(), infoUses);
}

}  // namespace
}  // namespace GameLogic
