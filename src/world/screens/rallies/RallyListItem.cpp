/*
 * Draws one battle in the alliance's list and starts the player's quick way into it. SetData
 * stores the battle, draws it and starts the countdown; a row that is inactive at that moment puts
 * off the drawing until OnEnabled. The battle mode decides much of the rest: the background, the
 * status text, whether the join button shows and which data the fleet window opens with. For a
 * rally attack the player is asked first, and the rally is looked up again by its id once he
 * agrees.
 */
#include "world/screens/rallies/RallyListItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/LocationTextUI.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/fleets/FleetInitData.h"
#include "world/screens/rallies/AttackOrDefenceTargetIcon.h"
#include "world/screens/rallies/RallyJoining.h"
#include "world/screens/rallies/RallyStatusText.h"

ENGINE_COMPONENT(RallyListItem);

namespace {

using BattleSide = std::shared_ptr<Wire::RallyObjectInfo>;

// Falls back to 0, 0 in the given kingdom when the side or its position is missing, so callers
// need no check of their own before they draw a coordinate.
WorldMapPosition PlaceOf(const BattleSide& side, int kingdomId) {
    return side && side->position ? WorldMapPosition(kingdomId, side->position->x, side->position->y)
                                  : WorldMapPosition(kingdomId, 0, 0);
}

bool IsBuilding(const Wire::RallyObjectInfo& side) {
    return side.type == EBattleTargetType::eGuildBuilding;
}

/// In tiles.
int SizeOf(const Wire::RallyObjectInfo& side) {
    // A guild building has its size in its own table row; every other kind of target takes the
    // capital's setting.
    const auto* const row = IsBuilding(side) ? TableManager::WorldBuildingSettings::Get(side.worldBuildingId)
                                             : TableManager::WorldBuildingSettings::CapitalSetting();
    // Without a table row the target counts as a single tile.
    return row ? row->Size : 1;
}

}  // namespace

void RallyListItem::SetData(const RallyItemInfo& itemInfo) {
    HOTFIX(SetData, itemInfo);
    _itemInfo.emplace(itemInfo);
    // Cleared before UpdateView, which returns early on an inactive row. OnEnabled then sees that
    // the new battle is still to be drawn; otherwise the row would come back with the old one.
    _isInit = false;
    UpdateView();
    // Started even if the row was not drawn, since OnEnabled makes up for the drawing only and not
    // for the countdown.
    InitRallyCountdown();
}

void RallyListItem::OnEnabled() {
    HOTFIX(OnEnabled);
    // A row can be enabled before it was given a battle, and UpdateView reads _itemInfo unchecked.
    if (!_isInit && _itemInfo) UpdateView();
}

void RallyListItem::UpdateView() {
    HOTFIX(UpdateView);
    if (!GetObject().IsActive()) return;
    const Wire::RallyInfo& record = *_itemInfo->RallyInfo;
    SelfTargetNameText->SetStringKey(_itemInfo->GetSelfTargetName());
    EnemyTargetNameText->SetStringKey(_itemInfo->GetEnemyTargetName());
    SelfCoordinate->Init(PlaceOf(record.ourside, record.kingdomId), 1);
    EnemyCoordinate->Init(PlaceOf(record.enemyside, record.kingdomId), 1);
    PlayerArmyCountText->SetText(_itemInfo->GetArmyCountWithMaxCount());
    PlayerCountText->SetText(_itemInfo->GetPlayerCountAndMaxCount());
    EnemyCountText->SetText(_itemInfo->GetEnemyCount());
    // The number of the mode is the key of the switch, so the layout has to follow the order of
    // the enum.
    BKSwitch->Switch(int(_itemInfo->BattleMode));
    UpdateStatus();
    JoinedIcon->SetActive(_itemInfo->IsJoinRally(NeedSubsystem<PlayerSystem>().PlayerId().Value()));
    FastJoinButton->GetObject().SetActive(CanJoinFast());
    if (record.ourside) SelfTarget->SetTarget(*record.ourside);
    if (record.enemyside) EnemyTarget->SetTarget(*record.enemyside);
    _isInit = true;
}

void RallyListItem::UpdateStatus() {
    HOTFIX(UpdateStatus);
    const bool isRally =
        _itemInfo->BattleMode == BattleMode::RallyAttack || _itemInfo->BattleMode == BattleMode::RallyDefense;
    // Only the two rally modes take their phase from the record; all others show the text of
    // eRALLY_TROOP.
    ShowRallyStatus(*TimeStateText,
                    isRally ? _itemInfo->RallyInfo->status.Value() : int(EGuildRallyStatus::eRALLY_TROOP));
}

// Decides whether the quick button shows. It stays hidden when the own side is missing, bears the
// player's own name or is a resource tile of either kind. A rally attack must still be in
// eRALLY_PREPARE and not have the player in it yet; for the two defence modes listed, no more is
// asked.
bool RallyListItem::CanJoinFast() const {
    HOTFIX(CanJoinFast);
    const auto& player = NeedSubsystem<PlayerSystem>();
    const Wire::RallyInfo& record = *_itemInfo->RallyInfo;
    const BattleSide& side = record.ourside;
    if (!side || side->name == player.PlayerName().Value() || side->type == EBattleTargetType::eResourceTile ||
        side->type == EBattleTargetType::eSuperResourceTile)
        return false;
    switch (_itemInfo->BattleMode) {
        using enum BattleMode;
        case RallyAttack:
            return record.status == EGuildRallyStatus::eRALLY_PREPARE &&
                   !_itemInfo->IsJoinRally(player.PlayerId().Value());
        case RallyDefense:
        case SingleDefens:
            return true;
        default:
            return false;
    }
}

void RallyListItem::InitRallyCountdown() {
    HOTFIX(InitRallyCountdown);
    const Wire::RallyInfo& record = *_itemInfo->RallyInfo;
    _countdown.Start(record.startTimeOffset, record.waitingTime, {this, &RallyListItem::SetTime});
}

void RallyListItem::SetTime() {
    HOTFIX(SetTime);
    _countdown.Show(*RemainTimeText, *RemainTimeSlider);
}

void RallyListItem::OnClickItem() {
    HOTFIX(OnClickItem);
    if (_itemInfo)
        UIManager::Instance()->Show(UIName::GuildBattleDetailUI, Engine::MakeData(int(_itemInfo->RallyInfo->id)));
}

void RallyListItem::OnClickFastJoin() {
    HOTFIX(OnClickFastJoin);
    if (!_itemInfo) return;
    // Only a rally attack needs the player's consent first; the other modes go on at once with the
    // battle that the row holds.
    if (_itemInfo->BattleMode != BattleMode::RallyAttack) return DoFastJoin(*_itemInfo);
    // By the time that the player agrees, the row may show another battle.
    MessageBoxUtility::JoinRally({this, [id = int(_itemInfo->RallyInfo->id)] {
                                      // The id is captured by value, because _itemInfo can be
                                      // replaced while the question is open. A null result needs
                                      // no message here, as FindGatheringRally has told the player
                                      // already.
                                      if (const auto rally = FindGatheringRally(id)) DoFastJoin(RallyItemInfo(rally));
                                  }});
}

// Opens the window that fits the mode, from the battle passed in alone.
void RallyListItem::DoFastJoin(const RallyItemInfo& battle) {
    HOTFIX_STATIC(RallyListItem, DoFastJoin, battle);
    using namespace Utility::UI;
    const Wire::RallyInfo& record = *battle.RallyInfo;
    const auto own = PlaceOf(record.ourside, record.kingdomId), other = PlaceOf(record.enemyside, record.kingdomId);
    const auto open = [](auto data) { UIManager::Instance()->Show(UIName::FleetUI, std::move(data)); };
    switch (battle.BattleMode) {
        using enum BattleMode;
        case RallyAttack:
            // The own side's place is given, as that is where the leader has his port.
            return ChooseFleetForRally(battle, own.x, own.y);
        case ManyAttack:
        case SingleAttack: {
            // PlaceOf copes with a missing side and gives 0, 0, but the target's id and size are
            // read from the side itself, so an attack cannot go on without it.
            if (!record.enemyside) return Debug::LogError("Troop Destination is null!!");
            if (!MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
            const auto& target = *record.enemyside;
            // A guild building needs init data of its own type; the place, size and id are worked
            // out alike for both.
            if (IsBuilding(target))
                open(std::make_shared<FleetAttackGuildBuildingInitData>(target.areaObjectId, other.x, other.y,
                                                                        SizeOf(target), true));
            else
                open(
                    std::make_shared<FleetBattleInitData>(target.areaObjectId, other.x, other.y, SizeOf(target), true));
            return;
        }
        case RallyDefense:
        case ManyDefense:
        case SingleDefens:
            // The order matters: the troop check alerts the player, so it runs only if there is a
            // side to reinforce.
            if (record.ourside && MessageBoxUtility::CheckTroopCountEnoughAndAlert())
                open(std::make_shared<FleetReinforcementsInitData>(record.ourside->areaObjectId, own.x, own.y,
                                                                   SizeOf(*record.ourside)));
            return;
    }
}
