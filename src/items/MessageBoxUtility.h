#pragma once

#include <cstdint>

#include "engine/object/Callback.h"

namespace TableManager {
class ItemSetting;
}
struct CapitalTileInfo;
struct GuildBuildingTileInfo;
struct ResourceTileInfo;

/// The questions and refusals that many screens share.
class MessageBoxUtility {
public:
    using Action = Engine::Callback<void()>;

    /// Checks the player's gold, and asks before it is spent. The item chooses the sound and may be null.
    static void BuyAndUseItemConfirm(int totalPrice, const Action& doNext, const TableManager::ItemSetting* item);
    /// The same for gold that is known to be there.
    static void ConfirmPurchase(std::int64_t totalPrice, const Action& doNext, const TableManager::ItemSetting* item);
    /// Leads to the store. It takes the place of the box on the screen.
    static void GoldNotEnough();
    /// Only a hint.
    static void ShowUseWillOverLimitConfirm();
    /// A stage's attempts are used up. Leads to the VIP privileges.
    static void ShowPVEStageLimit();

    // Before an action on the world map. Each check answers true when the action may go on. Otherwise it has told the
    // player why not; a box that asks him runs the continuation from its positive button.
    static bool CheckTroopCountEnoughAndAlert();
    static bool CheckCommandCenterBuiltAndAlert();
    static bool CheckTargetShieldStateAndAlert(const CapitalTileInfo& capitalInfo);
    static bool CheckTargetAntiScoutStateAndAlert(const CapitalTileInfo& capitalInfo);
    static bool CheckTargetFriendlyAndAlert(int targetGuildId, const Action& onConfirm);
    /// The action would end the player's own shield.
    static bool CheckSelfSheildStateAndAlert(const Action& doScout);
    static bool CheckSelfSheildStateAndAlertAndUnableRecallTroop(const Action& doScout);
    // The player has the food that a scout costs.
    static bool CheckScoutCapitalCostEnuoughAndShowUi(int targetLevel);
    static bool CheckScoutResourceTileCostEnuoughAndShowUi(const ResourceTileInfo& resourceTileInfo);
    static bool CheckScoutGuildBuildingCostEnuoughAndShowUi(const GuildBuildingTileInfo& buildingTileInfo);

    // All checks of an action, which then runs at most once: inside the call, or after the player has confirmed.
    static void ScoutCapital(const CapitalTileInfo& capitalInfo, const Action& doScout);
    static void AttackCapital(const CapitalTileInfo& capitalInfo, const Action& doAttack);
    static void RallyAttackCapital(const CapitalTileInfo& capitalInfo, const Action& doRallyAttack);
    static void ScoutResourceTile(const ResourceTileInfo& resourceTileInfo, const Action& doScout);
    static void AttackResouceTile(const ResourceTileInfo& resourceTileInfo, const Action& onAttack);
    static void ScoutWorldBuilding(const GuildBuildingTileInfo& buildingTileInfo, const Action& doScout);
    static void AttackWorldBuilding(const GuildBuildingTileInfo& buildingTileInfo, const Action& doAttack);
    static void RallyAttackWorldBuilding(const GuildBuildingTileInfo& buildingTileInfo, const Action& doRallyAttack);
    /// Always asks first.
    static void JoinRally(const Action& doRallyAttack);
};
