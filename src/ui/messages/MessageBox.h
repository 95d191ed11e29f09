#pragma once

#include <optional>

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

    void Show(const MessageBoxRequest& request);
    void Dismiss();
    void HideAtOnce();
    /// Another box is on the other view: this one stays in sight but does nothing any more.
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
    std::optional<MessageBoxRequest> _currentRequest;
};

}  // namespace Utility
