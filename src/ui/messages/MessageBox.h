#pragma once

#include <optional>

#include "engine/loop/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "ui/messages/MessageBoxRequest.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIRootHandler.h"

namespace Utility {

/// The window in which message boxes appear, one at a time. There are two of it, see MessageBoxManager. While a box
/// grows or shrinks it takes no input.
class MessageBox : public UI::UIRootHandler {
public:
    MessageBox();

    void OnCreated() override;

    /// Takes the place of a box that is still there.
    void Show(const MessageBoxRequest& request);
    void Dismiss();
    void HideAtOnce();
    /// The box stays in sight but is over; the queue shows it again later.
    void Pause();

    void OnPositiveClick();
    void OnNegativeClick();
    void OnNeutralClick();
    void OnCancelClick();
    void OnPurchaseClick();
    /// A touch beside the box.
    void OnBackgroundClick();
    /// The button of a template that has only one.
    void OnSingleClick();

private:
    static constexpr float AnimationSeconds = 0.5f;

    void SetTexts(const MessageBoxRequest& request);
    void ShowParts(const MessageBoxRequest& request);
    void Grow();
    Engine::Routine DismissLater(MessageBoxRequest request);
    /// The request that the player answers, or none when the box takes no input now.
    std::optional<MessageBoxRequest> TakeInput(const char* handler) const;
    void OnCheckBoxChange(bool isOn);

    Engine::Field<Engine::Image> _background{this, "_background"};  ///< behind the box, over the whole screen
    Engine::Field<Engine::RectTransform> _backgroundRect{this, "_backgroundRect"};  ///< the box itself
    Engine::Field<Engine::SceneObject> _titleObject{this, "_titleObject"};
    Engine::Field<UITextHandler> _title{this, "_title"};
    Engine::Field<Engine::Button> _closeButton{this, "_closeButton", &MessageBox::OnCancelClick};
    Engine::Field<UITextHandler> _content{this, "_content"};
    Engine::Field<Engine::SceneObject> _tipsTop{this, "_tipsTop"};
    Engine::Field<Engine::SceneObject> _tipsBottom{this, "_tipsBottom"};
    Engine::Field<Engine::SceneObject> _itemShortcut{this, "_itemShortcut", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Toggle> _checkbox{this, "_checkbox", &MessageBox::OnCheckBoxChange};
    Engine::Field<Engine::RectTransform> _buttonsRoot{this, "_buttonsRoot"};
    Engine::Field<Engine::Button> _positiveButtonGo{this, "_positiveButtonGo", &MessageBox::OnPositiveClick};
    Engine::Field<Engine::Button> _negativeButtonGo{this, "_negativeButtonGo", &MessageBox::OnNegativeClick};
    Engine::Field<Engine::Button> _neutralButtonGo{this, "_neutralButtonGo", &MessageBox::OnNeutralClick};
    Engine::Field<Engine::Image> _positiveIcon{this, "_positiveIcon"};
    Engine::Field<Engine::Button> _purchaseButtonGo{this, "_purchaseButtonGo", &MessageBox::OnPurchaseClick};
    Engine::Field<UITextHandler> _purchasePriceText{this, "_purchasePriceText"};

    std::optional<MessageBoxRequest> _currentRequest;
    Engine::RoutineHandle _delayDismissRoutine;
    bool _isAnimating = false;
};

}  // namespace Utility
