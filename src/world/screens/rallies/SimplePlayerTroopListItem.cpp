/*
 * Shows one player of a battle with name, portrait, a label chosen by the kind of target and the
 * time his troop still needs. SetData keeps the troop and draws it; if the row is inactive the
 * drawing waits for OnEnabled, while the countdown starts at once.
 */
#include "world/screens/rallies/SimplePlayerTroopListItem.h"

#include "core/text/AsWritten.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/TextExtension.h"
#include "views/players/PlayerPortraitIconUI.h"
#include "world/screens/rallies/BattleTroopInfo.h"
#include "world/screens/rallies/TroopCountdownSlider.h"

ENGINE_COMPONENT(SimplePlayerTroopListItem);

void SimplePlayerTroopListItem::SetData(const std::shared_ptr<BattleTroopInfo>& troopInfo) {
    HOTFIX(SetData, troopInfo);
    // Has to come before RefreshView, which sets it again only after it has really drawn.
    _isInit = false;
    _troopInfo = troopInfo;
    RefreshView();
    CountdownSlider->SetData(troopInfo->PlayerTroopInfo);
}

void SimplePlayerTroopListItem::OnEnabled() {
    HOTFIX(OnEnabled);
    if (!_isInit && _troopInfo) RefreshView();
}

void SimplePlayerTroopListItem::RefreshView() {
    HOTFIX(RefreshView);
    if (!GetObject().IsActive()) return;
    const std::string& name = _troopInfo->PlayerTroopInfo->playerName;
    const std::string shown = Core::AsWritten(name);
    PlayerName->SetText(shown);
    TextExtension::SetTextWithEllipsis(*PlayerName, shown);  // a new row does not know its width yet
    // Takes the name as received, not the form prepared for display.
    PlayerPortraitIcon->ShowOtherPlayer(name);
    ShowDefenceOrSupportAlert();
    _isInit = true;
}

void SimplePlayerTroopListItem::ShowDefenceOrSupportAlert() {
    HOTFIX(ShowDefenceOrSupportAlert);
    // A capital has a label of its own; every other type of target shares the second one.
    if (SupportOrDefenceText)
        SupportOrDefenceText->SetStringKey(
            _troopInfo->TargetType == EBattleTargetType::eCapital ? "{UI_Detect_2}" : "{UI_Guild_BattlePanel_2}");
}
