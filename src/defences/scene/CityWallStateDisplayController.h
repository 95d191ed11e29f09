#pragma once

#include <memory>
#include <string>

#include "engine/object/NameId.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Animator;
class Template;
}  // namespace Engine

/// Fire and smoke at the gate, as its state asks for.
class CityWallStateDisplayController : public BaseComponent {
public:
    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    /// Its template has an Animator with the flags "start" and "end". It is made when it is first needed.
    struct StateEffect {
        Engine::Field<std::shared_ptr<Engine::Template>> effect;
        Engine::Field<Engine::NameId> endState;  ///< in which it has died down
        Engine::Ref<Engine::Animator> animator;
    };
    enum class Stop { Smoothly, AtOnce };

    void OnGateRefresh();
    void Refresh(Stop stop);
    void Play(StateEffect& effect);
    static void End(StateEffect& effect, Stop stop);

    Engine::Field<Engine::SceneObject> displayRoot{this, "displayRoot"};
    StateEffect _fire{{this, "fireEffect"}, {this, "fireEndState"}, {}};
    StateEffect _smoke{{this, "smokeEffect"}, {this, "smokeEndState"}, {}};
};
