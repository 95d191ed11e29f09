/*
 * Exercises the services an alliance offers its members: help with jobs, gifts, contributions and
 * the warehouse. Two clients talk to one server; Guild() and MateGuild() are what the clients
 * know, while OnServer() and MateOnServer() are the same two players as the server holds them. A
 * test sends requests through the clients or changes the server directly, settles one or both
 * sides so that the answers arrive, and then compares the two views and the recorded events.
 */
#include <map>
#include <ranges>

#include "alliance/AllianceClient.h"
#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/model/WareHouseInfo.h"
#include "events/catalogue/GuildHelpEvents.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class GuildServicesTest : public AllianceClient {
protected:
    static constexpr int Food = 21, FoodCard = 12101;

    // The job is started on the server, so the client learns of it only through NotifyJob. The
    // returned pointer is the server's own job, which lets a test see later changes to it.
    std::shared_ptr<Job> StartResearch() {
        const auto job = StartJob(OnServer(), EScheduleType::eResearch, 1000, {10010102});
        NotifyJob(OnServer(), *job);
        Settle();
        return job;
    }
    static std::vector<GuildGiftInfo::Gift> GiftsOf(const GuildSystem& guild) {
        std::vector<GuildGiftInfo::Gift> gifts;
        guild.GuildGiftInfo()->GetGiftList(gifts);
        return gifts;
    }
};

TEST_F(GuildServicesTest, EachMemberHelpsOnceAndTheRequestEndsWithTheJob) {
    LogInAsAlliance();
    const auto job = StartResearch();
    // Record has to come before the requests; the list it returns by reference then grows as
    // events arrive.
    const auto& asked = Record<RegisterSelfHelpResponse>([](auto& event) { return int(event.RegisterResult); });
    const auto& ended = Record<SelfHelpDeleteNotify>([](auto& event) { return int(event.DeleteType); });
    const auto& coins = RecordOfMate<DoHelpResponseEvent>([](auto& event) { return event.DailyGuildCoin; });
    EXPECT_TRUE(job->guildHelpFlag);
    // The same job twice and then an unknown one: the first is accepted with 1, the second is
    // already registered, the third does not exist.
    for (const int id : {int(job->uId), int(job->uId), 9999}) Guild().RequestRegisterGuildHelp(id);
    Settle();
    SettleBoth();
    using enum EGuildResultRegisterHelp;
    EXPECT_THAT(asked, ElementsAre(1, int(eGRRH_Registered), int(eGRRH_NotExist)));
    ASSERT_EQ(MateGuild().HelpInfo()->GetHelpCount(), 1);
    const auto help = MateGuild().HelpInfo()->GetMemberHelp()[0];
    // The research 10010102 shows up as id 100101 and level 2.
    EXPECT_EQ(std::pair(help->customId.Value(), help->level.Value()), std::pair(100101, 2));

    // An unknown id must earn nothing and leave the real request in the list.
    MateGuild().RequestDoHelp(help->helpId + 1);
    SettleBoth();
    EXPECT_EQ(MateGuild().HelpInfo()->GetHelpCount(), 1);
    MateGuild().RequestDoHelp();
    MateGuild().RequestDoHelp(help->helpId);
    SettleBoth();
    // The event carries the day's coins so far: 0 after the unknown id, 5 after the help, and
    // still 5 when the same help is tried again.
    EXPECT_THAT(coins, ElementsAre(0, 5, 5));
    EXPECT_EQ(MateGuild().HelpInfo()->GetHelpCount(), 0);
    EXPECT_EQ(Guild().HelpInfo()->GetSelfHelp(EScheduleType::eResearch)->count, 1);
    EXPECT_EQ(job->truncation, 10);
    MateGuild().RequestGuildHelpList();
    SettleBoth();
    EXPECT_EQ(MateGuild().HelpInfo()->GetHelpCount(), 0);

    // The job lasts 1000 seconds and one help took off 10, so it ends after exactly 990.
    Jump(990);
    EXPECT_THAT(ended, ElementsAre(int(EScheduleType::eResearch)));
    EXPECT_EQ(Guild().HelpInfo()->GetSelfHelp(EScheduleType::eResearch), nullptr);
}

TEST_F(GuildServicesTest, HelpIsOfferedWithARunningJobOnlyWhileHeIsAMember) {
    FoundAlliance(MateOnServer(), "Terns", "TRN");
    LogInBoth();
    const auto job = StartResearch();
    // Both sides are settled before the flag is read. The research is the first schedule in the
    // client's list.
    const auto isOffered = [&] {
        Settle();
        SettleBoth();
        return Schedules().GetAllSchedule().front()->GuildHelp;
    };
    EXPECT_FALSE(isOffered());
    Guild().RequestJoinGuild(1);
    EXPECT_TRUE(isOffered());
    Guild().RequestRegisterGuildHelp(job->uId);
    EXPECT_FALSE(isOffered());
    Guild().RequestLevelGuild();
    EXPECT_FALSE(isOffered());
    // His call for help has left the list together with him.
    EXPECT_EQ(MateGuild().HelpInfo()->GetHelpCount(), 0);
    Guild().RequestJoinGuild(1);
    EXPECT_FALSE(isOffered()) << "he has asked once";
}

TEST_F(GuildServicesTest, GiftsAreOpenedOnceClearedAndExpire) {
    Alliance& alliance = LogInAsAlliance();
    const std::int64_t cards = StockOf(OnServer(), FoodCard);
    for (int gift = 0; gift < 4; ++gift) GiveAllianceGift(alliance, FoodCard);
    SettleBoth();
    GuildGiftInfo& gifts = *Guild().GuildGiftInfo();
    const auto& opened = Record<GuildRewardResponseEvent>([](auto& event) { return int(event.Gifts.size()); });
    const std::uint64_t first = GiftsOf(Guild()).at(0)->index;
    // Nothing has been opened yet, so this must clear nothing; all four gifts are still paid out
    // below.
    Guild().RequestClearAllGuildGift();
    for (const std::uint64_t index : {first, first, std::uint64_t(9999)}) Guild().RequestGuildReward(index);
    Settle();
    // Hides the opened gift on the client alone, so the count falls from 4 to 3 before the server
    // is told to clear it.
    gifts.AddFakeClear(first);
    EXPECT_EQ(gifts.GetGiftCount(), 3);
    // Index 0 asks for all gifts that are still closed.
    Guild().RequestGuildReward(0);
    Guild().RequestClearFakeGuildGift();
    gifts.RemoveAllFakeClearData();
    Settle();
    // Four requests bring three events: 1 for the first gift, a single 0 for the repeated and the
    // unknown index together, and 3 for the rest.
    EXPECT_THAT(opened, ElementsAre(1, 0, 3));
    EXPECT_EQ(StockOf(OnServer(), FoodCard), cards + 4);
    EXPECT_THAT(GiftsOf(Guild()), SizeIs(3));
    Guild().RequestClearAllGuildGift();
    Settle();
    EXPECT_EQ(gifts.GetGiftCount(), 0);

    Wire::MSG_GS2CL_GUILD_GIFT_LIST_NOTIFY notice;
    // Works on a copy, so the new deadline does not touch the gift in the mate's own list. The
    // mate has opened none, so the copy is unreceived too.
    notice.gift = {std::make_shared<Wire::GuildGift>(*GiftsOf(MateGuild()).at(0))};
    notice.gift[0]->deadline = OnServer().Now() + 3;
    Hear(notice);
    Settle();
    // Recording starts after the gift has arrived, so the one event counted below is that of its
    // expiry.
    const auto& changed = Record<GiftInfoNotifyEvent>();
    EXPECT_EQ(gifts.GetUnreceivedGiftCount(), 1);
    Pass(15);
    EXPECT_EQ(gifts.GetUnreceivedGiftCount(), 0);
    EXPECT_THAT(changed, SizeIs(1));
}

TEST_F(GuildServicesTest, GiftsHoldWhatTheirWindowPromises) {
    constexpr int Gift = 40202, Rounds = 20, GiftsInARound = 50;
    Alliance& alliance = LogInAsAlliance();
    std::map<int, int> won;
    for (int round = 0; round < Rounds; ++round) {
        for (int gift = 0; gift < GiftsInARound; ++gift) GiveAllianceGift(alliance, Gift);
        Guild().RequestGuildReward(0);
        Settle();
        for (const auto& gift : GiftsOf(Guild())) ++won[gift->rewardItem];
        Guild().RequestClearAllGuildGift();
        Settle();
    }
    // The first reward of the chest goes to the alliance with certainty, so only the others are
    // compared with what the members drew.
    const auto chest =
        *TableManager::RewardChestSettings::GetRewardsByRewardId(TableManager::ItemSettings::Get(Gift)->TargetIndex);
    EXPECT_EQ(chest.front()->ShowPossibility, "100%") << "what the alliance gains";
    // With 1000 gifts in all, a promised 12% allows between 80 and 160 hits. A reward that was not
    // drawn counts as 0, and stoi stops at the percent sign.
    for (const auto* const entry : chest | std::views::drop(1))
        EXPECT_NEAR(won[entry->ItemIndex] * 100. / (Rounds * GiftsInARound), std::stoi(entry->ShowPossibility), 4)
            << entry->ItemIndex;
}

TEST_F(GuildServicesTest, WhatMembersWinForTheAllianceGoesToIt) {
    LogInAsAlliance();
    constexpr int Exp = 30901, Key = 31001, Points = 31201, Drawing = 31401;
    Give(MateOnServer(), {{Exp, 1200}, {Key, 1001}, {Points, 70}, {Drawing, 2}});
    Contribute(MateOnServer(), 30);
    Contribute(OnServer(), 20);
    Settle();
    const GuildGiftInfo& gifts = *Guild().GuildGiftInfo();
    // The 1200 experience raise the level to 2 and leave 200, so the first level took 1000. The
    // 1001 keys give one gift and leave 1 energy.
    EXPECT_THAT((std::array{gifts.Level, gifts.Exp, gifts.Energy, gifts.GetGiftCount()}), ElementsAre(2, 200, 1, 1));
    const DetailGuildInfo& info = *Guild().GuildInfo();
    EXPECT_THAT((std::array{info.GiftLevel, info.GuildPoint, info.GuildDiagram}), ElementsAre(2, 70, 2));
    EXPECT_EQ(Guild().RankingInfo.GetSortedList(eGuildRankingType::Daily).at(0).PlayerId, MateOnServer().Id());

    // A day later the daily values start again at 0 while the totals stay, so both members tie and
    // the position decides.
    Jump(86'400);
    Guild().RequestGuildDonateList();
    Settle();
    const auto& best = Guild().RankingInfo.GetSortedList(eGuildRankingType::Daily).at(0);
    EXPECT_EQ(std::pair(best.PlayerId, best.Value), std::pair(OnServer().Id(), 0)) << "the larger position id";
    EXPECT_EQ(Guild().RankingInfo.GetSortedList(eGuildRankingType::Total).at(0).Value, 30);
}

TEST_F(GuildServicesTest, TaxesBecomeGiftsAndFillALogOfSeveralPages) {
    Alliance& alliance = LogInAsAlliance();
    const WareHouseInfo& warehouse = *Guild().WareHouseInfo();
    const auto& converted = Record<ConvertWareHouseResponseEvent>([](auto& event) { return int(event.Result); });
    for (int tax = 0; tax < 25; ++tax) {
        TaxForAlliance(alliance, MateOnServer(), Food, 200);
        // A second between taxes gives the log lines different times, which matters because the
        // pages are asked for by the time of the last line.
        server.Jump(std::chrono::seconds(1));
    }
    MateGuild().RequestConvertWarehouseItem(Food);
    SettleBoth();
    EXPECT_EQ(warehouse.GetItemInfo(Food)->amount, 5000) << "the mate lacks the right";
    Guild().RequestConvertWarehouseItem(Food);
    // The first conversion has used up the stock, so this one is refused with eNotEnough.
    Guild().RequestConvertWarehouseItem(Food);
    Guild().RequestSetWareHouseAutoConvertSetting(true);
    Settle();
    EXPECT_THAT(converted, ElementsAre(1, int(EGuildWarehouseResult::eNotEnough)));
    EXPECT_TRUE(warehouse.AutoConvert);
    TaxForAlliance(alliance, MateOnServer(), Food, 3001);
    // Automatic conversion takes 3000 of the 3001 and leaves 1; its gift is the second.
    SettleBoth();
    EXPECT_EQ(warehouse.GetItemInfo(Food)->amount, 1);
    EXPECT_THAT(GiftsOf(MateGuild()), SizeIs(2));

    // The log has 26 taxes and 2 conversions, 28 lines. The first page brings 20, the next the
    // remaining 8, and a third request adds nothing.
    for (const std::size_t lines : {20, 28, 28}) {
        Guild().RequestWarehouseLog(warehouse.GetLastLogTime());
        Settle();
        EXPECT_THAT(warehouse.WarehouseLog(), SizeIs(lines));
    }
    Guild().RequestWarehouseLog(0);
    // Asking from time 0 empties the list at once, before any answer has come.
    EXPECT_THAT(warehouse.WarehouseLog(), IsEmpty());
}

}  // namespace
}  // namespace Standin
