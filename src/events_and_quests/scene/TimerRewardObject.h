#pragma once

#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

namespace Engine {
class Transform;
}

/// The reward for time spent online, as it stands in the home port. It asks for a label, which then floats where the
/// object is.
class TimerRewardObject : public BaseComponent {
public:
    void BindLabel(Engine::Transform& label);
    void OnTapped();

    void OnEnabled() override;
    void OnLateFrame() override;

protected:
    void OnDisableFromBase() override;
    void OnDestroyFromBase() override;

private:
    Engine::Routine AskForLabel();

    Engine::Field<Utility::TemplateObjectField> _labelTemplate{this, "_labelTemplate"};

    Engine::Ref<Engine::Transform> _labelTrans;
};
