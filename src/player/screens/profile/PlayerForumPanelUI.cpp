/*
 * Shows links to the forums and, when the SDK permits it, a button that opens the community app.
 * The links come from the main window, which fills this panel's rows from its button template.
 */
#include "player/screens/profile/PlayerForumPanelUI.h"

#include "account/sdk/TidemootCross.h"
#include "account/sdk/TidemootEvents.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(PlayerForumPanelUI);

void PlayerForumPanelUI::OnEnabled() {
    HOTFIX(OnEnabled);
    ShowEntrance();
    _mainUI->ShowLinks(PlayerInfoSettingUI::Links::Forums, *_button, _buttonList);
}

void PlayerForumPanelUI::OnStart() {
    HOTFIX(OnStart);
    // The SDK may finish its start while the panel is open, so the button is checked again then
    // and not only on enabling.
    RegisterListener<Tidemoot::OnTidemootInitializedEvent>(&PlayerForumPanelUI::ShowEntrance);
}

void PlayerForumPanelUI::ShowEntrance() {
    HOTFIX(ShowEntrance);
    _tidemootButton->SetActive(Tidemoot::TidemootCross::Instance()->CanUseTidemoot);
}

void PlayerForumPanelUI::ShowTidemootBrowser() {
    HOTFIX(ShowTidemootBrowser);
    Tidemoot::TidemootCross::Instance()->StartBrowser("");
}
