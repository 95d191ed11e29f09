/*
 * Checks how a client's item system keeps amounts, uses, buys and gives away items, and which
 * questions it asks before doing so. Tests change the player on the server or feed the client a
 * notice, let the exchange settle, and then compare the client's amounts, hints, questions,
 * complaints and recorded events. The settling matters, because a request that was accepted for
 * sending is not yet answered. The fixture shares the last failed condition and a counter of
 * finished actions, so that a test can tell whether a callback ran or was held back.
 */
#include "items/ItemSystem.h"

#include "captains/Captain.h"
#include "events/catalogue/ItemEvents.h"
#include "items/MessageBoxUtility.h"
#include "items/PromptedClient.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "research/talents/TalentSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/base/ConditionSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Limit = ItemSystem::OverLimitType;

class ItemSystemTest : public PromptedClient {
protected:
    static constexpr int ExpCard = 10101, CaptainCard = 10601, StaminaCard = 11101, FoodCard = 12101,
                         FiveMinutes = 20102, ResearchHour = 20302, BuildingBoost = 21201, Relocator = 27302,
                         Shield = 27401, NameCard = 27501, Gift = 40101;
    static constexpr int FoodCardGoods = 1010, EnergyCardGoods = 1009, EnergyCardForCoins = 2006;

    static ItemSystem& Items() { return Get<ItemSystem>(); }
    // The id has to be in the item table, because the result is dereferenced at once.
    static const TableManager::ItemSetting& Row(int itemId) { return *TableManager::ItemSettings::Get(itemId); }
    // Returns whether the client agreed to send the use, not whether the server granted it. The
    // answer has arrived by the time this returns, so amounts and hints can be compared directly,
    // and a condition that stopped the use is left in `failed`.
    bool Use(int itemId, int amount = 1) {
        const bool isAccepted = Items().SendUseItem(itemId, failed, amount);
        Settle();
        return isAccepted;
    }
    // Works by the difference to what the server holds: from 2000 to 50 it applies -1950. The
    // client learns of it as of any other change, so its own bookkeeping is exercised too.
    void Set(Currency currency, std::int64_t amount) {
        Change(OnServer(), currency, amount - AmountOf(OnServer(), currency));
        Settle();
    }
    // Only the client hears this, while the server's stock stays as it was. The next reconnect
    // therefore brings the server's amounts back.
    void HearOfItems(const Goods& amounts) {
        Wire::MSG_GS2CL_ITEMS_MODIFICATION_NOTIFY notice;
        notice.items = ListOf(amounts);
        Hear(notice);
    }

    // Filled by SendUseItem through a reference; null after a use that no condition stopped.
    const TableManager::ConditionSetting* failed = nullptr;
    int done = 0;
    // Handed to the calls that ask first; `done` rises only when the player's answers let the
    // action go ahead.
    const ItemSystem::Action count = ItemSystem::Action::Unowned([this] { ++done; });
};

// The record pointers are fetched once and kept, so the test also shows that an amount of zero or
// a new connection changes a record in place instead of replacing it.
TEST_F(ItemSystemTest, RecordsOutliveTheirAmountsAndTheConnection) {
    const auto cards = Items().GetItem(ExpCard), shields = Items().GetItem(Shield);
    // Packs three flags into the digits of one number: hundreds for a full rebuild, tens for a new
    // item, ones for an item that ran out.
    const auto& refreshes = Record<NotifyItemRefresh>(
        [](auto& event) { return event.NeedRebuildAll * 100 + event.HaveNewItem * 10 + event.HaveRunningOutItem; });
    HearOfItems({{ExpCard, 0}, {5, 1}, {Shield, 7}});
    HearOfItems({{Shield, 7}});
    EXPECT_EQ(cards->Amount, 0);
    EXPECT_EQ(shields->Amount, 7);
    // The amounts have changed already, but the events are still to come; they show up once
    // Reconnect lets the world run.
    EXPECT_THAT(refreshes, IsEmpty());
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("client does not contain item ID : 5")));
    EXPECT_EQ(Items().GetItem(5), nullptr);

    Reconnect();
    // 11 is the first notice, with shields new and experience cards used up; 0 is the repeated 7
    // shields, which changed nothing; 100 is the full list after the reconnect.
    EXPECT_THAT(refreshes, ElementsAre(11, 0, 100));
    EXPECT_EQ(Items().GetItem(ExpCard), cards);
    EXPECT_EQ(cards->Amount, 2);
    EXPECT_EQ(shields->Amount, 0);

    EXPECT_TRUE(Items().IsAnyCaptainExpItem());
    Spoil<Wire::MSG_CL2GS_LOAD_ITEMS_REQUEST>(Fault::Refuse);
    Reconnect();
    EXPECT_TRUE(Items().IsAnyCaptainExpItem()) << "they were asked for again";
    EXPECT_EQ(Items().GetItemAmount(GoldItem), 2000);
}

TEST_F(ItemSystemTest, ResourcesFollowThePlayersWithoutTurningNegativeUntilItIsDetached) {
    const auto gold = Items().GetItem(GoldItem);
    Set(Currency::Gold, 3'000'000'000);
    // Three billion does not fit the record's 32-bit amount, so it stops at the largest int
    // instead of wrapping to a negative number.
    EXPECT_EQ(gold->Amount, INT32_MAX);
    Reconnect();
    Set(Currency::Gold, 5);
    EXPECT_EQ(gold->Amount, 5);
    Items().DetachFromSystemManager();
    Change(OnServer(), Currency::Gold, 1);
    ASSERT_TRUE(world.PumpUntil([] { return Me().Gold().Value() == 6; }));
    // One more step gives a listener that was still attached the chance to run; without it the old
    // 5 could be mere delay.
    world.Step();
    EXPECT_EQ(gold->Amount, 5);
}

TEST_F(ItemSystemTest, WhoHearsOfAUseSeesTheNewAmounts) {
    // Reads the amount while the event is being delivered, so the 3 below proves that 5 - 2 was
    // booked before the listeners were told.
    const auto& left = Record<OnUseItemResultEvent>([](auto& event) { return Items().GetItemAmount(event.ItemID); });
    const std::int64_t food = Me().FoodRes().Value();
    EXPECT_FALSE(Use(FoodCard, 6));
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("SendUseItem Fail 12101 , nowAmount : 5 want Use : 6")));
    EXPECT_TRUE(Use(FoodCard, 2));
    EXPECT_THAT(left, ElementsAre(3));
    // Two cards bring 1000 food each; the tolerance leaves room for small changes of the stock in
    // the meantime.
    EXPECT_NEAR(Me().FoodRes().Value(), food + 2000, 5);
    EXPECT_THAT(LastHint(), HasSubstr("food x 2 used"));

    const auto& prizes = Record<NotifyRewardListEvent>([](auto& event) { return event.RewardList.back()->StoreCount; });
    Use(Gift);
    EXPECT_THAT(prizes, ElementsAre(5));
    // The bag held 10 of these and the gift added the 5 seen in the reward list.
    EXPECT_EQ(Items().GetItemAmount(FiveMinutes), 15);
}

TEST_F(ItemSystemTest, AConditionThatFailsIsNamedAndNothingIsSent) {
    Grant({{Relocator, 1}});
    // Puts a troop under way on the client alone, which is enough to break the relocator's
    // condition before a request goes out.
    Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY underWay;
    underWay.troop = std::make_shared<Wire::TroopInfo>();
    underWay.troop->status = ETroopStatus::eAPPROACHING;
    Hear(underWay);
    const auto& results = Record<OnUseItemResultEvent>();
    EXPECT_FALSE(Use(Relocator));
    ASSERT_NE(failed, nullptr);
    EXPECT_EQ(failed->Type, 202);
    EXPECT_THAT(LastHint(), HasSubstr("cannot move"));
    EXPECT_THAT(Complaints(), Contains(HasSubstr("failedType : eRandom_Teleport")));
    EXPECT_FALSE(Use(Shield));
    // There is no shield to use, so this refusal comes from the amount and not from a condition.
    // The pointer must be cleared, or the relocator's condition would seem to have failed again.
    EXPECT_EQ(failed, nullptr);
    EXPECT_THAT(results, IsEmpty());
}

TEST_F(ItemSystemTest, OnlyExperienceThatBringsALevelAsksForItsWindow) {
    Command("pm addattr exp 20000");
    Grant({{ExpCard, 500}});
    // Guards the premise: 1000 more experience must leave the level as it is, or the single card
    // below would prove nothing.
    ASSERT_EQ(Me().CalculateExp(1000).level, Me().Level().Value());
    // No Settle follows either use, so the flag has to be set by the call itself and not by the
    // server's answer.
    Items().SendUseItem(ExpCard, failed, 1);
    EXPECT_FALSE(Me().EnableShowLevel);
    Items().SendUseItem(ExpCard, failed, 400);
    EXPECT_TRUE(Me().EnableShowLevel);
}

TEST_F(ItemSystemTest, TalentPointsAndPortraitsAreUsedAndARefusalIsTold) {
    constexpr int TalentCard = 10301, NewPortrait = 27502, FireFoam = 28002;
    Grant({{TalentCard, 2}, {NewPortrait, 1}, {FireFoam, 1}});
    const int points = Get<TalentSystem>().TalentPoint(), portrait = Me().PlayerPortraitID();
    Use(TalentCard, 2);
    EXPECT_EQ(Get<TalentSystem>().TalentPoint(), points + 2);
    Use(NewPortrait);
    EXPECT_NE(Me().PlayerPortraitID(), portrait);
    EXPECT_EQ(Items().GetItemAmount(TalentCard) + Items().GetItemAmount(NewPortrait), 0);

    Use(FireFoam);  // nothing burns
    EXPECT_EQ(Items().GetItemAmount(FireFoam), 1);
    EXPECT_EQ(LastHint(), "Your gate is not on fire.");
}

TEST_F(ItemSystemTest, TalentCardsAreTakenAndSoldUntilThereAreEnoughPoints) {
    constexpr int TalentCard = 10301, TalentCardGoods = 1004;
    auto& learnt = OnServer().Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>().talentLevelId;
    std::int64_t& points = OnServer().Number("talent points");
    // Gives every talent its highest level. An entry is the talent's id times 100 plus the level,
    // so the remainder by 100 is the number of points spent on it.
    for (const auto& talent : TableManager::TalentSettings::GetAll()) {
        learnt.push_back(talent.TalentID * 100 + TableManager::TalentLevelSettings::GetMaxLevel(talent.TalentID));
        points += learnt.back() % 100;
    }
    // Takes back one level of the last talent, and its point with it, so exactly one point is
    // still missing.
    --learnt.back();
    --points;
    Grant({{TalentCard, 3}});
    // Pairs of cards used and cards left. With one point missing, two cards are still taken and 3
    // - 2 leaves 1; after that no point is missing, so the next use leaves the 1 untouched.
    const std::pair<int, int> uses[]{{2, 1}, {1, 1}};
    for (const auto& [amount, left] : uses) {
        Use(TalentCard, amount);
        EXPECT_EQ(Items().GetItemAmount(TalentCard), left);
    }
    const std::int64_t gold = Me().Gold().Value();
    Items().BuyItem(*TableManager::StoreSettings::Get(TalentCardGoods), 1);
    Settle();
    EXPECT_EQ(Me().Gold().Value(), gold);
}

TEST_F(ItemSystemTest, AllCardsOfAKindCanBeUsedAtOnce) {
    Grant({{FoodCard, 150'000}});
    Use(FoodCard, 150'000);
    // The 5 cards owned from the start remain, so the whole granted amount was used and nothing
    // beyond it.
    EXPECT_EQ(Items().GetItemAmount(FoodCard), 5);
}

TEST_F(ItemSystemTest, TheDaysStaminaCardsHaveALimit) {
    Use(StaminaCard);
    EXPECT_EQ(Question(), "");
    Use(StaminaCard);
    EXPECT_THAT(Question(), HasSubstr("all for today"));
    EXPECT_EQ(Items().GetItemAmount(StaminaCard), 2);
}

TEST_F(ItemSystemTest, SpeedUpsGoOutTogetherAndOnlyOnTheirKindOfJob) {
    const auto job = StartJob(OnServer(), EScheduleType::eProduce_Ship, 10'000);
    Grant({{ResearchHour, 1}});
    Items().SendUseItem(job->uId, {{Items().GetItem(FiveMinutes), 3}, {Items().GetItem(20103), 1}});
    Settle();
    // Three cards of 300 seconds and one of 3600 shorten the job by 4500 seconds.
    EXPECT_EQ(job->truncation, 3 * 300 + 3600);
    EXPECT_THAT(LastHint(), HasSubstr("Speed-ups used"));

    // The five-minute card would fit this job, but the research card does not, and the server
    // refuses the pack as a whole. That is why 10 - 3 = 7 are left below and not 6.
    Items().SendUseItem(job->uId, {{Items().GetItem(FiveMinutes), 1}, {Items().GetItem(ResearchHour), 1}});
    Settle();
    EXPECT_THAT(Complaints(), Contains(HasSubstr("PACK_RESPONSE fail eEC_Item_Speedup_Type")));
    EXPECT_EQ(Items().GetItemAmount(FiveMinutes), 7);
}

TEST_F(ItemSystemTest, FinishingAJobThatHasJustEndedByItselfIsNoError) {
    // No job is running, so each of these six requests comes too late, as it does when a job ends
    // while the player clicks.
    Send(std::make_shared<Wire::MSG_CL2GS_FREE_FINISH_BUILDING_REQUEST>());
    Send(std::make_shared<Wire::MSG_CL2GS_INSTANT_FINISH_BUILDING_REQUEST>());
    Send(std::make_shared<Wire::MSG_CL2GS_TECH_FREE_FINISH_REQUEST>());
    Send(std::make_shared<Wire::MSG_CL2GS_SHIP_INSTANT_FINISH_REQUEST>());
    Send(std::make_shared<Wire::MSG_CL2GS_REPAIR_INSTANT_FINISH_REQUEST>());
    Send(std::make_shared<Wire::MSG_CL2GS_INSTANT_FINISH_POWER_TOWER_REQUEST>());
    Settle();
    EXPECT_THAT(world.complaints, Not(Contains(HasSubstr("_RESPONSE")))) << "which would be shown";
}

TEST_F(ItemSystemTest, BuyingToUseChecksTheGoldThenTheCapAndThenAsks) {
    const auto& bought = Record<OnBuyUseGoodsSuccess>([](auto& event) { return event.GoodsId; });
    const auto ask = [&](int amount) { Items().AskBuyAndUseItem(EnergyCardGoods, amount, nullptr, false, count); };
    // Exactly the price of one. The second amount costs 85,899,346 x 50 = 4,294,967,300, so the
    // price must be worked out in 64 bits for the shortage to be noticed.
    Set(Currency::Gold, 50);
    // The price of the second wraps to 4 in 32 bits.
    for (const int amount : {2, 85'899'346}) {
        ask(amount);
        EXPECT_THAT(Question(), HasSubstr("not have enough gold"));
        Decline();
    }
    // One is affordable, so the next check decides: the energy is full, and agreeing merely closes
    // the box without buying.
    ask(1);
    EXPECT_THAT(Question(), HasSubstr("cannot hold any more"));
    Agree();
    EXPECT_EQ(Question(), "");

    // Reaching the cap exactly already counts as waste, so this warning comes first and the
    // question about the price follows it.
    Set(Currency::Energy, Me().MaxEnergy().Value() - 50);
    ask(1);
    EXPECT_THAT(Question(), HasSubstr("more than you can store"));
    Agree();
    EXPECT_THAT(Question(), HasSubstr("Do you want to spend"));
    // Agreeing to the warning alone must not buy anything yet.
    EXPECT_EQ(done, 0);
    Pass(1, 0.1);  // else it would take the second click of a double click
    Agree();
    EXPECT_EQ(done, 1);
    EXPECT_THAT(bought, ElementsAre(EnergyCardGoods));
    EXPECT_EQ(Me().Gold().Value(), 0);
}

TEST_F(ItemSystemTest, AllianceCoinsAreSpentWithoutAQuestion) {
    Set(Currency::Energy, 0);
    Items().AskGuildCoinBuyAndUseItem(EnergyCardForCoins, 1, nullptr, count);
    EXPECT_THAT(LastHint(), HasSubstr("enough alliance coins"));
    Set(Currency::GuildCoin, 250);
    Items().AskGuildCoinBuyAndUseItem(EnergyCardForCoins, 1, nullptr, count);
    Settle();
    EXPECT_EQ(done, 1);
    EXPECT_EQ(Me().Energy().Value(), 50);
}

TEST_F(ItemSystemTest, ItemsAreBoughtAtTheirOwnValueButMostSpeedUpsAreNot) {
    // Turned away with a complaint before a box opens, while 20601 gets as far as the question
    // about the price.
    Items().AskBuyAndUseItemByItemID(ResearchHour, 1, nullptr);
    EXPECT_EQ(Question(), "");
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("AskBuyAndUseItemByItemID !!!! id : 20302")));
    Items().AskBuyAndUseItemByItemID(20601, 1, nullptr);
    EXPECT_THAT(Question(), HasSubstr("Do you want to spend"));
    Boxes().Dismiss();

    // Reads the gold as the event arrives: 2000 - 200 shows that the payment was booked before the
    // listeners heard of the result.
    const auto& gold = Record<OnBuyAndUseItemResultEvent>([](auto&) { return int(Me().Gold().Value()); });
    const auto name = std::make_shared<Wire::Parameters>();
    name->sParams = {"Nemo"};
    Items().AskBuyAndUseItemByItemID(NameCard, 1, name);
    Agree();
    EXPECT_THAT(gold, ElementsAre(1800));
    EXPECT_EQ(Me().PlayerName().Value(), "Nemo");
}

TEST_F(ItemSystemTest, ARefusedUseGivesOneHint) {
    // Plenty of gold, so that the refusal comes from the spoiled request and not from the price.
    Set(Currency::Gold, 100000);
    Grant({{FoodCard, 1}});
    const std::pair<int, std::function<void()>> ways[] = {
        {Wire::MSG_CL2GS_USE_ITEM_REQUEST::Schema.messageId, [this] { Use(FoodCard); }},
        {Wire::MSG_CL2GS_BUY_USE_GOODS_REQUEST::Schema.messageId,
         [] { Items().BuyAndUseItem(FoodCardGoods, 1, nullptr, {}); }},
        {Wire::MSG_CL2GS_STORE_UISELL_USE_REQUEST::Schema.messageId, [this] {
             Items().AskBuyAndUseItemByItemID(FoodCard, 1, nullptr);
             Agree();
         }}};
    for (const auto& [request, use] : ways) {
        const std::size_t before = world.GetScenes().FindAll<HintItem>().size();
        server.Spoil(request, Fault::Refuse);
        use();
        Settle();
        // Exactly one more hint per way: none would leave the player uninformed, and two would
        // mean that both the general error handling and the caller spoke up.
        EXPECT_EQ(world.GetScenes().FindAll<HintItem>().size(), before + 1) << request;
    }
}

TEST_F(ItemSystemTest, GoodsGoIntoTheInventoryOrToAnotherPlayer) {
    const auto& goods = *TableManager::StoreSettings::Get(FoodCardGoods);
    Player& other = server.PlayerOf(Account + 1);
    Items().BuyItem(goods, 10);
    Items().AskSendGift(goods, 20, ProfileOf(other).Name);
    Settle();
    // Both players start with 5 cards: 5 + 10 are here and 5 + 20 with the other one. The 30 cards
    // cost 2 gold each, all paid by this player.
    EXPECT_EQ(Items().GetItemAmount(FoodCard), 15);
    EXPECT_EQ(StockOf(other, FoodCard), 25);
    EXPECT_EQ(Me().Gold().Value(), 2000 - 60);

    Items().BuyItem(goods, 5000);
    Settle();
    EXPECT_EQ(LastHint(), "You do not have enough gold for this.");
    Items().AskSendGift(goods, 1, "Nobody");
    Settle();
    EXPECT_EQ(LastHint(), "Nobody has this name any more.");
}

TEST_F(ItemSystemTest, ReachingACapCountsAsGoingOverIt) {
    struct Case {
        const char* name;
        int stamina, count, checkValue;
        Limit expected;
    };
    // A card is worth 50 and the cap is 1000: 949 + 50 stays below, while 950 + 50 reaches it. A
    // check value other than 0 replaces the cap, so 100 + 50 reaches 150. The last case brings
    // 2,500,000,000, which would turn negative in 32 bits and look harmless.
    for (const Case& c : {Case{"one short", 949, 1, 0, Limit::None},
                          {"exactly", 950, 1, 0, Limit::WillOver},
                          {"full", 1000, 1, 0, Limit::AlreadyOver},
                          {"a check value is the cap", 100, 1, 150, Limit::WillOver},
                          {"beyond 32 bits", 100, 50'000'000, 0, Limit::WillOver}}) {
        Set(Currency::Stamina, c.stamina);
        EXPECT_EQ(Items().CheckItemWillOverLimit(Row(StaminaCard), c.count, c.checkValue), c.expected) << c.name;
    }
    constexpr int MasteryCard = 10301, ShipCard = 14101, AmmoCard = 10401;
    EXPECT_EQ(Items().CheckItemWillOverLimit(Row(AmmoCard), 1), Limit::AlreadyOver) << "the server takes no more";
    EXPECT_EQ(Items().CheckItemWillOverLimit(Row(MasteryCard), 1, 1), Limit::None);
    Command("pm damageship 101 5");
    // The count compared here is 60 and a card adds one. So 60 is reached with no card at all, 61
    // with one card, and 62 not yet.
    EXPECT_EQ(Items().CheckItemWillOverLimit(Row(ShipCard), 0, 60), Limit::AlreadyOver);
    EXPECT_EQ(Items().CheckItemWillOverLimit(Row(ShipCard), 1, 61), Limit::WillOver);
    EXPECT_EQ(Items().CheckItemWillOverLimit(Row(ShipCard), 1, 62), Limit::None);
    EXPECT_EQ(Items().CheckItemWillOverLimit(Row(ExpCard), 1), Limit::None);
    Command("pm addattr exp 2000000000");
    EXPECT_EQ(Items().CheckItemWillOverLimit(Row(ExpCard), 1), Limit::AlreadyOver);

    Captain captain(1, 1, 0, 1, 1, 0, 0, {});
    // Leaves 501 experience to the captain's limit, which one card must not reach and two must.
    captain.Exp = TableManager::CaptainLevelSettings::Get(captain.LevelLimit())->Exp - 501;
    EXPECT_EQ(Items().CheckCaptainItemWillOverLimit(captain, Row(CaptainCard), 1), Limit::None);
    EXPECT_EQ(Items().CheckCaptainItemWillOverLimit(captain, Row(CaptainCard), 2), Limit::WillOver);
    // This card is not one for captains, so the captain's limit does not apply to it.
    EXPECT_EQ(Items().CheckCaptainItemWillOverLimit(captain, Row(ExpCard), 2), Limit::None);

    // 99,999 in all still fits. The next sum exceeds the range of int and must count as over the
    // limit rather than wrap below it.
    EXPECT_FALSE(Items().CheckBuyWillOverLimit(99'990, 9));
    EXPECT_TRUE(Items().CheckBuyWillOverLimit(1, INT32_MAX));
}

TEST_F(ItemSystemTest, TheQuestionBeforeAUseSaysWhatWouldBeWasted) {
    struct Case {
        int itemId, amount;
        std::optional<std::int64_t> need;
        const char* expected;
    };
    // With 100 in stock, 18 cards of 50 lead to exactly 1000. That meets a need of 1000, and this
    // message then goes before the one about the cap; a need of 5000 is not met, so the cap is
    // what gets mentioned.
    Set(Currency::Stamina, 100);
    for (const Case& c : {Case{0, 1, {}, "use this item?"},
                          {StaminaCard, 1, {}, "use this item?"},
                          {StaminaCard, 18, {}, "more than you can store"},
                          {StaminaCard, 18, 5000, "more than you can store"},
                          {StaminaCard, 18, 1000, "more than you need"},
                          {FiveMinutes, 1, 10, "more than you need"},
                          {FiveMinutes, 1, 11, "use this item?"},
                          {FiveMinutes, 99'990, {}, "more than you can store"}}) {
        Items().ShowUseDoubleComfirm(count, Items().GetItem(c.itemId), "", c.amount, c.need);
        EXPECT_THAT(Question(), HasSubstr(c.expected)) << c.itemId << " x " << c.amount;
        Agree();
    }
    // Whatever the wording, agreeing runs the action once, which makes one for each of the eight
    // cases.
    EXPECT_EQ(done, 8);
}

TEST_F(ItemSystemTest, ABuffAsksBeforeItReplacesOneAndNoShieldRisesInFury) {
    // False means that nothing stood in the way and the action has already run; true means that
    // the check has taken over with a hint or a question.
    EXPECT_FALSE(Items().ExtraCheckByItemId(BuildingBoost, count));
    EXPECT_EQ(done, 1);

    for (const int buffId : {4001, 12001}) StartJob(OnServer(), EScheduleType::eCapitalBuff, 600, {buffId});
    // The jobs were started on the server only; the client learns of the buffs by connecting anew.
    Reconnect();
    EXPECT_TRUE(Items().ExtraCheckByItemId(Shield, count));
    EXPECT_THAT(LastHint(), HasSubstr("war fever"));
    EXPECT_EQ(Question(), "");
    EXPECT_TRUE(Items().ExtraCheckByStore(1036, count));
    Decline();
    EXPECT_EQ(done, 1);
    Items().ExtraCheckByItemId(BuildingBoost, count);
    EXPECT_THAT(Question(), HasSubstr("will replace"));
    Agree();
    EXPECT_EQ(done, 2);
}

TEST_F(ItemSystemTest, TheSharedBoxesLeadOn) {
    // Opened first but answered second: the later box lies on top, and this one shows again once
    // that is dealt with.
    MessageBoxUtility::ShowPVEStageLimit();
    MessageBoxUtility::BuyAndUseItemConfirm(2001, count, nullptr);
    EXPECT_THAT(Question(), HasSubstr("not have enough gold"));
    Agree();
    EXPECT_TRUE(world.PumpUntil([] { return Utility::UI::UIManager::Instance()->IsShow(UIName::StoreUI); }));
    EXPECT_THAT(Question(), HasSubstr("played this stage"));
    Agree();
    EXPECT_TRUE(world.PumpUntil([] { return Utility::UI::UIManager::Instance()->IsShow(UIName::VipWelfareUI); }));
    // These goods are affordable, so agreeing runs the action instead of leading to the store.
    MessageBoxUtility::BuyAndUseItemConfirm(2000, count, &Row(FoodCard));
    Agree();
    EXPECT_EQ(done, 1);
}

TEST_F(ItemSystemTest, DevelopersFillTheBagAndCheckTheArithmetic) {
    for (const char* line : {"ui", "ui gift", "ui specialprice 1 2", "ui compute", "ui addallitem"}) Command(line);
    EXPECT_THAT(Complaints(), IsEmpty());
    // No shield is owned at the start, so all 10 come from the command that adds every item.
    EXPECT_EQ(Items().GetItemAmount(Shield), 10);
    Command("ui storage one");
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("\"one\" is no whole number")));
}

}  // namespace
}  // namespace Standin
