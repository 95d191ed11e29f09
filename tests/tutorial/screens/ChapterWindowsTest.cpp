/*
 * Plays the chapter banner, the reward window, a lesson and an idle arrow on a running client and
 * checks what is visible at each moment. Windows are opened directly with their data, time is
 * moved on in small steps, and results are read from the window manager, the recorded events or
 * the words that listeners leave behind. The third test ties them together: a lesson that is
 * playing holds back the chapter banner, the reward window and the arrow until it ends.
 */
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "events/bus/EventSystem.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Store.h"
#include "tables/SettingModule.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/NewbieWindowData.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/screens/quests/IdleGuide.h"
#include "views/items/ItemInfoBindView.h"
#include "views/rewards/PowerUpPauseEvent.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class ChapterWindowsTest : public ItemWindowClient {
protected:
    // The listener keeps only the pointer to the word and may run much later, when the window
    // goes, so pass a literal or something else that outlives the window.
    Engine::SceneObject& OpenReward(int rewardId, const char* word) {
        return Open(UIName::NewbieRewardUI,
                    Engine::MakeData(NewbieRewardInfo{rewardId, {&_owner, [this, word] { closed.push_back(word); }}}));
    }
    // Small steps let timers and fades run as in play. StepFor(0.5) makes five steps; a longer
    // span may take one more, because sums of 0.1 are rounded.
    void StepFor(double seconds) {
        for (double passed = 0; passed < seconds; passed += 0.1) world.Step(0.1);
    }

    // The words of the closed reward windows, in the order in which their listeners were called.
    std::vector<std::string> closed;

private:
    Engine::Tracked _owner;
};

TEST_F(ChapterWindowsTest, EachOpeningIsClosedOnceAndNotTooEarly) {
    // Both recorders are set up before the first window opens, as they have to catch the opening
    // events too. The references are read at the end.
    const auto& events = Record<NewbieChapterEvent>([](auto& event) { return int(event.EventKind); });
    const auto& pauses = Record<PowerUpPauseEvent>([](auto& event) { return int(event.Pause); });
    for (const UIName name : {UIName::StorageUI, UIName::NewbieQuestUI}) Open(name);
    for (const int chapter : {1, 2}) {
        Engine::SceneObject& window = Open(UIName::NewbieChapterUI, Engine::MakeData(NewbieChapterInfo{chapter}));
        EXPECT_EQ(Text(window, "_chapter"), "Chapter " + std::to_string(chapter));
        EXPECT_FALSE(AllWindows().IsToComeBack(UIName::StorageUI)) << "the port is seen afterwards";
        auto& close = Find<Engine::Button>(window, "_closeButton");
        EXPECT_FALSE(close.IsInteractable());
        // Escape comes while the button is still locked and must not close the window: the same
        // button is waited for and pressed below.
        AllWindows().OnEscape();
        StepFor(5);
        ASSERT_TRUE(close.IsInteractable());
        close.Press();
        // The second press falls into the fade. It must not report another closing, which would
        // show as an extra 1 in the recorded events.
        close.Press();
        StepFor(0.5);
        EXPECT_TRUE(AllWindows().IsShow(UIName::NewbieChapterUI)) << "while it fades";
        StepFor(2);
        EXPECT_FALSE(AllWindows().IsShow(UIName::NewbieChapterUI));
    }
    // Each chapter gives 0 when it opens and 1 when it closes, and the pause is set to 1 and then
    // released with 0. Two chapters make two such pairs.
    EXPECT_THAT(events, ElementsAre(0, 1, 0, 1));
    EXPECT_THAT(pauses, ElementsAre(1, 0, 1, 0));
}

TEST_F(ChapterWindowsTest, ARewardThatIsShownAgainCallsTheNewListener) {
    // 6001 comes twice, so a listener kept from the first showing would add "first" again instead
    // of "second". The id -5 must still give a window with three item views and a working
    // listener.
    for (const auto& [reward, word] : {std::pair(6001, "first"), {6001, "second"}, {6002, "third"}, {-5, "unknown"}}) {
        Engine::SceneObject& window = OpenReward(reward, word);
        EXPECT_EQ(window.GetAllInChildren<ItemInfoBindView>().size(), 3u) << word;
        // Destroying the window is what calls the listener here; no button is pressed.
        AllWindows().DestroyUI(UIName::NewbieRewardUI);
    }
    EXPECT_THAT(closed, ElementsAre("first", "second", "third", "unknown"));
}

TEST_F(ChapterWindowsTest, AChaptersRewardAndOpeningWaitForTheEndOfALesson) {
    using Progress = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;
    // The first chapter's reward is ready to claim on the server before anything is asked.
    OnServer().Kept<Progress>().chapterQuestState.front()->state = int(ENewbieQuestFinishState::eFinished);
    const Tavrin::Modules::CustomLoadSetting pause(
        [](const std::string&, const auto& invoke) {
            // This single row makes the lesson last: its main value of 60 keeps the controller
            // busy for about a minute. Its id is the lesson's PerformId followed by a two-digit
            // step, 999 and 01.
            invoke("ID\tType\tMainValue\tSubValue\tContent\tSoundEngineEventKey\n\n99901\t11\t60\t0\t\t\n");
        },
        Tavrin::Modules::CustomLoadSetting::Place::InsteadOfOthers);
    // The loader above must exist before the table is read again, or the row would not be in it.
    TableManager::PerformSettings::GetInstance().ReloadAll(nullptr);
    TableManager::TeachSetting lesson;
    lesson.TeachID = lesson.PerformId = 999;

    NewbieManager& director = *NewbieManager::Instance();
    director.lockShow = false;
    EXPECT_TRUE(director.CheckNewbieChapter(false));
    director.PerformController().PlayPerform(lesson);
    // The same question was answered with true a moment ago; only the running lesson has changed.
    EXPECT_FALSE(director.CheckNewbieChapter(false));
    Get<NewbieSystem>().RequestChapterReward();
    Settle();
    // The claim itself is not delayed. The chapter moves on to 2 at once, and only the window
    // waits.
    EXPECT_EQ(Get<NewbieSystem>().NewbieQuests().CurrentChapterId(), 2);
    EXPECT_TRUE(director.PerformController().IsBusy());
    EXPECT_FALSE(AllWindows().IsShow(UIName::NewbieRewardUI));
    const Engine::SceneObject& guide = Make("Box +IdleGuide IdleGuide._duration=1\n    Box _arrowGo");
    // Three seconds are well past the guide's duration of one, so it is the lesson that keeps the
    // arrow hidden.
    StepFor(3);
    EXPECT_FALSE(Find<Engine::Transform>(guide, "_arrowGo").GetObject().IsActive());
    Pass(60.5, 0.1);
    EXPECT_FALSE(director.PerformController().IsBusy());
    Await(UIName::NewbieRewardUI);
}

TEST_F(ChapterWindowsTest, TheArrowComesOnceAPlayerRests) {
    Engine::SceneObject& object = Make("Box +IdleGuide IdleGuide._duration=3\n    Box _arrowGo");
    const Engine::SceneObject& arrow = Find<Engine::Transform>(object, "_arrowGo").GetObject();
    // Finger down and finger up fall into different frames, so that each is seen by an update of
    // its own.
    const auto touch = [this] {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, {5, 5});
        world.Step(0.1);
        input.TouchUp(0, {5, 5});
        world.Step(0.1);
    };
    StepFor(2);
    touch();
    // Four seconds have passed since the start but only about two since the touch, less than the
    // duration of 3. The next two seconds bring the rest to about four, and the arrow appears.
    StepFor(2);
    EXPECT_FALSE(arrow.IsActive());
    StepFor(2);
    EXPECT_TRUE(arrow.IsActive());
    touch();
    EXPECT_FALSE(arrow.IsActive());
}

}  // namespace
}  // namespace Standin
