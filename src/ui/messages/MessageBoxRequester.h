/*
 * Declares a component whose fields describe a message box and whose events tell what happens to
 * it. Left at its defaults it describes a box titled "Title" with a positive button and no
 * negative or cancel button. The fields are read when RequestMessageBox runs, so they have to be
 * set before that call.
 */
#pragma once

#include "engine/template/Event.h"
#include "ui/messages/MessageBoxRequest.h"

/// A message box that data describes; buttons and the like show it by RequestMessageBox.
class MessageBoxRequester : public Engine::Component {
public:
    /// Gets the request as it stands in the window.
    using MessageBoxRequestEvent = Engine::Event<Utility::MessageBoxRequest>;

    Engine::Field<std::string> msgName{this, "msgName"};
    Engine::Field<std::int32_t> titleTextSize{this, "titleTextSize", 30};
    Engine::Field<std::string> titleText{this, "titleText", "Title"};
    Engine::Field<std::int32_t> contentTextSize{this, "contentTextSize", 30};
    Engine::Field<std::string> contentText{this, "contentText"};
    Engine::Field<bool> hasInAnimation{this, "hasInAnimation"};
    Engine::Field<bool> hasOutAnimation{this, "hasOutAnimation", true};
    Engine::Field<bool> isAutoDismiss{this, "isAutoDismiss"};
    Engine::Field<float> autoDismissDuration{this, "autoDismissDuration"};  ///< in seconds
    MessageBoxRequestEvent onAutoDismiss{this, "onAutoDismiss"};
    // The flag alone decides on the button: listeners on onCancelClick don't bring it up while
    // this is false. The same holds for the negative and the positive button.
    Engine::Field<bool> hasCancelButton{this, "hasCancelButton"};
    MessageBoxRequestEvent onCancelClick{this, "onCancelClick"};
    Engine::Field<bool> hasNegativeButton{this, "hasNegativeButton"};
    Engine::Field<std::string> negativeText{this, "negativeText", "Negative"};
    MessageBoxRequestEvent onNegativeClick{this, "onNegativeClick"};
    Engine::Field<bool> hasPositiveButton{this, "hasPositiveButton", true};
    Engine::Field<std::string> positiveText{this, "positiveText", "Positive"};
    MessageBoxRequestEvent onPositiveClick{this, "onPositiveClick"};
    // Black at 80 % opacity.
    Engine::Field<Engine::Color> backgroundColor{this, "backgroundColor", {0, 0, 0, 0.8f}};
    Engine::Field<bool> isTouchOutsideCancelable{this, "isTouchOutsideCancelable", true};
    Engine::Field<bool> isDismissAfterClick{this, "isDismissAfterClick", true};
    // Goes to the manager as an argument of its own beside the request; RequestMessageBox doesn't
    // write it into the request.
    Engine::Field<bool> isShowFrontEnd{this, "isShowFrontEnd"};  ///< takes the place of the box on the screen
    MessageBoxRequestEvent onMessageBoxPause{this, "onMessageBoxPause"};
    MessageBoxRequestEvent onMessageBoxShow{this, "onMessageBoxShow"};

    void RequestMessageBox();
};
