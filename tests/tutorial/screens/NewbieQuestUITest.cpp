/*
 * Works the logbook window of the newbie quests against a server whose progress each test sets by
 * hand. Begin writes chapter and quest states to the server's record and sends them to the client,
 * the window lists them, and the tests tap its buttons and look at rows, locks and flying rewards.
 * Several tests make the server refuse a request or stay silent, to show that buttons and input
 * come back. The helpers that read rows need the window to be open.
 */
#include "tutorial/screens/quests/NewbieQuestUI.h"

#include "engine/ObjectNamed.h"
#include "engine/input/Fingers.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Store.h"
#include "services/input/InputManager.h"
#include "tables/player/TutorialSettings.h"
#include "tools/standin/Rules.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/screens/quests/NewbieQuestView.h"
#include "ui/effects/TraceObject.h"
#include "ui/loading/MaskHolders.h"
#include "views/items/ItemInfoBindView.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Stage = ENewbieQuestFinishState;

class NewbieQuestUITest : public ItemWindowClient {
protected:
    using Chapters = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;

    /// On both sides: the chapters before this one are over.
    void Begin(int chapter, std::initializer_list<Stage> quests) {
        // A reference to the server's own record: what is changed here also decides how the server
        // answers later requests.
        auto& progress = OnServer().Kept<Chapters>();
        for (const auto& state : progress.chapterQuestState)
            state->state = int(state->chapterQuestId < chapter ? Stage::eAwarded : Stage::eUnfinished);
        progress.questState.clear();
        // Ids count up from the chapter's base, and the increment comes first: chapter 1 starts at
        // 6000101, chapter 5 at 6000501.
        for (int id = 6'000'000 + chapter * 100; const Stage state : quests) {
            Wire::QuestState& quest = AddTo(progress.questState);
            quest.questId = ++id;
            quest.state = int(state);
        }
        // The client is sent a copy, so the success code goes into the message and not into the
        // server's record.
        Chapters info = progress;
        info.nResult = EErrorCode::eEC_Success;
        Hear(info);
        // One frame without any time passing: the views take in the news, but no animation or
        // timer moves on.
        world.Step(0);
    }
    Engine::SceneObject& OpenLogbook() { return Open(UIName::NewbieQuestUI); }
    // Looked up anew at each call, because a test may close and reopen the window. It must be
    // open, as the result is used unchecked.
    static Engine::SceneObject& Logbook() { return AllWindows().GetUI(UIName::NewbieQuestUI)->GetObject(); }
    static std::vector<NewbieQuestView*> Rows() { return Logbook().GetAllInChildren<NewbieQuestView>(); }
    static std::vector<std::string> Titles() {
        std::vector<std::string> titles;
        for (const auto* const row : Rows()) titles.push_back(Text(row->GetObject(), "_questTitle"));
        return titles;
    }
    // One entry per row from the top, true while the lock is visible. A lock that is just opening
    // still counts as true.
    static std::vector<bool> Locks() {
        std::vector<bool> locks;
        for (const auto* const row : Rows())
            locks.push_back(Find<Engine::Transform>(*row, "_lockerAnimator").GetObject().IsActive());
        return locks;
    }
    // Rewards on their way are objects inside the window, so their number tells whether a reward
    // was paid out visibly.
    static std::size_t Flying() { return Logbook().GetAllInChildren<TraceObject>().size(); }
    bool IsInputFree() { return world.Service<Engine::Fingers>().IsEnabled(); }
    void Wait(double seconds) { Pass(seconds, 0.1); }
};

TEST_F(NewbieQuestUITest, ListsWhatWaitsFirstAndLocksWhatComesLater) {
    Begin(1, {Stage::eAwarded, Stage::eFinished, Stage::eUnfinished});
    OpenLogbook();
    // The awarded quest moves to the end and has no lock. The first row is the earliest quest not
    // yet awarded, and the one behind it is locked. The level is joined to its word by a
    // non-breaking space, which a plain space would not match.
    EXPECT_THAT(Titles(), ElementsAre("Build the Command Centre up to level\u00A01", "Build 20 ships of the Tern class",
                                      "Build the Headquarters up to level\u00A01"));
    EXPECT_THAT(Locks(), ElementsAre(false, true, false));
    EXPECT_EQ(Text(Logbook(), "_title"), "Logbook");
    EXPECT_EQ(Text(Rows().front()->GetObject(), "_questProgress"), "[0/1]");
    Tap(Rows().front()->GetObject(), "_rewardViews");
    Await(UIName::ItemHintUI);
    AllWindows().DestroyUI(UIName::ItemHintUI);
    // With quests still open, neither the call to claim the chapter's reward nor the mark of a
    // claimed one may show.
    for (const char* const name : {"_getRewardsEffect", "_awardedGo"})
        EXPECT_FALSE(Find<Engine::Transform>(Logbook(), name).GetObject().IsActive()) << name;

    // The window stays open while the chapter changes, so its rows must be replaced in place. The
    // locks are read after a frame of no length, when an animated unlock would still show as
    // locked.
    Begin(2, {Stage::eUnfinished, Stage::eUnfinished});
    EXPECT_EQ(Rows().size(), 2u) << "none is left of the last chapter";
    EXPECT_THAT(Locks(), ElementsAre(false, true)) << "and none is unlocked with a show";

    Begin(3, {Stage::eUnfinished});
    EXPECT_EQ(Rows().front()->GetObject().GetAllInChildren<ItemInfoBindView>().size(), 4) << "all that it gives";

    // The button for the duel is offered only while the duel, quest 6000501, is unfinished; once
    // it is won there is nothing left to fight for.
    for (const Stage duel : {Stage::eUnfinished, Stage::eFinished}) {
        Begin(5, {duel, Stage::eUnfinished});
        EXPECT_EQ(Find<Engine::Transform>(*Rows().front(), "_goPVPBtn").GetObject().IsActive(),
                  duel == Stage::eUnfinished);
    }
}

TEST_F(NewbieQuestUITest, TheSignInThePortTellsWhetherTheChapterIsOpen) {
    Begin(8, {Stage::eUnfinished});
    const Engine::SceneObject& screen =
        Make("Box\n    Box chapter\n    ChapterSign dial=@chapter +NewbieQuestGuidanceItem");
    const auto isShown = [&](std::string_view name) { return Engine::ObjectNamed(screen, name).IsActive(); };
    EXPECT_TRUE(isShown("closed"));
    EXPECT_FALSE(isShown("open"));
    // Chapter 8 is already the current one, so the headquarters' level is all that changes between
    // the two pairs of checks.
    SetLevel(HeadquartersSpace, 2);
    EXPECT_FALSE(isShown("closed"));
    EXPECT_TRUE(isShown("open"));
}

TEST_F(NewbieQuestUITest, ARefusedRewardDoesNotFly) {
    Begin(1, {Stage::eFinished, Stage::eUnfinished, Stage::eUnfinished});
    OpenLogbook();
    // The fault hits one request only: the second claim below succeeds without anything being
    // undone.
    server.Spoil(Wire::MSG_CL2GS_NEWBIE_QUEST_GET_REWARD_REQUEST::Schema.messageId, Fault::Refuse);
    const auto take = [this] { Tap(Rows().front()->GetObject(), "_getRewardBtn"); };
    take();
    EXPECT_EQ(Flying(), 0u);
    // A refusal must leave the button usable, or the reward could not be claimed again.
    EXPECT_TRUE(Find<Engine::Button>(Rows().front()->GetObject(), "_getRewardBtn").IsInteractable());

    NewbieManager::Instance()->lockShow = false;
    // Experience for a rise in level, whose window is awaited at the very end, after the rewards
    // have landed.
    Command("pm addattr exp 20000");
    take();
    EXPECT_GT(Flying(), 0u);
    EXPECT_EQ(Get<NewbieSystem>().NewbieQuests().GetQuest(6000101)->state, Stage::eAwarded);
    // The claimed quest has gone to the end and the next one has moved to the front, with its lock
    // still closed. Within 2.5 seconds that lock opens, while the row behind stays locked.
    EXPECT_THAT(Locks(), ElementsAre(true, true, false)) << "the first lock still opens";
    Wait(2.5);
    EXPECT_THAT(Locks(), ElementsAre(false, true, false));
    // The same progress arrives a second time. If the view compared it with outdated states, it
    // would close the first lock and play the opening again.
    Get<NewbieSystem>().RequestNewbieQuestInfo();
    Settle();
    EXPECT_THAT(Locks(), ElementsAre(false, true, false)) << "it opens only once";
    Wait(10);
    EXPECT_EQ(Flying(), 0u);
    Await(UIName::PlayerLevelUpUI);
}

TEST_F(NewbieQuestUITest, TheChaptersRewardLeadsToTheNextChapter) {
    // All three quests are awarded, which is what makes the chapter's own reward claimable.
    Begin(1, {Stage::eAwarded, Stage::eAwarded, Stage::eAwarded});
    Engine::SceneObject& window = OpenLogbook();
    EXPECT_TRUE(Find<Engine::Transform>(window, "_getRewardsEffect").GetObject().IsActive());
    Tap(window, "_getRewards");
    EXPECT_EQ(Get<NewbieSystem>().NewbieQuests().CurrentChapterId(), 2);
}

TEST_F(NewbieQuestUITest, ThePlayerIsLedToTheQuestThatHeChooses) {
    constexpr int LessonOfQuest = 3;  // a trigger's kind
    Begin(1, {Stage::eAwarded, Stage::eAwarded, Stage::eUnfinished});
    NewbieManager& director = *NewbieManager::Instance();
    // The window must close in both rounds. The round with lockShow off has to be the last one,
    // because the lesson it starts is examined after the loop.
    for (const bool isAlone : {true, false}) {
        OpenLogbook();
        director.lockShow = isAlone;
        Tap(Rows().front()->GetObject(), "_goQuestBtn");
        EXPECT_FALSE(AllWindows().IsShow(UIName::NewbieQuestUI)) << isAlone;
    }
    const auto* const lesson = TableManager::TeachSettings::Get(director.PerformController().CurTeachId());
    ASSERT_TRUE(lesson);
    EXPECT_EQ(lesson->SourceType, LessonOfQuest);
    // The front row is the third quest, since the two awarded ones stand behind it: 6000000 + 100
    // + 3.
    EXPECT_EQ(lesson->MainValue, 6000103);
    // The lesson is still under way here, so it is ended before the test is over.
    director.PerformController().Dispose();
}

TEST_F(NewbieQuestUITest, ARewardThatIsNeverAnsweredCanBeClaimedAgain) {
    Begin(1, {Stage::eFinished, Stage::eUnfinished, Stage::eUnfinished});
    OpenLogbook();
    server.Spoil(Wire::MSG_CL2GS_NEWBIE_QUEST_GET_REWARD_REQUEST::Schema.messageId, Fault::Silent);
    const auto& claim = Find<Engine::Button>(Rows().front()->GetObject(), "_getRewardBtn");
    Tap(Rows().front()->GetObject(), "_getRewardBtn");
    // While the answer is awaited the button is locked, so that an impatient player does not claim
    // twice.
    EXPECT_FALSE(claim.IsInteractable());
    // Longer than the client waits for an answer. The same button object is checked afterwards, so
    // the row must have survived the wait.
    Pass(32);
    EXPECT_TRUE(claim.IsInteractable());
    Tap(Rows().front()->GetObject(), "_getRewardBtn");
    EXPECT_GT(Flying(), 0u);
}

TEST_F(NewbieQuestUITest, ADuelThatNeverComesGivesTheInputBack) {
    const int duel = Wire::MSG_CL2GS_NEWBIE_QUEST_PVP_REQUEST::Schema.messageId;
    const int replay = Wire::MSG_CL2GS_BATTLE_PLAYBACK_REQUEST::Schema.messageId;
    // A duel takes two requests, and either may fail. In the second round the duel itself is
    // granted and only the replay of the battle is refused.
    for (const int refused : {duel, replay}) {
        Begin(5, {Stage::eUnfinished, Stage::eUnfinished});
        OpenLogbook();
        server.Spoil(refused, Fault::Refuse);
        Tap(Rows().front()->GetObject(), "_goPVPBtn");
        Wait(0.6);  // until the box is there
        Agree();
        EXPECT_FALSE(AllWindows().IsShow(UIName::NewbieQuestUI));
        // Agreeing closes the logbook and locks all input until the battle comes, so a failure has
        // to release it or the player is stuck.
        EXPECT_FALSE(IsInputFree()) << refused;
        // Waits in whole seconds, twelve at most, and stops as soon as the input is free.
        for (int waited = 0; waited < 12 && !IsInputFree(); ++waited) Pass(1, 0.1);
        EXPECT_TRUE(IsInputFree()) << refused;
        EXPECT_THAT(WhoHoldsTheMask(), IsEmpty());
        EXPECT_EQ(LastHint(), "The server does not answer. Please try again.");
        Boxes().Dismiss();  // the one that tells developers of the error
    }
}

TEST_F(NewbieQuestUITest, AWindowThatGoesWhileADuelIsAwaitedGivesTheInputBack) {
    Begin(5, {Stage::eUnfinished, Stage::eUnfinished});
    OpenLogbook();
    server.Spoil(Wire::MSG_CL2GS_NEWBIE_QUEST_PVP_REQUEST::Schema.messageId, Fault::Refuse);
    Tap(Rows().front()->GetObject(), "_goPVPBtn");
    Agree();
    EXPECT_FALSE(IsInputFree());
    AllWindows().DestroyUI(UIName::NewbieQuestUI, true, false);
    // No time passes in this frame, so the input is released by the window's going and not by a
    // time limit.
    world.Step(0);
    EXPECT_TRUE(IsInputFree());
    EXPECT_THAT(WhoHoldsTheMask(), IsEmpty());
}

}  // namespace
}  // namespace Standin
