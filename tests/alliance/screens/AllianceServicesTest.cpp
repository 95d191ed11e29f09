/*
 * Walks through the help, gift, member and warehouse windows of an alliance and compares what they
 * show with what the server keeps. A test usually prepares the server's records first, reconnects
 * so that the client loads them, and then presses buttons by name. Spoiled requests show that a
 * refusal leaves the window as it was and that a second try works. Some messages are handed
 * straight to the client where the exact contents matter.
 */
#include "alliance/GuildChangeEvents.h"
#include "alliance/GuildInitData.h"
#include "alliance/model/WareHouseInfo.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/gifts/GuildGiftPanel.h"
#include "alliance/screens/members/GuildLevelListItem.h"
#include "alliance/screens/members/MemberListItem.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/HomeBase.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "ui/lists/ListScrollRect.h"
#include "world/screens/troops/ReinforcementAmountUI.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using testing::SizeIs;

/// He leads the Gulls, and Cid is a member.
class AllianceServices : public AllianceWindowsClient {
protected:
    // The base founds the other alliances and starts the client before the Gulls exist. That is
    // why the tests reconnect once their records are ready: the client then loads an alliance it
    // had not seen.
    void SetUp() override {
        AllianceWindowsClient::SetUp();
        ProfileOf(Cid()).Name = "Cid";
        gulls = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        AdmitToAlliance(Gulls(), Cid());
    }

    Player& Cid() { return server.PlayerOf(80); }
    // Looked up by id at each call, so no reference has to be kept from one step to the next.
    Alliance& Gulls() { return *FindAlliance(server, gulls); }
};

TEST_F(AllianceServices, HelpIsGivenToOneOrToAllAndEarnsCoins) {
    constexpr int HelpRequest = 13687;
    auto& helps = Gulls().Kept<Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE>().otherHelp;
    // Three wishes of Cid's that differ in level, which is also their id. None has been helped yet
    // and each takes two helpers, so one click of the player does not complete it.
    for (const int level : {3, 4, 5}) {
        Wire::GuildHelpSchedule& help = AddTo(helps);
        help.helpId = level;
        help.u64PlayerId = Cid().Id();
        help.scheduleType = EScheduleType::eCity_Building_Work;
        help.customId = 10001;
        help.level = level;
        help.count = 0;
        help.maxCount = 2;
    }
    Reconnect();
    const auto& window = Open(UIName::GuildHelpUI);
    EXPECT_THAT(Names(window, "HelpItemText"),
                ElementsAre("Lv.3 Headquarters", "Lv.4 Headquarters", "Lv.5 Headquarters"));
    // Spoils one request. The first tap is refused and must leave three rows and no coins; the
    // second gets through and removes a row.
    server.Spoil(HelpRequest, Fault::Refuse);
    Tap(window, "HelpButton");
    EXPECT_THAT(Names(window, "HelpItemText"), SizeIs(3));
    EXPECT_EQ(Text(window, "GuildCoinText"), "0/500");
    Tap(window, "HelpButton");
    EXPECT_THAT(Names(window, "HelpItemText"), SizeIs(2));
    EXPECT_THAT(Text(window, "GuildCoinText"), Not("0/500"));
    Tap(window, "HelpAlllButton");
    EXPECT_TRUE(IsSeen(window, "NothingObj"));
    EXPECT_FALSE(Find<Engine::Button>(window, "HelpAlllButton").IsInteractable());
    // One help came from the single button and two from the button for all. A count of 1
    // everywhere shows that the first was not helped twice.
    for (const auto& help : helps) EXPECT_EQ(help->count, 1);

    Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE own;
    own.nResult = EErrorCode::eEC_Success;
    // A copy of the server's record, so the client gets an object of its own. Its schedule type is
    // building work, which is why the building row appears and the research row does not.
    own.ownHelp = {std::make_shared<Wire::GuildHelpSchedule>(*helps.front())};
    Hear(own);
    Settle();
    Open(UIName::GuildHelpUI);
    EXPECT_TRUE(IsSeen(window, "BuildingItem"));
    EXPECT_FALSE(IsSeen(window, "ResearchItem"));
}

TEST_F(AllianceServices, ListsStayInTheirPlaceWithANewConnection) {
    auto& helps = Gulls().Kept<Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE>().otherHelp;
    // Thirty members with a wish and a contribution each make the help and ranking lists long
    // enough to be scrolled. The contributions differ, from 1 to 30.
    for (int id = 1; id <= 30; ++id) {
        Player& member = server.PlayerOf(100 + std::uint64_t(id));
        AdmitToAlliance(Gulls(), member);
        Contribute(member, id);
        Wire::GuildHelpSchedule& help = AddTo(helps);
        help.helpId = id;
        help.u64PlayerId = member.Id();
        help.count = 0;
        help.maxCount = 2;
    }
    Reconnect();
    // Ten hostile alliances do the same for the list of relations.
    for (int id = 1; id <= 10; ++id) {
        const Alliance& enemy = FoundAlliance(server.PlayerOf(200 + std::uint64_t(id)), "Enemy" + std::to_string(id),
                                              "E" + std::to_string(id));
        Get<GuildSystem>().RequestModifyRelation(enemy.Id(), EGuildRelation::eHostile);
    }
    Settle();
    for (const UIName name : {UIName::GuildHelpUI, UIName::GuildRankingUI, UIName::GuildRelationManageUI}) {
        SCOPED_TRACE(Core::EnumText(name));
        const auto open = [&]() -> ListScrollRect& { return *Open(name).GetInChildren<ListScrollRect>(); };
        ListScrollRect& list = open();
        // The position runs from 1 at the top down to 0, so this is the middle. It is set before
        // the reconnection and read from the same list afterwards, while the window stays open.
        list.SetNormalizedPosition(Engine::Axis::Vertical, 0.5f);
        Settle();
        Reconnect();
        EXPECT_NEAR(list.NormalizedPosition(Engine::Axis::Vertical), 0.5f, 0.1f);
        EXPECT_NEAR(open().NormalizedPosition(Engine::Axis::Vertical), 1, 0.01f) << "the next visit begins at the top";
    }
}

TEST_F(AllianceServices, MembersGetSuppliesOnOneTabAndSupportOnTheOther) {
    Reconnect();
    const auto& window = Open(UIName::GuildHelpUI);
    const auto tabs = window.GetAllInChildren<Engine::Toggle>();
    tabs.at(1)->Press();
    Settle();
    // The members sit in groups by level, and a folded group shows no rows. The groups are opened
    // before the buttons are counted.
    for (auto* const level : window.GetAllInChildren<GuildLevelListItem>())
        if (IsSeen(level->GetObject(), "expandButton")) Tap(level->GetObject(), "expandButton");
    // The player has no button for himself, so Cid's is the single one, here and on the other tab.
    EXPECT_THAT(Names(window, "ButtonText"), ElementsAre("Send"));
    tabs.at(2)->Press();
    Settle();
    EXPECT_THAT(Names(window, "ButtonText"), ElementsAre("Support"));
    for (auto* const row : window.GetAllInChildren<MemberListItem>())
        if (IsSeen(row->GetObject(), "Button")) Find<Engine::Button>(row->GetObject(), "Button").Press();
    Await(UIName::ReinforcementAmountUI);
    // The data with which the window was opened tells where the troop would go: it must be Cid's
    // capital, not the player's own.
    const auto* const order = Engine::DataAs<ReinforcementAmountUI::ReinforceInitData>(
        AllWindows().GetUI(UIName::ReinforcementAmountUI)->InitData());
    ASSERT_TRUE(order);
    EXPECT_EQ(order->WorldPos.x, ProfileOf(Cid()).CaptialPositionX);
    EXPECT_EQ(order->WorldPos.y, ProfileOf(Cid()).CaptialPositionY);
}

TEST_F(AllianceServices, AGiftIsOpenedOnceAndClearedWhenThePlayerLeaves) {
    constexpr int OpenRequest = 13706;
    // The gifts come a minute apart, so their times of expiry differ and their order in the list
    // is certain.
    for (int gift = 0; gift < 3; ++gift) {
        GiveAllianceGift(Gulls(), AllianceAffairs::UsualGift);
        server.Jump(std::chrono::minutes(1));
    }
    Reconnect();
    const auto gifts = std::make_shared<GuildUIInitData>();
    gifts->UiType = GuildUIType::Gift;
    const auto& panel = Open(UIName::GuildUI, gifts);
    const auto kept = [this] { return OnServer().Kept<Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE>().gift.size(); };
    // Later counts are compared with this one, so the test does not depend on how many gifts there
    // were at the start.
    const std::size_t all = kept();
    EXPECT_EQ(Text(panel, "GiftEnergy"), "0/1,000");
    server.Spoil(OpenRequest, Fault::Refuse);
    Tap(panel, "ReceiveButton");
    EXPECT_FALSE(IsSeen(panel, "ReceivedIcon"));
    Tap(panel, "ReceiveButton");
    EXPECT_TRUE(IsSeen(panel, "ReceivedIcon"));
    EXPECT_EQ(Text(panel, "PowerOrExpCount"), "20");
    // The opened gift is worth 20, and the energy of the alliance grows by the same 20, from 0 to
    // 20 of 1,000.
    EXPECT_EQ(Text(panel, "GiftEnergy"), "20/1,000");
    EXPECT_FALSE(Find<Engine::Button>(panel, "ReceiveAllButton").IsInteractable()) << "he lacks that privilege";
    const auto& first = OnServer().Kept<Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE>().gift.front();
    EXPECT_EQ(first->state, EGuildGiftState::eReward) << "the one that expires first stands on top";

    const auto& timedOut = Record<GuildGiftTimeOutEvent>();
    Tap(panel, "ClearButton");
    EXPECT_FALSE(IsSeen(panel, "ReceivedIcon"));
    EXPECT_EQ(kept(), all) << "the server does not know yet";
    // Leaving the tab is what reports the cleared gift. Until then it is gone from the panel but
    // still counted on the server. Clearing is not expiry, so no time-out event may come.
    Find<Engine::Toggle>(panel, "GuildInfoToggle").Press();
    Settle();
    EXPECT_EQ(kept(), all - 1);
    EXPECT_THAT(timedOut, SizeIs(0));

    Find<Engine::Toggle>(panel, "GiftToggle").Press();
    Settle();
    Tap(panel, "ReceiveButton");
    // This button reports at once: the server has one gift less although the tab is still open.
    Tap(panel, "ClearReceivedButton");
    EXPECT_EQ(kept(), all - 2);
    EXPECT_FALSE(IsSeen(panel, "NoGiftAlert"));
    Tap(panel, "ReceiveButton");
    Tap(panel, "ClearButton");
    EXPECT_TRUE(IsSeen(panel, "NoGiftAlert"));
    // The last gift is cleared like the first, but now the whole window goes instead of the tab.
    // That too must report it.
    AllWindows().DestroyUI(UIName::GuildUI);
    Settle();
    EXPECT_EQ(kept(), all - 3);
}

TEST_F(AllianceServices, TheWarehouseIsSwitchedOnlyByThePlayer) {
    constexpr int LogRequest = 15213;
    auto& warehouse = Gulls().Kept<Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE>();
    warehouse.autoConvert = true;
    // With the conversion off, 25 payments of 160 pile up to 4,000, which the window shows as 4K.
    // The second between them gives the log entries different times.
    for (int tax = 0; tax < 25; ++tax) {
        warehouse.autoConvert = false;
        TaxForAlliance(Gulls(), Cid(), 21, 160);
        server.Jump(std::chrono::seconds(1));
    }
    warehouse.autoConvert = true;
    Reconnect();
    const auto isAutomatic = [this] {
        return Gulls().Kept<Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE>().autoConvert.Value();
    };
    const auto& window = Open(UIName::GuildWarehouseUI);
    EXPECT_THAT(Names(window, "StorageCount"), ElementsAre("0", "0", "0", "4K"));
    EXPECT_THAT(Names(window, "RequireCount"), Contains("4K")) << "2,000 for each of the two";
    EXPECT_TRUE(Find<Engine::Toggle>(window, "AutoConvert").IsOn());
    Tap(window, "ExchangeButton");
    EXPECT_EQ(LastHint(), "Each member gets a gift.");
    EXPECT_THAT(Names(window, "StorageCount"), ElementsAre("0", "0", "0", "0"));
    AllWindows().DestroyUI(UIName::GuildWarehouseUI);
    Settle();
    // The window was opened, used and closed without a touch of the switch, so the setting must be
    // unchanged.
    EXPECT_TRUE(isAutomatic());

    Open(UIName::GuildWarehouseUI);
    Find<Engine::Toggle>(window, "AutoConvert").Press();
    // This payment changes the stock while the switch is off in the window but the server may
    // still have it on. The refreshed window must keep the player's choice, which the server has
    // once the window is closed.
    TaxForAlliance(Gulls(), Cid(), 22, 1);
    Settle();
    EXPECT_FALSE(Find<Engine::Toggle>(window, "AutoConvert").IsOn()) << "his wish outlives a change of the stock";
    AllWindows().DestroyUI(UIName::GuildWarehouseUI);
    Settle();
    EXPECT_FALSE(isAutomatic());

    // The log goes on after a page that failed.
    Open(UIName::GuildWarehouseUI);
    EXPECT_THAT(Names(window, "_content"), Contains("[GUL] Cid paid 1 Metal.")) << "since it was open last";
    auto& log = Find<ListScrollRect>(window, "_listView");
    const auto lines = [] { return Get<GuildSystem>().WareHouseInfo()->WarehouseLog().size(); };
    // Imitates a pull beyond the end: the list goes to its last line, a frame passes so that it is
    // laid out, and the negative position asks for the next page.
    const auto pull = [&] {
        log.GoToListItem(int(lines()) - 1);
        world.Step();
        log.onValueChanged.Raise({0, -0.1f});
        Settle();
    };
    EXPECT_EQ(lines(), 20u);
    server.Spoil(LogRequest, Fault::Refuse);
    pull();
    EXPECT_EQ(lines(), 20u);
    pull();
    // The 25 payments of Food, the exchange and the 1 Metal make 27 entries. The first page held
    // 20, so the second brings 7; the refused request in between skipped nothing.
    EXPECT_EQ(lines(), 27u);
}

TEST_F(AllianceServices, TheWarehousesLogSaysWhatHasHappened) {
    using enum EGuildWarehouseLogType;
    Reconnect();
    const auto& window = Open(UIName::GuildWarehouseUI);
    Wire::MSG_GS2CL_GET_GUILD_WAREHOUSE_LOG_RESPONSE page;
    page.nResult = EErrorCode::eEC_Success;
    // The first entry spells out std::tuple so that the type of the list can be deduced; the
    // others may then be plain braces.
    for (const auto& [type, times, isLost] : {std::tuple(eGUILD_AREA_TAX, 0, false),
                                              {eMANUAL_CONVERT, 2, false},
                                              {eAUTO_CONVERT, 1, false},
                                              {eAUTO_CONVERT, 3, false},
                                              {eMINER_TAX, 0, true}}) {
        Wire::GuildWarehouseLog& entry = AddTo(page.logs);
        entry.timeOffset = OnServer().Now();
        entry.type = type;
        entry.playerName = "Cid";
        entry.taxItemId = 21;
        entry.taxAmount = 500;
        entry.giftItemId = 22;
        entry.converseTimes = times;
        entry.isOverLimit = isLost;
    }
    Hear(page);
    Settle();
    // Names sorts its texts, so this is alphabetical order and not that of the log. A single
    // conversion leaves out the number: 3 times gives "3 × Metal", once just "Metal".
    EXPECT_THAT(
        Names(window, "_content"),
        ElementsAre("500 Food became 3 × Metal.", "500 Food became Metal.", "Cid exchanged 500 Food for 2 × Metal.",
                    "The territory brought 500 Food.", "The warehouse is full of Food. Taxes were lost."));
}

TEST_F(AllianceServices, AWarehouseThatWasRefusedIsAskedForAgain) {
    TaxForAlliance(Gulls(), Cid(), 21, 5000);
    // Spoiled before the reconnection so that the refusal hits the loading at the start. The
    // client then has no warehouse at all, and opening the window has to fetch it.
    server.Spoil(Wire::MSG_CL2GS_LOAD_GUILD_WAREHOUSE_REQUEST::Schema.messageId, Fault::Refuse);
    Reconnect();
    ASSERT_FALSE(Get<GuildSystem>().WareHouseInfo());
    const auto& window = Open(UIName::GuildWarehouseUI);
    world.Skip(1, 0.1);
    EXPECT_THAT(Names(window, "StorageCount"), ElementsAre("0", "0", "0", "5K"));
}

TEST(GuildGiftPanelTest, RoundsToMultiples) {
    // Halves go up, so 2500 becomes 3000 and not the even 2000. Below zero the result is not the
    // nearest multiple: -1600 plus 500 is -1100, and cutting that towards zero gives -1000.
    for (const auto& [value, rounded] :
         {std::pair(1499, 1000), std::pair(1500, 2000), std::pair(2500, 3000), std::pair(-1600, -1000)})
        EXPECT_EQ(GuildGiftPanel::Round(value, 1000), rounded) << value;
    // A step of 15 is refused with an exception instead of being rounded to.
    EXPECT_THROW(GuildGiftPanel::Round(1, 15), std::out_of_range);
}

}  // namespace
}  // namespace Standin
