#pragma once

#include <vector>

#include "engine/object/Component.h"

namespace Engine {

/// The components that take part in the passes of a frame, in the order in which they were attached.
class StepLists {
public:
    explicit StepLists(Runtime& runtime) : _runtime(runtime) {}

    /// The component begins to act or to step: it takes part from the next pass on, or from the next frame on
    /// while a pass runs.
    void Join(Component& component);
    /// Drops the components that have ended; before their memory is freed.
    void ForgetEnded();

    void RunStarts();
    void RunFrames();
    void RunFixedFrames();
    void RunLateFrames();
    bool InPass() const { return _passes > 0; }

private:
    struct List {
        std::vector<Component*> members;  ///< sorted by id
        std::vector<Component*> joining;
    };

    List& ListOf(Steps step);
    void Run(Steps step, const char* where, void (Component::*hook)());

    Runtime& _runtime;
    List _starts, _frames, _fixedFrames, _lateFrames;
    int _passes = 0;
};

}  // namespace Engine
