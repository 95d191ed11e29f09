#include "alliance/GuildChangeEvents.h"
#include "alliance/GuildInitData.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/gifts/GuildGiftPanel.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/HomeBase.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "ui/lists/ListScrollRect.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using testing::SizeIs;

/// He leads the Gulls, and Cid is a member.
class AllianceServices : public AllianceWindowsClient {
protected:
    void SetUp() override {
        AllianceWindowsClient::SetUp();
        ProfileOf(Cid()).Name = "Cid";
        gulls = FoundAlliance(OnServer(), "Gulls", "GUL").Id();
        AdmitToAlliance(Gulls(), Cid());
    }

    Player& Cid() { return server.PlayerOf(80); }
    Alliance& Gulls() { return *FindAlliance(server, gulls); }
};

TEST_F(AllianceServices, HelpIsGivenToOneOrToAllAndEarnsCoins) {
    constexpr int HelpRequest = 13687;
    auto& helps = Gulls().Kept<Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE>().otherHelp;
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
    for (const auto& help : helps) EXPECT_EQ(help->count, 1);
}

TEST_F(AllianceServices, AGiftIsOpenedOnceAndClearedWhenThePlayerLeaves) {
    constexpr int OpenRequest = 13706;
    GiveAllianceGift(Gulls(), AllianceAffairs::UsualGift);
    Reconnect();
    const auto gifts = std::make_shared<GuildUIInitData>();
    gifts->UiType = GuildUIType::Gift;
    const auto& panel = Open(UIName::GuildUI, gifts);
    const auto kept = [this] { return OnServer().Kept<Wire::MSG_GS2CL_GUILD_GIFT_LIST_RESPONSE>().gift.size(); };
    const std::size_t all = kept();
    EXPECT_EQ(Text(panel, "GiftEnergy"), "0/1000");
    server.Spoil(OpenRequest, Fault::Refuse);
    Tap(panel, "ReceiveButton");
    EXPECT_FALSE(IsSeen(panel, "ReceivedIcon"));
    Tap(panel, "ReceiveButton");
    EXPECT_TRUE(IsSeen(panel, "ReceivedIcon"));
    EXPECT_EQ(Text(panel, "PowerOrExpCount"), "20");
    EXPECT_EQ(Text(panel, "GiftEnergy"), "20/1000");

    const auto& timedOut = Record<GuildGiftTimeOutEvent>();
    Tap(panel, "ClearButton");
    EXPECT_FALSE(IsSeen(panel, "ReceivedIcon"));
    EXPECT_EQ(kept(), all) << "the server does not know yet";
    Find<Engine::Toggle>(panel, "GuildInfoToggle").Press();
    Settle();
    EXPECT_EQ(kept(), all - 1);
    EXPECT_THAT(timedOut, SizeIs(0));
}

TEST_F(AllianceServices, TheWarehouseIsSwitchedOnlyByThePlayer) {
    constexpr int LogRequest = 15213;
    auto& warehouse = Gulls().Kept<Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE>();
    warehouse.autoConvert = true;
    for (int tax = 0; tax < 25; ++tax) {
        warehouse.autoConvert = false;
        TaxForAlliance(Gulls(), Cid(), 21, 200);
        server.Jump(std::chrono::seconds(1));
    }
    warehouse.autoConvert = true;
    Reconnect();
    const auto isAutomatic = [this] {
        return Gulls().Kept<Wire::MSG_GS2CL_LOAD_GUILD_WAREHOUSE_RESPONSE>().autoConvert.Value();
    };
    const auto& window = Open(UIName::GuildWarehouseUI);
    EXPECT_THAT(Names(window, "StorageCount"), ElementsAre("0", "0", "0", "5K"));
    EXPECT_TRUE(Find<Engine::Toggle>(window, "AutoConvert").IsOn());
    Tap(window, "ExchangeButton");
    EXPECT_EQ(LastHint(), "Each member gets a gift.");
    EXPECT_THAT(Names(window, "StorageCount"), ElementsAre("0", "0", "0", "1K"));
    AllWindows().DestroyUI(UIName::GuildWarehouseUI);
    Settle();
    EXPECT_TRUE(isAutomatic());

    Open(UIName::GuildWarehouseUI);
    Find<Engine::Toggle>(window, "AutoConvert").Press();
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
    EXPECT_EQ(lines(), 27u);
}

TEST_F(AllianceServices, AWarehouseThatWasRefusedIsAskedForAgain) {
    TaxForAlliance(Gulls(), Cid(), 21, 5000);
    server.Spoil(Wire::MSG_CL2GS_LOAD_GUILD_WAREHOUSE_REQUEST::Schema.messageId, Fault::Refuse);
    Reconnect();
    ASSERT_FALSE(Get<GuildSystem>().WareHouseInfo());
    const auto& window = Open(UIName::GuildWarehouseUI);
    world.Skip(1, 0.1);
    EXPECT_THAT(Names(window, "StorageCount"), ElementsAre("0", "0", "0", "5K"));
}

TEST(GuildGiftPanelTest, RoundsToMultiples) {
    for (const auto& [value, rounded] :
         {std::pair(1499, 1000), std::pair(1500, 2000), std::pair(2500, 3000), std::pair(-1600, -1000)})
        EXPECT_EQ(GuildGiftPanel::Round(value, 1000), rounded) << value;
    EXPECT_THROW(GuildGiftPanel::Round(1, 15), std::out_of_range);
}

}  // namespace
}  // namespace Standin
