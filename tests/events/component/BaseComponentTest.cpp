/*
 * What a component gets from BaseComponent is followed through disabling, enabling and
 * destruction: listeners, properties, tasks and timers. Bridge uses all of them and writes a line
 * to a static log for each call. The fixture's Log makes one step, then returns the lines and
 * empties the log, so each expectation covers what happened since the last look. Timers stands in
 * for the application's timer service.
 */
#include "events/component/BaseComponent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"
#include "events/component/EditableEvent.h"

namespace {

using CommonUtility::EventSystem::EventBase;
using CommonUtility::EventSystem::SubscribableField;
using PropertyObserve::PropertyKey;
using testing::ElementsAre;

class Whistle : public EventBase<Whistle> {
public:
    static auto Allocate(const CommonUtility::EventSystem::EventTagData& tag) {
        auto event = EventBase::Allocate();
        event->SetEventTag(tag);
        return event;
    }
};

/// Uses everything that the base offers, and writes down what happens.
class Bridge : public BaseComponent {
public:
    // Static, so that the lines written during destruction can be read after the component is
    // gone.
    static inline std::vector<std::string> log;

    using BaseComponent::Schedule, BaseComponent::Unschedule, BaseComponent::UnshceduleAll;
    using BaseComponent::SendEvent, BaseComponent::StartTask;

    SubscribableField<int> level{3};

    void SetUp() {
        RegisterListener(&Bridge::OnWhistle);
        RegisterListener<Whistle>(&Bridge::OnAnything);
        RegisterListenerWithTag<Whistle>([] { log.push_back("whistle 7"); }, 7);
        RegisterEditableEventListener(EditableEventName::LogoRun, [](EditableEvent&) { log.push_back("logo"); });
        // The subscription comes before the property is added, so it must not depend on the
        // property being there already.
        SubscribeProperty<int>(PropertyKey::PlayerLevel, &Bridge::OnLevel);
        AddProperty(PropertyKey::PlayerLevel, level);
    }
    // Never ends by itself, so when the lines stop, the task has been ended from outside.
    Engine::Routine Steam() {
        for (;;) {
            log.push_back("steam");
            co_await Engine::NextFrame();
        }
    }
    void OnTimer(int key, float) { log.push_back("timer " + std::to_string(key)); }

protected:
    void OnDisableFromBase() override { log.push_back("disabled"); }
    void OnDestroyFromBase() override { log.push_back("destroyed"); }

private:
    void OnWhistle(const Whistle&) { log.push_back("whistle"); }
    void OnAnything() { log.push_back("anything"); }
    // The old and the new value are written without a gap: a change from 3 to 4 gives "level 34".
    void OnLevel(int last, int now) { log.push_back("level " + std::to_string(last) + std::to_string(now)); }
};
ENGINE_COMPONENT(Bridge);

struct Timers : Engine::Tracked, ITimers {
    std::map<std::int32_t, std::string> running;
    std::int32_t last = 0;
    std::int32_t Schedule(std::string_view name, float, Callback callback, bool) override {
        // A name that is already running is refused with -1 and uses up no key. Timers without a
        // name may run side by side.
        for (const auto& timer : running)
            if (!name.empty() && timer.second == name) return -1;
        running[++last] = name;
        // Called at once instead of after the interval, so the log shows which key reached the
        // component.
        callback(last, 0);
        return last;
    }
    void Unschedule(std::int32_t key) override { running.erase(key); }
    std::int32_t Unschedule(std::string_view name) override {
        const auto named = std::ranges::find(running, name, [](const auto& timer) { return timer.second; });
        return named == running.end() ? -1 : running.extract(named).key();
    }
};

class BaseComponentTest : public testing::Test {
protected:
    BaseComponentTest() {
        EventSystemEntry::Instance();
        bridge = Engine::SceneObject::Create("bridge").Add<Bridge>();
        Bridge::log.clear();
    }
    std::vector<std::string> Log() {
        world.Step();
        return std::exchange(Bridge::log, {});
    }

    Engine::TestWorld world;
    Engine::Ref<Bridge> bridge;
};

TEST_F(BaseComponentTest, OnlyTasksEndWhenItIsDisabled) {
    bridge->SetUp();
    Log();
    bridge->StartTask(bridge->Steam());
    // The first line is written by StartTask itself, which runs the task up to its first wait. The
    // second comes from the step in Log.
    EXPECT_THAT(Log(), ElementsAre("steam", "steam"));
    bridge->SetEnabled(false);
    // Sent at once, so it is logged before the change of level. The tag 7 keeps it from the two
    // listeners without a tag.
    Bridge::SendEvent(Whistle::Allocate(7), true);
    bridge->level.SetValue(4);
    EXPECT_THAT(Log(), ElementsAre("disabled", "whistle 7", "level 34"));
    bridge->SetEnabled(true);
    Bridge::SendEvent(Whistle::Allocate({}));
    Bridge::SendEvent(EditableEvent::Allocate(EditableEventName::LogoRun, EditableEvent().Arguments));
    Bridge::SendEvent(EditableEvent::Allocate(EditableEventName::TestEvent, EditableEvent().Arguments));
    // The untagged whistle reaches all three listeners in the order of their registration. There
    // is no "steam", since enabling the component does not bring its task back.
    EXPECT_THAT(Log(), ElementsAre("whistle", "anything", "whistle 7", "logo"));
}

TEST_F(BaseComponentTest, NothingIsLeftWhenItIsDestroyed) {
    auto& manager = CommonUtility::EventSystem::PropertyManager::Instance();
    SubscribableField<int> taken;
    // The name is taken before SetUp, so the bridge's own property is refused. Its destruction
    // must then not remove a property that belongs to somebody else.
    manager.AddProperty(PropertyKey::PlayerLevel, taken);
    bridge->SetUp();
    manager.RemoveProperty(PropertyKey::PlayerLevel);
    manager.AddProperty(PropertyKey::PlayerLevel, taken);
    bridge->StartTask(bridge->Steam());
    Log();
    bridge->Destroy();
    // Destroy takes effect only within the step, so the task still gets its turn in that frame
    // before the component is disabled and destroyed.
    EXPECT_THAT(Log(), ElementsAre("steam", "disabled", "destroyed"));
    Bridge::SendEvent(Whistle::Allocate({}));
    taken.SetValue(5);
    EXPECT_THAT(Log(), testing::IsEmpty());
    EXPECT_TRUE(manager.GetProperty<int>(PropertyKey::PlayerLevel)) << "it was refused the name, so it leaves it alone";
}

TEST_F(BaseComponentTest, ATaskEndsWithAComponentThatNeverCameToLife) {
    auto& object = Engine::SceneObject::Create("hidden");
    // Switched off before the component is added, so the component never comes to life and logs
    // neither "disabled" nor "destroyed".
    object.SetActive(false);
    auto& hidden = object.Add<Bridge>();
    hidden.StartTask(hidden.Steam());
    object.DestroyNow();
    // One line comes from StartTask and one from the step after the object is gone. The step after
    // that is silent.
    EXPECT_THAT(Log(), ElementsAre("steam", "steam"));
    EXPECT_THAT(Log(), testing::IsEmpty());
}

TEST_F(BaseComponentTest, TimersNeedTheApplicationAndEndWithTheComponent) {
    Timers timers;
    TimerSource& source = world.Service<TimerSource>();
    const auto schedule = [&](const char* name) { return bridge->Schedule(name, 1, &Bridge::OnTimer); };
    source.isApplicationInitialized = true;
    // The application is ready but there is no timer service yet, so nothing can be scheduled.
    EXPECT_EQ(schedule("bell"), -1);
    source.timers = Engine::Ref<ITimers>(&timers);
    EXPECT_EQ(schedule("bell"), 1);
    EXPECT_EQ(schedule("bell"), -1);
    // The key is 2 because the refused "bell" did not use one up.
    EXPECT_EQ(schedule("watch"), 2);
    EXPECT_EQ(bridge->Schedule(1, &Bridge::OnTimer), 3);
    EXPECT_EQ(bridge->Schedule(1, &Bridge::OnTimer), 4);
    EXPECT_THAT(Bridge::log, ElementsAre("timer 1", "timer 2", "timer 3", "timer 4"));
    EXPECT_EQ(bridge->Unschedule("bell"), 1);
    EXPECT_EQ(bridge->Unschedule("bell"), -1);
    bridge->Unschedule(3);

    source.isApplicationInitialized = false;
    // Timers 2 and 4 are still running. Without the application neither is cancelled, but the
    // bridge forgets key 4 here, while UnshceduleAll leaves it key 2. On destruction it therefore
    // cancels 2 and leaves 4 running.
    bridge->Unschedule(4);
    bridge->UnshceduleAll();
    EXPECT_EQ(timers.running.size(), 2u) << "nothing is cancelled without the application";
    source.isApplicationInitialized = true;
    bridge->GetObject().DestroyNow();
    EXPECT_THAT(timers.running, ElementsAre(testing::Key(4))) << "it had let go of this one";
}

}  // namespace
