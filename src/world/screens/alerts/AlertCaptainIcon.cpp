/*
 * Fills in one captain's name, picture, level and quality, asking the alert system how much of the
 * last two may be shown.
 */
#include "world/screens/alerts/AlertCaptainIcon.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"
#include "world/alerts/AlertSystem.h"

ENGINE_COMPONENT(AlertCaptainIcon);

void AlertCaptainIcon::Refresh(int captainId, int level, int quality) {
    HOTFIX(Refresh, captainId, level, quality);
    const auto& alerts = NeedSubsystem<AlertSystem>();
    // An id that is not in the table leaves the name and picture as they were.
    if (const auto* const captain = TableManager::CaptainSettings::Get(captainId)) {
        _name->SetStringKey(captain->Name);
        ImageLoader::LoadByIconResourceId(captain->IconResources3, _icon);
    }
    _level->SetText(alerts.GetAlertValue(eAlertType::FleetCaptainLevel, level));
    // While locked, the whole quality object is hidden and not switched, so it cannot show a value
    // from an earlier call.
    const bool knowsQuality = alerts.GetAlertMode(eAlertType::FleetCaptainQuality) != eAlertValueMode::Lock;
    _quality->GetObject().SetActive(knowsQuality);
    if (knowsQuality) _quality->Switch(quality);
}
