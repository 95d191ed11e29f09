/*
 * Gives a request its usual settings and ties buttons to callbacks. CreateDefault applies Reset to
 * an empty request, and the setters then store a callback and switch its button with it, so a
 * button flag set by hand lasts only until the next call of its setter.
 */
#include "ui/messages/MessageBoxRequest.h"

#include "engine/device/Sound.h"

namespace Utility {

MessageBoxRequest MessageBoxRequest::CreateDefault() {
    MessageBoxRequest request;
    request.Reset();
    return request;
}

void MessageBoxRequest::Reset() {
    constexpr std::int32_t textSize = 30;
    IsSystem = IsCritical = false;
    IsDismissAfterClick = true;
    IsTouchOutsideCancelable = true;
    IsCancelCallNegative = false;
    IsAutoDismiss = true;
    AutoDismissDuration = 0;
    HasInAnimation = HasOutAnimation = false;
    // Reset clears the callbacks below without the setters, so the button flags have to be cleared
    // here.
    HasCancelButton = HasNegativeButton = HasPositiveButton = HasNeutralButton = false;
    BackgroundColor = MESSAGE_BACKGROUND_COLOR;
    TitleTextSize = ContentTextSize = textSize;
    ContentAlignment = Engine::Alignment::UpperCenter;
    Price = 0;
    PositiveText = ConfirmStringKey;
    NegativeText = CancelStringKey;
    NeutralText.clear();
    PositiveClickAudioId = Engine::SoundIdOf("UI_GENERAL");
    NegativeClickAudioId = Engine::SoundIdOf("UI_BACK");
    OnMessageBoxShow = OnMessageBoxPause = {};
    _onPositiveClick = _onNegativeClick = _onNeutralClick = _onCancelClick = _onPurchaseClick = _onAutoDismiss = {};
}

void MessageBoxRequest::SetOnPositiveClick(Callback callback) {
    _onPositiveClick = std::move(callback);
    // Tests the member, because the parameter has been moved from. An empty callback takes the
    // button away again.
    HasPositiveButton = bool(_onPositiveClick);
}

void MessageBoxRequest::SetOnNegativeClick(Callback callback) {
    _onNegativeClick = std::move(callback);
    HasNegativeButton = bool(_onNegativeClick);
}

void MessageBoxRequest::SetOnNeutralClick(Callback callback) {
    _onNeutralClick = std::move(callback);
    HasNeutralButton = bool(_onNeutralClick);
}

void MessageBoxRequest::SetOnCancelClick(Callback callback) {
    _onCancelClick = std::move(callback);
    // OnEscape reads this flag too, so a cancel callback also lets the back key close the box.
    HasCancelButton = bool(_onCancelClick);
}

void MessageBoxRequest::SetOnAutoDismiss(Callback callback) {
    _onAutoDismiss = std::move(callback);
    // Stays on even for an empty callback. The duration is not touched, and the caller sets it
    // separately.
    IsAutoDismiss = true;
}

}  // namespace Utility
