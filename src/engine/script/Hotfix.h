#pragma once

#include <atomic>
#include <initializer_list>

#include "engine/loop/Routine.h"
#include "engine/template/Operations.h"

// Replaceable methods. The first line of every method of a feature class is its hook:
//
//     bool BuildingSystem::SendUpgradeBuilding(int spaceId, BuildRequestResult& result) {
//         HOTFIX(SendUpgradeBuilding, spaceId, result);
//
// It names the method and all its arguments. That makes the method known to the table of operations, even before it was
// ever called, and lets a script replace its body (ScriptEngine.h). Other forms:
//
//     HOTFIX_STATIC(Formula, WorkTimeToGold, seconds);      in a static function; the class comes first
//     HOTFIX_ROUTINE(DoLoadTerrain, path);                  in a routine (Routine.h)
//     HOTFIX_STATIC_ROUTINE(Loader, DoLoadTerrain, path);   in a static one
//
// Constructors, destructors and operators have no hook; the engine's README.md names the classes without any.

namespace Engine {

/// A method whose body a script may replace.
class Hook : public Operation {
public:
    explicit Hook(const Operation& operation);

    bool IsReplaced() const { return _isReplaced.load(std::memory_order_relaxed); }

    /// Runs the replacement and answers its result, not null even when there is none. Null means that the method's own
    /// body must run: the replacement failed, or it is the replacement that calls the original.
    Passing::Made Run(const void* target, std::initializer_list<const void*> arguments);
    /// The same for a routine: a part of it that sets `isDone` unless the routine's own body must run.
    Routine RunRoutine(const void* target, std::initializer_list<const void*> arguments, bool& isDone);

    /// Set just before a call that must run the method's own body; the call clears it.
    bool isPassedBy = false;

private:
    friend class ScriptEngine;

    std::atomic<bool> _isReplaced = false;
};

/// The hook of the method in which the macro stands.
template <class Site>
struct HookOf {
    using Result = decltype(Site::Call({}, nullptr, nullptr));
    static inline Hook hook{Operation{typeid(typename Site::Owner), Site::Name(), Site::IsStatic(), Site::Parameters(),
                                      Detail::Returning<Result>::Passed(), &Detail::Returning<Result>::Call,
                                      reinterpret_cast<Operation::Function>(&Site::Call)}};
};

/// The result of a replacement as the method's own type, which the site's function tells.
template <class Result>
Result TakeResult(Result (*)(Operation::Dispatch, void*, void* const*), [[maybe_unused]] const Passing::Made& made) {
    if constexpr (!std::is_void_v<Result>) return Detail::Argument<Result>(made.get());
}

}  // namespace Engine

#define HOTFIX(Method, ...)                 \
    HOTFIX_METHOD_SITE(Method, __VA_ARGS__) \
    HOTFIX_RUN(this, __VA_ARGS__)

#define HOTFIX_STATIC(Class, Method, ...)          \
    HOTFIX_STATIC_SITE(Class, Method, __VA_ARGS__) \
    HOTFIX_RUN(nullptr, __VA_ARGS__)

#define HOTFIX_ROUTINE(Method, ...)         \
    HOTFIX_METHOD_SITE(Method, __VA_ARGS__) \
    HOTFIX_RUN_ROUTINE(this, __VA_ARGS__)

#define HOTFIX_STATIC_ROUTINE(Class, Method, ...)  \
    HOTFIX_STATIC_SITE(Class, Method, __VA_ARGS__) \
    HOTFIX_RUN_ROUTINE(nullptr, __VA_ARGS__)

#define HOTFIX_METHOD_SITE(Method, ...)                                                                          \
    using HotfixSelf = std::remove_reference_t<decltype(*this)>;                                                 \
    HOTFIX_SITE(                                                                                                 \
        HotfixSelf, false, Method,                                                                               \
        (hotfixDispatch == ::Engine::Operation::Dispatch::Exact                                                  \
             ? static_cast<HotfixSelf*>(hotfixTarget)->HotfixSelf::Method(HOTFIX_EACH(HOTFIX_TAKE, __VA_ARGS__)) \
             : static_cast<HotfixSelf*>(hotfixTarget)->Method(HOTFIX_EACH(HOTFIX_TAKE, __VA_ARGS__))),           \
        __VA_ARGS__)

#define HOTFIX_STATIC_SITE(Class, Method, ...) \
    HOTFIX_SITE(Class, true, Method, Class::Method(HOTFIX_EACH(HOTFIX_TAKE, __VA_ARGS__)), __VA_ARGS__)

#define HOTFIX_SITE(Class, isStatic, Method, call, ...)                                                        \
    struct HotfixSite {                                                                                        \
        using Owner [[maybe_unused]] = Class;                                                                  \
        static constexpr bool IsStatic() { return isStatic; }                                                  \
        static const char* Name() { return #Method; }                                                          \
        static const ::Engine::Passing* const* Parameters() {                                                  \
            static constexpr const ::Engine::Passing* parameters[] = {HOTFIX_EACH(HOTFIX_PASSING, __VA_ARGS__) \
                                                                          __VA_OPT__(, ) nullptr};             \
            return parameters;                                                                                 \
        }                                                                                                      \
        static decltype(auto) Call([[maybe_unused]] ::Engine::Operation::Dispatch hotfixDispatch,              \
                                   [[maybe_unused]] void* hotfixTarget,                                        \
                                   [[maybe_unused]] void* const* hotfixArguments) {                            \
            return call;                                                                                       \
        }                                                                                                      \
    };

#define HOTFIX_RUN(hotfixTarget, ...)                                                                         \
    if (auto& hotfixHook = ::Engine::HookOf<HotfixSite>::hook; hotfixHook.IsReplaced()) [[unlikely]]          \
        if (const auto hotfixMade = hotfixHook.Run(hotfixTarget, {HOTFIX_EACH(HOTFIX_ADDRESS, __VA_ARGS__)})) \
    return ::Engine::TakeResult(&HotfixSite::Call, hotfixMade)

#define HOTFIX_RUN_ROUTINE(hotfixTarget, ...)                                                              \
    if (auto& hotfixHook = ::Engine::HookOf<HotfixSite>::hook; hotfixHook.IsReplaced()) [[unlikely]] {     \
        bool hotfixIsDone = false;                                                                         \
        ::Engine::Routine hotfixRoutine =                                                                  \
            hotfixHook.RunRoutine(hotfixTarget, {HOTFIX_EACH(HOTFIX_ADDRESS, __VA_ARGS__)}, hotfixIsDone); \
        co_await std::move(hotfixRoutine);                                                                 \
        if (hotfixIsDone) co_return;                                                                       \
    }

#define HOTFIX_PASSING(index, name) &::Engine::Detail::PassingOf<decltype(name)>
#define HOTFIX_TAKE(index, name) ::Engine::Detail::Argument<decltype(name)>(hotfixArguments[index])
#define HOTFIX_ADDRESS(index, name) &name

/// HOTFIX_EACH(M, a, b, c) is M(0, a), M(1, b), M(2, c).
#define HOTFIX_EACH(M, ...) __VA_OPT__(HOTFIX_RESCAN(HOTFIX_NEXT(M, 0, __VA_ARGS__)))
#define HOTFIX_NEXT(M, index, name, ...) \
    M(index, name) __VA_OPT__(, HOTFIX_AGAIN HOTFIX_PARENTHESES(M, index + 1, __VA_ARGS__))
#define HOTFIX_AGAIN() HOTFIX_NEXT
#define HOTFIX_PARENTHESES ()
#define HOTFIX_RESCAN(...) HOTFIX_RESCAN3(HOTFIX_RESCAN3(HOTFIX_RESCAN3(__VA_ARGS__)))
#define HOTFIX_RESCAN3(...) HOTFIX_RESCAN2(HOTFIX_RESCAN2(HOTFIX_RESCAN2(__VA_ARGS__)))
#define HOTFIX_RESCAN2(...) HOTFIX_RESCAN1(HOTFIX_RESCAN1(HOTFIX_RESCAN1(__VA_ARGS__)))
#define HOTFIX_RESCAN1(...) __VA_ARGS__
