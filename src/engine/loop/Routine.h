#pragma once

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

namespace Engine {

class Component;
struct RoutineRun;

/// What a routine waits for; made by the functions below.
struct [[nodiscard]] Wait {
    enum class For { Frame, Seconds, RealSeconds, FixedFrame, EndOfFrame, Condition };
    For what;
    double seconds = 0;
    /// Owned by the routine once it waits. A plain pointer, since the compiler destroys what a co_await expression
    /// holds twice in some cases.
    std::function<bool()>* isOver = nullptr;
};

/// `co_await NextFrame();` and the like.
inline Wait NextFrame() {
    return {Wait::For::Frame};
}
inline Wait Seconds(double scaledSeconds) {
    return {Wait::For::Seconds, scaledSeconds};
}
inline Wait RealSeconds(double seconds) {
    return {Wait::For::RealSeconds, seconds};
}
inline Wait NextFixedFrame() {
    return {Wait::For::FixedFrame};
}
inline Wait EndOfFrame() {
    return {Wait::For::EndOfFrame};
}
/// Asks at once and then exactly once in each frame. A condition that holds at once costs no frame.
template <std::predicate Condition>
Wait Until(Condition&& isOver) {
    static_assert(std::is_trivially_destructible_v<Condition>,
                  "The compiler destroys what a co_await expression holds twice: name this condition first");
    return {Wait::For::Condition, 0, new std::function<bool()>(std::forward<Condition>(isOver))};
}

/// Anything that can tell that it is over: loads, requests, tweens, handles of other routines. What may fail without
/// ever being done has a KeepWaiting, which then decides.
template <class T>
concept Awaited = requires(const T& awaited) {
    { awaited.IsDone() } -> std::convertible_to<bool>;
};
template <Awaited T>
bool IsOver(const T& awaited) {
    if constexpr (requires { awaited.KeepWaiting(); })
        return !awaited.KeepWaiting();
    else
        return awaited.IsDone();
}

/// Work that spans frames: a coroutine that a component or the process runs (Component::StartRoutine,
/// Runtime::StartRoutine). Its first step runs inside the start call.
///
/// `co_await Inner()` runs another routine as a part of this one: it ends when this one is stopped, and what it
/// throws arrives here. `co_await handle` only waits for a routine that was started on its own.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Routine() {
        if (_frame) _frame.destroy();
    }

    struct Awaiter;

private:
    friend class Routines;
    friend struct RoutineRun;
    explicit Routine(Handle frame) : _frame(frame) {}

    Handle _frame;
};

/// Hands control back to the scheduler, which goes on with the run's innermost frame when the wait is over.
struct WaitAwaiter {
    Wait wait;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting) const;
    void await_resume() const noexcept {}
};

struct Routine::Awaiter {
    Routine& inner;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Handle outer) const;
    void await_resume() const;
};

struct Routine::promise_type {
    RoutineRun* run = nullptr;
    Handle outer;
    std::exception_ptr exception;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    struct FinalAwaiter {
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle finished) const noexcept;
        void await_resume() const noexcept {}
    };
    FinalAwaiter final_suspend() const noexcept { return {}; }
    void return_void() const noexcept {}
    void unhandled_exception() { exception = std::current_exception(); }

    WaitAwaiter await_transform(Wait wait) const { return {wait}; }
    Awaiter await_transform(Routine&& inner) const { return {inner}; }
    template <Awaited T>
    WaitAwaiter await_transform(const T& awaited) const {
        const auto isOver = [awaited] { return IsOver(awaited); };
        return {Until(isOver)};
    }
    template <Awaited T>
    WaitAwaiter await_transform(const std::shared_ptr<T>& awaited) const {
        const auto isOver = [awaited] { return !awaited || IsOver(*awaited); };
        return {Until(isOver)};
    }
};

/// Refers to a started routine; an empty handle reads as one that is over.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsRunning() const { return !IsDone(); }
    bool IsDone() const;
    /// Ends the routine and all that it awaits as its parts. A step under way goes on to its next wait first.
    /// Stopping one that is over does nothing.
    void Stop();

private:
    friend class Routines;
    explicit RoutineHandle(std::shared_ptr<RoutineRun> run) : _run(std::move(run)) {}

    std::shared_ptr<RoutineRun> _run;
};

}  // namespace Engine
