/*
 * Fills a row with the sender of a troop and with its target. The base Refresh has to run first,
 * since ShowSender and ShowTarget take no arguments and read the packet and position it stored.
 * The sender's name, alliance, power and ship count go through GetAlertContent, which can withhold
 * or blur them, while the target is written as the packet and the tables give it. Last, the
 * container turns the troop type into a state for the two switches.
 */
#include "world/screens/alerts/AlertItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "core/types/Saturate.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/LocationTextUI.h"
#include "ui/text/UITextHandler.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(AlertItem);

void AlertItem::Refresh(const Packet& packet) {
    HOTFIX(Refresh, packet);
    AlertRow::Refresh(packet);
    ShowSender();
    ShowTarget();
    const int state =
        _itemContainerGo->Get<IAlertItemContainer>()->GetAlertState(ETroopType(packet->troopType.Value()));
    // Both switches are optional fields, so a layout may leave them empty.
    if (_backgroundSwitch) _backgroundSwitch->Switch(state);
    if (_actTypeSwitch) _actTypeSwitch->Switch(state);
}

void AlertItem::ShowSender() {
    HOTFIX(ShowSender);
    const std::string name = GetAlertContent(eAlertType::Name, _packet->senderName);
    const std::string alliance = GetAlertContent(eAlertType::GuildName, _packet->senderGuildName);
    // With no alliance text the name stands alone, without the decoration for a member.
    _senderName->SetText(alliance.empty() ? Core::AsWritten(name)
                                          : ORVUtility::NameWithKingdomAndGuild(0, alliance, name));
    _senderPortrait->ShowOtherPlayer(_packet->senderName);

    _senderPowerGo->SetActive(_packet->senderPower != 0);
    if (_packet->senderPower != 0) _senderPower->SetText(GetAlertContent(eAlertType::ArmyPower, _packet->senderPower));

    // Summed in 64 bits, as many fleets together can exceed an int: two of 1,500,000,000 make
    // 3,000,000,000. Saturate brings the sum back to an int for display. Null armies and fleets
    // are skipped.
    std::int64_t ships = 0;
    for (const auto& army : _packet->army)
        if (army)
            for (const auto& fleet : army->fleets)
                if (fleet) ships += fleet->fleetSize;
    // A sum of zero hides the whole element instead of showing a 0, just as with the power above.
    _senderFleetSizeGo->SetActive(ships != 0);
    if (ships != 0) _senderFleetSize->SetText(GetAlertContent(eAlertType::FleetCount, Core::Saturate(ships)));
}

void AlertItem::ShowTarget() {
    HOTFIX(ShowTarget);
    constexpr int OtherPlayer = 3;
    const Wire::TroopTargetInfo& target = Target();
    ShowPlace(_targetLocation, _location, TableManager::WorldBuildingSettings::CapitalSize());

    // Kept as a plain int so that it can be compared with OtherPlayer as well as with the
    // enumerators. A kind that matches no branch below leaves name and icon unchanged.
    const int kind = target.type;
    const bool isOwnPort = kind == int(EBattleTargetType::eCapital);
    const bool isPlayer = isOwnPort || kind == OtherPlayer;
    // Set in both directions on each refresh, since the row may have shown another kind of target
    // before.
    _targetPortrait->GetObject().SetActive(isPlayer);
    _targetIcon->GetObject().SetActive(!isPlayer);
    _targetLevel->GetObject().SetActive(isOwnPort);
    if (isOwnPort) {
        _targetPortrait->ShowSelf();
        _targetName->SetText(Core::AsWritten(target.playerName));
        // The packet is not asked for this level: the target is the player himself, so his own
        // system supplies it.
        _targetLevel->SetText(Core::Format("Lv{0}", NeedSubsystem<PlayerSystem>().Level().Value()));
    } else if (kind == OtherPlayer) {
        _targetPortrait->ShowOtherPlayer(target.playerName);
        _targetName->SetText(ORVUtility::NameWithGuildName(target.guildName, target.playerName));
    } else if (kind == int(EBattleTargetType::eGuildBuilding)) {
        // Two lookups in a chain: the level row, taken at level 1, gives the icon and the
        // building's id, and that id gives the name. If either is missing, nothing is changed.
        const auto* const level =
            TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(target.worldBuildingLevelId, 1);
        const auto* const building =
            level ? TableManager::WorldBuildingSettings::Get(level->WorldBuildingId()) : nullptr;
        if (building) ShowTarget(building->Name, level->IconResource);
    } else if (kind == int(EBattleTargetType::eResourceTile)) {
        if (const auto* const tile = TableManager::ResourceTileSettings::Get(target.resourceTileID))
            ShowTarget(tile->Name, tile->IconResources1);
    } else if (kind == int(EBattleTargetType::eSuperResourceTile)) {
        if (const auto* const tile = TableManager::SuperResourceTileSettings::Get(target.resourceTileID))
            ShowTarget(tile->Name, tile->IconResources1);
    }
}

// Here the name is a text key that gets translated, unlike the player names above, which are shown
// as they are.
void AlertItem::ShowTarget(const std::string& name, int iconResource) {
    HOTFIX(ShowTarget, name, iconResource);
    _targetName->SetText(LocalizationManager::GetTextValue(name));
    ImageLoader::LoadByIconResourceId(iconResource, _targetIcon);
}
