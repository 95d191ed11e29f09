/*
 * Runs the engine frame by frame and owns its parts. RunFrame passes through the stages in the
 * order of the enum; a stage does its built-in work first and then the steps added to it, with
 * Fixed repeating both. Run, Step, Skip and PumpUntil differ in how time passes and when they
 * stop, and all of them go through RunFrame. Objects to destroy wait in `_destroyed` for
 * DestroyNow, and ended ones in `_buried` until FreeBuried deletes them. The destructor uses the
 * same two lists before it drops the services.
 */
#include "engine/loop/Runtime.h"

#include <stdexcept>
#include <thread>

#include "engine/loop/Routines.h"
#include "engine/object/Data.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/object/StepLists.h"

namespace Engine {

namespace {

/// Read by network threads as well.
std::atomic<Runtime*> current = nullptr;

/// After a longer pause (a breakpoint, the device asleep) scaled time does not try to catch up.
constexpr double LongestFrame = 1.0 / 3;

double InSeconds(Clock::Duration duration) {
    return std::chrono::duration<double>(duration).count();
}
// The cast cuts towards zero, so whatever is shorter than one clock tick is lost.
Clock::Duration FromSeconds(double seconds) {
    return std::chrono::duration_cast<Clock::Duration>(std::chrono::duration<double>(seconds));
}

}  // namespace

Runtime::Runtime(Clock::Mode mode) : _clock(mode) {
    Runtime* none = nullptr;
    // The exchange succeeds only while `current` is null, so of two runtimes made at once one
    // throws. Its destructor does not run then, and `current` still points to the other.
    if (!current.compare_exchange_strong(none, this)) throw std::logic_error("There is a runtime already");
    _stepLists = std::make_unique<StepLists>(*this);
    _routines = std::make_unique<Routines>(*this);
    _scenes = std::make_unique<Scenes>(*this);
}

// The order matters: OnQuit hooks run while scenes, routines and services still exist, and steps
// go before the services they may have captured. `current` is cleared last, so that hooks and
// ending services can still call Current.
Runtime::~Runtime() {
    ForLiving("OnQuit", [](Component& component) { component.OnQuit(); });
    _running = false;
    _scenes->EndAll();
    _routines->StopAll();
    EndDestroyed();
    FreeBuried();
    for (auto& steps : _steps) steps.clear();
    while (!_ownedServices.empty()) {
        // The entry leaves the vector before its service ends, because that service may ask for
        // another one and so append to `_ownedServices`. The loop then takes up the newcomer too.
        OwnedService last = std::move(_ownedServices.back());
        _ownedServices.pop_back();
        last.service.reset();  // meanwhile the slot stays readable
        last.slot = nullptr;
    }
    // What services left behind as they ended.
    _routines->StopAll();
    _scenes->EndAll();
    FreeBuried();
    current = nullptr;
}

Runtime& Runtime::Current() {
    if (Runtime* runtime = current) return *runtime;
    throw std::logic_error("There is no runtime");
}

Runtime* Runtime::CurrentOrNull() {
    return current;
}

// An index belongs to a type for the life of the process, across runtimes. The last valid one is
// 1023; a further type throws.
std::size_t Runtime::NewServiceIndex() {
    static std::atomic<std::size_t> last = 0;
    const std::size_t index = last++;
    if (index >= MostServices) throw std::length_error("More services than Runtime::MostServices");
    return index;
}

void Runtime::AddStep(Stage stage, std::function<void()> step) {
    _steps[std::size_t(stage)].push_back(std::move(step));
}

RoutineHandle Runtime::StartRoutine(Routine routine) {
    return _routines->Start(std::move(routine), nullptr);
}

void Runtime::RunFrame() {
    for (int stage = 0; stage < StageCount; ++stage) RunStage(Stage(stage));
}

void Runtime::RunStage(Stage stage) {
    _stage = stage;
    switch (stage) {
        case Stage::Clocks:
            BeginFrame();
            break;
        case Stage::Fixed:
            RunFixedSteps();
            // Returns rather than breaks: RunFixedSteps runs the added steps itself, and the loop
            // below would run them once more.
            return;
        case Stage::Loads:
            _scenes->FinishLoads();
            break;
        case Stage::Frame:
            _stepLists->RunStarts();
            _stepLists->RunFrames();
            break;
        case Stage::Routines:
            _routines->RunFrame();
            break;
        case Stage::Late:
            _stepLists->RunLateFrames();
            break;
        case Stage::EndOfFrame:
            _routines->RunEndOfFrame();
            break;
        case Stage::Destruction:
            EndDestroyed();
            break;
        case Stage::Input:
        case Stage::Motion:
        case Stage::Layout:
        case Stage::Visibility:
            break;
    }
    const auto& steps = _steps[std::size_t(stage)];
    // Goes by index and asks for the size each time, so a step added by a running step still runs
    // in this frame.
    for (std::size_t i = 0; i < steps.size(); ++i) Guard("a frame stage", steps[i]);
    // Comes after the added steps, which may still look at objects that ended in this stage.
    if (stage == Stage::Destruction) FreeBuried();
}

void Runtime::BeginFrame() {
    const double now = InSeconds(_clock.SinceStart());
    ++_time.frame;
    _time.realDelta = float(now - _time.realNow);
    _time.realNow = now;
    // The limit applies before the scale: after 0.5 s at scale 2, `delta` is 1/3 * 2 = 0.67, while
    // `realDelta` stays 0.5.
    const double delta = std::min(double(_time.realDelta), LongestFrame) * _timeScale;
    _time.delta = float(delta);
    _time.now += delta;
}

// Fixed time follows scaled time in whole steps and carries the rest over. From 0 to a `now` of
// 0.05 it takes two steps, to 0.04, and leaves 0.01 for later frames. At time scale 0 no step
// falls due.
void Runtime::RunFixedSteps() {
    while (_time.fixedNow + FrameTime::FixedDelta <= _time.now) {
        _time.fixedNow += FrameTime::FixedDelta;
        _stepLists->RunFixedFrames();
        const auto& steps = _steps[std::size_t(Stage::Fixed)];
        for (std::size_t i = 0; i < steps.size(); ++i) Guard("a fixed step", steps[i]);
        _routines->RunFixedFrame();
    }
}

void Runtime::EndDestroyed() {
    // Hooks may destroy more while they run.
    for (std::size_t i = 0; i < _destroyed.size(); ++i) Guard("Destroy", [&] { _destroyed[i]->DestroyNow(); });
    _destroyed.clear();
}

void Runtime::FreeBuried() {
    // Deleting may bury more objects, so the list is moved out and the loop looks again. Ended
    // objects leave `_destroyed` before the deletion, since IsAlive must not read freed memory.
    while (!_buried.empty()) {
        _stepLists->ForgetEnded();
        std::erase_if(_destroyed, [](const Object* object) { return !object->IsAlive(); });
        const auto buried = std::move(_buried);
        _buried.clear();
        for (const Object* object : buried) delete object;
    }
    _scenes->_dropped.clear();
}

void Runtime::Run() {
    using std::chrono::steady_clock;
    for (auto due = steady_clock::now(); !_quitting;) {
        RunFrame();
        if (_targetFrameRate <= 0) continue;
        // Counted from when the frame was due, so that waking late does not lower the rate.
        due = std::max(due + FromSeconds(1.0 / _targetFrameRate), steady_clock::now());
        std::this_thread::sleep_until(due);
    }
}

// Hooks hear only of changes, and IsPaused already gives the new value to them. Frames themselves
// go on.
void Runtime::SetPaused(bool paused) {
    if (paused == _paused) return;
    _paused = paused;
    ForLiving("OnPause", [paused](Component& component) { component.OnPause(paused); });
}

void Runtime::ForLiving(std::string_view where, const std::function<void(Component&)>& hook) {
    for (Component* component : _scenes->FindAll<Component>())
        if (component->IsAlive()) Guard(where, [&] { hook(*component); });
}

void Runtime::Step(double seconds) {
    _clock.Advance(FromSeconds(seconds));
    RunFrame();
}

void Runtime::Skip(double seconds, double frameSeconds) {
    // The end is fixed once and the rest is read from the clock, so rounding does not add up.
    // Skip(0.1, 0.04) runs frames of 0.04, 0.04 and 0.02; a remnant below 1e-9 counts as done.
    const double end = InSeconds(_clock.SinceStart()) + seconds;
    for (double left = seconds; left > 1e-9; left = end - InSeconds(_clock.SinceStart()))
        Step(std::min(left, frameSeconds));
}

bool Runtime::PumpUntil(const std::function<bool()>& condition, double patienceSeconds) {
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + FromSeconds(patienceSeconds);
    // The condition is asked before the patience, so a result from the last frame still counts.
    for (auto before = steady_clock::now(); !condition();) {
        if (before > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const auto now = steady_clock::now();
        // A frame that took 100 ms moves the clock by only 30 ms.
        _clock.Advance(std::min<Clock::Duration>(now - before, std::chrono::milliseconds(30)));
        before = now;
        RunFrame();
    }
    return true;
}

void Runtime::LogException(std::string_view where) {
    _log.Write(LogLevel::Exception, "In " + std::string(where) + ": " + ExceptionText());
}

}  // namespace Engine
