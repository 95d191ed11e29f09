/*
 * Carries out the lesson steps that speak to the player or open windows for him. Spoken lines go
 * through the view and are polled for a click. Windows are opened through WindowOpening, mostly in
 * Initialize, and Execute then relies on what was recorded there. Where the player has to act, the
 * input control is resumed while the window is up and paused afterwards, so the two calls must
 * stay paired.
 */
#include "tutorial/perform/WindowSteps.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/PlayerEvents.h"
#include "jobs/MainScheduleEvent.h"
#include "player/ChangeNameInitData.h"
#include "services/input/InputManager.h"
#include "tables/items/ItemTypes.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/hooks/INewbieWindow.h"
#include "tutorial/hooks/IPerformWindowFunc.h"
#include "tutorial/perform/PerformPictureInitData.h"
#include "tutorial/perform/WindowOpening.h"
#include "ui/windows/UIManager.h"

using Utility::Input::InputManager;

namespace Utility::Newbie {

namespace {

void OpenInterface() {
    InputManager::Instance()->Resume(InputManager::Control::EventSystem, true);
}

void ShutInterface() {
    InputManager::Instance()->Pause(InputManager::Control::EventSystem, true);
}

/// Null when it is not loaded.
template <class T>
T* WindowAs(UIName name) {
    // Null also when the window is there but does not implement T, so callers need only one test.
    UIManager& windows = *UIManager::Instance();
    return windows.IsSettingExist(name) ? dynamic_cast<T*>(windows.GetUI(name)) : nullptr;
}

}  // namespace

// What somebody says.

Engine::Routine PerformDialogue::Execute() {
    HOTFIX_ROUTINE(Execute);
    if (!View() || View()->IsSkip()) co_return;
    // The view is asked for again after each frame because it may be gone by then; its loss ends
    // the step as a click does.
    View()->ShowDialogue(setting());
    while (View() && !View()->HasClick()) co_await Engine::NextFrame();
}

Engine::Routine PerformDialogue::Release() {
    HOTFIX_ROUTINE(Release);
    if (View()) {
        View()->HideDialogue();
        HideView();
    }
    // Passes a frame even when there was no view to hide.
    co_await Engine::NextFrame();
}

Engine::Routine PerformHint::Execute() {
    HOTFIX_ROUTINE(Execute);
    if (!View()) co_return;
    View()->ShowHint(setting());
    // The click is first looked at after one end of frame, so the hint stays at least that long
    // even if HasClick is already true.
    do {
        co_await Engine::EndOfFrame();
    } while (View() && !View()->HasClick());
}

Engine::Routine PerformHint::Release() {
    HOTFIX_ROUTINE(Release);
    if (!View()) co_return;
    View()->HideHint();
    HideView();
}

// Windows.

Engine::Routine PerformOpenWindow::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    // Kept for Execute, which finds the window again by name and so copes with one that was closed
    // in between.
    _uiName = setting().uiName();
    // Its end at the close of this routine leaves an opened window alone; only one that arrives
    // later is destroyed.
    WindowOpening opening(_uiName);
    co_await opening.Wait();
}

Engine::Routine PerformOpenWindow::Execute() {
    HOTFIX_ROUTINE(Execute);
    if (auto* const window = WindowAs<INewbieWindow>(_uiName)) window->InvokeByPerform(setting().SubValue);
}

Engine::Routine PerformShowPictures::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    // Reset before the window is asked for, because End may be called while the wait is still
    // running.
    _isEnd = false;
    const auto data = std::make_shared<PerformPictureInitData>();
    data->Id = setting().MainValue;
    data->onEnd = {this, &PerformShowPictures::End};
    WindowOpening opening(UIName::PerformPictureUI, data, true);
    co_await opening.Wait();
    // A set without pictures has ended by now.
    _isOpen = opening.HasOpened() && !_isEnd;
    // Without an open window nothing would call End, so the other branch sets the flag itself and
    // Execute returns at once.
    if (_isOpen)
        OpenInterface();
    else
        _isEnd = true;
}

void PerformShowPictures::End() {
    HOTFIX(End);
    _isEnd = true;
}

Engine::Routine PerformShowPictures::Execute() {
    HOTFIX_ROUTINE(Execute);
    while (!_isEnd) co_await Engine::NextFrame();
    // Pauses the input only if Initialize resumed it, and clears the flag so that it happens once.
    if (std::exchange(_isOpen, false)) ShutInterface();
}

Engine::Routine PerformRename::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    WindowOpening opening(UIName::PlayerChangeNameUI,
                          ChangeNameInitData::Create(EItemEffectType::eCHANGE_NAME, true, ""), true);
    co_await opening.Wait();
    // Remembered because Execute must neither wait for nor pause anything when the window could
    // not be loaded.
    _hasOpened = opening.HasOpened();
    if (_hasOpened) OpenInterface();
}

Engine::Routine PerformRename::Execute() {
    HOTFIX_ROUTINE(Execute);
    // Past this point any closing of the window ends the step, whether or not a name was chosen.
    if (!_hasOpened) co_return;
    while (UIManager::Instance()->IsShow(UIName::PlayerChangeNameUI)) co_await Engine::NextFrame();
    ShutInterface();
}

Engine::Routine PerformSelectRole::Execute() {
    HOTFIX_ROUTINE(Execute);
    // Registered once around the whole loop, so a choice counts in whichever round it is made.
    EventSystem::Instance().RegisterListenerWithObject<::OnSetPlayerRoleSuccess>(
        &PerformSelectRole::OnSetPlayerRoleSuccess, this);
    // Whoever closes it without a choice is asked again: the lines that follow are said by his role.
    while (!_hasSelected) {
        WindowOpening opening(UIName::SelectRoleUI, Engine::MakeData(setting().MainValue), true);
        co_await opening.Wait();
        // A window that cannot be loaded would be asked for forever; the step ends without a
        // choice instead.
        if (!opening.HasOpened()) break;
        OpenInterface();
        do {
            co_await Engine::NextFrame();
        } while (!_hasSelected && UIManager::Instance()->IsShow(UIName::SelectRoleUI));
        // Paused in each round, so a reopened window starts from the same input state as the
        // first.
        ShutInterface();
    }
    EventSystem::Instance().UnregisterAll(this);
}

void PerformSelectRole::OnSetPlayerRoleSuccess() {
    HOTFIX(OnSetPlayerRoleSuccess);
    _hasSelected = true;
}

Engine::Routine PerformCloseAllUI::Execute() {
    HOTFIX_ROUTINE(Execute);
    // This window's own close handler runs before the general closing. If it is not loaded, only
    // the general closing takes place.
    if (auto* const focus = WindowAs<IPerformWindowFunc>(UIName::BuildingFocusUI)) focus->OnCloseUiClick();
    UIManager::Instance()->CloseAllUIScene();
}

Engine::Routine PerformExpandSchedule::Execute() {
    HOTFIX_ROUTINE(Execute);
    EventSystem::Instance().SendEvent(MainScheduleUIToggleEvent::Allocate(ShowScheduleType::Growing));
    // One frame passes after the event; the step does not wait for any answer to it.
    co_await Engine::NextFrame();
}

}  // namespace Utility::Newbie
