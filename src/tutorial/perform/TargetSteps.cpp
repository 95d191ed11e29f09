/*
 * Runs the lesson steps that depend on a hook, which is looked up by the step's Content. The plain
 * step waits until that hook is runnable, runs its routine and ends. The pointing step normally
 * does the same first, then turns its main value into a request, shows it through the clip
 * controller and polls for a tap. Two connection events move a deadline that this polling reads,
 * so a target that vanishes during a reconnect does not end the step.
 */
#include "tutorial/perform/TargetSteps.h"

#include "app/CommonNames.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Component.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/NewbieRecord.h"
#include "tutorial/NewbieTouch.h"
#include "tutorial/hooks/PluginManager.h"
#include "tutorial/hooks/TargetWait.h"
#include "tutorial/perform/clip/CaptureClipController.h"

namespace Utility::Newbie {

namespace {

/// The main values of a step that points.
enum class ClipKind { OneTouch = 1, Target = 2, OneTouchNoInvoke = 3, OneTouchNoCursor = 4, TargetNoRing = 5 };

// Added to the clock when the managers report ready: at 12.0 s after the start, a missing target
// is tolerated until 12.5 s.
constexpr std::chrono::milliseconds UntilTargetsAreBack{500};

/// A hook may go before its routine has ended, so it runs that by itself. The routine also ends with this object.
class HookRun {
public:
    // The plugin must also be an Engine::Component, or the reference cast throws std::bad_cast.
    // _failure has to stay declared before _routine, because Run receives its copy while _routine
    // is being initialised.
    HookRun(IPlugin& plugin, const TableManager::PerformSetting& setting)
        : _routine(dynamic_cast<Engine::Component&>(plugin).StartRoutine(Run(plugin.Execute(setting), _failure))) {}
    ~HookRun() { _routine.Stop(); }

    /// Throws what the hook has thrown.
    Engine::Routine WaitForEnd() const {
        // Run catches what the hook throws, so the error arrives through the shared pointer and is
        // read only once the routine is over. A routine that is cut short leaves the pointer null,
        // which counts as a normal end.
        co_await _routine;
        if (*_failure) std::rethrow_exception(*_failure);
    }

private:
    using Failure = std::shared_ptr<std::exception_ptr>;

    // Static and with parameters by value, so the coroutine's frame owns the routine and a share
    // of the failure and needs nothing from the HookRun object.
    static Engine::Routine Run(Engine::Routine routine, Failure failure) {
        try {
            co_await std::move(routine);
        } catch (...) {
            *failure = std::current_exception();
        }
    }

    const Failure _failure = std::make_shared<std::exception_ptr>();
    Engine::RoutineHandle _routine;
};

// Asks the manager at each use instead of keeping a reference, so a missing controller ends the
// step with an exception.
CaptureClipController& Clip() {
    if (auto* const clip = NewbieManager::Instance()->ClipController()) return *clip;
    throw std::runtime_error("There is nothing to point with");
}

}  // namespace

Engine::Routine PerformPluginInvoke::FindPlugin(Engine::Ref<IPlugin>& plugin) const {
    TargetWait wait(setting().Content);
    // The condition is tested after the frame has passed, so a hook that goes or stops being
    // runnable in that frame is looked up again.
    while (!plugin || !plugin->IsRunnable()) {
        plugin = Engine::Service<PluginManager>().GetPlugin(setting().Content);
        co_await Engine::NextFrame();
        wait.CountFrame();
    }
}

Engine::Routine PerformPluginInvoke::RunPlugin(IPlugin& plugin) const {
    // Lives in this coroutine's frame: if the step is broken off, its destructor stops the hook's
    // routine.
    const HookRun run(plugin, setting());
    co_await run.WaitForEnd();
}

Engine::Routine PerformPluginInvoke::Execute() {
    HOTFIX_ROUTINE(Execute);
    Engine::Ref<IPlugin> plugin;
    co_await FindPlugin(plugin);
    co_await RunPlugin(*plugin);
}

Engine::Routine PerformCaptureClip::Execute() {
    HOTFIX_ROUTINE(Execute);
    EventSystem& bus = EventSystem::Instance();
    // Registered before the search for the hook, so that a reconnect during the search or the
    // hook's own routine already moves the deadline.
    bus.RegisterListenerWithObject(&PerformCaptureClip::OnConnectionStateChange, this);
    bus.RegisterListenerWithObject<Subsystems::OnAllSysteManagerReadyEvent>(&PerformCaptureClip::OnAllSysteManagerReady,
                                                                            this);
    NewbieRecord::WriteLine("嘗試取得Plugin[{0}:{1}]", setting().ID, setting().Content);
    Engine::Ref<IPlugin> plugin;
    // This kind needs no hook. The reference stays null, which MakeRequest reads as a tap anywhere
    // without a hand.
    if (ClipKind(setting().MainValue) != ClipKind::OneTouchNoCursor) {
        co_await FindPlugin(plugin);
        NewbieRecord::WriteLine("成功取得Plugin[{0}:{1}]", setting().ID, setting().Content);
        co_await RunPlugin(*plugin);
        // The hook can disappear while it runs. Going on with a null reference would show the
        // request for a tap anywhere, so the step ends here.
        if (!plugin) {
            EventSystem::Instance().UnregisterAll(this);
            co_return;
        }
    }
    Clip().Show(MakeRequest(plugin));
    co_await WaitForTap(plugin);
    EventSystem::Instance().UnregisterAll(this);
    // Reached after a tap and equally after the target has gone, so both leave the controller in
    // the same state.
    Clip().OnUserClicked();
}

CaptureClipRequest::Pointer PerformCaptureClip::MakeRequest(const IPlugin* plugin) const {
    HOTFIX(MakeRequest, plugin);
    if (!plugin) return CaptureClipRequest::OneTouchNoCursor();
    Engine::Transform& target = plugin->transform();
    switch (ClipKind(setting().MainValue)) {
        case ClipKind::OneTouch:
            return CaptureClipRequest::OneTouchCursor(target);
        case ClipKind::Target:
            return CaptureClipRequest::TargetCursor(target);
        case ClipKind::OneTouchNoInvoke:
            return CaptureClipRequest::OneTouchCursorNoInvoke(target);
        case ClipKind::TargetNoRing:
            return CaptureClipRequest::TargetNoRingNoClip(target);
        // Main values without a case, such as 0 or 6, get the dark screen and need a tap on the
        // target.
        default:
            return CaptureClipRequest::ClipWithCursor(target);
    }
}

Engine::Routine PerformCaptureClip::WaitForTap(const IPlugin* plugin) {
    // The reference tells a target that has gone from one that was never set. Without a target
    // only a tap ends the loop.
    const Engine::Ref<const Engine::Component> target = dynamic_cast<const Engine::Component*>(plugin);
    while (!Clip().Touch().HasClick()) {
        co_await Engine::NextFrame();
        // With a deadline of 12.5 s, a frame at 12.4 s skips the target check. The first one at or
        // after 12.5 s drops the deadline and checks again.
        if (_availableTime && Engine::Clock::Current().SinceStart() < *_availableTime) continue;
        _availableTime.reset();
        if (target.WasSet() && !(target && target->IsActiveAndEnabled())) co_return;
    }
}

void PerformCaptureClip::OnConnectionStateChange(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnConnectionStateChange, event);
    // The largest duration keeps the deadline in the future, so the target check stays off until
    // the managers report ready and set a finite one.
    _availableTime = Engine::Clock::Duration::max();
}

void PerformCaptureClip::OnAllSysteManagerReady() {
    HOTFIX(OnAllSysteManagerReady);
    _availableTime = Engine::Clock::Current().SinceStart() + UntilTargetsAreBack;
}

Engine::Routine PerformCaptureClip::Release() {
    HOTFIX_ROUTINE(Release);
    // Tests for null instead of calling Clip(), which would throw when a step is released without
    // a controller.
    if (auto* const clip = NewbieManager::Instance()->ClipController()) clip->Clear();
}

}  // namespace Utility::Newbie
