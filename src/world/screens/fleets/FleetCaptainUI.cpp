/*
 * Draws a button for a captain or an empty place and, on a click, hands back the captain and index
 * that Init stored.
 */
#include "world/screens/fleets/FleetCaptainUI.h"

#include "captains/Captain.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(FleetCaptainUI);

void FleetCaptainUI::Init(std::shared_ptr<Captain> captain, int index, bool isActive, ClickAction onClick) {
    HOTFIX(Init, captain, index, isActive, onClick);
    _captain = std::move(captain);
    _index = index;
    SelectButton->SetInteractable(isActive);
    // Passes the member, since the parameter has been moved from by now.
    RefreshCaptain(_captain);
    _onClick = std::move(onClick);
}

// Changes only the look. A click still reports the captain from Init, even if another one is drawn
// here.
void FleetCaptainUI::RefreshCaptain(const std::shared_ptr<Captain>& captain) {
    HOTFIX(RefreshCaptain, captain);
    const auto* const row = captain ? TableManager::CaptainSettings::Get(captain->ID) : nullptr;
    // White and an empty name wipe what an earlier captain left on the button.
    CaptainFrame->SetColor(captain ? ORVUtility::CaptainQualityColor(captain->Quality) : Engine::Color::White());
    CaptainName->SetText(row ? Localization::LocalizationManager::GetTextValue(row->Name) : "");
}

void FleetCaptainUI::OnButtonClick() {
    HOTFIX(OnButtonClick);
    _onClick(_captain, _index);
}
