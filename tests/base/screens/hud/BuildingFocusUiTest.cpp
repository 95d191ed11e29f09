/*
 * Tests the ring of actions and the notes that appear around a building in focus. A test prepares
 * the port, focuses a space by its number and then compares button labels, busy marks and
 * countdowns as plain lists of text. Jobs, a message from the server and a cut connection change
 * the state while the ring is open, and the ring has to follow. Several tests also check the HUD
 * and the camera, which the ring takes over and must give back.
 */
#include "base/screens/hud/BuildingFocusUi.h"

#include "base/camera/MainSceneUtility.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "base/scene/entry/MainSceneUiController.h"
#include "base/screens/hud/BuildingFocusButtons.h"
#include "base/screens/hud/PortScreen.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/WorldMap.h"
#include "ships/ShipSystem.h"
#include "tables/base/BuildingSettings.h"
#include "ui/messages/MessageBoxManager.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class BuildingFocusUiTest : public PortScreen {
protected:
    void SetUp() override { Enter(); }

    static Engine::SceneObject& Part(std::string_view name) { return Named(UIName::BuildingFocusUI, name); }
    // The headquarters, on space 1, are raised to level 5 before the area is asked for, and a
    // second is played so that its spaces can be used afterwards.
    void OpenArea(int areaId) {
        SetLevel(1, 5);
        Get<BuildingSystem>().SendUnlockArea(areaId);
        PlayFor(1);
    }
    /// Of all slots and the upgrade button: "" for a hidden one, and "*" after one that is busy.
    static std::vector<std::string> Actions() {
        std::vector<std::string> names;
        // Hidden buttons are included so that each slot keeps its place in the list. Without them
        // a missing action would shift the ones behind it, and the lists expected by the tests
        // would no longer tell the slots apart.
        for (const auto* const button :
             Window(UIName::BuildingFocusUI).GetAllInChildren<BuildingFocusFunctionBtn>(Engine::Inactive::Include)) {
            const Engine::SceneObject& object = button->GetObject();
            names.push_back(object.IsActive() ? TextOf(ObjectNamed(object, "functionNameText")) : "");
            if (ObjectNamed(object, "busyIcon").IsActive()) names.back() += '*';
        }
        return names;
    }
    static std::vector<std::string> Countdowns() {
        std::vector<std::string> times;
        // Hidden texts are not asked for here, unlike in Actions, so an empty list means that no
        // countdown is in sight.
        for (const auto* const text : Part("buildingInfoRoot").GetAllInChildren<Engine::TextGraphic>())
            if (text->GetObject().Name() == "timeText") times.push_back(text->GetText());
        return times;
    }
};

TEST_F(BuildingFocusUiTest, ItTakesThePlaceOfTheHudUntilATapBesideIt) {
    const float height = Rig().mainCamera->GetTransform().Position().y;
    Focus(1);
    EXPECT_FALSE(IsHudShown());
    EXPECT_LT(Rig().mainCamera->GetTransform().Position().y, height);
    EXPECT_THAT(TextsOf(Window(UIName::BuildingFocusUI)), Contains("Headquarters"));
    EXPECT_EQ(TextOf(Part("levelText")), "01");
    EXPECT_THAT(Actions(), ElementsAre("", "", "Captains", "Port report", "Upgrade"));
    EXPECT_FALSE(Part("abilityList").IsActive());

    Tap(Part("Beside"));
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::BuildingFocusUI));
    EXPECT_TRUE(IsHudShown());
    // The camera glides back, so its height is compared with a small tolerance after a second of
    // play.
    EXPECT_NEAR(Rig().mainCamera->GetTransform().Position().y, height, 0.1f);
}

TEST_F(BuildingFocusUiTest, TheOpeningThatPlaysOnTheWayToItLeavesTheHudOff) {
    GoTo(SceneType::WorldScene);
    MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(1, true, true, UIName::BuildingFocusUI);
    // The wait has two steps because the UI camera goes off for the opening and comes on again
    // after it. Waiting only for it to be enabled could succeed before the opening has begun.
    ASSERT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene) && !Windows().UICamera()->IsEnabled(); }));
    ASSERT_TRUE(PlayUntil([] { return Windows().UICamera()->IsEnabled(); }));
    PlayFor(1);
    EXPECT_TRUE(IsShown(UIName::BuildingFocusUI));
    EXPECT_FALSE(IsHudShown());
    // The names over the buildings are switched off together with the HUD and have to come back
    // with it.
    EXPECT_FALSE(Entry().UiController()->nameCanvas->IsEnabled());
    PressBack();
    EXPECT_TRUE(IsHudShown());
    EXPECT_TRUE(Entry().UiController()->nameCanvas->IsEnabled());
}

TEST_F(BuildingFocusUiTest, ItFollowsAConstructionFromTheEmptySpaceToTheBuilding) {
    constexpr int FarmSpace = 31;
    Focus(FarmSpace);
    // An empty space offers what can be built there instead of showing a building's details.
    EXPECT_THAT(TextsOf(Part("buildingOptionRoot")), ElementsAre("Farm"));

    BuildRequestResult result{};
    ASSERT_TRUE(Get<BuildingSystem>().SendConstructBuilding(FarmSpace, 10015, result));
    PlayFor(0.5);
    EXPECT_EQ(TextOf(Part("stateText")), "Under construction");
    EXPECT_FALSE(Part("levelText").IsActive());
    EXPECT_THAT(Actions(), ElementsAre("", "", "", "", "Upgrade*"));
    const auto before = Countdowns();
    PlayFor(1.5);
    // The times are compared as text. That works because they are written with a fixed width, such
    // as 00:00:29, where the smaller time also sorts first.
    EXPECT_LT(Countdowns().at(0), before.at(0));

    Focus(1);  // the builders are at work elsewhere
    // ElementsAre above wanted "Upgrade*"; the plain "Upgrade" here shows that the mark belongs to
    // the space being worked on and not to the builders in general.
    EXPECT_THAT(Actions(), Contains("Upgrade"));
    Focus(FarmSpace);
    // The ring stays open across the cut. Three seconds are played for the connection to return
    // before the free finish is sent, which must still be accepted and shown.
    server.Cut(OnServer());
    PlayFor(3);
    ASSERT_TRUE(Get<BuildingSystem>().SendFreeFinish());
    PlayFor(0.5);
    EXPECT_EQ(TextOf(Part("levelText")), "01");
    EXPECT_THAT(Countdowns(), IsEmpty());
    EXPECT_TRUE(Part("abilityList").IsActive());
}

TEST_F(BuildingFocusUiTest, AFullStoreAsksForAnUpgradeWhileThereIsOne) {
    constexpr int FarmSpace = 31, TopLevel = 5;
    // So much food overfills the store at both levels tested, so the notes differ only by whether
    // an upgrade is left. At level 5 there is none, and the advice to upgrade is dropped.
    Command("pm addattr food 1000000000");
    for (const auto& [level, note] : {std::pair(1, "Your store is full. Spend some, or upgrade for more room."),
                                      {TopLevel, "Your store is full. Spend some."}}) {
        SetLevel(FarmSpace, level);
        Focus(FarmSpace);
        EXPECT_THAT(TextsOf(Window(UIName::BuildingFocusUI)), Contains(note));
    }
}

TEST_F(BuildingFocusUiTest, OnlyTheShipyardThatWorksIsBusy) {
    OpenArea(2);
    SetLevel(22, 1);
    // The order goes to the yard on space 21 alone. The one on 22 offers the same action, but must
    // show neither the busy mark nor a countdown.
    Get<ShipSystem>().RequestProduceShip(21, 101, 10, false, 0);
    PlayFor(1);
    Focus(21);
    EXPECT_THAT(Actions(), ElementsAre("", "Equipment", "Build ships*", "Upgrade ships", "Upgrade"));
    EXPECT_EQ(Countdowns().size(), 1u);
    Focus(22);
    EXPECT_THAT(Actions(), Contains("Build ships"));
    EXPECT_THAT(Countdowns(), IsEmpty());
}

TEST_F(BuildingFocusUiTest, ABurningGateIsAJobAndOneWithoutCaptainsAsksForThem) {
    SetLevel(8, 1);
    const auto notice = std::make_shared<Wire::MSG_GS2CL_GATE_INFO_NOTIFY>();
    notice->gateInfo = std::make_shared<Wire::GateInfo>();
    notice->gateInfo->state = EGateState::eBurning;
    // The gate is undamaged, so the busy mark on Repair cannot come from lost hit points.
    notice->gateInfo->hp = notice->gateInfo->maxHp = 100;
    // The fire ends 30 seconds from now by the server's clock. Some time passes before the check,
    // so the text must begin with 00:00:2, which covers 29 down to 20 seconds.
    notice->gateInfo->switchTimeOffset = OnServer().Now() + 30;
    Manager().OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(notice->Type().messageId, notice));
    Focus(8);
    EXPECT_THAT(Actions(), ElementsAre("", "Repair*", "Defence*", "Ammunition", "Upgrade"));
    EXPECT_THAT(Countdowns(), ElementsAre(testing::StartsWith("00:00:2")));

    // The same notice is sent again with only the state changed. Its end time still lies ahead, so
    // the countdown has to vanish because of the state and not because the time ran out.
    notice->gateInfo->state = EGateState::eFull;
    Manager().OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(notice->Type().messageId, notice));
    PlayFor(0.1);
    EXPECT_THAT(Countdowns(), IsEmpty()) << "the fire is out";
}

TEST_F(BuildingFocusUiTest, TheCountOfRewardsHasTwoDigits) {
    Focus(1);
    auto& button = *Part("upgradeBtn").Get<BuildingFocusFunctionBtn>();
    using Texts = std::vector<std::string>;
    // Above 99 the number stays at "99" and a separate "+" is added, so 150 gives both; exactly 99
    // has no plus, and 0 shows no number at all. Only the first entry spells out its type, and the
    // others take it over.
    for (const auto& [count, texts] :
         {std::pair(150, Texts{"99", "+", "Quests"}), {99, {"99", "Quests"}}, {0, {"Quests"}}}) {
        // The count is set before the button is set up again, so each pass shows its own number.
        Get<AchievementSystem>().QuestGroup()->UnCollectedCount = count;
        button.SetBuildingButtonSetting(0, *TableManager::BuildingButtonSettings::Get(211));
        EXPECT_EQ(TextsOf(button.GetObject()), texts);
    }
}

TEST_F(BuildingFocusUiTest, WhatThePlayerCannotDoYetIsExplained) {
    OpenArea(3);
    SetLevel(3, 1);
    SetLevel(26, 1);
    SetLevel(7, 1);
    Focus(7);
    Tap("Reinforce ally");
    // Without an alliance a passing hint is enough, whereas the fleets below must raise a message
    // box that waits for an answer.
    EXPECT_EQ(LastHint(), "Join an alliance first.");
    Focus(26);
    Tap("Fleets");
    EXPECT_TRUE(Utility::MessageBoxManager::Instance()->IsShowing());
}

TEST_F(BuildingFocusUiTest, WithoutItsSpaceItClosesAndLeavesTheHudAsItWas) {
    const auto& hud = RecordHud();
    const auto nowhere = std::make_shared<FocusUiShowData>(std::make_shared<CurrentFocusSpace>());
    // Two kinds of missing data are tried: none at all, and a focus whose space was never set.
    // They must give different complaints, since the list of complaints is not cleared between the
    // passes.
    for (const auto& [data, error] :
         {std::pair<Engine::DataPtr, const char*>(nullptr, "uiInitData is null"), {nowhere, "spaceInfo is null"}}) {
        Windows().Show(UIName::BuildingFocusUI, data);
        PlayFor(0.5);
        EXPECT_FALSE(IsShown(UIName::BuildingFocusUI));
        EXPECT_THAT(world.complaints, Contains(testing::EndsWith(error)));
    }
    // The record was started before the first attempt. Its being empty shows that the HUD was not
    // even switched off and on again, which a look at its final state would miss.
    EXPECT_THAT(hud, IsEmpty());
}

}  // namespace
