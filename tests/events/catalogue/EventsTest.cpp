/*
 * Event classes of the catalogue that do more than carry plain fields are checked for their own
 * logic: sums, lookups in tables, tags and script hooks. Many tests allocate an event, fill it,
 * drop it and allocate again. Since the second allocation gets the same object, anything that was
 * not reset shows up there. Tables are loaded from short texts within the test that needs them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/script/ScriptEngine.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/GuildEvents.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/QuestEvents.h"
#include "events/catalogue/RallyEvents.h"
#include "events/catalogue/ShipEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "protocol/messages/Session.h"
#include "tables/StorageItemBind.h"
#include "tables/TestTables.h"
#include "tables/items/ItemSettings.h"

namespace {

using CommonUtility::EventSystem::EventSystem;

/// An event that is dropped lies in its pool, so the next of its class is the same object.
class EventsTest : public testing::Test {
    Engine::TestWorld world;
};

TEST_F(EventsTest, ADeclaredEventWritesAllItsFieldsInTheirOrder) {
    // The handle ends with this line and the event returns to its pool. The pool keeps the object,
    // so the pointer can still be read.
    const auto* const first = WorldMapCameraShakeEvent::Allocate(1.5f, 2.5f, 3).Get();
    EXPECT_EQ(first->Duration, 1.5f);
    EXPECT_EQ(first->Strength, 2.5f);
    EXPECT_EQ(first->Vibrato, 3);
    // Empty arguments must overwrite 1.5, 2.5 and 3. A field that the factory forgot would still
    // hold its old value.
    const auto next = WorldMapCameraShakeEvent::Allocate({}, {}, {});
    ASSERT_EQ(next.Get(), first);
    EXPECT_FALSE(next->Duration || next->Strength || next->Vibrato);
}

TEST_F(EventsTest, ItemChangesSayWhatIsNewAndWhatRanOut) {
    struct Case {
        const char* name;
        std::vector<std::pair<int, int>> amounts;
        bool isNew, ranOut;
    };
    // An item is new when its amount rises from 0, and has run out when it falls to 0. Going from
    // 0 to 0 is neither.
    for (const auto& [name, amounts, isNew, ranOut] :
         {Case{"no change", {}, false, false}, Case{"more", {{3, 5}}, false, false},
          Case{"first", {{0, 5}}, true, false}, Case{"last", {{3, 0}}, false, true},
          Case{"both", {{0, 5}, {3, 0}}, true, true}, Case{"still none", {{0, 0}}, false, false}}) {
        const auto event = NotifyItemRefresh::Allocate();
        int item = 7;
        for (const auto& [before, now] : amounts) event->AddItemAmountChange(item++, before, now);
        EXPECT_EQ(event->HaveNewItem, isNew) << name;
        EXPECT_EQ(event->HaveRunningOutItem, ranOut) << name;
        EXPECT_FALSE(event->NeedRebuildAll) << name;
        // Left behind on purpose: the next case gets this same object and expects the flag to be
        // false again.
        event->NeedRebuildAll = true;
    }
}

TEST_F(EventsTest, ItemChangesAreAskedByItemAndByType) {
    TableManager::TestTables tables;
    tables.Load<TableManager::ItemSettings>("ItemID|Type", {"7|201", "8|402"});
    {
        const auto event = NotifyItemRefresh::Allocate();
        event->AddItemAmountChange(7, 0, 5);
        // A later change of the same item replaces the earlier one, so the pair is 5 and 9, not 0
        // and 9.
        event->AddItemAmountChange(7, 5, 9);
        event->AddItemAmountChange(99, 1, 2);
        EXPECT_EQ(event->GetItemAmount(7), std::pair(5, 9));
        EXPECT_EQ(event->GetItemPreAmount(7), 5);
        EXPECT_EQ(event->GetItemNowAmount(7), 9);
        // Item 8 is in the table but did not change, so its amount reads as 0.
        EXPECT_EQ(event->GetItemNowAmount(8), 0);
        EXPECT_TRUE(event->IsItemAmountChange(EItemType::eSPEED_UP));
        EXPECT_FALSE(event->IsItemAmountChange(EItemType::eCHEST));
        EXPECT_FALSE(event->IsItemAmountChange(EItemType::eUNKNOWN)) << "item 99 is in no table";
    }
    // The event above is back in its pool by now, and this one must no longer know of item 7.
    EXPECT_FALSE(NotifyItemRefresh::Allocate()->IsItemAmountChange(EItemType::eSPEED_UP));
}

TEST_F(EventsTest, RewardsOfAChestAreSummedAndSorted) {
    TableManager::TestTables tables;
    tables.Load<TableManager::ItemSettings>("ItemID|Type", {"5|201", "4|201", "70|402"});
    Wire::MSG_GS2CL_OPEN_CHEST_NOTFIY notify;
    notify.itemId = 70;
    notify.amount = 2;
    // Item 5 comes twice and is summed to 2 + 3 = 5. Item 9 has no row in the table and is left
    // out. The rest is sorted by id, which puts 4 before 5 although it arrived later.
    for (const auto& [id, amount] : {std::pair(5, 2), {9, 1}, {4, 7}, {5, 3}}) {
        const auto& item = notify.itemList.emplace_back(std::make_shared<Wire::ItemInfo>());
        item->id = id;
        item->amount = amount;
    }
    {
        const auto event = NotifyRewardListEvent::Allocate(notify);
        EXPECT_EQ(event->UsedItemSetting, TableManager::ItemSettings::Get(70));
        EXPECT_EQ(event->UsedAmount, 2);
        std::vector<std::pair<int, int>> rewards;
        for (const auto& reward : event->RewardList) rewards.emplace_back(reward->SelfData->Id, reward->StoreCount);
        EXPECT_THAT(rewards, testing::ElementsAre(std::pair(4, 7), std::pair(5, 5))) << "item 9 is in no table";
    }
    // The used item and the rewards of the first chest must not show through when the message is
    // empty.
    const auto event = NotifyRewardListEvent::Allocate(Wire::MSG_GS2CL_OPEN_CHEST_NOTFIY());
    EXPECT_FALSE(event->UsedItemSetting);
    EXPECT_THAT(event->RewardList, testing::IsEmpty());
}

TEST_F(EventsTest, ShipsTellTheStatesThatWereTouched) {
    const EArmyState idle{0}, damaged{2};
    {
        const auto event = NotifyShipRefreshEvent::Allocate();
        event->AddAmryStateChange(damaged);
        EXPECT_TRUE(event->IsArmyChanged(damaged));
        EXPECT_FALSE(event->IsArmyChanged(idle));
    }
    // The damaged state was touched on the previous use of this object and must be forgotten.
    EXPECT_FALSE(NotifyShipRefreshEvent::Allocate()->IsArmyChanged(damaged));
}

TEST_F(EventsTest, AScriptMayReplaceWhatASelectedQuestTells) {
    // Replace hands the original function to the script, which may change what goes in or what
    // comes out. Here quest 7 is stored as 8, while list index 3 is stored unchanged and turned
    // into 30 each time it is read.
    Engine::Service<Engine::ScriptEngine>().Run(R"(
        Replace("QuestItemClickEvent", "Allocate", function(original, listIndex, questId)
            return original(listIndex, questId + 1)
        end)
        Replace("QuestItemClickEvent", "ListIndex", function(original, self) return original(self) * 10 end)
    )",
                                                "test");
    const auto event = QuestItemClickEvent::Allocate(3, 7);
    EXPECT_EQ(event->ListIndex(), 30);
    EXPECT_EQ(event->QuestId(), 8);
}

TEST_F(EventsTest, OnlyTheAllianceThatAnsweredHearsOfIt) {
    const auto bus = EventSystem::Allocate();
    std::vector<std::string> heard;
    bus->RegisterListenerWithTag<AppliedApplicationNotifyEvent>([&] { heard.push_back("12"); }, 12);
    bus->RegisterListenerWithTag<AppliedApplicationNotifyEvent>([&] { heard.push_back("13"); }, 13);
    bus->RegisterListener<AppliedApplicationNotifyEvent>([&] { heard.push_back("untagged"); });
    // The second argument becomes the tag of the event. The listener for 12 is passed over, and so
    // is the one without a tag, because a tagged event goes only to listeners with an equal tag.
    bus->SendEvent(AppliedApplicationNotifyEvent::Allocate(false, 13), EventSystem::ForceNow);
    EXPECT_THAT(heard, testing::ElementsAre("13"));
}

TEST_F(EventsTest, AUnitThatWentBackToItsPoolIsStillNamed) {
    Engine::SceneObject& unit = Engine::SceneObject::Create("unit");
    unit.BeginLoan();
    const auto event = RemovePositionSyncEvent::Allocate(&unit);
    // The loan ends between sending and hearing, as it can for a queued event. The event must
    // still give the same unit, or its listeners could not tell which one to remove.
    unit.EndLoan();
    EXPECT_EQ(event->usedTarget.Get(), &unit);
}

TEST_F(EventsTest, NothingOfAnEarlierAnswerIsLeft) {
    // The event is dropped at the end of the line with an entry in its list, and the next line
    // gets the same object.
    RandomGuildResponseEvent::Allocate(EGuildResultSearch{1})->GuildList.emplace_back();
    EXPECT_THAT(RandomGuildResponseEvent::Allocate({})->GuildList, testing::IsEmpty());
    SearchNoGuildPlayerEvent::Allocate("ann", "1")->PlayerList.emplace_back();
    EXPECT_THAT(SearchNoGuildPlayerEvent::Allocate("", "")->PlayerList, testing::IsEmpty());
    using Notify = ReinforceNotifyEvent;
    Notify::Allocate(Notify::NotifyType::Remove, "ann");
    const std::shared_ptr<const Wire::ReinforcementPacket> packet;
    // This overload takes its data from a packet, which is null here. The name "ann" from the
    // other overload must not remain.
    EXPECT_EQ(Notify::Allocate(Notify::NotifyType::AddOrUpdate, packet)->playerName, "");
}

}  // namespace
