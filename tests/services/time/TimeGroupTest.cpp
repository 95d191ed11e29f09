/*
 * Checks the tree of time groups below the TimeManager, which is itself the root group. A group's
 * effective scale is its own times those of the groups above it, and listeners hear when it
 * changes. Parents hold their children by shared pointers, so the tests also cover groups that are
 * removed, outlive their parents or vanish during a call.
 */
#include "services/time/TimeGroup.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "services/time/TimeManager.h"

namespace Utility::Time {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class TimeGroupTest : public testing::Test {
protected:
    Engine::TestWorld world;
    ITimeGroup& root = *TimeManager::Instance();
    const ITimeGroup::Ptr battle = root.GetOrCreateTimeGroup("BattleFieldTimeGroup");
};

TEST_F(TimeGroupTest, GroupsAreFoundByName) {
    const auto shells = battle->CreateTimeGroup("Shells");
    EXPECT_EQ(root.GetOrCreateTimeGroup("BattleFieldTimeGroup"), battle);
    // GetTimeGroup looks at direct children only; Shells is a child of battle and is found from
    // the root by the recursive search alone.
    EXPECT_EQ(root.GetTimeGroup("Shells"), nullptr);
    EXPECT_EQ(root.GetTimeGroupRecursively("Shells"), shells);
    EXPECT_EQ(battle->CreateTimeGroup("Shells"), nullptr);
    EXPECT_EQ(shells->GetPrarentTimeGroup(), battle.get());
    EXPECT_EQ(root.GetTimeGroupRecursively("").get(), &root);

    // The root's own name can't be given to a child. GetOrCreateTimeGroup still returns a group
    // for it, but registers none.
    EXPECT_EQ(root.CreateTimeGroup("TimeManager"), nullptr);
    EXPECT_NE(root.GetOrCreateTimeGroup("TimeManager"), nullptr);
    EXPECT_EQ(root.GetTimeGroup("TimeManager"), nullptr);
}

TEST_F(TimeGroupTest, AScaleActsOnAllGroupsBelow) {
    const auto shells = battle->CreateTimeGroup("Shells");
    shells->SetTimeScale(3);
    std::vector<std::pair<float, float>> heard;
    const auto listener = shells->AddTimeScaleChangedCallback(
        OnTimeScaleChanged::Unowned([&](float previous, float last) { heard.emplace_back(previous, last); }));
    battle->SetTimeScale(2);
    shells->SetTimeScale(0.5f);
    EXPECT_EQ(shells->TimeScale(), 1);
    // The scale was already 3 when the listener came, yet its first call names 1 as the previous
    // value: the change to 3 happened before anyone listened. Then 3 * 2 gives 6 and 0.5 * 2 gives
    // 1.
    EXPECT_THAT(heard, ElementsAre(Pair(1, 6), Pair(6, 1)));

    listener->Unregister();
    root.SetTimeScale(5);
    battle->SetTimeScale(4);
    EXPECT_EQ(shells->TimeScale(), 2) << "the scale of the root stays 1";
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(TimeGroupTest, ARemovedGroupLivesAsLongAsSomebodyHoldsIt) {
    battle->SetTimeScale(2);
    const auto shells = battle->CreateTimeGroup("Shells");
    EXPECT_TRUE(shells->RemoveFromPrarentTimeGroup());
    EXPECT_FALSE(shells->RemoveFromPrarentTimeGroup());
    EXPECT_NE(battle->GetOrCreateTimeGroup("Shells"), shells);
    // Removal takes the group out of battle's children, but its time still follows battle, 1 * 2,
    // until it gets another parent.
    EXPECT_EQ(shells->TimeScale(), 2);
    shells->SetPrarentTimeGroup(&root);
    EXPECT_EQ(shells->TimeScale(), 1);
    shells->SetPrarentTimeGroup(battle.get());

    // Nobody else holds this one.
    ITimeGroup& lonely = *battle->CreateTimeGroup("Lonely");
    // The parent held the only pointer, so the group ends with this call and the reference must
    // not be used after it.
    EXPECT_TRUE(lonely.RemoveFromPrarentTimeGroup());

    TimeManager::Instance()->GetObject().DestroyNow();
    EXPECT_EQ(battle->GetPrarentTimeGroup(), nullptr);
    EXPECT_EQ(shells->TimeScale(), 2);
}

TEST_F(TimeGroupTest, AListenerMayDropTheGroup) {
    // This pointer is the only owner. The first call of the listener therefore ends the group
    // while it is still telling its listeners, and the second registration must not be called any
    // more.
    ITimeGroup::Ptr group = std::make_shared<TimeGroup>("Shells", root);
    int calls = 0;
    const auto drop = OnTimeScaleChanged::Unowned([&](float, float) {
        ++calls;
        group = nullptr;
    });
    group->AddTimeScaleChangedCallback(drop);
    group->AddTimeScaleChangedCallback(drop);
    group->SetTimeScale(2);
    EXPECT_EQ(calls, 1);
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
}  // namespace Utility::Time
