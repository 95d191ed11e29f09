/*
 * Plays the fleet window from opening to the order it sends, for attacks, gathering,
 * reinforcements, rallies, aliens, stored fleets and a fleet of the caller's own. A test opens the
 * window with init data that sets its kind, fills the fleet by buttons or editors, confirms, and
 * compares the texts on screen with the troops, rallies or stored fleets that result. For several
 * kinds a wait lies between confirming and closing, and much of what is tested happens during it.
 * The tests keep using the first reference to the window after opening it again, so they rely on
 * the window being one lasting object.
 */
#include "world/screens/fleets/FleetUI.h"

#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Battles.h"
#include "services/time/TimeManager.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WindowWorld.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/TwoFleets.h"
#include "world/screens/fleets/CaptainCrew.h"
#include "world/screens/fleets/FleetCaptainAbilityUI.h"
#include "world/screens/fleets/FleetCaptainDetailIcon.h"
#include "world/screens/fleets/FleetDetailUI.h"
#include "world/screens/fleets/FleetEditCaptainUI.h"
#include "world/screens/fleets/FleetEditShipUI.h"
#include "world/screens/fleets/FleetShipSelectSettingUI.h"
#include "world/screens/fleets/FleetTeamButtonUI.h"

namespace Standin {
namespace {

using namespace Utility::UI;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Ann is the player at the window. Her captain 2 has the highest level, 9, and is the first choice
// wherever the best captains are picked.
class FleetUITest : public TwoFleets {
protected:
    void SetUp() override {
        HireCrew(Ann(), {4, 9, 4});
        // To sail faster, except to gather, to hunt aliens, and to store two fleets.
        Ann().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {10030101, 10030301, 10032002};
        TwoFleets::SetUp();
    }

    // Showing takes a while, so the world is pumped until the window is up. If it never comes, the
    // complaints gathered so far go into the exception, as a test could not go on without a
    // window.
    FleetUI& Open(std::shared_ptr<FleetInitData> data) {
        UIManager::Instance()->Show(UIName::FleetUI, std::move(data));
        if (!world.PumpUntil([] { return UIManager::Instance()->IsShow(UIName::FleetUI); }))
            throw std::runtime_error("it does not open: " + testing::PrintToString(world.complaints));
        Settle();
        return dynamic_cast<FleetUI&>(*UIManager::Instance()->GetUI(UIName::FleetUI));
    }
    template <class InitData>
    FleetUI& OpenFor(const Target& target) {
        return Open(std::make_shared<InitData>(target.id, target.place.x, target.place.y, target.place.size, false));
    }
    // Rally 7 is made up, and of its data the tests vary the room alone. That lets them play the
    // answers about it themselves.
    FleetUI& OpenToJoin(int room) { return Open(std::make_shared<FleetJoinRallyInitData>(7, 300, 300, 1000, room)); }
    /// The window closes so long after an order.
    void WaitUntilClosed() { Pass(2, 0.25); }

    static std::string TextOf(const FleetUI& window, std::string_view name) {
        return Find<Engine::TextGraphic>(window, name).GetText();
    }
    static bool IsSeen(const Engine::Component& window, std::string_view name) {
        return Find<Engine::Transform>(window, name).GetObject().IsActive();
    }
    static bool CanConfirm(const FleetUI& window) {
        return Find<Engine::Button>(window, "ConfirmButton").IsInteractable();
    }
    /// The ships, the load or the size of the rally, and the largest stack.
    static std::vector<std::string> Figures(const FleetUI& window) {
        // All these texts bear the same name, so they are told apart by their order in the window.
        // Looking one up by name gives the number of ships, which comes first.
        std::vector<std::string> texts;
        for (const auto* const text : window.GetObject().GetAllInChildren<Engine::TextGraphic>())
            if (text->GetObject().Name() == "FleetInfoValues") texts.push_back(text->GetText());
        return texts;
    }
    /// A window that the player has come from, open behind this one.
    void OpenBehind(UIName name) {
        // The doubled braces come out of the formatting as single ones, and {0} becomes the name
        // of the window. What results is a bare canvas that answers to that name.
        world.Service<Engine::Templates>()
            .Read(Core::Format(R"({{"components": {{"Canvas": {{}}, "NotingWindow": {{"UIKey": "{0}",
                                    "backtrack": true}}}}}})",
                               name),
                  "test")
            ->Instantiate();
        UIManager::Instance()->Show(name);
    }
    static std::vector<int> ShipsOf(const FleetUI& window) {
        // An empty slot adds no entry, so the size of the result is the number of stacks. The
        // conversion would stop at a thousands separator, which stacks of these sizes do not have.
        std::vector<int> counts;
        for (auto* const text : window.GetObject().GetAllInChildren<Engine::TextGraphic>())
            if (text->GetObject().Name() == "CountText") counts.push_back(std::stoi(text->GetText()));
        return counts;
    }
};

TEST_F(FleetUITest, TheWayTakesAsLongAsTheWindowSays) {
    Ally();
    MapAlien alien;
    alien.alienId = 101;
    alien.restHp = 9000;
    alien.finishTimeOffset = server.WireTime() + 3600;
    MapField field;
    field.tileId = 2103;
    field.amount = 5000;
    // So far away that the bonus of the other troops would show.
    const Square far = Kingdom::Of(server).FreePlaceNear({700, 700, 4});
    field.positionX = far.x;
    field.positionY = far.y;
    const Target farm = *Target::Find(server, Kingdom::Of(server).Add(field).areaObjId);
    const Target monster = Place(alien), enemy = CapitalOf(Cid()), friendly = CapitalOf(Bob());
    // Bob's rally has to reach Ann's client before its id can be read there, hence the settling of
    // both in between.
    bob.Get<RallySystem>().RequestCreateRally(28800, FleetOf({{Battleship, 10}}).ToTroopMemberInfo(), enemy.Point());
    SettleBoth();
    const int rally = Get<RallySystem>().RallySet().GetCanJoinAttackRallyData()->id;
    OpenBehind(UIName::CapitalProfileUI);
    // The first argument carries nothing but the class of init data to make. All come back as
    // pointers to the common base, so that one list can hold them. The last two kinds take their
    // arguments in another order and are made by hand.
    const auto order = [](auto type, const Target& target, auto... more) -> std::shared_ptr<FleetBattleInitData> {
        const Square& place = target.place;
        return std::make_shared<typename decltype(type)::type>(target.id, place.x, place.y, place.size, more...);
    };
    for (const auto& data : {order(std::type_identity<FleetBattleInitData>(), enemy, false),
                             order(std::type_identity<FleetGatheringInitData>(), farm, 5000, false),
                             order(std::type_identity<FleetReinforcementsInitData>(), friendly),
                             std::shared_ptr<FleetBattleInitData>(std::make_shared<FleetJoinRallyInitData>(
                                 rally, friendly.place.x, friendly.place.y, 1000, 500)),
                             std::shared_ptr<FleetBattleInitData>(std::make_shared<FleetAlienInitData>(
                                 101, monster.id, monster.place.x, monster.place.y, monster.place.size, 6))}) {
        SCOPED_TRACE(int(data->Type));
        // Each pass ends with this window closed, so it has to be shown again before the next.
        UIManager::Instance()->Show(UIName::CapitalProfileUI);
        FleetUI& window = Open(data);
        EXPECT_FALSE(CanConfirm(window));
        EXPECT_FALSE(IsSeen(window, "WalkTimeText"));
        window.OnClickShipSetting();
        // The duration is noted before the order goes out and compared with that of the real troop
        // afterwards, so a bonus counted by one side alone would show as a difference.
        const std::string shown = TextOf(window, "WalkTimeText");
        if (data->Type != FleetInitData::UIType::JoinRally) {
            const std::string arrival = TextOf(window, "ArrivalTimeText");
            // If the arrival showed the present time, the way would have been left out. The line
            // after this one checks that the arrival moves on for as long as the player hesitates.
            EXPECT_THAT(arrival, testing::Not(HasSubstr(ORVUtility::DateTimeToTimeString(
                                     Utility::Time::TimeManager::Instance()->ServerDateTime()))));
            EXPECT_TRUE(world.PumpUntil([&] { return TextOf(window, "ArrivalTimeText") != arrival; }));
        }
        const std::vector<int> chosen = ShipsOf(window);
        window.OnConfirmFleet();
        window.OnConfirmFleet();
        Settle();
        EXPECT_EQ(ShipsOf(window), chosen) << "he sees what he has sent";
        EXPECT_EQ(Refusal(), EErrorCode::eEC_Success);
        ASSERT_THAT(TroopsOf(Ann()), SizeIs(1)) << "one order, though pressed twice";
        EXPECT_EQ(shown, ORVUtility::SecondsToRemainingTimeString(TroopsOf(Ann())[0].Leg()->duration));
        // The troop has to be home before the next pass, which again expects exactly one troop and
        // needs the ships.
        ComeHome(TroopsOf(Ann())[0]);
        WaitUntilClosed();
        EXPECT_FALSE(window.IsVisible());
        EXPECT_FALSE(UIManager::Instance()->IsShow(UIName::CapitalProfileUI)) << "the map is free";
    }
    Settle();
    // Nobody taps for ships here, and still four stacks are there, taken over from the order in
    // the loop.
    EXPECT_THAT(ShipsOf(Open(std::make_shared<FleetAlienInitData>(101, monster.id, 300, 300, 1, 6))), SizeIs(4))
        << "the last fleet against this alien";
}

TEST_F(FleetUITest, ARallyWithLessRoomThanThoughtKeepsItsMember) {
    Ally();
    FleetUI& window = OpenToJoin(50);
    window.OnClickShipSetting();
    EXPECT_EQ(TextOf(window, "FleetInfoMaxValue"), " / 50");
    // Sends an event straight to the listeners of the client, in place of an answer from the
    // server.
    const auto answer = [](auto event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), true);
    };
    answer(TroopMaxUnionArmySizeEvent::Allocate(5));
    EXPECT_EQ(TextOf(window, "FleetInfoMaxValue"), " / 50") << "nobody has asked from here";
    window.OnConfirmFleet();
    // The answer allows 30 while 50 are chosen. The stacks stay on screen until the wait is over;
    // then the window remains open with an empty fleet, and choosing again goes by the new room.
    answer(TroopMaxUnionArmySizeEvent::Allocate(30));
    EXPECT_THAT(ShipsOf(window), ElementsAre(20, 20, 10)) << "the later of answer and wait counts";
    WaitUntilClosed();
    ASSERT_TRUE(window.IsVisible());
    EXPECT_THAT(ShipsOf(window), IsEmpty());
    window.OnClickShipSetting();
    EXPECT_EQ(TextOf(window, "FleetInfoMaxValue"), " / 30");
    int sum = 0;
    for (const int count : ShipsOf(window)) sum += count;
    EXPECT_EQ(sum, 30);
    window.OnClickCaptainSetting();
    // Captains let stacks grow, as another test shows, but here the total has to stay at the 30
    // the rally can take.
    EXPECT_EQ(Figures(window)[0], "30") << "captains make no room";

    // The server knows no such rally. An answer that comes while the window still waits does not end the wait.
    Refusal();
    window.OnConfirmFleet();
    answer(CreateTroopFinishedEvent::Allocate());
    EXPECT_TRUE(window.IsVisible());
    WaitUntilClosed();
    // The order has reached the server and was refused, yet the window is gone, unlike after an
    // order that gets no answer at all.
    EXPECT_NE(Refusal(), EErrorCode::eEC_Success);
    EXPECT_FALSE(window.IsVisible());

    // Of all that nothing is left.
    OpenFor<FleetBattleInitData>(CapitalOf(Bob())).OnClickShipSetting();
    // The room belonged to the rally. An attack opened in the same window has to show no maximum
    // and to take all four stacks again.
    EXPECT_FALSE(IsSeen(window, "FleetInfoMaxValue"));
    EXPECT_THAT(ShipsOf(window), SizeIs(4));
}

TEST_F(FleetUITest, ShipsThatSinkLeaveAFleetWhoseOrderWasLost) {
    Ally();
    FleetUI& window = OpenToJoin(50);
    window.OnClickShipSetting();
    // The request to send the troop gets no answer, neither success nor refusal, so the ships
    // never leave.
    server.Spoil(Wire::MSG_CL2GS_CREATE_TROOP_REQUEST::Schema.messageId, Fault::Silent);
    window.OnConfirmFleet();
    Command("pm damageship 201 5");
    // The loss of five does not touch the stacks while the order is pending. After the wait the
    // fleet is matched with what is left, and 20 becomes 15.
    EXPECT_THAT(ShipsOf(window), ElementsAre(20, 20, 10));
    WaitUntilClosed();
    ASSERT_TRUE(window.IsVisible());
    EXPECT_THAT(ShipsOf(window), testing::UnorderedElementsAre(20, 15, 10));
}

TEST_F(FleetUITest, AWindowThatClosesWhileItWaitsWorksTheNextTime) {
    Ally();
    const Target port = CapitalOf(Cid());
    const auto rally =
        std::make_shared<FleetCreateRallyInitData>(port.id, port.place.x, port.place.y, port.place.size, 3600, 1000);
    FleetUI& window = Open(rally);
    window.OnClickShipSetting();
    window.OnConfirmFleet();
    // Going back during the wait gives the order up: even after the time has passed there is no
    // rally.
    window.OnClickBack();
    WaitUntilClosed();
    EXPECT_EQ(Get<RallySystem>().RallySet().GetAttackCount(), 0);

    OpenBehind(UIName::CapitalProfileUI);
    // The same init data serves a second time, so neither it nor the window may keep anything of
    // the order that was given up.
    Open(rally).OnClickShipSetting();
    // The rally takes 1,000 ships, and the leader's own 60 are added to that.
    EXPECT_EQ(Figures(window)[1], "1,060") << "the leader's ships come on top";
    EXPECT_EQ(TextOf(window, "ArrivalTimeText"), "Gathers for 1 h");
    EXPECT_TRUE(CanConfirm(window));
    window.OnConfirmFleet();
    window.OnClickClearShip();  // too late for what he has confirmed
    WaitUntilClosed();
    SettleBoth();
    // The rally exists although the ships were cleared after confirming, so the order keeps the
    // fleet as it was when confirmed.
    EXPECT_EQ(Get<RallySystem>().RallySet().GetAttackCount(), 1);
    EXPECT_FALSE(window.IsVisible());
    EXPECT_FALSE(UIManager::Instance()->IsShow(UIName::CapitalProfileUI));
}

TEST_F(FleetUITest, WhoHasNoAllianceSendsNoReinforcements) {
    FleetUI& window = Open(std::make_shared<FleetReinforcementsInitData>(1, 300, 300, 2));
    window.OnClickShipSetting();
    window.OnConfirmFleet();
    // There is no wait here: the window closes at once and nothing is sent.
    EXPECT_FALSE(window.IsVisible());
    EXPECT_THAT(TroopsOf(Ann()), IsEmpty());
}

TEST_F(FleetUITest, StoredFleetsAreEditedAndTaken) {
    FleetUI& window = Open(std::make_shared<FleetPreEditInitData>());
    const auto buttons = window.GetObject().GetAllInChildren<FleetTeamButtonUI>();
    ASSERT_THAT(buttons, SizeIs(5));
    // The player's technology allows two stored fleets, so the third of the five buttons is locked
    // and asks a question instead of choosing a fleet.
    buttons[2]->OnClick();
    EXPECT_FALSE(Question().empty()) << "it is locked";
    Agree();
    Open(std::make_shared<FleetPreEditInitData>());
    buttons[1]->OnClick();
    window.OnClickShipSetting();
    window.OnClickCaptainSetting();
    ASSERT_TRUE(CanConfirm(window));
    window.OnConfirmFleet();
    Settle();
    EXPECT_FALSE(CanConfirm(window)) << "it is stored as it is";
    // This change is never confirmed. After the new login the fleet must still have its 60 ships,
    // which shows that clearing alone stores nothing.
    window.OnClickClearShip();
    window.OnClickBack();
    Reconnect();
    ASSERT_THAT(Fleets().FleetGroupInst().FleetDict, SizeIs(1));
    // Stored fleets are numbered from 1, so the button at index 1 stands for fleet 2.
    EXPECT_EQ(Fleets().FleetGroupInst().FleetDict.at(2)->GetShipCount(), 60);

    // To send it, only what is free comes along.
    Fleet gathering = FleetOf({{Submarine, 15}, {Carrier, 10}});
    gathering.CaptainList[0] = 2;
    Order(Fleets(), ETroopType::eGATHER_RESOURCE, PlaceFarm(5000), gathering);
    Open(std::make_shared<FleetPreEditInitData>());
    buttons[1]->OnClick();
    // Opening the ship editor and leaving it again must not count as a change, even though part of
    // the stored fleet is away.
    window.OnClickShip();
    window.OnClickBack();
    Settle();
    EXPECT_FALSE(CanConfirm(window)) << "what is at sea still belongs to the stored fleet";
    // The step back before this one left the editor; this one leaves the window itself.
    window.OnClickBack();
    OpenFor<FleetBattleInitData>(CapitalOf(Bob()));
    EXPECT_THAT(window.GetObject().GetAllInChildren<FleetTeamButtonUI>(), SizeIs(1));
    buttons[1]->OnClick();
    // Of 20 submarines 15 are away, which leaves 5. All 10 carriers are away, so their stack is
    // missing and three remain.
    EXPECT_THAT(ShipsOf(window), testing::UnorderedElementsAre(20, 5, 10));
    EXPECT_TRUE(IsSeen(*buttons[1], "SelectObj"));
    window.OnClickClearCaptain();
    EXPECT_FALSE(IsSeen(*buttons[1], "SelectObj")) << "it is another fleet now";
    buttons[1]->OnClick();
    window.OnClickShip();
    // Clearing in the editor has to take the mark from the button just as clearing in the window
    // does, once the player has come back.
    window.GetObject().GetInChildren<FleetEditShipUI>()->OnClickClearShip();
    window.OnClickBack();
    Settle();
    EXPECT_FALSE(IsSeen(*buttons[1], "SelectObj"));
    EXPECT_FALSE(CanConfirm(window)) << "no ships are left";
}

TEST_F(FleetUITest, WhoHasNoCaptainIsTold) {
    Command("pm delcaptain 0");
    Reconnect();
    FleetUI& window = OpenFor<FleetBattleInitData>(CapitalOf(Bob()));
    // Reading a hint also uses it up. This drops any earlier one, so that the check below sees
    // only what the tap has caused.
    NewHint();
    window.OnClickCaptainSetting();
    EXPECT_EQ(NewHint(), "No captain is free.");
}

TEST_F(FleetUITest, AStoredFleetKeepsItsShipsThroughABattle) {
    FleetUI& window = Open(std::make_shared<FleetPreEditInitData>());
    window.OnClickShipSetting();
    const std::vector<int> chosen = ShipsOf(window);
    Command("pm damageship 201 5");
    // A stored fleet is a plan, so losses do not cut it down while it is edited. The fleet for a
    // real order does shrink, as after the lost order above.
    EXPECT_EQ(ShipsOf(window), chosen);
    window.OnConfirmFleet();
    Settle();
    EXPECT_EQ(Fleets().FleetGroupInst().FleetDict.at(1)->GetShipCount(), 60);
}

TEST_F(FleetUITest, StacksFollowWhatTheCaptainsLead) {
    Command("pm addship 201 480");
    FleetUI& window = OpenFor<FleetBattleInitData>(CapitalOf(Bob()));
    window.OnClickShipSetting();
    // Five slots without captains hold 4 * 120 + 20 = 500 ships.
    EXPECT_THAT(ShipsOf(window), ElementsAre(120, 120, 120, 120, 20));
    NewHint();
    window.OnClickCaptainSetting();
    const int more = std::stoi(TextOf(window, "FleetInfoValues"));
    EXPECT_EQ(more, 520) << "the 20 others joined the first stack";
    EXPECT_FALSE(NewHint().empty());
    // The same button now takes the captains away again. The stacks may then hold no more than
    // before, so the total falls from 520 back to 500, this time without a hint.
    window.OnClickCaptainSetting();
    EXPECT_THAT(ShipsOf(window), ElementsAre(120, 120, 120, 120, 20));
    EXPECT_TRUE(NewHint().empty());

    window.OnClickCaptainSetting();
    EXPECT_EQ(TextOf(window, "CaptainButtonText"), "Remove all");
    window.OnClickCaptain();
    // The editor is the second way to lose the captains. The cut has to happen here too, or stacks
    // would stay larger than anyone can lead.
    window.GetObject().GetInChildren<FleetEditCaptainUI>()->OnClickClearCaptain();
    window.OnClickBack();
    Settle();
    EXPECT_THAT(ShipsOf(window), ElementsAre(120, 120, 120, 120, 20)) << "also when the editor takes them away";
    EXPECT_EQ(TextOf(window, "CaptainButtonText"), "Choose the best");
}

TEST_F(FleetUITest, AGatheringFleetIsChosenByItsLoad) {
    const Target farm = PlaceFarm(5000);
    FleetUI& window = Open(
        std::make_shared<FleetGatheringInitData>(farm.id, farm.place.x, farm.place.y, farm.place.size, 5000, false));
    // On the left is the load of the chosen ships, still 0, and on the right what the farm holds.
    EXPECT_EQ(Figures(window)[1], "0 / 5,000");
    EXPECT_EQ(TextOf(window, "ShipSelectSettingText"), "Largest loads first");
    window.OnClickSelectSetting();
    window.GetObject()
        .GetInChildren<FleetShipSelectSettingUI>()
        ->GetObject()
        .GetAllInChildren<Engine::Toggle>()[2]
        ->SetOn(true);
    // The new setting fills the fleet without a tap on the ship button. Its text is hidden while
    // ships are chosen and comes back, with the new choice, once they are cleared.
    Settle();
    EXPECT_THAT(ShipsOf(window), testing::Not(IsEmpty())) << "it is filled at once";
    EXPECT_FALSE(IsSeen(window, "ShipSelectSettingText"));
    window.OnClickClearShip();
    EXPECT_EQ(TextOf(window, "ShipSelectSettingText"), "Strongest first");
}

TEST_F(FleetUITest, AStoredFleetTakesNoMoreThanThereIs) {
    Command("pm addship 201 160");
    // The fleet is put straight into the client's store, as it asks for more than the editor would
    // allow: an empty first slot and two stacks of 300. Of the 180 destroyers the first stack gets
    // 120 and the second the other 60.
    Fleets().FleetGroupInst().FleetDict[1] =
        std::make_shared<Fleet>(FleetOf({{0, 0}, {Destroyer, 300}, {Destroyer, 300}}));
    FleetUI& window = OpenFor<FleetBattleInitData>(CapitalOf(Bob()));
    window.GetObject().GetInChildren<FleetTeamButtonUI>()->OnClick();
    EXPECT_THAT(ShipsOf(window), ElementsAre(120, 60)) << "a full stack, and what is left of 180";
}

TEST_F(FleetUITest, AnotherStoredFleetBeginsWithItsOwnStacks) {
    FleetUI& window = Open(std::make_shared<FleetPreEditInitData>());
    const auto buttons = window.GetObject().GetAllInChildren<FleetTeamButtonUI>();
    const auto largestStack = [&window] { return Figures(window).back(); };
    const std::string alone = largestStack();
    window.OnClickCaptainSetting();
    // The captains raise the largest possible stack. The other stored fleet has none, so choosing
    // it has to bring the old figure back.
    EXPECT_NE(largestStack(), alone);
    buttons[1]->OnClick();
    EXPECT_EQ(largestStack(), alone);
}

TEST_F(FleetUITest, ACallersOwnFleetIsEditedInPlace) {
    const auto fleet = std::make_shared<Fleet>(FleetOf({{Carrier, 3}}));
    std::shared_ptr<Fleet> confirmed;
    // The receiver belongs to no object and writes to a local variable, so it must be called
    // before the test ends. It is, as confirming hands the fleet over at once.
    FleetUI& window = Open(std::make_shared<FleetPVEInitData>(
        fleet, FleetPVEInitData::Receiver::Unowned([&](const std::shared_ptr<Fleet>& edited) { confirmed = edited; })));
    window.OnClickCaptainSetting();
    window.OnConfirmFleet();
    // The caller gets back the very fleet that was passed in, not a copy, with captain 2 in its
    // first place.
    EXPECT_EQ(confirmed, fleet);
    EXPECT_EQ(fleet->CaptainList[0], 2);
    EXPECT_FALSE(window.IsVisible());
}

TEST_F(FleetUITest, ThePanelOfAFleetShowsNothingOfTheOneBefore) {
    auto& panel = *world.Service<Engine::Templates>()
                       .Read("Screen\n  FleetDetail", "test")
                       ->Instantiate()
                       .GetInChildren<FleetDetailUI>();
    const auto shown = [&panel] {
        return std::pair(panel.GetObject().GetAllInChildren<FleetCaptainDetailIcon>().size(),
                         panel.GetObject().GetAllInChildren<FleetCaptainAbilityItemUI>().size());
    };
    Fleet fleet;
    fleet.CaptainList = {2, 0, 3};
    panel.Init(fleet);
    // The gap in the middle is skipped: two captains give two icons and two abilities. Each later
    // call has to remove what the one before has built, or the numbers would add up to three.
    EXPECT_EQ(shown(), std::pair(std::size_t(2), std::size_t(2)));
    fleet.CaptainList = {0, 3};
    panel.Init(fleet);
    EXPECT_EQ(shown(), std::pair(std::size_t(1), std::size_t(1)));
    panel.Init(Fleet());
    EXPECT_EQ(shown(), std::pair(std::size_t(0), std::size_t(0)));
    EXPECT_FALSE(IsSeen(panel, "CaptainTitleObj"));
}

}  // namespace
}  // namespace Standin
