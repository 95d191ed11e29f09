#include "base/screens/buildings/CommonBuildingUi.h"

#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/screens/buildings/BuildingWindows.h"
#include "base/screens/buildings/ScreenClient.h"
#include "items/ReousrceUseUiData.h"
#include "player/system/AttributeType.h"
#include "tables/items/ItemTypes.h"
#include "views/abilities/AbilityListItem.h"
#include "views/forms/FormUI.h"
#include "views/requirements/RequirementListItem.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class CommonBuildingUiTest : public ScreenClient {
protected:
    static constexpr int Farm = 10015, RemovableSpace = 41;

    // The space travels inside a CurrentFocusSpace, and buildingId says what to build there. It
    // stays 0 where the space already has a building; the tests pass Farm while the farm space is
    // still empty.
    Engine::SceneObject& Open(int spaceId, int buildingId = 0) {
        const auto focus = std::make_shared<CurrentFocusSpace>();
        focus->buildingSpace = &Space(spaceId);
        Windows().Show(UIName::CommonBuildingUI, std::make_shared<CommonBuildingUiData>(focus, buildingId));
        return Await(UIName::CommonBuildingUI);
    }
    static Engine::SceneObject& Screen() { return Window(UIName::CommonBuildingUI); }
    static bool IsOpen() { return Windows().IsShow(UIName::CommonBuildingUI); }
    // Sorted from the top, so front() is the uppermost requirement and back() the lowest. The
    // tests rely on that order to pick a row.
    static std::vector<Engine::SceneObject*> Requirements() { return RowsOf<RequirementListItem>(Screen()); }
    // A button counts only if it is both shown and interactable, so one that is visible but
    // disabled is left out. The names come in the order of the list below, not of the screen, and
    // ElementsAre has to follow it.
    static std::vector<std::string> UsableButtons() {
        std::vector<std::string> names;
        for (const char* name : {"upgradeButton", "instantButton", "freeFinishButton", "speedUpButton", "helpButton",
                                 "freeButton", "cancelButton", "demolishButton"})
            if (IsUsable(Screen(), name)) names.emplace_back(name);
        return names;
    }
    // Level 4 of the headquarters meets the condition for raising the farm from 2 to 3, so what
    // remains to be tested is stock, gold and builders. The stock itself is left as it was.
    void PrepareFarm() {
        SetLevel(HeadquartersSpace, 4);
        SetLevel(FarmSpace, 2);
    }
    /// Leaves a building where it may be torn down.
    void PrepareRemovable() {
        SetLevel(HeadquartersSpace, 4);
        Get<BuildingSystem>().SendUnlockArea(2);
        SetLevel(RemovableSpace, 2);
    }
    // Two seconds are played so that the camera has arrived before a test measures its height.
    void GoBack() {
        Windows().OnEscape();
        PlayFor(2);
    }
    // The camera sinks as it closes in on a building, so a lower value means that it is still
    // focused on one.
    float Height() { return Rig().mainCamera->GetTransform().Position().y; }
};

TEST_F(CommonBuildingUiTest, BuildsShortWorkForNothingAndGivesTheHudBack) {
    const auto& hud = RecordHud();
    Open(FarmSpace, Farm);
    EXPECT_THAT(UsableButtons(), ElementsAre("freeFinishButton"));
    const std::int64_t gold = Standin::StockOf(OnServer(), Gold);

    Press(Screen(), "freeFinishButton");
    EXPECT_EQ(LevelOn(FarmSpace), 1);
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), gold);
    // The two texts are joined without a gap: "1" for the present level and "2" for the next give
    // "12". The window has thus moved on to the upgrade without being opened again.
    const auto abilities = RowsOf<AbilityListItem>(Screen());
    EXPECT_EQ(TextOf(*abilities.at(0), "leftAmountText") + TextOf(*abilities.at(0), "rightAmountText"), "12");

    Screen().Get<CommonBuildingUi>()->OnGoBackMainScene();
    EXPECT_FALSE(IsOpen());
    // RecordHud was called before the window opened, so the first entry is the HUD being switched
    // off and the last one its return.
    EXPECT_FALSE(hud.front());
    EXPECT_TRUE(hud.back());
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(CommonBuildingUiTest, OnlyAGainBearsAPlusSign) {
    constexpr int LogisticsSpace = 29;
    SetLevel(HeadquartersSpace, 4);
    SetLevel(LogisticsSpace, 2);
    Open(LogisticsSpace);
    std::map<char, bool> signs;  // by how the value begins
    // Rows that begin alike are merged with |=, so '+' becomes true if one gain has the sign,
    // while '-' stays false only if no loss has it. The map sorts by character, and '+' comes
    // before '-', which fixes the order expected below.
    for (const auto* const row : RowsOf<AbilityListItem>(Screen()))
        signs[TextOf(*row, "leftAmountText")[0] == '-' ? '-' : '+'] |= IsSeen(*row, "leftPlusSign");
    EXPECT_THAT(signs, ElementsAre(testing::Pair('+', true), testing::Pair('-', false)));
}

TEST_F(CommonBuildingUiTest, FollowsAnUpgradeToItsFreeEnd) {
    PrepareFarm();
    Open(FarmSpace);
    EXPECT_THAT(UsableButtons(), ElementsAre("upgradeButton", "instantButton"));
    Press(Screen(), "upgradeButton");
    EXPECT_THAT(UsableButtons(), ElementsAre("speedUpButton", "cancelButton"));
    EXPECT_EQ(Requirements().size(), 1) << "of what it took, only the builders are still busy";

    server.isPaused = true;
    // The job starts two seconds above the limit, so the button must still be missing. PlayUntil
    // then stops at the first moment it appears: not when the remaining time equals the free time,
    // but one second below it.
    LeaveOf(*BuildersJob(), FreeTime() + 2);
    EXPECT_FALSE(IsSeen(Screen(), "freeButton"));
    ASSERT_TRUE(PlayUntil([] { return IsSeen(Screen(), "freeButton"); }, 5));
    EXPECT_EQ(BuildersJob()->RemainingTime(), FreeTime() - 1) << "only below the free time";
    server.isPaused = false;
    Press(Screen(), "freeButton");
    EXPECT_EQ(LevelOn(FarmSpace), 3);
    EXPECT_FALSE(IsSeen(Screen(), "progressBarRoot"));
}

TEST_F(CommonBuildingUiTest, GoldPaysForMissingMaterialsButNotForConditions) {
    PrepareFarm();
    // One unit of oil is missing from the 1,000 needed. That is enough to disable the ordinary
    // upgrade, while the instant one stays usable because gold can cover the gap.
    SetStock({{Oil, 999}, {Gold, 5000}});
    Open(FarmSpace);
    EXPECT_THAT(UsableButtons(), ElementsAre("instantButton"));
    EXPECT_EQ(TextOf(*Requirements().back(), "amountText"), "999/1,000");

    Press(*Requirements().back(), "addBtn");
    Await(UIName::ResourceUseUI);
    const auto& needs = Engine::TakeData<ReousrceUseUiData>(Windows().GetUI(UIName::ResourceUseUI)->InitData());
    EXPECT_EQ(needs.targetRecourceId, int(EItemType::eOIL_CARD));
    // The dialog receives the full needs of the upgrade, 3000 food and 1000 oil, and not the
    // single unit of oil that is lacking.
    EXPECT_EQ(std::tuple(needs.foodNeedAmount, needs.oilNeedAmount, needs.uraniumNeedAmount),
              std::tuple(3000, 1000, 0));
    Windows().DestroyUI(UIName::ResourceUseUI);

    // Gold is not named here and so stays at 5000. Reaching exactly 1000 oil is sufficient, and
    // the open window must notice it by itself.
    SetStock({{Oil, 1000}});
    EXPECT_FALSE(IsSeen(*Requirements().back(), "addBtn"));
    EXPECT_THAT(UsableButtons(), ElementsAre("upgradeButton", "instantButton"));

    SetStock({{Oil, 0}});
    // The price is read after the oil has gone, so it includes buying all 1000 units. One gold
    // less than this must lead to the offer to get more, and the full 5000 must leave 5000 -
    // price.
    const int price = std::stoi(TextOf(Screen(), "instantGoldAmountText"));
    SetStock({{Gold, price - 1}});
    Press(Screen(), "instantButton");
    PlayFor(0.6);
    EXPECT_EQ(TextOf(Window(UIName::MessageBox), "_content"), "You do not have enough gold. Do you want to get more?");
    Press(Window(UIName::MessageBox), "_negativeButtonGo");
    SetStock({{Gold, 5000}});
    Press(Screen(), "instantButton");
    Agree();
    EXPECT_EQ(LevelOn(FarmSpace), 3);
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000 - price);

    // The farm is now at level 3, and lowering the headquarters to 3 breaks a condition instead of
    // removing a material. Gold is no way round that, so instantButton goes as well.
    SetLevel(HeadquartersSpace, 3);
    PlayFor(0.6);
    EXPECT_THAT(UsableButtons(), IsEmpty());
}

TEST_F(CommonBuildingUiTest, HePaysNoMoreThanHeWasAsked) {
    PrepareFarm();
    SetStock({{Gold, 5000}});
    Open(FarmSpace);
    Press(Screen(), "instantButton");
    // The question is already open with the old price when the oil disappears, so the label read
    // next shows a higher price than the one he was asked.
    SetStock({{Oil, 0}});  // spent on another device
    const int price = std::stoi(TextOf(Screen(), "instantGoldAmountText"));
    // This consent was given to the old price and must buy nothing. The second Agree asserts that
    // a question is open again, and that one may take the new price.
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000);
    EXPECT_EQ(LevelOn(FarmSpace), 2);
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000 - price);
    EXPECT_EQ(LevelOn(FarmSpace), 3);
}

TEST_F(CommonBuildingUiTest, ADemolitionCostsWhatItsPanelSays) {
    const auto price = [] { return std::stoi(TextOf(Screen(), "demolishGoldAmountText")); };
    const auto demolish = [this] {
        Screen().Get<CommonBuildingUi>()->OnDemolishUseGoldClick();
        PlayFor(0.6);
    };
    PrepareRemovable();
    // The bonus is in force while the first two prices are read, so that taking it away later
    // raises the price a second time without a change of level.
    Get<PlayerSystem>().AddAttribute(AttributeType::WorkBonusBuilding, 1);
    Open(RemovableSpace);
    Press(Screen(), "demolishButton");
    const int ofLevelTwo = price();
    SetLevel(RemovableSpace, 5);  // on another device
    const int boosted = price();
    EXPECT_GT(boosted, ofLevelTwo);

    Get<PlayerSystem>().AddAttribute(AttributeType::WorkBonusBuilding, -1);
    SetStock({{Gold, 5000}});
    // The price has risen since the panel was last read, so this click must not charge. Only
    // afterwards is the label read again, and it has to show more than boosted.
    demolish();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000);
    const int now = price();
    EXPECT_GT(now, boosted);

    // The limit is tested from both sides: now - 1 gold brings up the offer to get more, and
    // exactly now pays, leaves 0 and closes the window.
    SetStock({{Gold, now - 1}});
    demolish();
    EXPECT_EQ(TextOf(Window(UIName::MessageBox), "_content"), "You do not have enough gold. Do you want to get more?");
    Press(Window(UIName::MessageBox), "_negativeButtonGo");
    SetStock({{Gold, now}});
    demolish();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 0);
    EXPECT_FALSE(IsOpen());
}

TEST_F(CommonBuildingUiTest, ADemolitionThatAnotherDeviceBeginsIsNotOfferedAnyMore) {
    PrepareRemovable();
    Open(RemovableSpace);
    Press(Screen(), "demolishButton");
    Get<BuildingSystem>().SendDemolishBuilding(RemovableSpace);
    PlayFor(0.6);
    // The view for demolition stays, but the panel that offers the ways to start one has to go,
    // since the work is already under way.
    EXPECT_TRUE(IsSeen(Screen(), "demolishBg"));
    EXPECT_FALSE(IsSeen(Screen(), "demolishPanel"));
}

TEST_F(CommonBuildingUiTest, AnUnmetConditionLeadsToItsBuilding) {
    SetLevel(FarmSpace, 1);
    Open(FarmSpace);
    // The text is copied before the press, because goBtn turns the same window to the headquarters
    // and its rows then belong to another building.
    const std::string condition = TextOf(*Requirements().front(), "nameText");
    Press(*Requirements().front(), "goBtn");
    PlayFor(2);
    ASSERT_TRUE(IsOpen());
    EXPECT_EQ(Screen().Get<CommonBuildingUi>()->CurrentBuildingSpace()->buildingSpace, &Space(HeadquartersSpace));
    EXPECT_EQ(condition, TextOf(Screen(), "titleText") + " Lv. 2");
    EXPECT_TRUE(IsCentred(PlaceOf(HeadquartersSpace)));
}

TEST_F(CommonBuildingUiTest, WhoeverCameFromElsewhereGoesBackToThePortAndOthersToTheRing) {
    PrepareRemovable();
    const float height = Height();
    // An ASSERT inside the lambda leaves only the lambda, not the test. The camera must come down
    // by more than one unit, which tells a real approach from the 0.1 allowed for a return.
    const auto come = [&](int buildingId) {
        GoToBuildingWindow(buildingId, nullptr);
        PlayFor(2);
        ASSERT_TRUE(IsOpen());
        EXPECT_LT(Height(), height - 1);
    };
    come(Get<BuildingSystem>().GetBuildingInfo(HeadquartersSpace)->TableId);
    GoBack();
    EXPECT_NEAR(Height(), height, 0.1f);

    come(Farm);
    // Coming for a farm that does not exist yet puts a preview on its space. Going back must
    // remove it, which shows as a space without any state.
    EXPECT_EQ(StateOf(FarmSpace), BuildingState::Preview);
    GoBack();
    EXPECT_NEAR(Height(), height, 0.1f);
    EXPECT_EQ(StateOf(FarmSpace), std::nullopt);

    come(Get<BuildingSystem>().GetBuildingInfo(RemovableSpace)->TableId);
    // The building vanishes while its window is open. The window must close without a press on
    // back, and the camera must still return to its old height.
    Get<BuildingSystem>().SendRemoveBuildingFinishAtOnce(RemovableSpace, false);
    PlayFor(2);
    EXPECT_FALSE(IsOpen());
    EXPECT_NEAR(Height(), height, 0.1f);

    Space(HeadquartersSpace).OnBuildingTap();
    Press(Await(UIName::BuildingFocusUI), "upgradeBtn");
    Await(UIName::CommonBuildingUI);
    // This time the window was opened from the ring around the building, so back leads there and
    // the camera stays down.
    GoBack();
    EXPECT_TRUE(Windows().IsShow(UIName::BuildingFocusUI));
    EXPECT_LT(Height(), height - 1);
}

TEST_F(CommonBuildingUiTest, ListsTheBusyBuildersFirstButNothingAtTheHighestLevel) {
    StartFarmUpgrade();
    Open(HeadquartersSpace);
    // The upgrade of the farm occupies the builders, so the first requirement of the headquarters
    // is the builders' row, with a button to hurry them.
    Press(*Requirements().front(), "speedUpBtn");
    EXPECT_TRUE(Windows().IsShow(UIName::SpeedUpItemUseUI));
    Windows().DestroyUI(UIName::SpeedUpItemUseUI);

    SetLevel(HeadquartersSpace, 5);
    Open(HeadquartersSpace);
    EXPECT_THAT(Requirements(), IsEmpty());
    EXPECT_THAT(UsableButtons(), IsEmpty());
    EXPECT_TRUE(IsSeen(Screen(), "levelMaxText"));
}

TEST_F(CommonBuildingUiTest, ARowThatShowedAnItemDoesNotKeepItsAmount) {
    SetLevel(HeadquartersSpace, 4);
    SetStock({{Food, 123}});
    Open(HeadquartersSpace);
    auto& row = *Requirements().front()->Get<RequirementListItem>();
    row.SetMaterialId(100010505);
    // The same row passes from an item to a resource and must drop the amount of the former. In
    // the pattern the dot stands for one character, so stocks from 120 to 129 pass against the
    // need of 120,000.
    row.SetMaterialId(100010501);
    world.Step();
    EXPECT_THAT(TextOf(row.GetObject(), "amountText"), testing::MatchesRegex("12./120,000"));
}

TEST_F(CommonBuildingUiTest, AMissingItemLeadsToWhoSellsIt) {
    SetLevel(HeadquartersSpace, 4);
    Open(HeadquartersSpace);
    auto& row = *Requirements().front()->Get<RequirementListItem>();
    row.SetMaterialId(100010505);
    row.OnAddClick();
    EXPECT_TRUE(PlayUntil([] { return Windows().IsShow(UIName::SpecialPriceStoreUI); }));
}

TEST_F(CommonBuildingUiTest, CancelsAfterAskingAndWithdrawsTheQuestionWhenTheJobEnds) {
    StartFarmUpgrade();
    Open(FarmSpace);
    Press(Screen(), "cancelButton");
    Agree();
    EXPECT_THAT(Standin::JobsOf(OnServer()), IsEmpty());
    EXPECT_EQ(LevelOn(FarmSpace), 2);

    Press(Screen(), "upgradeButton");
    Press(Screen(), "cancelButton");
    // The job ends while the question about cancelling it is still open. The upgrade must count,
    // and the question must disappear unanswered.
    WaitOut(*BuildersJob());
    EXPECT_EQ(LevelOn(FarmSpace), 3);
    EXPECT_FALSE(IsAsked());
}

TEST_F(CommonBuildingUiTest, AQuestionLeftOpenDoesNotCancelTheNextJob) {
    StartFarmUpgrade();
    Open(FarmSpace);
    Press(Screen(), "cancelButton");
    Windows().Hide(UIName::CommonBuildingUI, true);
    WaitOut(*BuildersJob());
    // The farm has reached level 3, and the stock is filled up so that the next upgrade can begin
    // while the old question is still open.
    SetStock({{Oil, 5000}, {Uranium, 5000}});
    BuildRequestResult result{};
    ASSERT_TRUE(Get<BuildingSystem>().SendUpgradeBuilding(FarmSpace, result));
    // The consent refers to a job that has ended. Agree asserts that the question survived the
    // hiding of the window, and the new job must remain in the server's list.
    Agree();
    EXPECT_THAT(Standin::JobsOf(OnServer()), testing::SizeIs(1));
}

TEST_F(CommonBuildingUiTest, DemolishesOnlyWithFreeBuildersAndClosesAtTheEnd) {
    PrepareRemovable();
    StartFarmUpgrade();
    Open(RemovableSpace);
    Press(Screen(), "demolishButton");
    Press(Screen(), "demolishInTime");
    Agree();
    // With the builders at the farm the order must not go through: the panel stays open and the
    // job is still that of the farm.
    EXPECT_TRUE(IsSeen(Screen(), "demolishPanel"));
    EXPECT_EQ(Get<BuildingSystem>().CurrentWorkingInfo().SpaceId, FarmSpace);

    WaitOut(*BuildersJob());
    Press(Screen(), "demolishInTime");
    // Even with 20 seconds left no free finish is offered, unlike for an upgrade below the free
    // time.
    LeaveOf(*BuildersJob(), 20);
    EXPECT_THAT(UsableButtons(), ElementsAre("speedUpButton", "cancelButton")) << "never for free";
    EXPECT_FALSE(IsSeen(Screen(), "abilityListRoot"));
    WaitOut(*BuildersJob());
    EXPECT_FALSE(IsOpen());
}

TEST_F(CommonBuildingUiTest, StaysUsableAfterARefusalAndFollowsTheServerAfterACut) {
    PrepareFarm();
    Open(FarmSpace);
    const int request = int(EMsgType::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST);
    server.Spoil(request, Standin::Fault::Refuse);
    Press(Screen(), "upgradeButton");
    // The refusal may or may not raise a message box; if it does, the box has to be answered
    // before the buttons beneath it are judged.
    if (IsAsked()) Agree();
    EXPECT_THAT(UsableButtons(), ElementsAre("upgradeButton", "instantButton"));

    server.Spoil(request, Standin::Fault::Cut);
    Press(Screen(), "upgradeButton");
    // After the cut both must hold: the job is known again and all systems are ready. Waiting for
    // the job alone could go on before the connection is restored.
    ASSERT_TRUE(PlayUntil([] { return BuildersJob() && Manager().IsAllSystemReady(); }, 60));
    WaitOut(*BuildersJob());
    ASSERT_TRUE(IsOpen());
    EXPECT_EQ(TextOf(*RowsOf<AbilityListItem>(Screen()).at(0), "leftAmountText"), "3");
}

TEST_F(CommonBuildingUiTest, TheTableOfLevelsMarksThePresentOneAndLeavesNoRowsBehind) {
    // Turns the table into one character per level from the top, 'x' for the marked one. Five
    // levels with the fourth marked give "---x-", and rows left over from an earlier call would
    // make the string longer.
    const auto markedLevels = [this](int spaceId, int buildingId) {
        Press(Open(spaceId, buildingId), "levelsButton");
        const auto rows = RowsOf<FormContentItemUI>(Await(UIName::FormUI));
        std::string marks;
        for (const auto* const row : rows) marks += IsSeen(*row, "mark") ? 'x' : '-';
        Windows().GetUI(UIName::FormUI)->OnEscape();
        return marks;
    };
    EXPECT_EQ(markedLevels(FarmSpace, Farm), "-----");
    SetLevel(FarmSpace, 4);
    EXPECT_EQ(markedLevels(FarmSpace, 0), "---x-");
}

}  // namespace
