#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"

class LanguageSwitcher;
class UITextHandler;
class WorksBureauUI;
enum class WorkingPolicy : std::int32_t;
namespace Engine {
class Button;
class Image;
class RectTransform;
class Toggle;
}  // namespace Engine

/// The card of one policy in the window of the works bureau.
class WorksPolicyViewer : public Engine::Component {
public:
    Engine::Field<WorkingPolicy> Policy{this, "Policy"};
    Engine::Field<Engine::Toggle> toggle{this, "toggle", &WorksPolicyViewer::OnPolicyChanged};
    Engine::FieldList<Engine::RectTransform> nodesVFX{this, "nodesVFX"};  ///< on the way to the confirm button

    /// Says what the policy would give now.
    void RefreshPolicyMessage(float bonus);
    void OnPolicyChanged(bool on);
    /// Lists what the policy speeds up.
    void OnClickTip();

private:
    WorksBureauUI& Window() const;

    Engine::Field<Engine::Image> background{this, "background"};
    Engine::Field<Engine::Button> info{this, "info", &WorksPolicyViewer::OnClickTip};
    Engine::Field<Engine::Color> normalColor{this, "normalColor", Engine::Color{0, 0, 0, 1}};
    Engine::Field<Engine::Color> selectedColor{this, "selectedColor", Engine::Color{1, 1, 1, 1}};
    Engine::Field<Engine::Color> normalTextColor{this, "normalTextColor", Engine::Color{1, 1, 1, 1}};
    Engine::Field<Engine::Color> selectedTextColor{this, "selectedTextColor", Engine::Color{0, 0, 0, 1}};
    Engine::Field<LanguageSwitcher> policyMessage{this, "policyMessage"};
    Engine::Field<UITextHandler> policyName{this, "policyName"};
};
