#pragma once

#include <vector>

#include "engine/template/Event.h"
#include "events/component/BaseComponent.h"

class Latch;

/// Keeps at most one of its latches on: one that is turned on turns off the one before it.
class LatchGroup : public BaseComponent {
public:
    using LatchInvokeEvent = Engine::Event<Latch*>;

    /// Raised when a latch is turned on, but not for one that was on when it came.
    LatchInvokeEvent& OnLatchSelected() { return _onLatchSelected; }
    /// The latch that was turned on last; it may be off by now.
    Latch* GetCurrent() const { return _lastSelected; }
    /// Those that are enabled, in the order in which they came.
    const std::vector<Engine::Ref<Latch>>& Latches() const { return _latches; }
    void CloseAll();

    // For the latches.
    void Register(Latch& latch);
    void Unregister(Latch& latch);
    void NotifyLatchOn(Latch& latch, bool doInvoke);

protected:
    // Hooks of the subclasses.
    virtual void OnRegistered([[maybe_unused]] Latch& latch) {}
    virtual void OnUnregistered([[maybe_unused]] Latch& latch) {}
    virtual void OnSelectedChanged([[maybe_unused]] Latch& latch) {}

private:
    LatchInvokeEvent _onLatchSelected{this, "_onLatchSelected"};
    Engine::Ref<Latch> _lastSelected;
    std::vector<Engine::Ref<Latch>> _latches;
};
