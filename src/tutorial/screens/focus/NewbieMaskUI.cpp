/*
 * Shows a lesson's dialogue lines and hints and records the player's answer. ShowDialogue and
 * ShowHint hand the step to the guide panel and open the input through WaitForTap; MoveNext or
 * Skip sets _hasClick and closes it through StopWaiting. The _isWaiting flag pairs each Resume of
 * the event system with one Pause.
 */
#include "tutorial/screens/focus/NewbieMaskUI.h"

#include "engine/script/Hotfix.h"
#include "services/input/InputManager.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieRecord.h"
#include "tutorial/screens/focus/PanelNewbieGuide.h"

using TableManager::PerformSetting;
using Utility::Input::InputManager;

ENGINE_COMPONENT(NewbieMaskUI);

void NewbieMaskUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    HideDialogue();
    HideHint();
}

void NewbieMaskUI::WaitForTap() {
    _hasClick = false;
    // Two lines shown without a tap between them resume the input once, so a single Pause is
    // enough.
    if (!std::exchange(_isWaiting, true)) InputManager::Instance()->Resume(InputManager::Control::EventSystem, true);
}

void NewbieMaskUI::StopWaiting() {
    if (!std::exchange(_isWaiting, false)) return;
    // The manager is tested for null because this also runs while the window is being destroyed.
    if (auto* const input = InputManager::Instance()) input->Pause(InputManager::Control::EventSystem, true);
}

void NewbieMaskUI::OnHide() {
    HOTFIX(OnHide);
    StopWaiting();
}

void NewbieMaskUI::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // Closes the input for a window destroyed while it waits; if OnHide has already done so, this
    // does nothing.
    StopWaiting();
    UIRootHandler::OnDestroyFromBase();
}

void NewbieMaskUI::ShowDialogue(const PerformSetting& setting) {
    HOTFIX(ShowDialogue, setting);
    NewbieRecord::WriteLine("顯示對話[{0}:{1}({2})]", setting.ID,
                            Localization::LocalizationManager::GetTextValueWithCurlyBrackets(setting.Content),
                            setting.Content);
    _newbieGuide->ShowDialoue(setting);
    WaitForTap();
}

void NewbieMaskUI::ShowHint(const PerformSetting& setting) {
    HOTFIX(ShowHint, setting);
    NewbieRecord::WriteLine("顯示提示框[{0}:{1}]", setting.ID, setting.Content);
    _newbieGuide->ShowHint(setting);
    WaitForTap();
}

void NewbieMaskUI::HideDialogue() {
    HOTFIX(HideDialogue);
    _newbieGuide->HideDialogue();
}

void NewbieMaskUI::HideHint() {
    HOTFIX(HideHint);
    _newbieGuide->HideHint();
}

void NewbieMaskUI::MoveNext() {
    HOTFIX(MoveNext);
    // A second tap on the same line is only logged; WaitForTap clears the flag for the next line.
    if (_hasClick) return NewbieRecord::WriteLine("MoveNext had clicked");
    NewbieRecord::WriteLine("玩家點擊對話");
    _hasClick = true;
    StopWaiting();
}

void NewbieMaskUI::Skip() {
    HOTFIX(Skip);
    if (_hasClick) return NewbieRecord::WriteLine("Skip had clicked");
    // The next line clears _hasClick, but _isSkip stays set until Reset.
    _hasClick = _isSkip = true;
    NewbieRecord::WriteLine("跳過對話");
    StopWaiting();
}
