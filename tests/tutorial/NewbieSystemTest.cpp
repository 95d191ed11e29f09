#include "tutorial/NewbieSystem.h"

#include "app/CommonNames.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/TutorialEvents.h"
#include "events/properties/PropertyManager.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "protocol/messages/Store.h"
#include "ships/ShipSystem.h"
#include "tools/standin/HomeClient.h"
#include "tools/standin/Rules.h"
#include "tutorial/NewbieManager.h"
#include "ui/messages/MessageBoxManager.h"

namespace Standin {
namespace {

class NewbieSystemTest : public HomeClient {
protected:
    using Stage = ENewbieQuestFinishState;
    using States = std::initializer_list<std::pair<int, Stage>>;

    static NewbieSystem& Tutorial() { return Get<NewbieSystem>(); }
    static const NewbieQuestGroup& Quests() { return Tutorial().NewbieQuests(); }
    static bool IsRewardDue() {
        return PropertyManager::Instance().GetProperty<bool>(PropertyKey::AnyNewbieQuestFinished)->Value();
    }
    // The message is a template parameter because the full answer and the later notice have the
    // same two lists. Entries are added in the order given, and one test relies on that order.
    static void Fill(auto& message, States chapters, States quests) {
        for (const auto& [id, stage] : chapters) {
            auto& chapter = AddTo(message.chapterQuestState);
            chapter.chapterQuestId = id;
            chapter.state = int(stage);
        }
        for (const auto& [id, stage] : quests) {
            auto& quest = AddTo(message.questState);
            quest.questId = id;
            quest.state = int(stage);
        }
    }
    /// Also while the client waits for an answer that does not come.
    void PassUnsettled(int seconds) {
        // Twenty frames of 0.05 seconds make one second of the client's time, so a minute takes
        // 1200 frames, in each of which the server gets its turn.
        for (int frame = 0; frame < 20 * seconds; ++frame) {
            server.Wait(std::chrono::milliseconds(1));
            world.Step(0.05);
        }
        // Minutes pass faster here than the sockets answer a keep-alive.
        Standin::Settle(world, server, &Subsystems::SystemManager::Instance);
    }
    void Tell(States chapters, States quests) {
        Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE info;
        info.nResult = EErrorCode::eEC_Success;
        Fill(info, chapters, quests);
        Hear(info);
    }
};

TEST_F(NewbieSystemTest, FlagsAreKeptByTheServer) {
    LogIn();
    // 63 and 64 lie on either side of a multiple of 64, so an error by one in choosing word or bit
    // would show up in a neighbour.
    for (const int flag : {0, 63, 64, 1000}) Tutorial().RequestFinishNewbie(flag);
    EXPECT_FALSE(Tutorial().GetNewbieFlagState(63)) << "before the next frame";
    Settle();
    Tutorial().RequestResetFlag(64);
    Settle();
    Reconnect();
    // After the reset of 64 only 0, 63 and 1000 remain. The neighbour 1 must not have been
    // touched, and -1 and 100'000, which lie outside the stored words, must read as unset.
    for (const int flag : {-1, 0, 1, 63, 64, 1000, 100'000})
        EXPECT_EQ(Tutorial().GetNewbieFlagState(flag), flag == 0 || flag == 63 || flag == 1000) << flag;

    Command("clearallnewbieflag");
    EXPECT_FALSE(Tutorial().GetNewbieFlagState(1000));
}

TEST_F(NewbieSystemTest, AFlagIsSetAgainUntilTheServerHasIt) {
    LogIn();
    const int mark = Wire::MSG_CL2GS_NEWBIE_SET_MARK_REQUEST::Schema.messageId;
    int flag = 200;
    // Two faults, each followed either by a reconnection or by twelve seconds on the same
    // connection, in which the client has to repeat the request itself. Each round uses a new
    // flag, 201 to 204, so that none profits from an earlier one.
    for (const Fault fault : {Fault::Silent, Fault::Busy}) {
        for (const bool isCut : {true, false}) {
            SCOPED_TRACE(std::to_string(int(fault)) + (isCut ? ", cut" : ""));
            StayAWhile();
            server.Spoil(mark, fault);
            Tutorial().RequestFinishNewbie(++flag);
            Settle();
            if (isCut)
                Reconnect();
            else
                Pass(12);
            EXPECT_TRUE(Tutorial().GetNewbieFlagState(flag));
            StayAWhile();
            Reconnect();
            // The check above may be met by the client's own note. After a reconnection the flags
            // come from the server, so this one proves that the repeated request arrived.
            EXPECT_TRUE(Tutorial().GetNewbieFlagState(flag)) << "as the server tells";
        }
    }
    StayAWhile();
    server.Cut(OnServer());
    // The client has not yet noticed the cut, so this request goes into a connection that is
    // already lost.
    Tutorial().RequestFinishNewbie(++flag);
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    Settle();
    EXPECT_TRUE(Tutorial().GetNewbieFlagState(flag));

    Manager().Disconnect(true);
    // Another account in the same running client: flags remembered for the first player must not
    // be passed on to the second.
    Manager().Login(LoginOf(Account + 1));
    ASSERT_TRUE(world.PumpUntil([] { return Manager().IsGameConnected(); }));
    Settle();
    EXPECT_FALSE(Tutorial().GetNewbieFlagState(flag)) << "that was another player";
}

TEST_F(NewbieSystemTest, AFlagThatBreaksEachConnectionDoesNotKeepHimOut) {
    LogIn();
    StayAWhile();
    const int mark = Wire::MSG_CL2GS_NEWBIE_SET_MARK_REQUEST::Schema.messageId;
    server.Spoil(mark, Fault::Cut, 100);
    // Wipes the marks whenever the request was handled, so that each new login loads the flag as
    // unset. Otherwise the first attempt would have stored it, and the client would have no reason
    // to try again.
    server.onResult = [&](const Protocol::Object& request, EErrorCode) {
        if (request.Type().messageId == mark)
            std::ranges::fill(OnServer().Kept<Wire::MSG_GS2CL_NEWBIE_LOAD_RESPONSE>().newbieInfo->mark, 0);
    };
    Tutorial().RequestFinishNewbie(200);
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    Settle();
    StayAWhile();
    EXPECT_TRUE(Manager().IsGameConnected() && Manager().IsAllSystemReady());
    // The server does not have the flag, so the client must answer from its own memory while it
    // stays connected.
    EXPECT_TRUE(Tutorial().GetNewbieFlagState(200)) << "he is not taught it again";
}

TEST_F(NewbieSystemTest, AFlagBeyondTheLoadedWordsGrowsTheCopy) {
    LogIn();
    Tutorial().RequestFinishNewbie(5000);
    Settle();
    EXPECT_TRUE(Tutorial().GetNewbieFlagState(5000));
}

TEST_F(NewbieSystemTest, FlagsWaitForThoseThatTheServerRefusedAtFirst) {
    server.Spoil(Wire::MSG_CL2GS_NEWBIE_LOAD_REQUEST::Schema.messageId, Fault::Refuse, 2);
    StartLogIn();
    // Asked for before any flags are loaded. The request must be kept and applied to them later,
    // as the last line checks.
    Tutorial().RequestFinishNewbie(7);
    ASSERT_TRUE(world.PumpUntil([] { return Manager().IsGameConnected(); }));
    PassUnsettled(3);
    EXPECT_FALSE(Tutorial().HasNewbieFlags());
    // Asks whether flag 91 is unset. While the flags are unknown the answer has to be false, or an
    // old player would be taken for a new one during each login.
    const auto isUnset = [] { return ConditionCheck::CheckCondition(int(EConditionType::eHas_Newbie_Flag), 91, 0); };
    EXPECT_FALSE(isUnset()) << "who is new is not known yet";
    // Ten seconds in all, enough for the client to ask a third time after two refusals.
    PassUnsettled(7);
    Settle();
    EXPECT_TRUE(isUnset());
    EXPECT_TRUE(Tutorial().GetNewbieFlagState(7));
}

TEST_F(NewbieSystemTest, WhoeverGetsNoAnswerIsAskedOnlyAfterAMinuteWhetherHeGivesUp) {
    const int quests = Wire::MSG_CL2GS_NEWBIE_QUEST_INFO_REQUEST::Schema.messageId;
    // The silence falls once on the quests at the first login and once on the flags after a lost
    // connection, so both requests and both ways in are covered.
    for (const int request : {quests, Wire::MSG_CL2GS_NEWBIE_LOAD_REQUEST::Schema.messageId}) {
        SCOPED_TRACE(request);
        // A thousand silent answers outlast all repetitions; the count of 0 further down ends the
        // fault.
        server.Spoil(request, Fault::Silent, 1000);
        if (request == quests) {
            StartLogIn();
        } else {
            server.Cut(OnServer());
            ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        }
        ASSERT_TRUE(world.PumpUntil([] { return Manager().IsGameConnected(); }));
        PassUnsettled(60);
        EXPECT_FALSE(Utility::MessageBoxManager::Instance()->IsShowing());
        PassUnsettled(30);
        // The box is taken and not merely seen, because the next round expects at first that none
        // is showing.
        EXPECT_TRUE(Utility::TakeMessageBox("SystemInitTooLong"));
        server.Spoil(request, Fault::Silent, 0);
        PassUnsettled(10);
        Settle();
        EXPECT_EQ(Quests().CurrentChapterId(), 1);
    }
}

TEST_F(NewbieSystemTest, IsNotReadyAfterAReconnectionUntilTheFlagsAreBack) {
    LogIn();
    server.Spoil(Wire::MSG_CL2GS_NEWBIE_LOAD_REQUEST::Schema.messageId, Fault::Refuse);
    server.Cut(OnServer());
    // Without waiting for this, the conditions below could be met by the old connection and the
    // flags loaded before it was cut.
    ASSERT_TRUE(world.PumpUntil([] { return !Tutorial().IsReady(); }));
    ASSERT_TRUE(world.PumpUntil([] { return Manager().IsGameConnected(); }));
    SecondsUntilReady(Tutorial());
    EXPECT_TRUE(Tutorial().HasNewbieFlags());
}

TEST_F(NewbieSystemTest, TheCurrentChapterIsTheFirstUnawardedInTheServersOrder) {
    LogIn();
    EXPECT_EQ(Quests().CurrentChapterId(), 1);
    // Chapter 3 stands before chapter 2 here, so the expected 3 shows that the place in the list
    // decides and not the lower number.
    Tell({{1, Stage::eAwarded}, {3, Stage::eUnfinished}, {2, Stage::eUnfinished}},
         {{6000301, Stage::eUnfinished}, {6000302, Stage::eFinished}, {6000401, Stage::eFinished}});
    EXPECT_EQ(Quests().CurrentChapterId(), 3);
    // 6000302 and 6000401 are finished, and both count. Only the first of them is offered as the
    // quest to show outside.
    EXPECT_EQ(Quests().QuestRewardCount(), 2);
    EXPECT_EQ(Quests().GetOutSideQuestInfo(), (OutsideQuestInfo{6000302, true, OutsideQuestType::NewbieQuest}));

    Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_NOTIFY notice;
    // The notice names only what has changed, and chapters 1 and 2 stay as they were told. With no
    // finished quest left, the offer turns to the reward of chapter 3 itself.
    Fill(notice, {{3, Stage::eFinished}},
         {{6000301, Stage::eAwarded}, {6000302, Stage::eAwarded}, {6000401, Stage::eAwarded}});
    Hear(notice);
    EXPECT_TRUE(Quests().IsChapterComplete());
    EXPECT_TRUE(IsRewardDue());
    EXPECT_EQ(Quests().GetOutSideQuestInfo(), (OutsideQuestInfo{3, true, OutsideQuestType::NewbieChapterReward}));
}

TEST_F(NewbieSystemTest, NoRewardIsDueOnceAllChaptersAreOver) {
    LogIn();
    Tell({{1, Stage::eAwarded}}, {{6000101, Stage::eAwarded}});
    // Complete and awarded together: the last chapter still counts as complete, but the property
    // must not announce a reward that has been taken.
    EXPECT_TRUE(Quests().IsChapterComplete());
    EXPECT_TRUE(Quests().IsAllAwarded());
    EXPECT_FALSE(IsRewardDue());
}

TEST_F(NewbieSystemTest, AChapterIsClaimedAfterItsQuestsAndOnlyOnce) {
    LogIn();
    EXPECT_EQ(Quests().QuestRewardCount(), 1) << "the headquarters stand";
    Command("pm addattr gold 100000");
    Command("pm setcitybuildinglevel 26 1");
    // The quest wants twenty ships. Before the second order ten are built and it is still open;
    // the value counts both orders together.
    for (const int built : {10, 20}) {
        EXPECT_FALSE(Quests().IsComplete(6000103));
        Get<ShipSystem>().RequestProduceShip(21, 201, 10, true, 0);
        Settle();
        EXPECT_EQ(Quests().GetQuest(6000103)->value, built);
    }
    // Its quests are finished but their rewards not yet taken, so the claim must have no effect
    // and the chapter stays the first.
    Tutorial().RequestChapterReward();
    Settle();
    EXPECT_EQ(Quests().CurrentChapterId(), 1);

    for (const int quest : {6000101, 6000102, 6000103}) Tutorial().RequestGetNewbieReward(quest);
    Settle();
    NewbieManager::Instance()->lockShow = false;
    std::vector<int> ended;
    // Declared after the list that the callback writes to, so it is destroyed first and the
    // registration bound to it ends before the list is gone.
    Engine::Tracked listener;
    EventSystem::Instance().RegisterListenerWithObject<OnNewbieChapterEnd>(
        [&](const OnNewbieChapterEnd& event) { ended.push_back(event.ChapterId); }, &listener);
    Tutorial().RequestChapterReward();
    // Asked again before the first answer can arrive. The chapter's end must still be announced
    // once, and the logbook must move on by one chapter, not two.
    Tutorial().RequestChapterReward();
    Settle();
    EXPECT_THAT(ended, testing::ElementsAre(1));
    EXPECT_EQ(Quests().CurrentChapterId(), 2);
    // A quest of the new chapter counts what was there before the chapter opened: the building was
    // set near the start of this test.
    EXPECT_TRUE(Quests().IsComplete(6000201)) << "the shipyard stands";
    EXPECT_FALSE(Quests().IsComplete(6000202));
}

}  // namespace
}  // namespace Standin
