/*
 * Ties each published switch to a renderer, an object or both, one list entry per tie; the entries
 * start to follow their switches in OnCreated.
 */
#pragma once

#include "engine/view/Renderer.h"
#include "events/component/BaseComponent.h"

/// Shows and hides things as published switches say; see SwitchCenter.
class SwitchHandler : public BaseComponent {
public:
    struct HandleInfo : Engine::Record {
        Engine::Field<PropertyObserve::PropertyKey> propertyKey{this, "propertyKey"};
        Engine::Field<Engine::Renderer> renderer{this, "renderer", Engine::Unset::StaysEmpty};
        Engine::Field<Engine::SceneObject> sceneObject{this, "sceneObject", Engine::Unset::StaysEmpty};

        // Treats both targets alike and passes over one that is unset.
        void Show(bool isOn);
    };

    void OnCreated() override;

private:
    Engine::FieldList<HandleInfo> list{this, "list"};
};
