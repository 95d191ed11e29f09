// The checks and questions that come before an action on the world map.

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "items/MessageBoxUtility.h"
#include "items/ReousrceUseUiData.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/WorldMap.h"
#include "tables/Formula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/fleets/FleetSystem.h"
#include "world/map/TileInfo.h"

namespace {

using WorldAction = MessageBoxUtility::Action;

// Passes the result through, so that a check and its hint fit into one return.
bool HintUnless(bool passes, const char* hint) {
    if (!passes) HintManager::PushHintMessage(hint);
    return passes;
}

// Always false: the caller stops here, and whatever follows depends on the callback of the box.
bool RefuseWith(const MessageBoxRequest& box) {
    MessageBoxManager::Instance()->Show(box);
    return false;
}

// The action is copied, because the player answers after the caller has returned and a reference
// would no longer hold.
MessageBoxRequest::Callback Confirming(const WorldAction& action) {
    return MessageBoxRequest::Callback::Unowned([action](const MessageBoxRequest&) { action(); });
}

// The state alone is not enough: with 0 time left it counts as over, even while State still names
// it.
bool IsRunning(const CapitalTileInfo& capital, EPlayerCapitalState state) {
    return capital.State == state && capital.StateRestTime() > 0;
}

// True means that the action may run now. False means that a box has taken over, and confirming it
// runs the action directly, without repeating earlier checks. The box makers are parameters so
// that both public variants share one decision.
bool CheckOwnShield(const WorldAction& action, decltype(MessageBoxRequest::CreateCloseShieldAlert) closeShieldBox,
                    decltype(MessageBoxRequest::CreateEnterFuriousAlert) furyBox) {
    const auto* const buffs = GetSubsystem<CapitalBuffSystem>();
    if (!buffs || !buffs->HasCapitalBuffType(CapitalBuffType::Shield)) return true;
    const auto* const port = GetSubsystem<BuildingSystem>();
    const int level = port ? port->GetMaxBuildingLevel(ConstantDefine::HeadquarterId) : -1;
    const auto* const fury = TableManager::LevelFunctionSettings::GetSettingByTypeAndLevel(
        int(TableManager::LevelFunctionType::Fury), level);
    // Without a setting for this level there is no question to choose, and the action goes on even
    // with the shield up.
    if (!fury) return true;
    // Value1 picks the question: 0 asks about closing the shield, while 30 asks about fury and is
    // handed to that box.
    return RefuseWith(fury->Value1 < 1 ? closeShieldBox(Confirming(action), "{Message_100080}")
                                       : furyBox(fury->Value1, Confirming(action), "{Message_100037}"));
}

// A stock equal to the cost is enough: with 500 food a cost of 500 passes, while 501 opens the
// resource window. That window gets no action to continue with, so the player has to start the
// scouting again. A missing player subsystem counts as too little food.
bool CheckFoodForScout(int cost) {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (player && player->FoodRes().Value() >= cost) return true;
    const auto need = std::make_shared<ReousrceUseUiData>();
    need->targetRecourceId = int(EItemType::eFOOD_CARD);
    need->SetFood(cost);
    UIManager::Instance()->Show(UIName::ResourceUseUI, need);
    return false;
}

/// How all actions against somebody end: the question about a friend, the cost, and the player's own shield.
void ConfirmHostility(int targetGuildId, const WorldAction& action, std::function<bool()> checkCost = nullptr) {
    // This runs either at once or when the question about a friend is confirmed, so action and
    // checkCost are copied to last until then.
    const auto rest = WorldAction::Unowned([action, checkCost] {
        // The cost comes before the shield, because confirming the shield box runs the action
        // itself and would pass by a later check. An empty checkCost means that there is nothing
        // to pay.
        if ((!checkCost || checkCost()) && MessageBoxUtility::CheckSelfSheildStateAndAlert(action)) action();
    });
    // On false the box already holds rest; running it here too would act before the player agrees.
    if (MessageBoxUtility::CheckTargetFriendlyAndAlert(targetGuildId, rest)) rest();
}

}  // namespace

bool MessageBoxUtility::CheckTroopCountEnoughAndAlert() {
    HOTFIX_STATIC(MessageBoxUtility, CheckTroopCountEnoughAndAlert);
    const auto* const fleets = GetSubsystem<FleetSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Two troops with three queues pass, three with three give the hint. A missing subsystem gives
    // it as well.
    return HintUnless(
        fleets && player && std::ssize(fleets->TroopGroupInst().TroopDict) < player->TravelQueueCount().Value(),
        "{Message_100073}");
}

bool MessageBoxUtility::CheckCommandCenterBuiltAndAlert() {
    HOTFIX_STATIC(MessageBoxUtility, CheckCommandCenterBuiltAndAlert);
    std::vector<BuildingSystem::Space> spaces;
    if (const auto* const port = GetSubsystem<BuildingSystem>())
        port->GetSpaceInfoByBuildingId(ConstantDefine::CommandCenter, spaces, false);
    // Without the building subsystem the list stays empty, which counts as not built.
    return HintUnless(!spaces.empty(), "{Message_100140}");
}

bool MessageBoxUtility::CheckTargetShieldStateAndAlert(const CapitalTileInfo& capitalInfo) {
    HOTFIX_STATIC(MessageBoxUtility, CheckTargetShieldStateAndAlert, capitalInfo);
    // No action is handed to this box, so the player cannot confirm his way past the target's
    // shield.
    return !IsRunning(capitalInfo, EPlayerCapitalState::ePLAYER_CAPITAL_STATE_SHIELD) ||
           RefuseWith(MessageBoxRequest::CreateTargetShield());
}

bool MessageBoxUtility::CheckTargetAntiScoutStateAndAlert(const CapitalTileInfo& capitalInfo) {
    HOTFIX_STATIC(MessageBoxUtility, CheckTargetAntiScoutStateAndAlert, capitalInfo);
    if (!IsRunning(capitalInfo, EPlayerCapitalState::ePLAYER_CAPITAL_STATE_ANTI_SCOUT)) return true;
    // The box for a shielded target is borrowed and only its text replaced.
    auto box = MessageBoxRequest::CreateTargetShield();
    box.SetContentText("{Message_100082}", {"{CapitalBuffType_6}"});
    return RefuseWith(box);
}

// On false, onConfirm belongs to the box. A target id of 0, a missing alliance subsystem, no
// alliance of the player's own or no relation to the target lets the action go on unasked.
bool MessageBoxUtility::CheckTargetFriendlyAndAlert(int targetGuildId, const Action& onConfirm) {
    HOTFIX_STATIC(MessageBoxUtility, CheckTargetFriendlyAndAlert, targetGuildId, onConfirm);
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const DetailGuildInfo* const own = alliances && targetGuildId != 0 ? alliances->GuildInfo() : nullptr;
    const auto relation = own ? own->GetRelation(targetGuildId) : nullptr;
    return !relation || relation->relationType != EGuildRelation::eFriendly ||
           RefuseWith(MessageBoxRequest::CreateAttackFriendlyTargetAlert(Confirming(onConfirm)));
}

bool MessageBoxUtility::CheckSelfSheildStateAndAlert(const Action& doScout) {
    HOTFIX_STATIC(MessageBoxUtility, CheckSelfSheildStateAndAlert, doScout);
    return CheckOwnShield(doScout, MessageBoxRequest::CreateCloseShieldAlert,
                          MessageBoxRequest::CreateEnterFuriousAlert);
}

// Decides as the check above does, but with boxes of its own; JoinRally relies on it.
bool MessageBoxUtility::CheckSelfSheildStateAndAlertAndUnableRecallTroop(const Action& doScout) {
    HOTFIX_STATIC(MessageBoxUtility, CheckSelfSheildStateAndAlertAndUnableRecallTroop, doScout);
    return CheckOwnShield(doScout, MessageBoxRequest::CreateCloseShieldAlertAndUnableRecalTroop,
                          MessageBoxRequest::CreateEnterFuriousAlertAndUnableRecallTroop);
}

bool MessageBoxUtility::CheckScoutCapitalCostEnuoughAndShowUi(int targetLevel) {
    HOTFIX_STATIC(MessageBoxUtility, CheckScoutCapitalCostEnuoughAndShowUi, targetLevel);
    return CheckFoodForScout(Formula::ScoutCapitalRequirement(targetLevel));
}

bool MessageBoxUtility::CheckScoutResourceTileCostEnuoughAndShowUi(const ResourceTileInfo& resourceTileInfo) {
    HOTFIX_STATIC(MessageBoxUtility, CheckScoutResourceTileCostEnuoughAndShowUi, resourceTileInfo);
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    return CheckFoodForScout(resourceTileInfo.IsSupper ? constants.DetectRequirement_other_2
                                                       : constants.DetectRequirement_other_1);
}

bool MessageBoxUtility::CheckScoutGuildBuildingCostEnuoughAndShowUi(const GuildBuildingTileInfo& buildingTileInfo) {
    HOTFIX_STATIC(MessageBoxUtility, CheckScoutGuildBuildingCostEnuoughAndShowUi, buildingTileInfo);
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    const bool isTower = buildingTileInfo.BuildingSetting && buildingTileInfo.BuildingSetting->IsTower();
    // A building without a setting counts as no tower and takes the second amount. For resource
    // tiles it is the IsSupper ones that take it.
    return CheckFoodForScout(isTower ? constants.DetectRequirement_other_1 : constants.DetectRequirement_other_2);
}

void MessageBoxUtility::ScoutCapital(const CapitalTileInfo& capitalInfo, const Action& doScout) {
    HOTFIX_STATIC(MessageBoxUtility, ScoutCapital, capitalInfo, doScout);
    // The checks stop at the first refusal, so the player gets one hint or box at a time. Those
    // that no answer can lift come first, and the questions follow in ConfirmHostility. The level
    // is captured by value, since the tile's data may be gone when the player answers.
    if (CheckTroopCountEnoughAndAlert() && CheckTargetShieldStateAndAlert(capitalInfo) &&
        CheckTargetAntiScoutStateAndAlert(capitalInfo))
        ConfirmHostility(capitalInfo.GuildId, doScout,
                         [level = capitalInfo.Level] { return CheckScoutCapitalCostEnuoughAndShowUi(level); });
}

// The target's anti-scout state is not asked about here, and without a cost check only the
// questions about the friend and the own shield remain.
void MessageBoxUtility::AttackCapital(const CapitalTileInfo& capitalInfo, const Action& doAttack) {
    HOTFIX_STATIC(MessageBoxUtility, AttackCapital, capitalInfo, doAttack);
    if (CheckTroopCountEnoughAndAlert() && CheckTargetShieldStateAndAlert(capitalInfo))
        ConfirmHostility(capitalInfo.GuildId, doAttack);
}

void MessageBoxUtility::RallyAttackCapital(const CapitalTileInfo& capitalInfo, const Action& doRallyAttack) {
    HOTFIX_STATIC(MessageBoxUtility, RallyAttackCapital, capitalInfo, doRallyAttack);
    // A rally needs the command center on top of all that a plain attack needs, and then takes the
    // attack's path with its own action.
    if (CheckCommandCenterBuiltAndAlert()) AttackCapital(capitalInfo, doRallyAttack);
}

// The cost check holds a copy of the tile's data, because it may run late: MineWindow passes a
// local value that ends with its click handler.
void MessageBoxUtility::ScoutResourceTile(const ResourceTileInfo& resourceTileInfo, const Action& doScout) {
    HOTFIX_STATIC(MessageBoxUtility, ScoutResourceTile, resourceTileInfo, doScout);
    if (CheckTroopCountEnoughAndAlert())
        ConfirmHostility(resourceTileInfo.GuildId, doScout,
                         [resourceTileInfo] { return CheckScoutResourceTileCostEnuoughAndShowUi(resourceTileInfo); });
}

void MessageBoxUtility::AttackResouceTile(const ResourceTileInfo& resourceTileInfo, const Action& onAttack) {
    HOTFIX_STATIC(MessageBoxUtility, AttackResouceTile, resourceTileInfo, onAttack);
    if (CheckTroopCountEnoughAndAlert()) ConfirmHostility(resourceTileInfo.GuildId, onAttack);
}

void MessageBoxUtility::ScoutWorldBuilding(const GuildBuildingTileInfo& buildingTileInfo, const Action& doScout) {
    HOTFIX_STATIC(MessageBoxUtility, ScoutWorldBuilding, buildingTileInfo, doScout);
    if (CheckTroopCountEnoughAndAlert())
        ConfirmHostility(buildingTileInfo.GuildId, doScout,
                         [buildingTileInfo] { return CheckScoutGuildBuildingCostEnuoughAndShowUi(buildingTileInfo); });
}

// Buildings have no check of a shield on the target, unlike capitals; the player's own shield is
// still asked about.
void MessageBoxUtility::AttackWorldBuilding(const GuildBuildingTileInfo& buildingTileInfo, const Action& doAttack) {
    HOTFIX_STATIC(MessageBoxUtility, AttackWorldBuilding, buildingTileInfo, doAttack);
    if (CheckTroopCountEnoughAndAlert()) ConfirmHostility(buildingTileInfo.GuildId, doAttack);
}

void MessageBoxUtility::RallyAttackWorldBuilding(const GuildBuildingTileInfo& buildingTileInfo,
                                                 const Action& doRallyAttack) {
    HOTFIX_STATIC(MessageBoxUtility, RallyAttackWorldBuilding, buildingTileInfo, doRallyAttack);
    if (CheckCommandCenterBuiltAndAlert()) AttackWorldBuilding(buildingTileInfo, doRallyAttack);
}

void MessageBoxUtility::JoinRally(const Action& doRallyAttack) {
    HOTFIX_STATIC(MessageBoxUtility, JoinRally, doRallyAttack);
    // This box appears only when the shield check raised none; otherwise that one is already
    // asking and carries the action. Joining is thus confirmed in either case, with one box and
    // not two.
    if (CheckTroopCountEnoughAndAlert() && CheckSelfSheildStateAndAlertAndUnableRecallTroop(doRallyAttack))
        MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateUnableRecallAlert(Confirming(doRallyAttack)));
}
