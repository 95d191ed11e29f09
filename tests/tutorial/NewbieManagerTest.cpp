/*
 * Plays small made-up lessons through NewbieManager and checks when they start, in what order
 * their steps run and who hears of their end. The fixture's tables tie a click to a lesson and the
 * lesson to named hooks in the scene. Hooks and callbacks write into one list, notes. Start asks
 * for a lesson; Play lets time pass and empties the list, so each expectation sees only what has
 * happened since the Play before it. Several tests break in between the two, with a lost
 * connection, Dispose or a destroyed hook.
 */
#include "tutorial/NewbieManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/CommonNames.h"
#include "engine/ui/GraphicRaycaster.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/properties/PropertyManager.h"
#include "services/input/InputManager.h"
#include "tables/TestTables.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieRecord.h"
#include "tutorial/hooks/NewbieBehaviour.h"
#include "tutorial/hooks/PluginManager.h"
#include "tutorial/perform/PerformController.h"
#include "tutorial/screens/inspection/NewbieDebug.h"
#include "ui/windows/WindowWorld.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Notes its name when a lesson runs it; the one named "broken" throws, and "long" takes a second.
struct NotingHook : NewbieBehaviour {
    Engine::Routine Execute(const TableManager::PerformSetting&) override {
        if (pluginName() == "broken") throw std::runtime_error("broken");
        if (pluginName() == "long") co_await Engine::Seconds(1);
        // Notes the object's name and not the plugin's, so that two hooks with the same plugin
        // name can be told apart. It comes after the wait, so a routine that is broken off leaves
        // no note.
        notes->push_back(GetObject().Name());
    }
    std::vector<std::string>* notes = nullptr;
};
ENGINE_COMPONENT(NotingHook);

class NewbieManagerTest : public testing::Test {
protected:
    // The lessons by their ids, which are also the main values of their click.
    enum Lesson { Plain = 1, Slow, Chained, Broken, Long };

    NewbieManagerTest() {
        // A lesson's steps are the rows whose id begins with its PerformId: lesson 2 consists of
        // 201 and 202, and its second step is what delays the note "slow".
        tables.Load<TableManager::PerformSettings>(
            "ID|Type|MainValue|Content",
            {"101|6|0|plain", "201|6|0|slow", "202|11|2|", "301|6|0|chained", "401|6|0|broken", "501|6|0|long"});
        // Lesson 3 names lesson 1 as the next, so "chained" is followed by "plain". Lesson 1 alone
        // has a sub value: a click with 7 or with 0 starts it, one with 8 does not.
        tables.Load<TableManager::TeachSettings>(
            "TeachID|SourceType|MainValue|SubValue|PerformId|NextTeach",
            {"1|8|1|7|1|0", "2|8|2|0|2|0", "3|8|3|0|3|1", "4|8|4|0|4|0", "5|8|5|0|5|0"});
        Utility::Input::InputManager::Instance()->Initialize();
        NewbieManager::Instance();
        // The hook "long" is left out, as the one test that needs it adds it and keeps the
        // reference.
        for (const char* name : {"plain", "slow", "chained", "broken"}) AddHook(name, name);
        world.Step();
    }

    // The name is what a lesson's content asks for; the note is what appears in the list when this
    // hook runs.
    NotingHook& AddHook(const std::string& name, const std::string& note) {
        auto& hook = Engine::SceneObject::Create(note).Add<NotingHook>();
        hook.notes = &notes;
        hook.SetPluginName(name);
        return hook;
    }
    /// Its callback notes "end".
    bool Start(Lesson lesson, int subValue = 0) {
        return NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::ClickEvent, lesson, subValue,
                                                           {&owner, [this] { notes.emplace_back("end"); }});
    }
    std::vector<std::string> Play(double seconds = 5) {
        world.Skip(seconds, 0.1);
        return std::exchange(notes, {});
    }
    static bool IsInputPaused() {
        // The raycaster under the input manager is on while input is paused, so enabled means
        // paused here. It may be inactive, hence the search includes such objects.
        return Utility::Input::InputManager::Instance()
            ->GetObject()
            .GetInChildren<Engine::GraphicRaycaster>(Engine::Inactive::Include)
            ->IsEnabled();
    }
    void LoseConnection() {
        // Only the event is sent; there is no connection in this world. The step lets its
        // listeners act before the test goes on.
        EventSystem::Instance().SendEvent(
            OnConnectionStateChangeEvent::Allocate(false, RemoteServerType::Inner, std::nullopt, std::nullopt));
        world.Step();
    }

    TableManager::TestTables tables;
    Utility::UI::WindowWorld world;
    Engine::Tracked owner;
    std::vector<std::string> notes;
};

// Each refusal has a single cause: the wrong sub value, then the lock, then the switch. Each
// obstacle is removed before the next is tried.
TEST_F(NewbieManagerTest, ALessonStartsOnlyAtItsMoment) {
    EXPECT_FALSE(Start(Plain, 8));
    NewbieManager::Instance()->lockShow = true;
    EXPECT_FALSE(Start(Plain));
    NewbieManager::Instance()->lockShow = false;
    auto isOn = PropertyManager::Instance().GetProperty<bool>(PropertyKey::NewbieSwitch);
    isOn->SetValue(false);
    EXPECT_FALSE(Start(Plain));
    EXPECT_THAT(Play(), IsEmpty());

    isOn->SetValue(true);
    EXPECT_TRUE(Start(Plain, 7));
    EXPECT_THAT(Play(), ElementsAre("plain", "end"));
}

TEST_F(NewbieManagerTest, AGroupInitialisesAllStepsBeforeOneRunsAndInputRestsMeanwhile) {
    ASSERT_TRUE(Start(Slow));
    // The first step could run at once, but the second is still initialising after 1.5 seconds, so
    // nothing may be noted yet.
    EXPECT_THAT(Play(1.5), IsEmpty());
    EXPECT_TRUE(IsInputPaused());
    EXPECT_THAT(Play(), ElementsAre("slow", "end"));
    EXPECT_FALSE(IsInputPaused());
}

TEST_F(NewbieManagerTest, EachCallerHearsOnceOfALessonThatIsQueuedOrRepeated) {
    for (const Lesson lesson : {Chained, Slow, Slow, Chained}) ASSERT_TRUE(Start(lesson));
    // A repeated request adds its callback to the lesson already waiting or running instead of
    // playing it twice. Both callers of "chained" hear of its end before the follower "plain"
    // plays, and the follower goes ahead of "slow", which was queued earlier.
    EXPECT_THAT(Play(), ElementsAre("chained", "end", "end", "plain", "slow", "end", "end"));
    EXPECT_FALSE(IsInputPaused());
}

TEST_F(NewbieManagerTest, AStepThatThrowsEndsItsLessonAndFreesTheInput) {
    ASSERT_TRUE(Start(Broken));
    EXPECT_THAT(Play(), ElementsAre("end"));
    EXPECT_FALSE(IsInputPaused());
    EXPECT_FALSE(NewbieManager::Instance()->PerformController().IsBusy());
}

TEST_F(NewbieManagerTest, ALessonThatTwoDisconnectsBrokeOffPlaysAgain) {
    ASSERT_TRUE(Start(Slow));
    Play(1);
    LoseConnection();
    LoseConnection();
    // Not even "end" is heard, because the lesson is put off and not over. The second loss finds
    // it already broken off and must not make the manager forget it.
    EXPECT_THAT(Play(), IsEmpty());
    EXPECT_FALSE(IsInputPaused());

    // Nobody calls Start again: the event alone brings the lesson back, with its first callback.
    EventSystem::Instance().SendEvent(Subsystems::OnAllSysteManagerReadyEvent::Allocate(0.0));
    EXPECT_THAT(Play(), ElementsAre("slow", "end"));
}

TEST_F(NewbieManagerTest, ACallbackMayBreakItsLessonOffAndStartAnother) {
    // Disposes of the lesson while the manager is still in the midst of calling back, then starts
    // the next from there. The "end" expected below belongs to the second lesson.
    const auto startAnother = [this] {
        NewbieManager::Instance()->PerformController().Dispose();
        Start(Slow);
    };
    ASSERT_TRUE(NewbieManager::Instance()->RunTeach(Plain, {{&owner, startAnother}}));
    EXPECT_THAT(Play(), ElementsAre("plain", "slow", "end"));
    EXPECT_FALSE(IsInputPaused());
}

TEST_F(NewbieManagerTest, WhoWaitsForALessonGoesOnWhenADeveloperEndsIt) {
    ASSERT_TRUE(Start(Slow));
    Engine::SceneObject& page = Engine::SceneObject::Create("page");
    page.SetActive(false);  // it has nothing to show
    // Unlike Dispose on the controller, which leaves callers without word, this way of ending a
    // lesson still runs their callbacks.
    page.Add<NewbieDebug>().DisposePerform();
    EXPECT_THAT(Play(), ElementsAre("end"));
}

TEST_F(NewbieManagerTest, AHooksRoutineEndsWithTheLessonAndWithTheHook) {
    NotingHook& hook = AddHook("long", "long");
    ASSERT_TRUE(Start(Long));
    EXPECT_THAT(Play(), ElementsAre("long", "end"));

    ASSERT_TRUE(Start(Long));
    Play(0.5);
    // Half a second into the hook's wait of one second. Neither the note nor "end" may come later
    // from the routine that was dropped.
    NewbieManager::Instance()->PerformController().Dispose();
    EXPECT_THAT(Play(), IsEmpty());

    ASSERT_TRUE(Start(Long));
    Play(0.5);
    hook.GetObject().Destroy();
    // Here only the hook is gone. Its note is missing, but the lesson goes on to its end and the
    // caller hears of it.
    EXPECT_THAT(Play(), ElementsAre("end"));
    EXPECT_FALSE(IsInputPaused());
}

TEST_F(NewbieManagerTest, TheLastRunnableHookOfANameIsRun) {
    AddHook("plain", "second");
    // Added last but inactive, so the choice falls back to "second", which in turn goes before the
    // fixture's own "plain".
    AddHook("plain", "third").GetObject().SetActive(false);
    ASSERT_TRUE(Start(Plain));
    EXPECT_THAT(Play(), ElementsAre("second", "end"));
}

}  // namespace
