#pragma once

#include <array>
#include <atomic>
#include <deque>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <string_view>
#include <vector>

#include "engine/loop/Clock.h"
#include "engine/loop/Log.h"

namespace Engine {

class Component;
class Object;
class Routine;
class RoutineHandle;
class Routines;
class Scenes;
class StepLists;

/// The parts of a frame, in their order.
enum class Stage {
    Clocks,       ///< frame time moves on
    Fixed,        ///< fixed steps of 0.02 s, none to several
    Loads,        ///< finished loads and requests report
    Input,        ///< touches, pointer events, fingers
    Frame,        ///< starts, then frame steps
    Routines,     ///< routines whose wait is over go on
    Motion,       ///< tweens and animation
    Late,         ///< late steps
    Layout,       ///< rectangles and layout groups
    Visibility,   ///< culling and cameras
    EndOfFrame,   ///< end-of-frame waits
    Destruction,  ///< what was destroyed during the frame ends
};
constexpr int StageCount = int(Stage::Destruction) + 1;

/// Times of the current frame, in seconds. Scaled times follow `Runtime::SetTimeScale`.
struct FrameTime {
    std::uint64_t frame = 0;
    float delta = 0;
    double now = 0;  ///< since the start
    float realDelta = 0;
    double realNow = 0;
    double fixedNow = 0;  ///< of the fixed step under way
    static constexpr float FixedDelta = 0.02f;
};

/// The engine: everything that would otherwise be global hangs on one object of this class, so that a process can
/// drop one world and make the next. One exists at a time.
class Runtime {
public:
    explicit Runtime(Clock::Mode mode = Clock::Mode::Running);
    ~Runtime();
    Runtime(const Runtime&) = delete;
    Runtime& operator=(const Runtime&) = delete;

    /// Throws std::logic_error when there is none.
    static Runtime& Current();
    static Runtime* CurrentOrNull();
    /// False before the final teardown begins, so that nothing is made anew in it.
    bool IsRunning() const { return _running; }

    Clock& GetClock() { return _clock; }
    Log& GetLog() { return _log; }
    Scenes& GetScenes() { return *_scenes; }

    // Frames.
    const FrameTime& Time() const { return _time; }
    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = scale; }
    /// 0 for as many frames as the machine gives.
    void SetTargetFrameRate(int framesPerSecond) { _targetFrameRate = framesPerSecond; }
    int TargetFrameRate() const { return _targetFrameRate; }
    void RunFrame();
    /// Runs frames until Quit is called.
    void Run();
    /// Run ends after the current frame. Safe in a signal handler.
    void Quit() { _quitting = true; }
    /// Tells all components that the application goes to the background or comes back.
    void SetPaused(bool paused);
    bool IsPaused() const { return _paused; }

    /// Work that an engine module does in every frame, in the order of adding. It lasts as long as the runtime.
    void AddStep(Stage stage, std::function<void()> step);
    /// The stage under way; Destruction between frames.
    Stage CurrentStage() const { return _stage; }

    /// Starts a routine that belongs to the process and not to a component.
    RoutineHandle StartRoutine(Routine routine);

    /// The process-wide T, made on first use (on any thread) and dropped with the runtime, the youngest first. One that
    /// an older service needs as it ends is made anew.
    /// T has a constructor without arguments or one that takes the runtime.
    template <class T>
    T& Service();

    // For tests: time in step with the clock, which should be Clock::Mode::Stepped.
    /// Runs one frame that lasts this many seconds. Scaled time moves on by a third of a second at most, so use Skip
    /// for longer times.
    void Step(double seconds = 1.0 / 60);
    /// Jumps ahead and runs frames until the time is over, none longer than `frameSeconds`.
    void Skip(double seconds, double frameSeconds = 1.0 / 30);
    /// Runs frames in real time, while real sockets and files work, until the condition holds or the patience ends.
    /// Answers whether the condition holds. On a busy machine, whose frames last long, the game's time falls behind.
    bool PumpUntil(const std::function<bool()>& condition, double patienceSeconds = 60);

    /// Calls a hook or callback; an exception that leaves it is logged and the frame goes on.
    template <class Function>
    void Guard(std::string_view where, const Function& function) {
        try {
            function();
        } catch (...) {
            LogException(where);
        }
    }
    /// Logs the exception being handled.
    void LogException(std::string_view where);

private:
    friend class Component;
    friend class Object;
    friend class SceneObject;
    friend class Scenes;

    /// Calls a hook of all components on active objects; what a hook ends is left out.
    void ForLiving(std::string_view where, const std::function<void(Component&)>& hook);
    void RunStage(Stage stage);
    void BeginFrame();
    void RunFixedSteps();
    void DestroyLater(Object& object) { _destroyed.push_back(&object); }
    void Bury(Object& object) { _buried.push_back(&object); }
    void EndDestroyed();
    void FreeBuried();

    static std::size_t NewServiceIndex();
    template <class T>
    static std::size_t ServiceIndex() {
        static const std::size_t index = NewServiceIndex();
        return index;
    }
    static constexpr std::size_t MostServices = 1024;

    Clock _clock;
    Log _log;
    FrameTime _time;
    float _timeScale = 1;
    int _targetFrameRate = 0;
    std::atomic<bool> _quitting = false;
    bool _running = true;
    bool _paused = false;
    Stage _stage = Stage::Destruction;
    /// Deques, since a step under way may add others.
    std::array<std::deque<std::function<void()>>, StageCount> _steps;

    std::recursive_mutex _servicesLock;
    std::array<std::atomic<void*>, MostServices> _services{};
    struct OwnedService {
        std::atomic<void*>& slot;
        std::shared_ptr<void> service;
    };
    std::vector<OwnedService> _ownedServices;

    std::unique_ptr<StepLists> _stepLists;
    std::unique_ptr<Routines> _routines;
    std::unique_ptr<Scenes> _scenes;
    std::vector<Object*> _destroyed;  ///< waiting for the end of the frame
    std::vector<Object*> _buried;     ///< ended; the memory stays until the frame is over
};

template <class T>
T& Runtime::Service() {
    std::atomic<void*>& slot = _services[ServiceIndex<T>()];
    if (void* made = slot.load(std::memory_order_acquire)) return *static_cast<T*>(made);
    const std::lock_guard guard(_servicesLock);
    if (void* made = slot.load(std::memory_order_relaxed)) return *static_cast<T*>(made);
    std::shared_ptr<T> service;
    if constexpr (std::is_constructible_v<T, Runtime&>)
        service = std::make_shared<T>(*this);
    else
        service = std::make_shared<T>();
    _ownedServices.push_back({slot, service});
    slot.store(service.get(), std::memory_order_release);
    return *service;
}

/// The process-wide T of the current runtime.
template <class T>
T& Service() {
    return Runtime::Current().Service<T>();
}

}  // namespace Engine
