/*
 * Calls the start, frame, fixed and late hooks of components, each kind in a pass over its own
 * list in order of id. Join only queues a component; the next Run of that step merges the queue
 * into the members, calls the hooks and drops those that no longer take part. The component itself
 * carries the shared state: _listed says which lists hold it, _joinsAt the first frame in which it
 * may run.
 */
#include "engine/object/StepLists.h"

#include <algorithm>
#include <span>

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"

namespace Engine {

namespace {

constexpr Steps AllSteps[] = {Steps::Start, Steps::Frame, Steps::Fixed, Steps::Late};

bool Has(Steps set, Steps step) {
    return (set & step) != Steps::None;
}
bool ById(const Component* a, const Component* b) {
    return a->GetId() < b->GetId();
}
/// Both by id. From the back, which takes no room beside the list.
void Merge(std::span<Component* const> joining, std::vector<Component*>& members) {
    auto before = members.size();
    members.resize(before + joining.size());
    // Both lists must be sorted. With members 2, 5 and joining 3, 7, the places fill from the end
    // with 7, 5 and 3, and the 2 is already where it belongs.
    for (auto to = members.end(); !joining.empty();) {
        if (before > 0 && ById(joining.back(), members[before - 1])) {
            *--to = members[--before];
        } else {
            *--to = joining.back();
            joining = joining.first(joining.size() - 1);
        }
    }
}

}  // namespace

StepLists::List& StepLists::ListOf(Steps step) {
    switch (step) {
        case Steps::Start:
            return _starts;
        case Steps::Frame:
            return _frames;
        case Steps::Fixed:
            return _fixedFrames;
        default:
            return _lateFrames;
    }
}

void StepLists::Join(Component& component) {
    // In frame 10 this gives 10 between passes and 11 during one, so a component enabled by a hook
    // waits for the next frame in every list.
    component._joinsAt = _runtime.Time().frame + (InPass() ? 1 : 0);
    for (const Steps step : AllSteps) {
        // A component switched off and on between two passes is still listed, and must not be
        // entered twice.
        if (!Has(component._steps, step) || Has(component._listed, step)) continue;
        if (step == Steps::Start && component._started) continue;
        component._listed = component._listed | step;
        ListOf(step).joining.push_back(&component);
    }
}

// Not for use during a pass, as it shifts the members that Run walks by index. Erasing keeps the
// order by id.
void StepLists::ForgetEnded() {
    const auto ended = [](const Component* component) { return !component->IsAlive(); };
    for (const Steps step : AllSteps) {
        std::erase_if(ListOf(step).members, ended);
        std::erase_if(ListOf(step).joining, ended);
    }
}

void StepLists::Run(Steps step, const char* where, void (Component::*hook)()) {
    List& list = ListOf(step);
    if (!list.joining.empty()) {
        std::ranges::sort(list.joining, ById);
        Merge(list.joining, list.members);
        list.joining.clear();
    }
    ++_passes;
    const std::uint64_t frame = _runtime.Time().frame;
    // Members that stay move forward over those that leave, so one walk both calls the hooks and
    // closes the gaps.
    std::size_t kept = 0;
    for (std::size_t i = 0; i < list.members.size(); ++i) {
        Component* const component = list.members[i];
        const bool stays = component->_acting && (step == Steps::Start || component->_stepping);
        // One that joined too late for this frame is not called, but keeps its place.
        if (stays && component->_joinsAt <= frame) {
            if (step == Steps::Start) component->_started = true;
            // A component that has a start step gets no other hook until its OnStart has been
            // called.
            if (component->_started || !Has(component->_steps, Steps::Start))
                _runtime.Guard(where, [&] { (component->*hook)(); });
        }
        // Uses the state from before the hook. A component that its own hook switched off is
        // dropped in the next pass.
        if (stays && !(step == Steps::Start && component->_started)) {
            list.members[kept++] = component;
        } else {
            // Clearing the bit lets Join list the component again.
            component->_listed = Steps(int(component->_listed) & ~int(step));
        }
    }
    list.members.resize(kept);
    // A count rather than a flag, so InPass stays true until the outermost pass ends.
    --_passes;
}

void StepLists::RunStarts() {
    Run(Steps::Start, "OnStart", &Component::OnStart);
}
void StepLists::RunFrames() {
    Run(Steps::Frame, "OnFrame", &Component::OnFrame);
}
void StepLists::RunFixedFrames() {
    Run(Steps::Fixed, "OnFixedFrame", &Component::OnFixedFrame);
}
void StepLists::RunLateFrames() {
    Run(Steps::Late, "OnLateFrame", &Component::OnLateFrame);
}

}  // namespace Engine
