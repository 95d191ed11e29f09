/*
 * Shows one stack of ships by two pictures, a level and a count. Both numbers pass through
 * GetExpression, which writes them exactly, roughly or as unknown, depending on the mode the alert
 * system reports for that kind of value.
 */
#include "world/screens/alerts/AlertFleetIcon.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/text/UITextHandler.h"
#include "world/alerts/AlertSystem.h"

ENGINE_COMPONENT(AlertFleetIcon);

void AlertFleetIcon::Refresh(int shipId, int shipCount) {
    HOTFIX(Refresh, shipId, shipCount);
    const auto* const ship = TableManager::ShipSettings::Get(shipId);
    // A ship missing from the tables leaves both pictures as they were and its level unknown, but
    // its count is still written.
    if (ship) {
        ImageLoader::Load(ship->IconPath(), _shipIcon);
        ImageLoader::Load(ship->Icon2Path(), _typeIcon);
    }
    _level->SetText(ship ? GetExpression(eAlertType::FleetLevel, ship->Level) : AlertSystem::UNKNOWN);
    _count->SetText(GetExpression(eAlertType::FleetCount, shipCount));
}

std::string AlertFleetIcon::GetExpression(eAlertType type, int value) {
    HOTFIX_STATIC(AlertFleetIcon, GetExpression, type, value);
    const eAlertValueMode mode = NeedSubsystem<AlertSystem>().GetAlertMode(type);
    if (mode == eAlertValueMode::Complete) return ORVUtility::ConvertIntToStringWithCommas(value);
    // Ballpark alone looks up a row. The remaining modes leave the pointer null and end as
    // UNKNOWN, and so does Ballpark when its type has no row.
    const auto* const detail =
        mode == eAlertValueMode::Ballpark ? TableManager::DetectSettings::Get(int(type)) : nullptr;
    if (!detail) return AlertSystem::UNKNOWN;
    return LocalizationManager::GetTextValue(TableManager::ApproximateSettings::ToApproximate(detail->Count, value));
}
