/*
 * Reads a kingdom, column and row from three input fields and moves the world camera there. OnShow
 * fills the fields with the port's position unless the kingdom field already holds the port's
 * kingdom.
 */
#include "world/screens/search/GoToWorldPositionUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ParseInteger.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/InputField.h"
#include "player/system/PlayerSystem.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"

ENGINE_COMPONENT(GoToWorldPositionUI);

void GoToWorldPositionUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const WorldMapPosition home = player->PlayerPosition().Value();
    // Only the kingdom is compared: if it matches, a column and row typed earlier stay. An empty
    // field never matches, so the first showing fills in all three.
    if (k->GetText() == std::to_string(home.k)) return;
    k->SetText(std::to_string(home.k));
    x->SetText(std::to_string(home.x));
    y->SetText(std::to_string(home.y));
}

void GoToWorldPositionUI::OnGoToClick() {
    HOTFIX(OnGoToClick);
    const auto kingdom = Core::ParseInteger<int>(k->GetText()), column = Core::ParseInteger<int>(x->GetText()),
               row = Core::ParseInteger<int>(y->GetText());
    // If one field can't be read as a number, nothing moves and the window stays open for
    // correction.
    if (!kingdom || !column || !row) return;
    WorldSceneUtility::MoveCameraToWorldScenePosition({*kingdom, *column, *row}, 1);
    UIManager::Instance()->DestroyAllBacktrack();
    Hide();
}

void GoToWorldPositionUI::OnCloseClick() {
    HOTFIX(OnCloseClick);
    Hide();
}

void GoToWorldPositionUI::OnBackgroundClick() {
    HOTFIX(OnBackgroundClick);
    Hide();
}
