/*
 * Checks the headquarters list: which captains it shows and in what order, what a cell offers, and
 * where a tap leads. The tests set up the server's records, reconnect where needed, open the
 * window and read its cells in their order. InitToggleData(1) switches to the captains still to be
 * won. The window often stays open while data changes, so the list must follow grants, notices and
 * events by itself.
 */
#include "captains/screens/headquarters/HeadquarterUI.h"

#include "captains/screens/captain/CaptainClient.h"
#include "captains/screens/headquarters/HeadquarterCaptainUI.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollRect.h"
#include "events/catalogue/CaptainEvents.h"
#include "ui/toggles/CommonToggleView.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class HeadquarterUITest : public CaptainClient {
protected:
    static std::vector<HeadquarterCaptainUI*> Cells(const Engine::SceneObject& window) {
        return window.GetAllInChildren<HeadquarterCaptainUI>();
    }
    static std::vector<std::string> Names(const Engine::SceneObject& window) {
        std::vector<std::string> names;
        for (const auto* const cell : Cells(window)) names.push_back(Text(cell->GetObject(), "NameText"));
        return names;
    }
    // Settles after the tap. Tests that watch what happens in between call OnClickCaptain
    // themselves.
    void TapCell(const Engine::SceneObject& window, std::size_t index) {
        Cells(window).at(index)->OnClickCaptain();
        Settle();
    }
};

TEST_F(HeadquarterUITest, ListsWhoCanBeHiredThenTheOwnAndWhoIsStillToBeWon) {
    Enlist(Crane, 3, 1, 2);
    Enlist(Calloway, 3, 1, 5);
    Enlist(4, 4, 1, 1);
    Reconnect();
    const Engine::SceneObject& window = OpenHeadquarters();
    // Morrow can be hired and comes first. The others were enlisted in another order: quality 4
    // goes before quality 3, and of the two at 3, level 5 goes before level 2.
    EXPECT_THAT(Names(window), ElementsAre("Ada Morrow", "Bram Okafor", "Ines Calloway", "Silas Crane"));
    EXPECT_TRUE(IsSeen(Cells(window)[0]->GetObject(), "HireObj"));

    // Mr Finch is listed only once the player has a medal of his.
    window.GetInChildren<CommonToggleView>()->InitToggleData(1);
    EXPECT_THAT(Names(window), ElementsAre("Ada Morrow", "Greta Holm"));
    Grant({{Medals + Finch, 3}});
    EXPECT_THAT(Names(window), ElementsAre("Ada Morrow", "Greta Holm", "Old Mr Finch"));
    EXPECT_EQ(Text(Cells(window)[2]->GetObject(), "MedalText"), "3/10");
    TapCell(window, 2);
    EXPECT_TRUE(IsShown(UIName::MedalLinkUI));
}

TEST_F(HeadquarterUITest, SaysWhenNobodyIsLeftToBeWon) {
    const Engine::SceneObject& window = OpenHeadquarters();
    window.GetInChildren<CommonToggleView>()->InitToggleData(1);
    EXPECT_FALSE(IsSeen(window, "allWonNotice"));
    // The player gets every captain of the table while the window is open, so the list has to
    // empty itself.
    for (const auto& captain : TableManager::CaptainSettings::GetAll()) Enlist(captain.CaptainID);
    Reconnect();
    EXPECT_THAT(Names(window), testing::IsEmpty());
    EXPECT_TRUE(IsSeen(window, "allWonNotice"));
}

TEST_F(HeadquarterUITest, FillsWhenABusyServerTellsTheCaptainsLate) {
    Enlist(Crane);
    server.Spoil(Wire::MSG_CL2GS_LOAD_CAPTAINS_REQUEST::Schema.messageId, Fault::Busy, 4);
    server.Cut(OnServer());
    // The loss is awaited first, because a wait for readiness could otherwise end at once on the
    // state of the old connection.
    ASSERT_TRUE(world.PumpUntil([] { return !Captains().IsReady(); }));
    SecondsUntilReady(Captains());
    Settle();
    const Engine::SceneObject& window = OpenHeadquarters();
    EXPECT_THAT(Names(window), ElementsAre("Ada Morrow"));
    // The captains count as ready although Crane is still missing; he reaches the open window
    // within these 11 seconds.
    PlayFor(11);
    EXPECT_THAT(Names(window), ElementsAre("Ada Morrow", "Silas Crane"));
}

TEST_F(HeadquarterUITest, ANewCaptainOfWhomLittleIsSaidBeginsAtTheFirstRank) {
    const Engine::SceneObject& window = OpenHeadquarters();
    // The notice gives nothing but the id of a captain the player did not have. The rank left out
    // must become 1.
    Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY notice;
    (notice.captain = std::make_shared<Wire::CaptainInfo>())->id = Crane;
    Hear(notice);
    Settle();
    EXPECT_THAT(Names(window), testing::Contains("Silas Crane"));
    EXPECT_EQ(Own(Crane)->Rank, 1);
}

TEST_F(HeadquarterUITest, AHiredCaptainIsCelebratedUntilThePlayerTaps) {
    const Engine::SceneObject& window = OpenHeadquarters();
    Cells(window)[0]->OnClickCaptain();
    const Engine::SceneObject& captain = Await(UIName::CaptainUI);
    EXPECT_TRUE(IsSeen(captain, "CaptainVFX"));
    EXPECT_FALSE(IsSeen(captain, "content"));
    ASSERT_TRUE(Own(Morrow));
    Tap(captain, "tap");
    EXPECT_FALSE(IsSeen(captain, "CaptainVFX"));
    EXPECT_TRUE(IsSeen(captain, "content"));

    // What the window shows is the captain whom the server has sent.
    Grant({{BigCard, 1}});
    Captains().AddExp(Morrow, BigCard, 1);
    Settle();
    EXPECT_EQ(Text(captain, "LevelText"), "Lv. 5/5");
}

TEST_F(HeadquarterUITest, ARefusedHireEndsInTheList) {
    for (const Fault fault : {Fault::Refuse, Fault::Silent}) {
        const Engine::SceneObject& window = OpenHeadquarters();
        StayAWhile();
        Spoil<Wire::MSG_CL2GS_HIRE_CAPTAIN_REQUEST>(fault);
        Cells(window)[0]->OnClickCaptain();
        PlayFor(0.5);
        if (fault == Fault::Silent) Reconnect();  // the request is lost with the connection
        EXPECT_FALSE(IsShown(UIName::CaptainUI)) << int(fault);
        EXPECT_TRUE(IsShown(UIName::HeadquarterUI));
        // The hire has to be on offer again, or neither the next pass of the loop nor the player
        // could retry.
        EXPECT_TRUE(IsSeen(Cells(window)[0]->GetObject(), "HireObj"));
    }
}

TEST_F(HeadquarterUITest, MarksWhomThePlayerCanImprove) {
    Enlist(Morrow, 1, 1, 5, 5499);
    Enlist(Crane, 5, 1, 5, 5499);
    Enlist(Calloway, 1, 1, 4, 3000);
    Reconnect();
    Grant({{Insignia, 100}, {Medals + Morrow, 45}});
    const auto cells = Cells(OpenHeadquarters());
    // By quality: Crane, then Morrow and Calloway by their levels.
    EXPECT_EQ(Text(cells.at(0)->GetObject(), "NotifyText"), "Promote");
    // With level 5 and 100 insignia Morrow could be promoted too, so this shows that quality is
    // named first. Calloway is at level 4, below the limit of 5, and gets no mark.
    EXPECT_EQ(Text(cells.at(1)->GetObject(), "NotifyText"), "Raise quality");
    EXPECT_FALSE(IsSeen(cells.at(2)->GetObject(), "NotifyObj"));

    // What is left of the medals would have done for the quality before.
    Captains().usedEventSystem().SendEvent(UpgradeCaptainEvent::Allocate(Morrow));
    Settle();
    EXPECT_EQ(Text(cells.at(1)->GetObject(), "NotifyText"), "Promote");
}

TEST_F(HeadquarterUITest, ScrollsToTheRowOfACaptain) {
    Engine::SceneObject& window = OpenHeadquarters();
    auto& headquarters = *window.Get<HeadquarterUI>();
    auto& view = *window.GetInChildren<Engine::ScrollRect>();
    auto& grid = *window.GetInChildren<Engine::GridLayoutGroup>();
    // One column gives each captain a row of his own, so his place in the list is his row.
    grid.SetConstraint(Engine::GridLayoutGroup::Constraint::FixedColumnCount, 1);
    window.GetInChildren<CommonToggleView>()->InitToggleData(1);
    // The layout needs a step to work out the new heights before they are measured.
    world.Step(0.1);
    // The part of the grid that does not fit into the view. At zero there would be nothing to
    // scroll and no divisor for the check below.
    const float beyond = grid.Get<Engine::RectTransform>()->Height() - view.GetRect().Height();
    ASSERT_GT(beyond, 0);
    EXPECT_TRUE(headquarters.ScrollToCaptain(Crane));
    // Position 1 is the top. Crane has the second row, so the view moves down by one cell and one
    // gap: if these were 110 and 220 lay beyond, to 1 - 110 / 220 = 0.5.
    EXPECT_NEAR(view.NormalizedPosition(Engine::Axis::Vertical), 1 - (grid.CellSize().y + grid.Spacing().y) / beyond,
                0.01);
    EXPECT_FALSE(headquarters.ScrollToCaptain(Finch)) << "not listed";
    // A captain who is not listed sends the view back to the top.
    EXPECT_NEAR(view.NormalizedPosition(Engine::Axis::Vertical), 1, 0.01);
}

}  // namespace
}  // namespace Standin
