/*
 * Opens the gift banner and fills it once the window has loaded. ShowSpecialGift hands the window
 * manager a callback, which finds the window, switches it to its gift layout and passes the
 * actions to BindButtons. There, the given actions decide which buttons appear.
 */
#include "account/screens/notifications/NotificationUI.h"

#include "app/CommonNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(NotificationUI);

void NotificationUI::ShowSpecialGift(const std::string& title, const std::string& top, const std::string& bottom,
                                     const Action& onConfirm, const Action& onCancel) {
    HOTFIX_STATIC(NotificationUI, ShowSpecialGift, title, top, bottom, onConfirm, onCancel);
    UIManager* const windows = UIManager::Instance();
    // Captures copies of the texts and actions, since it may run after ShowSpecialGift has
    // returned and the caller's strings are gone.
    const auto fill = [=](bool isOK, const std::string&, Engine::LoadScene) {
        // Null when loading failed or the window is not of this class; nothing is filled in then.
        auto* const window = isOK ? dynamic_cast<NotificationUI*>(windows->GetUI(UIName::NotificationUI)) : nullptr;
        if (!window) return;
        window->specialGiftFiller->SetActive(true);
        window->resourcesList->SetActive(false);
        window->bannerText->SetText(title);
        window->specialGiftTop->SetText(top);
        window->specialGiftButtom->SetText(bottom);
        window->BindButtons(onConfirm, onCancel);
    };
    windows->Show(UIName::NotificationUI, nullptr, {windows, fill});
}

void NotificationUI::BindButtons(const Action& onConfirm, const Action& onCancel) {
    HOTFIX(BindButtons, onConfirm, onCancel);
    const auto bind = [](Engine::Button& button, const Action& action) {
        button.GetObject().SetActive(bool(action));
        // Drops the action of an earlier banner, which would otherwise run along with the new one.
        button.MainEvent().Clear();
        if (action) button.MainEvent().Add(action);
    };
    bind(*confirmButton, onConfirm);
    bind(*cancelButton, onCancel);
    // With neither button visible, the mask is the way to close the banner.
    if (!onConfirm && !onCancel) bind(*mask, {this, [this] { Hide(); }});
}
