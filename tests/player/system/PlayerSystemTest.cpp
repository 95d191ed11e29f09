#include "account/sdk/OrvSdkCross.h"
#include "app/commands/PmCmdEvent.h"
#include "events/bus/EventSystem.h"
#include "player/system/PlayerRecords.h"
#include "player/system/PlayerSystemEvents.h"
#include "player/system/RankBoardInfoList.h"
#include "protocol/messages/WorldMap.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/input/PmAddMessageEvent.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tools/standin/HomeClient.h"

namespace Standin {
namespace {

using CommonUtility::EventSystem::EventSystem;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class PlayerSystemTest : public HomeClient {
protected:
    static PlayerSystem& Me() { return Get<PlayerSystem>(); }
    // Sends an attribute notice in which only the fields set by the caller are filled. The body
    // has to be created first, since the caller writes into it.
    void Notify(const std::function<void(Wire::PlayerBaseAttribute&)>& fill) {
        Wire::MSG_GS2CL_ATTRIBUTE_NOTIFY notice;
        fill(*(notice.attribute = std::make_shared<Wire::PlayerBaseAttribute>()));
        Hear(notice);
    }
    /// What the look-up tells.
    std::string LookUp(const std::string& name) {
        // Starts the request as a routine and lets up to seven seconds pass until its callback has
        // spoken. The result joins whether the answer is fresh or known with the name found, or
        // "nobody"; it stays empty if the callback never came.
        std::string told;
        world.StartRoutine(Me().RequestPlayerInfo(name, {&Me(), [&](bool isFresh, const auto& info) {
                                                             told = (isFresh ? "fresh " : "known ") +
                                                                    (info ? info->name : "nobody");
                                                         }}));
        for (int second = 0; told.empty() && second < 7; ++second) Pass(1);
        return told;
    }
};

TEST_F(PlayerSystemTest, WaitsForItsAttributesButNotForTheSuccessOfTheRest) {
    // Bookmarks are refused and statistics never answered, yet the login must finish. The
    // statistics are then simply missing.
    server.Spoil(Wire::MSG_CL2GS_LOAD_BOOKMARK_REQUEST::Schema.messageId, Fault::Refuse);
    server.Spoil(Wire::MSG_CL2GS_QUERY_STATISTICS_REQUEST::Schema.messageId, Fault::Silent);
    LogIn();
    EXPECT_EQ(Me().PlayerName().Value(), "Sailor1001");
    EXPECT_EQ(Me().StatisticsInfo(), nullptr);
    EXPECT_EQ(Me().VipContinuousDays().Value(), 1);

    server.Spoil(Wire::MSG_CL2GS_ATTRIBUTE_REQUEST::Schema.messageId, Fault::Refuse);
    server.Cut(OnServer());
    // The statistics arrive this time, which proves that loading after the break has gone on past
    // the refused attributes. Only then does it mean something that the system is still not ready.
    ASSERT_TRUE(world.PumpUntil([] { return Me().StatisticsInfo() != nullptr; }));
    world.Skip(1, 0.1);
    EXPECT_FALSE(Me().IsReady());
}

TEST_F(PlayerSystemTest, ABusyServerIsAskedAgainForHisProfileAndHisLinkedAccount) {
    OnServer().Kept<Wire::MSG_GS2CL_UTILITY_GET_ACCOUNT_BIND_RESPONSE>().isAccountBind = true;
    server.Spoil(Wire::MSG_CL2GS_LOAD_PLAYER_MINI_REQUEST::Schema.messageId, Fault::Busy);
    server.Spoil(Wire::MSG_CL2GS_UTILITY_GET_ACCOUNT_BIND_REQUEST::Schema.messageId, Fault::Busy);
    LogIn();
    Pass(4);
    EXPECT_NE(Me().SelfPlayerMiniInfo(), nullptr);
    EXPECT_TRUE(Me().HasAccountBinded());
}

TEST_F(PlayerSystemTest, EachAdditionRoundsByItsKindAndCanBeTakenBack) {
    using namespace AttributeType;
    LogIn();
    // An attribute is kept as a fraction, an int or a long, and the id without its last two digits
    // finds it in any of them. Adding up all three getters spares the cases from naming the kind;
    // whatever is constant drops out when two results are subtracted.
    const auto valueOf = [](int id) {
        return double(Me().GetAbilityValue(id / 100, 0)) + Me().GetAbilityIntValue(id / 100, 0) +
               double(Me().GetAbilityLongValue(id / 100, 0));
    };
    struct Case {
        int id;
        float value;
        double added;
    };
    // Halves go to the even neighbour: 12.5 adds 12 and 13.5 adds 14. The maximum takes
    // hundredths, so 5.25 adds 525, and the bonus stays a fraction. Removing the same value must
    // lead back to the start.
    for (const Case& c : {Case{FoodRevenueAdd, 12.5f, 12},
                          {FoodRevenueAdd, 13.5f, 14},
                          {MaxFoodAdd, 5.25f, 525},
                          {FoodRevenueBonus, 0.25f, 0.25}}) {
        const double before = valueOf(c.id);
        Me().AddAttribute(c.id, c.value);
        EXPECT_NEAR(valueOf(c.id) - before, c.added, 1e-6) << c.id;
        Me().RemoveAttribute(c.id, c.value);
        EXPECT_NEAR(valueOf(c.id), before, 1e-6) << c.id;
    }
    float asFloat = 1;
    // This attribute is kept in whole numbers, so reading it into a float is refused.
    EXPECT_FALSE(Me().GetAttributeValue(FoodRevenueAdd, asFloat));
    Me().AddAttribute(99, 1);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("attribute Setting is null !!!!, attri id : 99")));

    // Adding the difference brings the two parts to exactly 3 and 0.5, whatever the client started
    // with.
    Me().AddAttribute(MaxShipProduceCountAdd, 3 - float(valueOf(MaxShipProduceCountAdd)));
    Me().AddAttribute(MaxShipProduceCountBonus, 0.5f - float(valueOf(MaxShipProduceCountBonus)));
    Settle();
    EXPECT_EQ(Me().ShipProduceCountMaxFinal().Value(), 5);
}

TEST_F(PlayerSystemTest, ANoticeRightAfterAConnectionDoesNotCostTheVipAbilities) {
    LogIn();
    Command("pm addattr vipexp 100000");
    const auto bonuses = [] {
        std::vector<float> values;
        for (const auto& [id, field] : Me().AttrValue().AttibuteIdToFloatValueDic) values.push_back(field->Value());
        return values;
    };
    Reconnect();
    // Measured after an ordinary new connection, so it holds the values that the hurried one below
    // has to reach as well.
    const std::vector<float> before = bonuses();
    const int vip = Me().Vip().Value();
    Manager().OnDisconnected(NetSystem::DisconnectReason::User);
    Manager().OnConnected();
    // The notice repeats the level he already has and comes before the connection has loaded
    // anything. The abilities of that level have to be in force afterwards all the same.
    Notify([vip](auto& attribute) { attribute.VipLevel = vip; });
    Settle();
    // Compares position by position and also fails if the lengths differ. The small tolerance
    // allows for the rounding of floats that are added and taken away.
    EXPECT_THAT(bonuses(), testing::Pointwise(testing::FloatNear(1e-6f), before));
}

TEST_F(PlayerSystemTest, AnUnverifiedPlayersTimeIsLimitedButNotByAnAnswerFromBeforeADisconnect) {
    LogIn();
    // The setting is JSON within a JSON string, hence the escaped quotes. It turns the limit on,
    // and the failing verification below leaves the player unverified.
    OrvSdk::OrvSdkCross::Instance()->OnConfigLoaded(R"({"rawString": "{\"LoginBox\": {\"addictedTips\": \"1\"}}"})");
    world.Service<DeviceStandIn>().SetManner("requestRealNameVerification", DeviceStandIn::Manner::Failing);
    const std::vector<int>& reports = Record<PmAddMessageEvent>();  // only a limit that runs makes one
    // The order matters, because the reports pile up in one list. The round with the disconnect
    // must leave it empty; the round without one must then add to it.
    for (const bool isDisconnected : {true, false}) {
        Notify([](auto& attribute) { attribute.AccumulateOnlineTime = 60; });
        if (isDisconnected) {
            Manager().OnDisconnected(NetSystem::DisconnectReason::User);
            Manager().OnConnected();
        }
        Settle();
        Command("showonlinetime");
        EXPECT_EQ(reports.empty(), isDisconnected);
    }
}

TEST_F(PlayerSystemTest, ResourcesStopAtTheCapAndStaminaFollowsTheServersCountdown) {
    LogIn();
    const std::int64_t cap = Me().FoodResMax().Value();
    // Production is raised so far that the last unit of food is made at once and the rest would
    // overshoot. Metal starts above its cap and must neither grow nor be cut down.
    Me().AddAttribute(AttributeType::FoodRevenueAdd, 100'000);
    Notify([&](auto& attribute) {
        attribute.Food = cap - 1;
        attribute.Metal = Me().MetalResMax().Value() + 5;
        attribute.Stamina = Me().StaminaMax().Value() - 3;
    });
    StaminaAccumulation& stamina = *Me().StaminaState();
    stamina.SetServerRemainSec(12);
    // Three points are missing. The first comes after the server's 12 seconds, the other two after
    // a full interval each.
    EXPECT_EQ(stamina.GetEstimatedTimeToFull(), 12 + 2 * stamina.Interval());
    Pass(10);
    EXPECT_EQ(Me().FoodRes().Value(), cap);
    EXPECT_EQ(Me().MetalRes().Value(), Me().MetalResMax().Value() + 5);
    EXPECT_EQ(Me().Stamina().Value(), Me().StaminaMax().Value() - 3);
    // Now 13 seconds have passed, one more than the countdown, so one point has come. The next
    // wait is an ordinary interval again.
    Pass(3);
    EXPECT_EQ(Me().Stamina().Value(), Me().StaminaMax().Value() - 2);
    EXPECT_EQ(stamina.IntervalThisTime(), stamina.Interval());
}

TEST_F(PlayerSystemTest, PredictsLevelsFromTheTable) {
    using Progress = PlayerSystem::Progress;
    const int top = TableManager::PlayerLevelSettings::GetInstance().Count();
    EXPECT_EQ(PlayerSystem::CalculateCaptainExp(1, 0, 799), (Progress{1, 799, 800}));
    // 700 + 150 = 850, and level 1 needs 800, so 50 points go on to level 2.
    EXPECT_EQ(PlayerSystem::CalculateCaptainExp(1, 700, 150), (Progress{2, 50, 1800}));
    // The sum of the two does not fit an int. The prediction must still end at the top level with
    // nothing left over, as it must for a level beyond the table.
    EXPECT_EQ(PlayerSystem::CalculateCaptainExp(1, INT_MAX, INT_MAX), Progress{top});
    EXPECT_EQ(PlayerSystem::CalculateCaptainExp(top + 1, 5, 5), Progress{top});
    // Points that just reach a level count for it: 2500 end at level 3 with 0 of the next 6000.
    EXPECT_EQ(PlayerSystem::CalculateVIPExp(1, 0, 2500), (Progress{3, 0, 6000}));
}

TEST_F(PlayerSystemTest, ShowsEachNewLevelOnce) {
    LogIn();
    NewbieManager::Instance()->lockShow = false;
    EXPECT_FALSE(Me().CheckShowLevelUp());
    Command("pm addattr exp 800");
    EXPECT_TRUE(Me().CheckShowLevelUp());
    // The notice names the level that was just shown. It must not be taken for a new one.
    Notify([](auto& attribute) { attribute.Level = 2; });
    Settle();
    EXPECT_FALSE(Me().CheckShowLevelUp());
}

TEST_F(PlayerSystemTest, TellsOfItsCapitalOnceAndOfEveryTeleport) {
    std::vector<std::string> heard;
    // Registered before the login, because the capital is already told of while logging in.
    EventSystem::Instance().RegisterListener<PlayerCapitalCreatedEvent>([&] { heard.push_back("capital"); });
    EventSystem::Instance().RegisterListener<PlayerWorldPositionChangedEvent>([&] { heard.push_back("moved"); });
    LogIn();
    const WorldMapPosition home = Me().PlayerPosition().Value();
    Notify([](auto& attribute) { attribute.CaptialPositionX = 3; });
    EXPECT_EQ(Me().PlayerPosition().Value(), WorldMapPosition(home.k, 3, home.y));
    Wire::MSG_GS2CL_TELEPORT_NOTIFY teleport;
    // Sent by hand, since Hear takes a message with its contents and this one has none.
    Manager().OnReceiveMessage(*NetSystem::GoogleProtocolBufMessage::Allocate(teleport.Schema.messageId, nullptr));
    EXPECT_EQ(Me().PlayerPosition().Value().x, 3) << "a notice without a body moves nobody";
    teleport.kingdomId = home.k;
    Me().SawMySelf = true;
    Hear(teleport);
    Reconnect();
    EXPECT_FALSE(Me().SawMySelf);
    // The exact list also shows what is not told: the new connection does not announce the capital
    // again, and the empty notice is no move.
    EXPECT_THAT(heard, ElementsAre("capital", "moved"));
}

TEST_F(PlayerSystemTest, LooksUpOtherPlayersOnceAndGivesUpOnASilentServer) {
    LogIn();
    // Called for their effect: they bring Sailor1002 and Sailor1003 into being on the server.
    server.PlayerOf(78);
    server.PlayerOf(79);
    EXPECT_EQ(LookUp("Sailor1002"), "fresh Sailor1002");
    EXPECT_EQ(LookUp("Sailor1002"), "known Sailor1002");
    EXPECT_EQ(LookUp("Ahab"), "fresh nobody");
    // That nobody bears a name is remembered too, so the second question needs no request.
    EXPECT_EQ(LookUp("Ahab"), "known nobody");
    server.Spoil(Wire::MSG_CL2GS_QUERY_PLAYER_MINI_REQUEST::Schema.messageId, Fault::Silent);
    // The silent server makes the look-up give up within the seven seconds. That result must not
    // be remembered, so the same name is asked for again and then found.
    EXPECT_EQ(LookUp("Sailor1003"), "known nobody");
    EXPECT_EQ(LookUp("Sailor1003"), "fresh Sailor1003");

    const auto nobody = Me().RequestOtherPlayerInfo("Nemo", true),
               somebody = Me().RequestOtherPlayerInfo("Sailor1003", true);
    Settle();
    EXPECT_TRUE(nobody->IsEmpty());
    EXPECT_FALSE(somebody->IsEmpty());

    const auto board = Me().RequestPlayerRankInfo(ENormalRankBoardType::eNORMAL_RNAK_BOARD_TYPE_PLAYER_POWER, 1);
    Settle();
    EXPECT_EQ(board->Info()->OtherInfos.size(), 3u);
}

TEST_F(PlayerSystemTest, KeepsPortraitsForHalfAnHourAndLeavesDroppedQuestionsOpen) {
    LogIn();
    server.PlayerOf(78);
    const auto first = Me().RequestOtherHeadInfo("Sailor1002"), unanswered = Me().RequestOtherHeadInfo("Ahab");
    EXPECT_FALSE(first->IsDone());
    Settle();
    EXPECT_EQ(first->Info()->portraitID, 1);
    EXPECT_TRUE(Me().RequestOtherHeadInfo("Sailor1002")->IsDone());
    // Half an hour is 1800 seconds, so this is one more, taken in long steps of 25. The portrait
    // is then asked for again and not done at once.
    Pass(1801, 25);
    EXPECT_FALSE(Me().RequestOtherHeadInfo("Sailor1002")->IsDone());
    Reconnect();
    // The server knows no Ahab, and his question is left open; even a new connection does not mark
    // it as done.
    EXPECT_FALSE(unanswered->IsDone());
}

TEST_F(PlayerSystemTest, AStatisticsNoticeChangesOnlyWhatItCarries) {
    OnServer().Kept<Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE>().statisticsData->scout = 4;
    LogIn();
    Wire::MSG_GS2CL_UPDATE_STATISTICS_NOTIFY notice;
    notice.statisticsData = std::make_shared<Wire::StatisticsData>();
    // Only this field is filled. The scout count of 4 from the login must not be overwritten by
    // the notice's empty one.
    notice.statisticsData->sinkShip = 9;
    Hear(notice);
    EXPECT_EQ(Me().StatisticsInfo()->scout, 4);
    EXPECT_EQ(Me().StatisticsInfo()->sinkShip, 9);
}

TEST_F(PlayerSystemTest, BookmarksFollowTheServersAnswers) {
    LogIn();
    for (const int type : {1, 2, 1}) {
        const auto bookmark = std::make_shared<Wire::BookmarkPacket>();
        bookmark->type = type;
        Me().RequestAddBookmark(bookmark);
    }
    Settle();
    // A copy, so that the client's own bookmark keeps its title until the server has agreed to the
    // change.
    const auto renamed = std::make_shared<Wire::BookmarkPacket>(*Me().GetBookmark(1).at(1));
    renamed->title = "Reef";
    Me().RequestUpdateBookmark(renamed);
    // Nothing has been answered yet, so the positions are still the old ones: 0 is removed and 1
    // renamed. Of the three bookmarks two remain, and "Reef" moves up to position 0.
    Me().RemoveBookmark(Me().GetBookmark(1).at(0));
    Settle();
    // The first round sees the lists as the answers changed them, the second as they are loaded
    // after a new connection.
    for (int connection = 0; connection < 2; ++connection, Reconnect()) {
        EXPECT_EQ(Me().BookmarkCount(), 2);
        EXPECT_EQ(Me().GetBookmark(1).at(0)->title, "Reef");
    }
}

TEST_F(PlayerSystemTest, ACompensationThatWasRefusedComesBack) {
    const auto due = std::make_shared<Wire::InstantCompensateInfo>();
    due->food = due->metal = due->oil = due->uranium = 7;
    OnServer().Kept<Wire::MSG_GS2CL_INSTANT_COMPENSATE_INFO_RESPONSE>().info = due;
    LogIn();
    const std::int64_t uranium = Me().UraniumRes().Value();
    server.Spoil(Wire::MSG_CL2GS_INSTANT_COMPENSATE_RECEIVE_REQUEST::Schema.messageId, Fault::Refuse);
    for (const bool isRefused : {true, false}) {
        Me().RequestReceiveInstant();
        // The compensation vanishes as soon as it is asked for, before any answer. The refusal in
        // the first round has to bring it back, so the second can claim it.
        EXPECT_EQ(Me().InstantInfo(), nullptr);
        Settle();
        EXPECT_EQ(Me().InstantInfo() != nullptr, isRefused);
    }
    // At least 7 more, because production may have added some in the meantime.
    EXPECT_GE(Me().UraniumRes().Value(), uranium + 7);
}

TEST_F(PlayerSystemTest, CommandsAreLoweredForTheServerAndKeepTheCaseOfLocalParameters) {
    LogIn();
    std::vector<std::string> heard;
    EventSystem::Instance().RegisterListener<PmCmdEvent>(
        [&](const PmCmdEvent& event) { heard.push_back(event.strEcho); });
    EventSystem::Instance().RegisterListenerWithTag<LocalPmCmdEvent>(
        [&](const LocalPmCmdEvent& event) {
            heard.insert(heard.end(), event.paramList.begin(), event.paramList.end());
        },
        std::string("hoist"));
    // Just one space after "pm" is cut off, so "pm  x" gives " x" and "pm " an empty command,
    // while "pm" alone and an empty line give nothing. The local command is found by its lowered
    // name, and its rest is split at every single space: "Abc  3 " becomes "Abc", "", "3" and "".
    for (const char* line : {"PM AddAttr Gold 100", "pm", "", "pm  x", "pm ", "Hoist Abc  3 "}) Command(line);
    EXPECT_THAT(heard, ElementsAre("addattr gold 100", " x", "", "Abc", "", "3", ""));
}

}  // namespace
}  // namespace Standin
