/*
 * Shows a toolbar in two halves, keeps its counter and buttons in step with a selection, and hands
 * each press to a callback of the owner. The callbacks have to be set through Init and OnCancel
 * before the buttons are used. Numbered buttons and the close button start the hiding before they
 * call the owner; the other buttons leave the toolbar as it is.
 */
#include "social/screens/chat/MailBoxToolbar.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(MailBoxToolbar);

namespace {

constexpr float SlideSeconds = 0.5f;
constexpr float DimmedAlpha = 0.3f;

}  // namespace

// Fills only the callback for numbered buttons; the other Init fills the named ones and leaves
// this one alone.
void MailBoxToolbar::Init(Engine::Callback<void(std::int32_t)> onClick) {
    HOTFIX(Init, onClick);
    _onClick = std::move(onClick);
}

void MailBoxToolbar::Init(Action onSelectAll, Action onRead, Action onBackUp, Action onDelete, Action onClose) {
    HOTFIX(Init, onSelectAll, onRead, onBackUp, onDelete, onClose);
    _onSelectAll = std::move(onSelectAll);
    _onRead = std::move(onRead);
    _onBackUp = std::move(onBackUp);
    _onDelete = std::move(onDelete);
    _onClose = std::move(onClose);
}

void MailBoxToolbar::OnCancel(Action onCancel) {
    HOTFIX(OnCancel, onCancel);
    _onCancel = std::move(onCancel);
}

std::string MailBoxToolbar::CountText(int count, int all) {
    HOTFIX_STATIC(MailBoxToolbar, CountText, count, all);
    return Core::Format("{0}<color=#98A2A5FF>/{1}</color>", count, all);
}

// With 3 of 10 selected the counter reads "3/10", the buttons work at full alpha and the icon for
// "all" is off. With 0 of 10 the buttons are locked and the groups fade to DimmedAlpha.
void MailBoxToolbar::Refresh(int selectCount, int allCount, bool allCollect) {
    HOTFIX(Refresh, selectCount, allCount, allCollect);
    if (SelectCount) SelectCount->SetText(CountText(selectCount, allCount));
    for (auto& button : Buttons)
        if (button) button->SetInteractable(selectCount > 0);
    BackUpButtonText->SetStringKey(allCollect ? "{UI_BackUp_Cancel}" : "{UI_BackUp}");
    for (auto& group : CanvasGroups)
        if (group) group->SetAlpha(selectCount > 0 ? 1 : DimmedAlpha);
    if (SelectAllIcon) SelectAllIcon->GetObject().SetActive(selectCount >= allCount);
}

// Sliding.

void MailBoxToolbar::SlideIn(Engine::RectTransform& upper, Engine::RectTransform& lower) {
    // The resting place is y = 0 with x unchanged. The upper panel starts its own height above
    // that and the lower one its height below: a height of 120 gives starts at 120 and -120.
    HOTFIX_STATIC(MailBoxToolbar, SlideIn, upper, lower);
    for (Engine::RectTransform* const panel : {&upper, &lower}) {
        // A tween still running from an earlier slide would go on moving the panel against the new
        // one.
        Engine::StopTweens(*panel);
        const Engine::Vector2 rest{panel->AnchoredPosition().x, 0};
        const float height = panel->Size().y;
        panel->SetAnchoredPosition({rest.x, panel == &upper ? height : -height});
        Engine::MoveAnchoredTo(*panel, rest, SlideSeconds);
    }
}

void MailBoxToolbar::Show() {
    HOTFIX(Show);
    // The end of a running Hide switches the object off, so it has to be stopped before the
    // toolbar is shown again.
    _moveSequence.Stop();
    GetObject().SetActive(true);
    SlideIn(*UpperPanel, *LowerPanel);
}

void MailBoxToolbar::Hide() {
    HOTFIX(Hide);
    const auto slideOut = [](Engine::RectTransform& panel, float way) {
        Engine::StopTweens(panel);
        const Engine::Vector2 rest{panel.AnchoredPosition().x, 0};
        // Put at rest first, so the way out is the full height even if a slide in was interrupted.
        panel.SetAnchoredPosition(rest);
        return Engine::MoveAnchoredTo(panel, {rest.x, way}, SlideSeconds);
    };
    slideOut(*UpperPanel, UpperPanel->Size().y);
    // Both halves take SlideSeconds, so the end of the lower one serves for both. Until then the
    // object stays active and IsShow answers true.
    _moveSequence = slideOut(*LowerPanel, -LowerPanel->Size().y).OnEnd(this, [this] { GetObject().SetActive(false); });
}

float MailBoxToolbar::GetLowerPanelHeight() const {
    HOTFIX(GetLowerPanelHeight);
    return LowerPanel->Size().y;
}

// The buttons.

void MailBoxToolbar::OnClickSelectAll() {
    HOTFIX(OnClickSelectAll);
    _onSelectAll();
}

void MailBoxToolbar::OnClickRead() {
    HOTFIX(OnClickRead);
    _onRead();
}

void MailBoxToolbar::OnClickBackUp() {
    HOTFIX(OnClickBackUp);
    _onBackUp();
}

void MailBoxToolbar::OnClickCancel() {
    HOTFIX(OnClickCancel);
    _onCancel();
}

void MailBoxToolbar::OnClickDelete() {
    HOTFIX(OnClickDelete);
    _onDelete();
}

void MailBoxToolbar::OnClickButton(int index) {
    HOTFIX(OnClickButton, index);
    Hide();
    _onClick(index);
}

void MailBoxToolbar::OnClickClose() {
    HOTFIX(OnClickClose);
    Hide();
    _onClose();
}
