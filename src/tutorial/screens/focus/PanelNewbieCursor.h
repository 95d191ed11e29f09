#pragma once

#include "engine/ui/RectTransform.h"
#include "events/component/BaseComponent.h"

/// A hand that points at a widget from the moment somebody asks for it until he takes the request back.
class PanelNewbieCursor : public BaseComponent {
public:
    /// Only a widget is pointed at.
    void ShowNewbieCursor(Engine::Transform& target);
    void Clear();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    Engine::Field<Engine::RectTransform> _cursorTrans{this, "_cursorTrans"};
};
