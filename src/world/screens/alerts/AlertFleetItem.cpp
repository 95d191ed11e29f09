/*
 * Adds to the row of an approaching troop a part that folds open to show its ships. Refresh fills
 * the row and hands over to ResizeItem, which asks the container whether this packet is open; a
 * click on the details flips that state in the container and runs ResizeItem again. Because the
 * state is looked up by packet and not kept here, a row that is given another packet takes on the
 * state of that one.
 */
#include "world/screens/alerts/AlertFleetItem.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "protocol/messages/WorldMap.h"
#include "social/screens/reports/BattleReportEquipmentUI.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/text/LocationTextUI.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/alerts/AlertSystem.h"
#include "world/screens/alerts/AlertMultiFleet.h"
#include "world/screens/alerts/AlertSingleFleet.h"

ENGINE_COMPONENT(AlertFleetItem);

void AlertFleetItem::Refresh(const Packet& packet) {
    HOTFIX(Refresh, packet);
    AlertItem::Refresh(packet);
    const bool isSingle = packet->army.size() == 1;
    _playerCountGo->SetActive(!isSingle);
    // Three armies out of at most five read "3/5". A packet without armies is not single either,
    // and reads 0 before the slash.
    if (!isSingle) _playerCount->SetText(Core::Format("{0}/{1}", packet->army.size(), packet->maxArmyCount.Value()));

    // Left empty for a rally, which hides the text and makes MoveToSenderPosition return at once.
    _senderPostion = isSingle ? PositionIn(packet->senderPosition) : std::nullopt;
    ShowPlace(_senderPositionText, _senderPostion, TableManager::WorldBuildingSettings::CapitalSize());

    const bool hasEquipment = isSingle && packet->army[0] && !packet->army[0]->armyEquipmentUnits.empty();
    _showEquip->GetObject().SetActive(
        hasEquipment && NeedSubsystem<AlertSystem>().GetAlertMode(eAlertType::FleetEquip) == eAlertValueMode::Complete);
    ResizeItem();
}

IAlertFleetItemContainer& AlertFleetItem::Container() const {
    return *_itemContainerGo->Get<IAlertFleetItemContainer>();
}

void AlertFleetItem::ResizeItem() {
    HOTFIX(ResizeItem);
    const bool isOpen = Container().GetItemState(_packet);
    const auto type = ETroopType(_packet->troopType.Value());
    const bool isRally = type == ETroopType::eRALLY || type == ETroopType::eRALLY_ATTACK_PLAYER;
    _showDetail->GetTransform().SetLocalScale({1, isOpen ? 1.f : -1.f, 1});
    _multiFleet->GetObject().SetActive(isOpen && isRally);
    _singleFleet->GetObject().SetActive(isOpen && !isRally);
    // Both panels are inactive in a closed row, so filling them waits until it opens.
    if (!isOpen) return;
    isRally ? _multiFleet->Refresh(*_packet) : _singleFleet->Refresh(*_packet);
}

void AlertFleetItem::OnDetailClick() {
    HOTFIX(OnDetailClick);
    Container().ToggleState(_packet);
    ResizeItem();
    // Comes after ResizeItem, so that the layout is made with the panels already switched.
    Container().LayoutImmediately();
}

void AlertFleetItem::OnEquipClick() {
    HOTFIX(OnEquipClick);
    _equipListUI->GetObject().SetActive(true);
    // Throws on an empty army list; Refresh shows the equipment button just for a single army that
    // has equipment.
    _equipListUI->Init(_packet->army.at(0)->armyEquipmentUnits);
}

void AlertFleetItem::MoveToSenderPosition() {
    HOTFIX(MoveToSenderPosition);
    if (!_senderPostion || NeedSubsystem<AlertSystem>().GetAlertMode(eAlertType::Position) != eAlertValueMode::Complete)
        return;
    WorldSceneUtility::MoveCameraToWorldScenePosition(*_senderPostion, 1);
    if (SceneManager::Instance()->CurrentSceneType() == Utility::Scene::SceneType::WorldScene)
        UIManager::Instance()->DestroyUI(UIName::RedAlertUI);
}
