/*
 * Fills one row of a ship list: the icon and level come from the ship table, the counts from the
 * mail. Init also stores the battle damage, which OnDebugInfo writes or blanks, both when Init
 * calls it and when the debug switch notifies it.
 */
#include "social/screens/reports/BattleReportPlayerShipItemUI.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/properties/PropertyKey.h"
#include "services/localisation/LocalizationManager.h"
#include "social/mail/MailExtraData.h"
#include "tables/ships/ShipSettings.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(BattleReportPlayerShipItemUI);

void BattleReportPlayerShipItemUI::Init(int shipID, const MailExtraData::FleetInformation& fleetInfo) {
    HOTFIX(Init, shipID, fleetInfo);
    using ORVUtility::ConvertIntToStringWithCommas;
    const auto* const ship = TableManager::ShipSettings::Get(shipID);
    // An unknown ship is logged but still gets its row: the icon is hidden, the raw id stands in
    // place of the level, and the counts are shown as usual.
    if (!ship) Debug::LogErrorFormat("a report tells of the unknown ship {0}", shipID);
    // Set in both cases, since a row filled again after an unknown ship would otherwise keep its
    // icon hidden.
    ShipIcon->GetObject().SetActive(ship != nullptr);
    if (ship) ShipIcon->Switch(ship->Type);
    Level->SetText(ship ? LocalizationManager::LevelString(ship->Level) : std::to_string(shipID));
    AliveCountText->SetText(ConvertIntToStringWithCommas(fleetInfo.AliveCount));
    KillCountText->SetText(ConvertIntToStringWithCommas(fleetInfo.KillCount));
    HurtCountText->SetText(ConvertIntToStringWithCommas(fleetInfo.HurtCount));
    DeadCountText->SetText(ConvertIntToStringWithCommas(fleetInfo.DeadCount));
    // Has to be stored before OnDebugInfo is called below, as that builds its text from this
    // member.
    _battleDamage = fleetInfo.BattleDamage;
    if (!_listener)
        _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &BattleReportPlayerShipItemUI::OnDebugInfo);
    OnDebugInfo(false, _listener && _listener->Value());
}

void BattleReportPlayerShipItemUI::OnDebugInfo(bool previous, bool current) {
    HOTFIX(OnDebugInfo, previous, current);
    BattleDamageText->SetText(current ? "Battle Damage " + std::to_string(_battleDamage) : "");
}
