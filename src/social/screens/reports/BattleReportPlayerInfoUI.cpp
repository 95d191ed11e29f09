/*
 * Fills a panel with one player's part in a battle. Init shows the player, the numbers, the
 * captains and the ship rows straight from the record, and stores the equipment and the battle
 * damage, since OnEquipmentDetail and OnDebugInfo need them after Init has returned. Init may run
 * again on the same object with another fleet, but it subscribes to the debug switch only once.
 */
#include "social/screens/reports/BattleReportPlayerInfoUI.h"

#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/properties/PropertyKey.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailExtraData.h"
#include "social/screens/reports/BattleReportCaptainUI.h"
#include "social/screens/reports/BattleReportEquipmentUI.h"
#include "social/screens/reports/BattleReportPlayerShipItemUI.h"
#include "social/screens/reports/ReportedPlayer.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/text/LocationTextUI.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(BattleReportPlayerInfoUI);

void BattleReportPlayerInfoUI::Init(const MailExtraData::PlayerFleet& playerFleet, const std::string& mvpName,
                                    BattleReportEquipmentUI* equip, bool isNPC) {
    HOTFIX(Init, playerFleet, mvpName, equip, isNPC);
    _equipUI = equip;
    // The list is stored as a member, and its units are held by shared pointers, so the equipment
    // can still be shown when the mail record is gone.
    _equipment = playerFleet.EquipmentList;
    _battleDamageCount = playerFleet.BattleDamageCount;

    ShowReportedPlayer(playerFleet, isNPC, *PlayerIcon, *PlayerNameText);
    // The place of a computer's fleet is not told: listeners get false, though the text below is
    // filled all the same.
    CoordinateEvent.Raise(!isNPC);
    CoordinateText->Init(playerFleet.KingdomID, playerFleet.PosX, playerFleet.PosY,
                         TableManager::WorldBuildingSettings::CapitalSize());
    MVPObj->SetActive(playerFleet.PlayerName == mvpName);

    // The places are indices into FleetValueTexts. Place 1 is left out here because OnDebugInfo
    // writes it.
    const auto show = [this](std::size_t place, std::int64_t amount) {
        FleetValueTexts[place]->SetText(ORVUtility::ConvertIntToStringWithCommas(amount));
    };
    show(0, playerFleet.FleetCount);
    show(2, playerFleet.AliveCount);
    show(3, playerFleet.DeadCount);
    // Widened to 64 bits before the sign is turned, so that a 32-bit or unsigned amount cannot
    // wrap: 1500 is handed on as -1500.
    show(4, -std::int64_t(playerFleet.ReducePower));
    show(5, playerFleet.KillCount);
    show(6, playerFleet.HurtCount);
    ShowCaptains(playerFleet);
    _shipUIList.Show(*ShipUI, playerFleet.FleetInformationList,
                     [](BattleReportPlayerShipItemUI& row, const MailExtraData::FleetInformation& ships) {
                         row.Init(ships.ShipID, ships);
                     });

    if (!_listener)
        _listener = SubscribeProperty<bool>(PropertyKey::DebugInfoSwitch, &BattleReportPlayerInfoUI::OnDebugInfo);
    // Sets the debug line at once for the new fleet instead of waiting for the switch to change.
    // Without a listener it counts as off.
    OnDebugInfo(false, _listener && _listener->Value());
}

void BattleReportPlayerInfoUI::ShowCaptains(const MailExtraData::PlayerFleet& fleet) {
    HOTFIX(ShowCaptains, fleet);
    std::int64_t exp = 0;
    // Walks the slots and not the captains, so that slots without one are hidden. With three slots
    // and one captain, slots 1 and 2 go dark; the sum takes in the captains shown.
    for (std::size_t slot = 0; slot < CaptainUIs.Size(); ++slot) {
        const auto captain = slot < fleet.CaptainList.size() ? fleet.CaptainList[slot] : nullptr;
        CaptainUIs[slot]->GetObject().SetActive(captain != nullptr);
        if (!captain) continue;
        CaptainUIs[slot]->Init(captain->id, captain->quality, captain->level, captain->exp);
        exp += captain->exp;
    }
    GetEXPText->SetText(ORVUtility::ConvertIntToStringWithCommas(exp));
}

void BattleReportPlayerInfoUI::OnEquipmentDetail() {
    HOTFIX(OnEquipmentDetail);
    if (!_equipUI) return;
    _equipUI->GetObject().SetActive(true);
    _equipUI->Init(_equipment);
}

void BattleReportPlayerInfoUI::OnDebugInfo(bool previous, bool current) {
    HOTFIX(OnDebugInfo, previous, current);
    FleetValueTexts[1]->SetText(current ? "Battle Damage " + std::to_string(_battleDamageCount) : "");
}
