/*
 * Shows one MessageBoxRequest at a time. Show keeps a copy of it, switches and fills the parts,
 * starts the countdown if there is one and scales the box in. The click handlers get the request
 * from TakeInput, run its callback and, if the request wants it, dismiss through
 * MessageBoxManager. Dismiss scales the box out where the request asks for that, and HideAtOnce
 * then clears _currentRequest, after which clicks have no effect until the next Show.
 */
#include "ui/messages/MessageBox.h"

#include <algorithm>

#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/input/InputManager.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/ImageLoader.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace Utility {

ENGINE_COMPONENT(MessageBox);
ENGINE_OPERATION(MessageBox, OnBackgroundClick);
ENGINE_OPERATION(MessageBox, OnSingleClick);

namespace {

// A null part is skipped, so a box may lack it.
void SetActive(Engine::SceneObject* object, bool active) {
    if (object) object->SetActive(active);
}

void SetActive(const Engine::Component* part, bool active) {
    if (part) part->GetObject().SetActive(active);
}

/// Writes to the first text that can be translated, on the object or below it.
void SetText(const Engine::SceneObject* object, const std::string& key, const MessageBoxRequest::Parameters& param) {
    // Inactive objects are searched too, since the label may lie on a part that is switched off.
    auto* const label = object ? object->GetInChildren<ILanguageSwitcher>(Engine::Inactive::Include) : nullptr;
    if (label) label->SetStringKey(key, param);
}

void SetText(const Engine::Component* part, const std::string& key, const MessageBoxRequest::Parameters& param = {}) {
    if (part) SetText(&part->GetObject(), key, param);
}

void DismissAfterClick(const MessageBoxRequest& request) {
    if (request.IsDismissAfterClick) MessageBoxManager::Instance()->Dismiss();
}

void PlaySound(std::uint32_t id) {
    if (auto* const sounds = Audio::AudioManagerSoundEngine::Instance()) sounds->PlayUISound(id);
}

}  // namespace

MessageBox::MessageBox() {
    sortingLayer = UISortingLayer::Message;
    dontDestroy = true;
}

void MessageBox::OnCreated() {
    UIRootHandler::OnCreated();
    if (!Setting()) return;  // the application starts first
    MessageBoxManager* const queue = MessageBoxManager::Instance();
    // Only boxes with these two names register with the manager, and one that it refuses destroys
    // its object. A box with another name is kept without registering.
    const bool isWanted = uiName() == UIName::MessageBox         ? queue->SetMessageBoxView(*this)
                          : uiName() == UIName::SystemMessageBox ? queue->SetSystemMessageBoxView(*this)
                                                                 : true;
    if (!isWanted) GetObject().Destroy();
}

void MessageBox::Show(const MessageBoxRequest& request) {
    _currentRequest = request;
    // Set on each Show, because the same box may serve a critical request after a normal one.
    Get<Engine::Canvas>()->sortingLayerName =
        std::string(Core::EnumName(request.IsCritical ? UISortingLayer::CriticalMessage : UISortingLayer::Message));
    // It can be answered whatever is paused.
    if (Engine::Camera* const camera = UI::UIManager::Instance()->UICamera())
        Input::InputManager::Instance()->BlockOnlyUpTo(std::string(Core::EnumName(UISortingLayer::NewbieMask)),
                                                       *camera);
    GetObject().SetActive(true);
    ShowParts(request);
    SetTexts(request);
    if (_checkbox) _checkbox->SetOn(request.CheckBoxState);
    if (_background) _background->SetColor(request.BackgroundColor);

    // The countdown of an earlier request must not dismiss this one.
    _delayDismissRoutine.Stop();
    if (request.IsAutoDismiss && request.AutoDismissDuration > 0)
        _delayDismissRoutine = StartRoutine(DismissLater(request));
    // The box has its final size in this frame.
    for (Engine::RectTransform* const rect : {_buttonsRoot.Get(), _backgroundRect.Get()})
        if (rect) GetRuntime().Service<Engine::Layout>().RebuildNow(*rect);
    // Has to follow the layout pass, because the scale is worked out from the height of the
    // background.
    Grow();
}

void MessageBox::ShowParts(const MessageBoxRequest& request) {
    // Each part is set either way, on or off, since the box is reused and may still have the parts
    // of the request before.
    SetActive(_titleObject.Get(), !request.TitleText.empty());
    SetActive(_content.Get(), !request.ContentText.empty());
    SetActive(_tipsTop.Get(), !request.TipTopText.empty());
    SetActive(_tipsBottom.Get(), !request.TipBottomText.empty());
    SetActive(_itemShortcut.Get(), false);
    SetActive(_checkbox.Get(), request.HasCheckbox);
    SetActive(_closeButton.Get(), request.HasCancelButton);
    SetActive(_positiveButtonGo.Get(), request.HasPositiveButton);
    SetActive(_negativeButtonGo.Get(), request.HasNegativeButton);
    SetActive(_neutralButtonGo.Get(), request.HasNeutralButton);
    // The purchase button has no flag of its own: a price other than 0 brings it up.
    SetActive(_purchaseButtonGo.Get(), request.Price != 0);
}

void MessageBox::SetTexts(const MessageBoxRequest& request) {
    SetText(_title, request.TitleText, request.TitleParam);
    SetText(_content, request.ContentText, request.ContentParam);
    SetText(_tipsTop, request.TipTopText, {});
    SetText(_tipsBottom, request.TipBottomText, request.TipBottomParam);
    SetText(_checkbox, request.CheckBoxText);
    SetText(_positiveButtonGo, request.PositiveText);
    SetText(_negativeButtonGo, request.NegativeText);
    SetText(_neutralButtonGo, request.NeutralText);
    if (_title) _title->SetFontSize(float(request.TitleTextSize));
    if (_content) _content->SetFontSize(float(request.ContentTextSize));
    if (auto* const text = _content ? _content->Get<Engine::TextGraphic>() : nullptr)
        text->SetAlignment(request.ContentAlignment);
    if (_positiveIcon) _positiveIcon->SetEnabled(false);  // it may have the icon of an earlier box
    if (request.HasPositiveButton) ImageLoader::LoadByIconResourceId(request.PositiveIcon, _positiveIcon);
    if (_purchasePriceText) _purchasePriceText->SetText(ORVUtility::ConvertIntToStringWithCommas(request.Price));
}

void MessageBox::Grow() {
    if (!_backgroundRect) return;
    // A tween still running, such as the one that scales an earlier request out, would work
    // against the new scale.
    StopTweens(*_backgroundRect);
    // The buttons of a box that is too high for the screen stay in reach.
    const float scale = std::min(1.0f, GetTransform().AsRect()->Height() / _backgroundRect->Height());
    // With 900 units of height for a box 1200 high the scale is 0.75; for a box 600 high the
    // quotient of 1.5 is cut to 1.
    const Engine::Vector3 whole(scale, scale, 1);
    // While this is set TakeInput returns nothing, so the box can't be answered until it has its
    // full size. Without an in animation it takes clicks at once.
    _isAnimating = _currentRequest->HasInAnimation;
    _backgroundRect->SetLocalScale(_isAnimating ? Engine::Vector3(0, 0, 1) : whole);
    if (_isAnimating) ScaleTo(*_backgroundRect, whole, AnimationSeconds).OnEnd(this, [this] { _isAnimating = false; });
}

void MessageBox::Dismiss() {
    _delayDismissRoutine.Stop();
    // After Pause there is no request any more, so the box then goes without an animation.
    if (!_backgroundRect || !_currentRequest || !_currentRequest->HasOutAnimation) {
        HideAtOnce();
        return;
    }
    // Set for the whole way out, so that a click on the shrinking box is not taken as another
    // answer. The request itself stays until HideAtOnce.
    _isAnimating = true;
    StopTweens(*_backgroundRect);
    _backgroundRect->SetLocalScale({1, 1, 0});
    ScaleTo(*_backgroundRect, {0, 0, 0}, AnimationSeconds).OnEnd(this, &MessageBox::HideAtOnce);
}

void MessageBox::HideAtOnce() {
    GetObject().SetActive(false);
    _isAnimating = false;
    _currentRequest.reset();
}

void MessageBox::Pause() {
    // Unlike HideAtOnce this leaves the object active, but with the request gone the buttons do
    // nothing and the countdown can't fire.
    _delayDismissRoutine.Stop();
    _currentRequest.reset();
}

// The request is taken by value, because a coroutine keeps its parameters but not what a reference
// points to, and _currentRequest may be reset or replaced during the wait.
Engine::Routine MessageBox::DismissLater(MessageBoxRequest request) {
    co_await Engine::Seconds(request.AutoDismissDuration);
    request.OnAutoDismiss()(request);
    MessageBoxManager::Instance()->Dismiss();
}

void MessageBox::OnCheckBoxChange(bool isOn) {
    // Written to the kept request, from which TakeInput copies, so that the callbacks of later
    // clicks get the state the player left.
    if (_currentRequest) _currentRequest->CheckBoxState = isOn;
}

std::optional<MessageBoxRequest> MessageBox::TakeInput(const char* handler) const {
    CommonUtility::Debug::Log(handler);
    // Handlers get a copy, which stays valid when a dismissal resets _currentRequest or a callback
    // leads to another Show.
    return _isAnimating ? std::nullopt : _currentRequest;
}

void MessageBox::OnPositiveClick() {
    const auto request = TakeInput("OnPositiveClick");
    if (!request) return;
    PlaySound(request->PositiveClickAudioId);
    // Dismissal comes before the callback here, so whatever the callback opens is not hit by it.
    DismissAfterClick(*request);
    request->OnPositiveClick()(*request);
}

void MessageBox::OnNegativeClick() {
    const auto request = TakeInput("OnNegativeClick");
    if (!request) return;
    PlaySound(request->NegativeClickAudioId);
    // The callback runs before the dismissal here, the other way round than in OnPositiveClick, so
    // it still finds this box undismissed.
    request->OnNegativeClick()(*request);
    DismissAfterClick(*request);
}

void MessageBox::OnNeutralClick() {
    const auto request = TakeInput("OnNeutralClick");
    if (!request) return;
    PlaySound(request->PositiveClickAudioId);
    DismissAfterClick(*request);
    request->OnNeutralClick()(*request);
}

void MessageBox::OnCancelClick() {
    const auto request = TakeInput("OnCancelClick");
    if (!request) return;
    DismissAfterClick(*request);
    request->OnCancelClick()(*request);
}

void MessageBox::OnPurchaseClick() {
    const auto request = TakeInput("OnPurchaseClick");
    if (!request) return;
    DismissAfterClick(*request);
    request->OnPurchaseClick()(*request);
}

void MessageBox::OnBackgroundClick() {
    const auto request = TakeInput("OnBackgroundClick");
    // A touch beside the box counts as a cancel, but only where the request permits it; otherwise
    // it is ignored.
    if (!request || !request->IsTouchOutsideCancelable) return;
    request->OnCancelClick()(*request);
    DismissAfterClick(*request);
}

void MessageBox::OnSingleClick() {
    const auto request = TakeInput("OnSingleClick");
    if (!request) return;
    // One click stands for the likeliest answer: the positive one if its button is shown and has a
    // callback, else the negative one if that button is shown. With neither, no callback runs and
    // only the dismissal is left.
    if (request->HasPositiveButton && request->OnPositiveClick())
        request->OnPositiveClick()(*request);
    else if (request->HasNegativeButton)
        request->OnNegativeClick()(*request);
    DismissAfterClick(*request);
}

}  // namespace Utility
