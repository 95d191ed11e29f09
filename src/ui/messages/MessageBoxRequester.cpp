/*
 * Turns the fields of a component into a message box request and hands it to the message box
 * manager. Each call starts from the default request, so changed fields count from the next call
 * on. Callbacks of the box come back as events of the component, with the request as argument.
 */
#include "ui/messages/MessageBoxRequester.h"

#include "engine/script/Hotfix.h"
#include "ui/messages/MessageBoxManager.h"

using Utility::MessageBoxRequest;

ENGINE_COMPONENT(MessageBoxRequester);

void MessageBoxRequester::RequestMessageBox() {
    HOTFIX(RequestMessageBox);
    // Captures the event by reference, so the callback must not run once this component is gone;
    // that is why the component is passed along as its owner.
    const auto raise = [this](MessageBoxRequestEvent& event) {
        return MessageBoxRequest::Callback(this, [&event](const MessageBoxRequest& request) { event.Raise(request); });
    };
    auto request = MessageBoxRequest::CreateDefault();
    request.Name = msgName;
    request.TitleText = titleText;
    request.TitleTextSize = titleTextSize;
    request.ContentText = contentText;
    request.ContentTextSize = contentTextSize;
    request.HasInAnimation = hasInAnimation;
    request.HasOutAnimation = hasOutAnimation;
    // A callback switches on what it belongs to, so the flags come after the callbacks.
    request.SetOnAutoDismiss(raise(onAutoDismiss));
    request.IsAutoDismiss = isAutoDismiss;
    request.AutoDismissDuration = autoDismissDuration;
    request.SetOnCancelClick(raise(onCancelClick));
    // The callback is set even where nothing listens to the event. Were the flag written first, a
    // button that the data leaves off would still come up.
    request.HasCancelButton = hasCancelButton;
    request.NegativeText = negativeText;
    request.SetOnNegativeClick(raise(onNegativeClick));
    request.HasNegativeButton = hasNegativeButton;
    request.PositiveText = positiveText;
    request.SetOnPositiveClick(raise(onPositiveClick));
    request.HasPositiveButton = hasPositiveButton;
    request.BackgroundColor = backgroundColor;
    request.IsTouchOutsideCancelable = isTouchOutsideCancelable;
    request.IsDismissAfterClick = isDismissAfterClick;
    request.OnMessageBoxPause = raise(onMessageBoxPause);
    request.OnMessageBoxShow = raise(onMessageBoxShow);
    Utility::MessageBoxManager::Instance()->Show(request, isShowFrontEnd);
}
