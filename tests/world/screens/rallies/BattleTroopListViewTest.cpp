/*
 * Checks the view of a rally's defence: the list of troops with its foldable rows, and the panels
 * of the enemy and the own side. The first test shows a battle built by hand, sends notices of
 * changed members and compares the rows as texts, from top to bottom. The second one shows the
 * same status for two kinds of battle and reads what each panel displays.
 */
#include "world/screens/rallies/BattleTroopListView.h"

#include "world/screens/rallies/BasePlayerTroopListItem.h"
#include "world/screens/rallies/EnemyForceInfoItem.h"
#include "world/screens/rallies/RallyAndBuzzerDefenseView.h"
#include "world/screens/rallies/RallyScreen.h"
#include "world/screens/rallies/SelfForceInfoItem.h"
#include "world/screens/troops/TroopListItem.h"

namespace Standin {
namespace {

using namespace BattleRecords;
using testing::ElementsAre;

class BattleTroopListViewTest : public RallyScreen {
protected:
    /// "name ships", from the top; of an unfolded troop its stacks follow.
    std::vector<std::string> Rows() {
        // One step lets rows that were just added or moved take their places, since the order is
        // read from their positions.
        world.Step(0.1);
        // The height is negated, so the highest row sorts first; a multimap keeps rows of equal
        // height apart.
        std::multimap<float, std::string> rows;  // by the distance from the top
        const auto& list = view->GetObject().GetInChildren<BattleTroopListView>()->GetObject();
        for (const auto* const row : list.GetAllInChildren<BasePlayerTroopListItem>())
            rows.emplace(-row->GetTransform().Position().y,
                         Text(*row, "PlayerName") + " " + Text(*row, "TotalTroopCount"));
        // Stacks come without a name, so in the result they are bare numbers below the row of
        // their troop.
        for (const auto* const stack : list.GetAllInChildren<TroopListItem>())
            rows.emplace(-stack->GetTransform().Position().y, Text(*stack, "TroopCount"));
        std::vector<std::string> texts;
        for (const auto& [place, text] : rows) texts.push_back(text);
        return texts;
    }
    static std::string Text(const Engine::Component& row, const char* name) {
        return Find<Engine::Text>(row, name).GetText();
    }
    // The index counts from 0 at the top, in the same order as Rows(); at() throws if there is no
    // such row.
    void Unfold(std::size_t index) {
        auto rows = view->GetObject().GetAllInChildren<BasePlayerTroopListItem>();
        std::ranges::sort(rows, {}, [](auto* row) { return -row->GetTransform().Position().y; });
        rows.at(index)->OnClickCollapse();
    }

    // Each test sets it first; the helpers above use it without a check.
    RallyAndBuzzerDefenseView* view = nullptr;
};

TEST_F(BattleTroopListViewTest, TroopsKeepTheirPlacesWhileOthersComeAndGo) {
    view = &Make<RallyAndBuzzerDefenseView>("RallyAndBuzzerDefenseView");
    const Battle battle = Between(PortOf(Ann().Id(), "Ann"), PortOf(Cid().Id(), "Cid"), EGuildBattleType::eRallyDefence,
                                  EGuildRallyStatus::eRALLY_PREPARE, 60);
    // Bob has two troops, told apart by 71 and 72. The first counts 2 + 0 + 3 = 5 ships, and its
    // stack of 0 gets no row when unfolded.
    battle->oursideTroop = {TroopOf(5, "Eve", 9, {{Destroyer, 1}}),
                            TroopOf(Bob().Id(), "Bob", 9, {{Destroyer, 2}, {Submarine, 0}, {Carrier, 3}}, 71),
                            TroopOf(Bob().Id(), "Bob", 9, {{Destroyer, 4}}, 72)};
    view->Show(RallyItemInfo(battle));
    EXPECT_THAT(Rows(), ElementsAre("Eve 1", "Bob 5", "Bob 4"));
    Unfold(1);
    EXPECT_THAT(Rows(), ElementsAre("Eve 1", "Bob 5", "2", "3", "Bob 4"));

    const auto change = [&](std::vector<std::shared_ptr<Wire::PlayerTroopInfo>> troops) {
        Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_MEMBER_NOTIFY notice;
        // A copy takes the new troops, so the battle itself keeps its three for the later notices
        // and for the last Show().
        notice.rally = std::make_shared<Wire::RallyInfo>(*battle);
        notice.rally->oursideTroop = std::move(troops);
        Hear(notice);
    };
    // The notice names Fay first and Bob's troops in reverse. Those already shown keep their order
    // and their unfolded state, Eve drops out and Fay goes to the end.
    change({TroopOf(6, "Fay", 9, {{Destroyer, 7}}), battle->oursideTroop[2], battle->oursideTroop[1]});
    EXPECT_THAT(Rows(), ElementsAre("Bob 5", "2", "3", "Bob 4", "Fay 7")) << "each of his troops is shown once";
    // Troop 73 is neither of the two before, yet it gets the first row of Bob's, which is still
    // unfolded and so lists its stack of 8.
    change({TroopOf(Bob().Id(), "Bob", 9, {{Destroyer, 8}}, 73)});
    EXPECT_THAT(Rows(), ElementsAre("Bob 8", "8")) << "another troop takes over";

    // Showing the battle again forgets both the order that had grown and what was unfolded.
    view->Show(RallyItemInfo(battle));
    EXPECT_THAT(Rows(), ElementsAre("Eve 1", "Bob 5", "Bob 4")) << "it begins anew";
}

TEST_F(BattleTroopListViewTest, ADefenderSeesHowFarTheEnemyIs) {
    view = &Make<RallyAndBuzzerDefenseView>("RallyAndBuzzerDefenseView");
    const auto isSeen = [](const Engine::Component& side, const char* name) {
        return Find<Engine::Transform>(side, name).GetObject().IsActive();
    };
    // Both have the same status, so the different texts come from the type of battle alone.
    for (const auto& [type, phase] :
         {std::pair(EGuildBattleType::eRallyDefence, "Gathering"), {EGuildBattleType::eTimeDefence, "Under way"}}) {
        const Battle battle =
            Between(PortOf(Ann().Id(), "Ann"), PortOf(Cid().Id(), "Cid"), type, EGuildRallyStatus::eRALLY_PREPARE, 60);
        battle->oursideTroop = {TroopOf(Bob().Id(), "Bob", 9, {{Destroyer, 2}})};
        view->Show(RallyItemInfo(battle));
        world.Step(0.1);
        const auto& enemy = *view->GetObject().GetInChildren<EnemyForceInfoItem>();
        EXPECT_TRUE(isSeen(enemy, "RallyState"));
        EXPECT_EQ(Text(enemy, "RallyState"), phase);
        const auto& own = *view->GetObject().GetInChildren<SelfForceInfoItem>();
        EXPECT_FALSE(isSeen(own, "RallyState"));
        EXPECT_TRUE(isSeen(own, "DefenceAlert"));
        // Only the beginning is compared: Bob's 2 ships must not be counted yet.
        EXPECT_THAT(Text(own, "TroopCount"), testing::StartsWith("0")) << "Bob is still at sea";
        EXPECT_EQ(Text(*view, "SupportOrDefenceText"), "Support");
    }
}

}  // namespace
}  // namespace Standin
