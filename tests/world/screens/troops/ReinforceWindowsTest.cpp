#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "engine/ui/Image.h"
#include "events/catalogue/RallyEvents.h"
#include "protocol/messages/Alliance.h"
#include "tools/standin/rules/world/Troops.h"
#include "ui/numbers/AmountText.h"
#include "ui/windows/UIRootHandler.h"
#include "world/fleets/Fleet.h"
#include "world/fleets/FleetInitData.h"
#include "world/rallies/RallySystem.h"
#include "world/screens/tiles/TileWindowsClient.h"
#include "world/screens/tiles/WorldBuildingReinforcePlayerItem.h"
#include "world/screens/troops/ReinforcementAmountUI.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ReinforceWindowsTest : public TileWindowsClient {
protected:
    // The last digit is the level and decides the place among the five amounts of a kind: 202
    // counts at index 1, 405 at index 4.
    static constexpr int Submarine = 101, Destroyer = 202, Carrier = 303, Battleship = 405;

    // Each pair is a ship id and a count, and becomes a fleet of its own in the packet.
    static std::shared_ptr<Wire::ReinforcementPacket> From(const std::string& name,
                                                           std::initializer_list<std::pair<int, int>> ships) {
        const auto packet = std::make_shared<Wire::ReinforcementPacket>();
        packet->playerName = name;
        packet->army = std::make_shared<Wire::Army>();
        for (const auto& [id, count] : ships) {
            auto& fleet = *packet->army->fleets.emplace_back(std::make_shared<Wire::Fleet>());
            fleet.shipId = id;
            fleet.fleetSize = count;
        }
        return packet;
    }
    // Hidden texts are counted too, so a kind gives its five amounts even where they are 0.
    static std::vector<std::int64_t> Amounts(const Engine::SceneObject& window, std::string_view name) {
        std::vector<std::int64_t> amounts;
        for (const auto* const text : window.GetAllInChildren<AmountText>(Engine::Inactive::Include))
            if (text->GetObject().Name() == name) amounts.push_back(text->Amount());
        return amounts;
    }
    /// Ann's ships arrive.
    void ReceiveGuests() {
        Fleet fleet;
        fleet.ShipList = {{{201, 5}}};
        const PlayerTroop troop = RaiseTroop(Ann(), ETroopType::eREINFORCE, *fleet.ToTroopMemberInfo(), 0);
        SetCourse({troop}, *Target::CapitalOf(OnServer()));
        // One second more than the journey takes, so that the ships have surely arrived when the
        // client settles.
        server.Jump(std::chrono::seconds(troop.Leg()->duration + 1));
        Settle();
    }
    using Event = CommonUtility::EventSystem::Counted<CommonUtility::EventSystem::IEvent>;
    // Takes the event over and then steps the world, so that the window has dealt with it before
    // the test reads from it.
    void Announce(Event event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), true);
        world.Step(0.1);
    }
};

TEST_F(ReinforceWindowsTest, GuestsAreCountedByKindAndLeaveTheOpenWindow) {
    // This is the list that the client itself keeps, so the test can set guests without any
    // server.
    auto& guests = Get<RallySystem>().reinforceInfos;
    guests = {From("Ann", {{Destroyer, 300}, {Battleship, 100}}),
              From("Bob", {{Destroyer, 300}, {Submarine, 5}, {Carrier, 7}})};
    const Engine::SceneObject& window = Open(UIName::ReinforceUI);
    // The 300 of Ann and the 300 of Bob are added up, as both are destroyers of the same level.
    EXPECT_THAT(Amounts(window, "displayDsContent"), ElementsAre(0, 600, 0, 0, 0));
    EXPECT_THAT(Amounts(window, "displayBtContent"), ElementsAre(0, 0, 0, 0, 100));
    EXPECT_THAT(Amounts(window, "displaySubContent"), ElementsAre(5, 0, 0, 0, 0));
    EXPECT_THAT(Amounts(window, "displayArContent"), ElementsAre(0, 0, 7, 0, 0));
    // 300 + 100 from Ann and 300 + 5 + 7 from Bob.
    EXPECT_THAT(Amounts(window, "nowReinforce"), ElementsAre(712));
    EXPECT_EQ(Buttons(window).size(), 3u) << "one for each guest, and one for all";

    // Taking Bob out changes just the list. The window follows with the event, and Ann's 400 ships
    // in one row are left.
    guests.pop_back();
    Announce(ReinforceInitEvent::Allocate());
    EXPECT_THAT(Amounts(window, "nowReinforce"), ElementsAre(400));
    EXPECT_EQ(window.GetAllInChildren<WorldBuildingReinforcePlayerItem>().size(), 1u);
    guests.clear();
    Announce(ReinforceInitEvent::Allocate());
    EXPECT_THAT(Buttons(window), IsEmpty());
    EXPECT_TRUE(IsSeen(window, "NothingObj"));
}

TEST_F(ReinforceWindowsTest, GuestsAreSentHomeOnlyAfterAQuestion) {
    FoundOwnAlliance();
    // Ann joins the alliance before her ships set out to reinforce the player.
    AdmitToAlliance(*AllianceOf(OnServer()), Ann());
    // The refusal meets the first request, so the first round leaves its guest behind and the
    // second can send the same one home.
    server.Spoil(Wire::MSG_CL2GS_REPATRIATE_REINFORCEMENTS_REQUEST::Schema.messageId, Fault::Refuse);
    const auto& guests = Get<RallySystem>().reinforceInfos;
    for (const auto& [button, question, guestsLeft] : {std::tuple("Send home", "Send the ships of Ann home?", 1u),
                                                       {"Send home", "Send the ships of Ann home?", 0u},
                                                       {"Send all home", "Send all reinforcements home?", 0u}}) {
        // Ships are fetched in the first and the third round. The second goes on with the guest
        // whose return was refused.
        if (guests.empty()) ReceiveGuests();
        ASSERT_EQ(guests.size(), 1u);
        const Engine::SceneObject& window = Open(UIName::ReinforceUI);
        TapText(window, button);
        EXPECT_EQ(Question(), question);
        // The question alone must not send anyone away. The list is a live reference, so this
        // would show it at once.
        EXPECT_EQ(guests.size(), 1u);
        Agree();
        EXPECT_EQ(guests.size(), guestsLeft);
        EXPECT_EQ(IsSeen(window, "NothingObj"), guestsLeft == 0);
        Boxes().Dismiss();  // what says that it did not work
    }
}

TEST_F(ReinforceWindowsTest, TheAmountFollowsOnlyWhatItWasOpenedForLast) {
    FoundOwnAlliance();
    const WorldMapPosition place(1, 500, 700);
    using InitData = ReinforcementAmountUI::ReinforceInitData;
    // Opened with a member's name, the window takes both amounts from that member's data.
    const Engine::SceneObject& window =
        Open(UIName::ReinforcementAmountUI, std::make_shared<InitData>(60, place, 2, SelfName()));
    const auto member = GetSubsystem<GuildSystem>()->GuildInfo()->MembersInfo().GetMemberInfo(SelfName());
    member->garrisonArmySize = 1500;
    member->maxGarrisonArmySize = 6000;
    // The member was changed in place, and the window reads him again on this event: 1,500 of
    // 6,000 fill a quarter of the bar.
    Announce(MemberDataModifyEvent::Allocate());
    EXPECT_EQ(Text(window, "AmountText"), "1,500");
    EXPECT_EQ(Text(window, "MaxAmountText"), "6,000");
    EXPECT_FLOAT_EQ(Find<Engine::Image>(window, "Bar").FillAmount(), 0.25f);

    AllWindows().DestroyUI(UIName::ReinforcementAmountUI);
    int calls = 0;
    // This time the amount comes from a function and no member is named. Each call answers a
    // higher number, so the text shows whether the latest answer is on display. The counter is
    // captured by reference and must outlive the window's use of it.
    Open(UIName::ReinforcementAmountUI, std::make_shared<InitData>(61, place, 3, 0, [&calls] { return ++calls; }));
    // The same event as before must neither close the window nor bring back the amounts of the
    // member from the first opening.
    Announce(MemberDataModifyEvent::Allocate());
    EXPECT_TRUE(IsShown(UIName::ReinforcementAmountUI)) << "the member is forgotten";
    EXPECT_EQ(Text(window, "AmountText"), std::to_string(calls));
    // With a maximum of 0 there is nothing to divide by, and the bar has to be exactly empty.
    EXPECT_EQ(Find<Engine::Image>(window, "Bar").FillAmount(), 0) << "there is no room at all";
    window.Get<ReinforcementAmountUI>()->OnClickReinforce();
    const auto& order = Engine::TakeData<Utility::UI::FleetReinforcementsInitData>(
        Await(UIName::FleetUI).Get<Utility::UI::UIRootHandler>()->InitData());
    // The order carries the values of the second opening, id 61 and size 3, and none of the first
    // with 60 and 2.
    EXPECT_EQ(std::tuple(order.DestinationID, order.X, order.Y, order.Size), std::tuple(61u, 500, 700, 3));
    AllWindows().DestroyUI(UIName::FleetUI);

    AllWindows().DestroyUI(UIName::ReinforcementAmountUI);
    // Once the window is gone it must no longer ask the function, so the count stands still over
    // another step.
    const int before = calls;
    world.Step(0.1);
    EXPECT_EQ(calls, before);
    AllWindows().Show(UIName::ReinforcementAmountUI, std::make_shared<InitData>(60, place, 2, "Nobody"));
    Settle();
    EXPECT_FALSE(IsShown(UIName::ReinforcementAmountUI)) << "he is no member";
}

}  // namespace
}  // namespace Standin
