// The steps of lessons, played with a finger.

#include "app/scenes/SceneManager.h"
#include "engine/template/Field.h"
#include "engine/view/Camera.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/PlayerEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "jobs/MainScheduleEvent.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/StorySettings.h"
#include "tutorial/hooks/TargetWait.h"
#include "tutorial/perform/LessonWorld.h"
#include "tutorial/screens/focus/NewbieMaskUI.h"
#include "tutorial/screens/focus/PerformPictureUI.h"
#include "ui/animation/AnimaRolePivot.h"
#include "ui/messages/MessageBoxManager.h"

namespace {

using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using Utility::Scene::PrepareState;
using Utility::Scene::SceneBundle;
using Utility::Scene::SceneType;

// Adds readers for what the mask window says and what the hand points at. Windows and targets turn
// up some frames after Play, so Says and PointsAt poll and return false if the state never comes;
// wrap them in ASSERT_TRUE before touching the window or target.
class LessonStepsTest : public LessonWorld {
protected:
    // The window has to exist already, as it does after a successful Says: the result of GetUI is
    // dereferenced here, and the cast to a reference throws for a window of another class.
    NewbieMaskUI& Mask() { return dynamic_cast<NewbieMaskUI&>(*world.windows.GetUI(UIName::NewbieMaskUI)); }
    /// What the mask window says; empty while it says nothing.
    std::string Line() {
        // Says polls this from the first frame on, when the mask may not be open yet, so this test
        // has to come before the call of Mask.
        if (!world.windows.IsShow(UIName::NewbieMaskUI)) return {};
        const Engine::SceneObject& content = ObjectNamed(Mask().GetObject(), "_content");
        // A hidden content object reads as silence, so text left in its label from an earlier line
        // is not mistaken for a new one.
        return content.IsActive() ? content.Get<LanguageSwitcher>()->Text() : "";
    }
    bool Says(const std::string& text) {
        const bool isSaid = Until([&] { return Line() == text; });
        world.Step();  // until a finger reaches the window
        return isSaid;
    }
    bool PointsAt(const std::string& name) {
        return Until([&] {
            // The target is null while nothing is pointed at, which merely keeps the poll going.
            // MakeButton gives an object and its hook the same name, so the content of a step can
            // be compared with the name of the object.
            const Engine::Transform* const target = NewbieManager::Instance()->ClipController()->TouchTarget();
            return target && target->GetObject().Name() == name;
        });
    }
    void TellConnection(bool isConnected) {
        EventSystem::Instance().SendEvent(
            OnConnectionStateChangeEvent::Allocate(isConnected, RemoteServerType::Inner, std::nullopt, std::nullopt));
        // One frame lets the lesson run with the new state before the caller goes on.
        world.Step();
    }
};

TEST_F(LessonStepsTest, EachLineTakesOneTapAndASkipEndsTheRun) {
    // Type 1 is a line and type 2 a hint. Skipping at "two" also drops "three", which belongs to
    // the same run; the hint breaks the run, so "four" starts another and must be shown although
    // the earlier one was skipped.
    Play({"101|1|0|0|one", "102|1|0|0|two", "103|1|0|0|three", "104|2|0|0|hint", "105|1|0|0|four"});
    ASSERT_TRUE(Says("one"));
    EXPECT_FALSE(IsPaused());
    world.Tap(Middle);
    ASSERT_TRUE(Says("two"));
    Mask().Skip();
    // The interface is open only while a line needs the finger, so it must be shut again as soon
    // as the run has been skipped.
    EXPECT_TRUE(IsPaused());
    ASSERT_TRUE(Says("hint"));
    world.Tap(Middle);
    ASSERT_TRUE(Says("four")) << "a new run of lines";
    world.Tap(Middle);
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, ALineWithoutASpeakerKeepsNothingOfTheLastOne) {
    tables.Load<TableManager::StoryRoleSettings>("Id|RoleName|RolePic", {"1|Ann|Roles/none"});
    // The main value picks the role. The second line repeats role 1 with another sub value and
    // keeps the name, while 0 in the third names nobody and must leave the label empty instead of
    // showing Ann again.
    Play({"101|1|1|0|one", "102|1|1|9|two", "103|1|0|0|three"});
    const auto speaker = [this] {
        return ObjectNamed(Mask().GetObject(), "_roleName").Get<LanguageSwitcher>()->Text();
    };
    for (const char* const line : {"one", "two", "three"}) {
        ASSERT_TRUE(Says(line));
        EXPECT_EQ(speaker(), line == std::string("three") ? "" : "Ann") << line;
        world.Tap(Middle);
    }
    EXPECT_TRUE(IsOver());
    // Hints show their speaker by a portrait, so here the portrait object is checked instead of
    // the name: on for role 1, off for role 0.
    Play({"101|2|1|0|hint", "102|2|0|0|notice", "103|11|0|0|"});
    for (const char* const line : {"hint", "notice"}) {
        ASSERT_TRUE(Says(line));
        EXPECT_EQ(ObjectNamed(Mask().GetObject(), "_portraitGo").IsActive(), line == std::string("hint")) << line;
        world.Tap(Middle);
    }
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, WhoeverHasSpokenTurnsGreyWhileAnotherSpeaks) {
    tables.Load<TableManager::StoryRoleSettings>("Id|RoleName|RolePic", {"1|Ann|Roles/Reyes", "2|Ben|Roles/Skarn"});
    // Ann speaks with sub value 0 and is looked for at pivot 0, Ben with sub value 1 at pivot 1.
    Play({"101|1|1|0|one", "102|1|2|1|two"});
    const auto isBright = [this](std::size_t place) {
        const auto* const pivot = Mask().GetObject().GetAllInChildren<AnimaRolePivot>().at(place);
        const auto drawings = pivot->GetObject().GetAllInChildren<Engine::Graphic>();
        // A pivot without drawings counts as not bright, which is why brightness is polled for.
        // The later check that pivot 0 is grey means something only because the same pivot was
        // seen bright during "one".
        return !drawings.empty() && drawings.front()->GetColor() == Engine::Color::White();
    };
    ASSERT_TRUE(Says("one"));
    EXPECT_TRUE(Until([&] { return isBright(0); }));
    world.Tap(Middle);
    ASSERT_TRUE(Says("two"));
    EXPECT_TRUE(Until([&] { return isBright(1); }));
    EXPECT_FALSE(isBright(0));
    world.Tap(Middle);
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, AMaskThatIsClosedByOthersEndsTheLineAndShutsTheInterfaceAgain) {
    for (const bool isDestroyed : {false, true}) {
        // Step 102 waits for five seconds. It keeps the lesson alive after the mask has gone, so
        // that the shut interface can be observed before the end of the lesson opens it again.
        Play({"101|1|0|0|one", "102|11|5|0|"});
        ASSERT_TRUE(Says("one"));
        // The last argument is the flag inverted, so the two passes close the window in different
        // ways. The second pass also needs the mask to open again after the first closing.
        world.windows.DestroyUI(UIName::NewbieMaskUI, false, !isDestroyed);
        world.Step();
        EXPECT_TRUE(IsPaused()) << isDestroyed;
        // Six seconds outlast the five of step 102.
        world.Skip(6);
        EXPECT_TRUE(IsOver()) << isDestroyed;
    }
}

TEST_F(LessonStepsTest, AMaskThatLoadsWhenItsLessonWasBrokenOffStaysAway) {
    Play({"101|1|0|0|one"});
    // Breaks the lesson off while the template of the mask is still on its way. The wait below
    // ends once the setting exists, and one more frame gives a late window its chance to appear
    // wrongly.
    NewbieManager::Instance()->PerformController().Dispose();
    ASSERT_TRUE(Until([this] { return world.windows.IsSettingExist(UIName::NewbieMaskUI); }));
    world.Step();
    EXPECT_FALSE(world.windows.IsShow(UIName::NewbieMaskUI));
    // The abandoned opening must not block the next lesson from showing its own line.
    Play({"101|1|0|0|two"});
    ASSERT_TRUE(Says("two"));
    world.Tap(Middle);
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, AMessageBoxCanBeAnsweredWhateverIsPaused) {
    Utility::MessageBoxManager& boxes = *Utility::MessageBoxManager::Instance();
    // A wait of 1000 seconds keeps the interface shut for the whole test, so both taps below meet
    // a paused interface.
    Play({"101|11|1000|0|"});
    ASSERT_TRUE(IsPaused());
    bool isConfirmed = false;
    auto box = MessageBoxRequest::CreateDefault();
    box.HasInAnimation = false;
    box.SetOnPositiveClick(MessageBoxRequest::Callback::Unowned([&](auto&&...) { isConfirmed = true; }));
    boxes.Show(box);
    ASSERT_TRUE(Shows(UIName::SystemMessageBox));
    world.Step();
    world.Step();
    const Engine::RectTransform& yes =
        *ObjectNamed(world.windows.GetUI(UIName::SystemMessageBox)->GetObject(), "_positiveButtonGo")
             .GetTransform()
             .AsRect();
    // The button's centre goes from local to world to screen coordinates, because Tap takes a
    // point on the screen and the canvas may place or scale the box differently.
    world.Tap(Engine::Canvas::Of(yes)->ToScreen(yes.ToWorld(yes.LocalRect().Center())));
    EXPECT_TRUE(isConfirmed);
    MakeButton("Button", {{0, 0}, {200, 200}});
    world.Step();
    world.Tap({50, 50});
    EXPECT_EQ(clicks, 0) << "the windows below stay paused";
}

TEST_F(LessonStepsTest, PicturesAreLeafedThroughAndAnEmptySetEndsAtOnce) {
    tables.Load<TableManager::PerformPictureSettings>("ID|IconResources|Title|Content",
                                                      {"101|0|a|", "102|0|b|", "103|0|c|"});
    // Set 1 finds the three rows 101 to 103. Set 9 has no rows, so the last step must end by
    // itself; if it waited for a window to be closed, IsOver would fail.
    Play({"101|14|1|0|", "102|7|1|0|", "103|14|9|0|"});
    ASSERT_TRUE(Shows(UIName::PerformPictureUI));
    auto& story = dynamic_cast<PerformPictureUI&>(*world.windows.GetUI(UIName::PerformPictureUI));
    const auto shown = [&] {
        std::string parts = ObjectNamed(story.GetObject(), "title").Get<LanguageSwitcher>()->Text();
        for (const char* name : {"prev", "next", "closeBtnGo"})
            if (ObjectNamed(story.GetObject(), name).IsActiveSelf()) parts += std::string(" ") + name;
        return parts;
    };
    world.Step();
    EXPECT_FALSE(IsPaused());
    EXPECT_EQ(shown(), "a next");
    // Turning back from the first page stays there, and turning five pages on from "b" stops at
    // "c", the last. Only there does the close button replace the one for the next page.
    story.TurnPage(-1);
    EXPECT_EQ(shown(), "a next");
    story.TurnPage(1);
    EXPECT_EQ(shown(), "b prev next");
    story.TurnPage(5);
    EXPECT_EQ(shown(), "c prev closeBtnGo");
    // Only both ends of the page label are compared, 3 and 3 for the last of three pages, which
    // leaves the separator free to change.
    EXPECT_THAT(ObjectNamed(story.GetObject(), "pageView").Get<Engine::Text>()->GetText(),
                AllOf(testing::StartsWith("3"), testing::EndsWith("3")));
    story.DestroyUI();
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, PicturesGoWithTheirLessonAndPauseNothingAfterIt) {
    tables.Load<TableManager::PerformPictureSettings>("ID|IconResources|Title|Content", {"101|0|a|"});
    // The second pass shows that pictures removed along with a broken-off lesson can be opened
    // again by the next one.
    for (int time = 0; time < 2; ++time) {
        Play({"101|14|1|0|"});
        ASSERT_TRUE(Shows(UIName::PerformPictureUI));
        world.Step();
        NewbieManager::Instance()->PerformController().Dispose();
        world.Step();
        EXPECT_FALSE(world.windows.IsShow(UIName::PerformPictureUI));
        EXPECT_FALSE(IsPaused());
    }
}

TEST_F(LessonStepsTest, AWindowThatSomebodyElseIsOpeningIsWaitedFor) {
    world.windows.Show(UIName::PerformPictureUI);
    // Makes sure that the template is still loading, so the step really meets a window that is
    // halfway open.
    ASSERT_FALSE(world.windows.IsSettingExist(UIName::PerformPictureUI));
    Play({"101|5|152|0|"});
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, APlayerWhoClosesTheChoiceOfRolesIsAskedAgain) {
    // The long wait in step 102 holds the interface shut, which makes the passage to the next step
    // visible through IsPaused.
    Play({"101|17|0|0|", "102|11|1000|0|"});
    for (int time = 0; time < 2; ++time) {
        ASSERT_TRUE(Shows(UIName::SelectRoleUI));
        world.Step();
        EXPECT_FALSE(IsPaused());
        // Closing the window does not finish the step: the choice must come back each time, and
        // only the success event below lets the lesson move on.
        world.windows.DestroyUI(UIName::SelectRoleUI);
        world.Step();
    }
    ASSERT_TRUE(Shows(UIName::SelectRoleUI));
    world.Step();
    EventSystem::Instance().SendEvent(OnSetPlayerRoleSuccess::Alloc());
    world.Skip(1);
    EXPECT_TRUE(IsPaused()) << "by the next step";
}

TEST_F(LessonStepsTest, TheInterfaceIsShutAgainAfterANewName) {
    Play({"101|15|0|0|", "102|11|1000|0|"});
    ASSERT_TRUE(Shows(UIName::PlayerChangeNameUI));
    world.Step();
    EXPECT_FALSE(IsPaused());
    // Unlike the choice of roles, this step is over once its window closes, whether or not a name
    // was given.
    world.windows.DestroyUI(UIName::PlayerChangeNameUI);
    world.Skip(1);
    EXPECT_TRUE(IsPaused());
}

TEST_F(LessonStepsTest, ATapBesideTheTargetDoesNothingAndOneOnItIsHandedOn) {
    const CaptureClipController& clip = *NewbieManager::Instance()->ClipController();
    MakeButton("Farm", {{100, 100}, {100, 50}});
    // With main value 0 only a tap on the named target ends the step; the last step has main value
    // 4 and no target, and takes a tap anywhere.
    Play({"101|10|0|0|Farm", "102|10|0|0|House", "103|10|4|0|"});
    ASSERT_TRUE(PointsAt("Farm"));
    world.Tap(Middle);
    EXPECT_EQ(clicks, 0);
    // The size of the hole is sampled twice while it is animated: under 20 wide after 0.7 seconds,
    // over 100 a second later. A change to the timing of the animation has to keep both moments
    // valid.
    world.Skip(0.7);
    EXPECT_LT(clip.GetClipSize().x, 20) << "it draws the eye";
    world.Skip(1);
    EXPECT_GT(clip.GetClipSize().x, 100);
    world.Tap({150, 125});
    EXPECT_EQ(clicks, 1);
    world.Skip(0.5);
    EXPECT_FALSE(Hand().IsActive()) << "while there is no house";
    MakeButton("House", {{300, 100}, {100, 50}});
    ASSERT_TRUE(PointsAt("House"));
    world.Tap({350, 125});
    world.Skip(0.5);
    EXPECT_FALSE(ended) << "the last step waits for any tap";
    world.Tap(Middle);
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, ATapAnywhereReachesTheTargetUnlessTheStepSaysNo) {
    MakeButton("Farm", {{100, 100}, {100, 50}});
    // Both steps end with the tap, but main value 3 keeps it from the button and 1 passes it on.
    // The count is never reset, so the step that expects 0 must come first.
    for (const auto& [step, reached] : {std::pair("101|10|3|0|Farm", 0), {"101|10|1|0|Farm", 1}}) {
        Play({step});
        ASSERT_TRUE(PointsAt("Farm"));
        world.Tap({150, 125});
        EXPECT_TRUE(IsOver());
        EXPECT_EQ(clicks, reached) << step;
    }
}

TEST_F(LessonStepsTest, TheHandPointsAndSpeaksAsItsTargetSays) {
    auto& hook = *MakeButton("Farm", {{100, 100}, {100, 50}}).Get<FocusGuiPlugin>();
    hook.SetHint("{Newbie_1}");
    Play({"101|10|0|0|Farm"});
    ASSERT_TRUE(PointsAt("Farm"));
    // Taken before the offset is set, so that the comparison below measures the shift alone.
    const Engine::Vector3 middle = Hand().GetTransform().Position();
    Engine::SetField(hook, "_offset", Engine::ToValue(Engine::Vector3{0, 30, 0}));
    // The offset counts only together with this flag. Both are set after the hand has begun to
    // point, so the hand has to read its hook again on a later frame and not just at the start.
    Engine::SetField(hook, "_hasOffset", Engine::Value(true));
    world.Step();
    EXPECT_EQ(Hand().GetTransform().Position(), middle + Engine::Vector3(0, 30, 0));
    const auto& clip = *NewbieManager::Instance()->ClipController();
    EXPECT_TRUE(ObjectNamed(clip.GetObject(), "bubble").IsActive());
}

TEST_F(LessonStepsTest, TheAlertIsToldItsColourAndWhenToGo) {
    // Sub value 2 must light the object named "red" and 3 must make the window go. The one-second
    // step between them leaves time to look at the alert after half a second.
    Play({"101|5|153|2|", "102|11|1|0|", "103|5|153|3|"});
    ASSERT_TRUE(Shows(UIName::FakeAlertDisplayUI));
    world.Skip(0.5);
    EXPECT_TRUE(ObjectNamed(world.windows.GetUI(UIName::FakeAlertDisplayUI)->GetObject(), "red").IsActive());
    EXPECT_TRUE(IsOver());
    EXPECT_FALSE(world.windows.IsShow(UIName::FakeAlertDisplayUI));
}

TEST_F(LessonStepsTest, ALessonWaitsForTheOneThatItLeadsTo) {
    Play({"101|9|2|0|"});
    world.Skip(2);
    EXPECT_FALSE(ended);
    // Play loads a table with teach 1 alone, so teach 2 is made by hand and given straight to the
    // controller. That it is played is what releases the waiting step.
    TableManager::TeachSetting next;
    next.TeachID = 2;
    NewbieManager::Instance()->PerformController().PlayPerform(next);
    EXPECT_TRUE(IsOver());
}

TEST_F(LessonStepsTest, TheWindowsAreHiddenWhileThePortIsShown) {
    Play({"101|12|2|0|"});
    world.Skip(1);
    EXPECT_FALSE(world.windows.UICamera()->IsEnabled());
    EXPECT_TRUE(IsOver());
    EXPECT_TRUE(world.windows.UICamera()->IsEnabled());

    Play({"101|12|2|0|"});
    world.Skip(1);
    // Breaking the lesson off must bring the camera back just as its normal end does; otherwise
    // the windows would stay invisible.
    NewbieManager::Instance()->PerformController().Dispose();
    EXPECT_TRUE(world.windows.UICamera()->IsEnabled());
}

TEST_F(LessonStepsTest, TheSpotlightAndTheListOfJobsHearTheirSteps) {
    // Both listeners write into one list, so the order of the two steps is checked along with
    // their values.
    std::vector<int> heard;
    EventSystem& bus = EventSystem::Instance();
    bus.RegisterListener<MoveToStageSpotLight>(
        [&](const MoveToStageSpotLight& event) { heard.push_back(int(event.moveType)); });
    bus.RegisterListener<MainScheduleUIToggleEvent>(
        [&](const MainScheduleUIToggleEvent& event) { heard.push_back(int(event.ScheduleType)); });
    Play({"101|13|2|1|", "102|18|0|0|"});
    EXPECT_TRUE(IsOver());
    EXPECT_THAT(heard,
                testing::ElementsAre(int(MoveToStageSpotLight::MoveType::NextPoint), int(ShowScheduleType::Growing)));
}

TEST_F(LessonStepsTest, TheHoleIsDrawnForTheScreenAsItIsNow) {
    MakeButton("Farm", {{100, 100}, {100, 50}});
    Play({"101|10|0|0|Farm"});
    ASSERT_TRUE(PointsAt("Farm"));
    // The screen changes after the hole was first drawn, so the camera's target must follow within
    // a frame instead of keeping its first size.
    world.Service<Engine::Device>().screen.Resize(600, 700);
    world.Step();
    const auto& clip = *NewbieManager::Instance()->ClipController();
    EXPECT_EQ(ObjectNamed(clip.GetObject(), "_clipProcessor").Get<Engine::Camera>()->TargetSize(),
              Engine::Vector2(600, 700));
}

TEST_F(LessonStepsTest, ATargetThatGoesCountsAsTappedUnlessTheConnectionIsComingBack) {
    for (const bool isReconnecting : {false, true}) {
        Engine::SceneObject& target = MakeButton("Farm", {{100, 100}, {100, 50}});
        // Step 102 waits three seconds with the interface shut. One second after the target has
        // gone, a paused interface therefore means that the step counted as tapped, and an open
        // one that it still waits for the finger.
        Play({"101|10|0|0|Farm", "102|11|3|0|"});
        ASSERT_TRUE(PointsAt("Farm"));
        if (isReconnecting) TellConnection(false);
        target.Destroy();
        world.Skip(1);
        EXPECT_EQ(IsPaused(), !isReconnecting) << "the finger is waited for";
        // Releases the step that was held by the lost connection. Step 102 then needs its full
        // three seconds, which the five below cover.
        EventSystem::Instance().SendEvent(Subsystems::OnAllSysteManagerReadyEvent::Allocate(0.0));
        world.Skip(5);
        EXPECT_TRUE(IsOver()) << isReconnecting;
    }
}

TEST_F(LessonStepsTest, ATargetThatNeverComesEndsTheLessonAfterTwentySecondsWithAConnection) {
    Play({"101|10|0|0|Nowhere"});
    // With a patience of 20 seconds, 19 pass here, the 60 without a connection must not count, and
    // the last 2 bring the sum to 21. A clock that ran on offline would end the lesson too early,
    // and one that restarted would not end it in time.
    world.Skip(TargetWait::Patience - 1);
    TellConnection(false);
    world.Skip(60);
    EXPECT_FALSE(ended);
    TellConnection(true);
    EXPECT_THAT(world.complaints, IsEmpty());
    world.Skip(2);
    EXPECT_TRUE(IsOver());
    EXPECT_THAT(std::exchange(world.complaints, {}), testing::Contains(HasSubstr("Nowhere")));
}

/// Refuses every change, at once or in the end.
struct ClosedGate : Engine::Tracked, Utility::Scene::IChangeSceneProcessor {
    // Counts each attempt and reads the answer anew, so a test can hold a change with Wait and
    // later let it fail by altering the field.
    PrepareState PrepareProcess(SceneType, SceneType, const SceneBundle&) override {
        ++changes;
        return answer;
    }
    Engine::Routine LoadingProcess(SceneType, SceneType, SceneBundle) override { co_return; }
    float InitProcess(SceneType, SceneType, const SceneBundle&) override { return 1; }
    int changes = 0;
    PrepareState answer = PrepareState::Fail;
};

TEST_F(LessonStepsTest, AChangeOfSceneOnlyHoldsALessonUp) {
    ClosedGate gate;
    auto& scenes = *Utility::Scene::SceneManager::Instance();
    scenes.AddChangeSceneProcessor(gate);
    for (const bool isLine : {true, false}) {
        // Set before LoadScene, as the default answer would refuse the change at once and leave
        // nothing to wait for.
        gate.answer = PrepareState::Wait;
        ASSERT_TRUE(scenes.LoadScene(SceneType(5)));
        Play({isLine ? "101|1|0|0|one" : "101|10|0|0|Farm"});
        // Longer than a missing target is waited for, so the step with Farm survives only if its
        // patience does not run during a change of scene.
        world.Skip(TargetWait::Patience + 5);
        EXPECT_FALSE(ended || world.windows.IsShow(UIName::NewbieMaskUI)) << isLine;
        gate.answer = PrepareState::Fail;
        // Spans 450 to 550 by 200 to 300 and so contains Middle, which lets one tap serve both
        // passes.
        if (!isLine) MakeButton("Farm", {{450, 200}, {100, 100}});
        ASSERT_TRUE(isLine ? Says("one") : PointsAt("Farm"));
        world.Tap(Middle);
        EXPECT_TRUE(IsOver()) << isLine;
    }
    // The manager is shared and the gate is local to the test, so it is taken out before it goes
    // out of scope.
    scenes.RemoveChangeSceneProcessor(gate);
    world.complaints.clear();
}

TEST_F(LessonStepsTest, ASceneThatCannotBeReachedIsTriedAgainAndThenEndsTheLesson) {
    ClosedGate gate;
    auto& scenes = *Utility::Scene::SceneManager::Instance();
    scenes.AddChangeSceneProcessor(gate);
    Play({"101|4|4|0|"});
    EXPECT_TRUE(IsOver());
    // One first attempt and three more, all refused, before the lesson gives up.
    EXPECT_EQ(gate.changes, 4);
    scenes.RemoveChangeSceneProcessor(gate);
    world.complaints.clear();
}

TEST_F(LessonStepsTest, AFailedChangeOfSceneStartsNoLesson) {
    ClosedGate gate;
    auto& scenes = *Utility::Scene::SceneManager::Instance();
    // If the lesson did start, this step would keep the controller busy for 1000 seconds, so the
    // check below cannot miss one that was already over.
    tables.Load<TableManager::PerformSettings>("ID|Type|MainValue", {"101|11|1000"});
    tables.Load<TableManager::TeachSettings>("TeachID|SourceType|MainValue|PerformId", {"1|2|5|1"});
    scenes.AddChangeSceneProcessor(gate);
    ASSERT_TRUE(scenes.LoadScene(SceneType(5)));
    // Waits until the attempt has been made and is finished. Looking at the controller any sooner
    // would pass without proving anything.
    ASSERT_TRUE(Until([&] { return gate.changes == 1 && !scenes.IsChangingScene(); }));
    EXPECT_FALSE(NewbieManager::Instance()->PerformController().IsBusy());
    scenes.RemoveChangeSceneProcessor(gate);
    world.complaints.clear();
}

}  // namespace
