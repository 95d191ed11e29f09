#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/loop/Routine.h"

namespace Engine {

class Runtime;
class Routines;

/// A started routine with everything that it awaits as its parts.
struct RoutineRun {
    RoutineRun(Routine started, Routines& runBy, const Component* ownedBy)
        : root(std::move(started)), scheduler(runBy), owner(ownedBy) {}

    Routine root;
    Routines& scheduler;
    const Component* const owner;
    Routine::Handle innermost;  ///< the frame to go on with; null when the routine is over
    Wait wait{Wait::For::Frame};
    std::unique_ptr<const std::function<bool()>> condition;
    bool waits = false;  ///< `wait` is still to come
    bool stepping = false;
    bool stopped = false;  ///< or over
};

/// The scheduler of all routines.
class Routines {
public:
    explicit Routines(Runtime& runtime) : _runtime(runtime) {}
    ~Routines() { StopAll(); }

    RoutineHandle Start(Routine routine, const Component* owner);
    void StopOwnedBy(const Component& owner);
    void StopAll();

    // Go on with the routines whose wait is over, in the order in which they began to wait.
    void RunFrame();
    void RunFixedFrame();
    void RunEndOfFrame();

private:
    friend class RoutineHandle;

    struct Waiting {
        std::shared_ptr<RoutineRun> run;
        Wait::For what;
        double until;         ///< in scaled or real seconds since the start
        std::uint64_t since;  ///< the frame in which it began to wait
    };
    using Queue = std::vector<Waiting>;

    void Stop(const std::shared_ptr<RoutineRun>& run);
    void End(const std::shared_ptr<RoutineRun>& run);
    void Step(const std::shared_ptr<RoutineRun>& run);
    void Enqueue(const std::shared_ptr<RoutineRun>& run);
    bool IsOver(const Waiting& waiting) const;
    bool Holds(RoutineRun& run) const;
    void RunQueue(Queue& queue);

    Runtime& _runtime;
    Queue _frames, _fixedFrames, _endsOfFrame;
    std::unordered_map<const Component*, std::vector<std::shared_ptr<RoutineRun>>> _owned;
};

}  // namespace Engine
