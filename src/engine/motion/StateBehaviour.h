#pragma once

#include "engine/template/Field.h"

namespace Engine {

class Animator;

/// Base of components beside an animator that act while it is in a certain state. The hooks run in Stage::Motion;
/// only a state that ends because code plays another is left inside that call.
class StateBehaviour : public Component {
public:
    Field<NameId> state{this, "state"};

    virtual void OnStateEntered([[maybe_unused]] Animator& animator) {}
    /// In every later frame, before the animator moves on.
    virtual void OnStateStaying([[maybe_unused]] Animator& animator) {}
    /// Also when the same state begins anew, but not when the animator's object goes away or becomes inactive.
    virtual void OnStateLeft([[maybe_unused]] Animator& animator) {}
};

}  // namespace Engine
