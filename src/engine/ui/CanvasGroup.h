#pragma once

#include "engine/ui/RectTransform.h"

namespace Engine {

/// Fades, switches off or makes untouchable everything on its object and below it.
class CanvasGroup final : public Component {
public:
    using Requires = Companions<RectTransform>;

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = std::clamp(alpha, 0.0f, 1.0f); }
    /// Whether the widgets inside can be used.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable);
    /// Whether pointers meet what is inside; else they go on to what lies behind.
    Field<bool> blocksRaycasts{this, "blocksRaycasts", true};
    /// Leaves the groups around this one out of account.
    Field<bool> ignoreParentGroups{this, "ignoreParentGroups"};

    /// What all groups around a rectangle make of it together.
    struct Effect {
        float alpha = 1;
        bool interactable = true;
        bool blocksRaycasts = true;
    };
    static Effect On(const RectTransform& rect);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view) override { TellWidgets(); }

private:
    void TellWidgets();

    Field<float> _alpha{this, "alpha", 1};
    Field<bool> _interactable{this, "interactable", true};
};

}  // namespace Engine
