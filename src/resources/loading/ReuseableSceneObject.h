#pragma once

#include <cstdint>

#include "engine/template/Event.h"

namespace Utility::Resource {

/// A component that hears when the load manager lends its object again and when it takes it back. Instances of
/// templates that have none get a DefaultReuseableSceneObject.
class ReuseableSceneObject : public Engine::Component {
public:
    /// Tells the instances of all templates apart; -1 for an object that is none.
    std::int64_t Index() const { return _index; }

    /// Not called for an instance that is new.
    virtual void OnReuse() = 0;
    virtual void OnRecycle() = 0;

    void OnDestroyed() final;

protected:
    virtual void OnDestroyReuseableSceneObject() {}

private:
    friend class InstancePool;

    std::int64_t _index = -1;
    bool _isGivenBack = false;  ///< in this frame
};

/// Passes both on to receivers that the template names.
class DefaultReuseableSceneObject : public ReuseableSceneObject {
public:
    void OnReuse() override { _onReuseEvent.Raise(); }
    void OnRecycle() override { _onRecycleEvent.Raise(); }

private:
    Engine::Event<> _onReuseEvent{this, "_onReuseEvent"};
    Engine::Event<> _onRecycleEvent{this, "_onRecycleEvent"};
};

}  // namespace Utility::Resource
