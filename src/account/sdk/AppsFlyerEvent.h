/*
 * Declares the event names of the player's milestones and the checks that send them. The class has
 * no data of its own: everything is static, and the lock is kept in a shared service. A check
 * takes no arguments and reads the current progress itself, or treats the call as proof, so a
 * caller just has to call it after the change.
 */
#pragma once

namespace OrvSdk {

/// Tells the attribution service when the player reaches a milestone, once for each account and device, and Facebook
/// with it. The subsystems call the checks whenever something may have been reached.
class AppsFlyerEvent {
public:
    // The texts below are sent as they stand. A name is what tells one milestone from another when
    // asking whether it was sent before, so no two may share a text.
    static constexpr const char* CompleteTutorialChapter1 = "complete_tutorial_chapter1";
    static constexpr const char* CompletePve_1_3 = "complete_pve_1_3";

    // The number in a name is just text. The level that triggers it stands in a table in the
    // source file, and both must be changed together.
    static constexpr const char* UpgradeHeadquarterLv3 = "upgrade_headquarter_lv3";
    static constexpr const char* UpgradeHeadquarterLv4 = "upgrade_headquarter_lv4";
    static constexpr const char* UpgradeHeadquarterLv5 = "upgrade_headquarter_lv5";
    static constexpr const char* UpgradeHeadquarterLv6 = "upgrade_headquarter_lv6";
    static constexpr const char* UpgradeHeadquarterLv7 = "upgrade_headquarter_lv7";
    static constexpr const char* UpgradeHeadquarterLv8 = "upgrade_headquarter_lv8";
    static constexpr const char* UpgradeHeadquarterLv9 = "upgrade_headquarter_lv9";
    static constexpr const char* UpgradeHeadquarterLv10 = "upgrade_headquarter_lv10";
    static constexpr const char* UpgradeHeadquarterLv11 = "upgrade_headquarter_lv11";
    static constexpr const char* UpgradeHeadquarterLv12 = "upgrade_headquarter_lv12";

    static constexpr const char* ReachPower_50k = "reach_power_50k";
    static constexpr const char* ReachPower_100k = "reach_power_100k";
    static constexpr const char* ReachPower_500k = "reach_power_500k";
    static constexpr const char* ReachPower_1m = "reach_power_1m";
    static constexpr const char* ReachPower_5m = "reach_power_5m";

    // These follow the player's own level, not that of a captain.
    static constexpr const char* ReachCommanderLv5 = "reach_commander_lv5";
    static constexpr const char* ReachCommanderLv8 = "reach_commander_lv8";
    static constexpr const char* ReachCommanderLv10 = "reach_commander_lv10";
    static constexpr const char* ReachCommanderLv12 = "reach_commander_lv12";
    static constexpr const char* ReachCommanderLv15 = "reach_commander_lv15";
    static constexpr const char* ReachCommanderLv20 = "reach_commander_lv20";
    static constexpr const char* ReachCommanderLv25 = "reach_commander_lv25";
    static constexpr const char* ReachCommanderLv30 = "reach_commander_lv30";
    static constexpr const char* ReachCommanderLv35 = "reach_commander_lv35";
    static constexpr const char* ReachCommanderLv40 = "reach_commander_lv40";

    // Sent from the ship counter of the statistics, as the quest events below are from theirs.
    static constexpr const char* BuiltShips_300 = "built_ships_300";
    static constexpr const char* BuiltShips_1000 = "built_ships_1000";
    static constexpr const char* BuiltShips_5000 = "built_ships_5000";
    static constexpr const char* BuiltShips_10000 = "built_ships_10000";
    static constexpr const char* BuiltShips_20000 = "built_ships_20000";

    static constexpr const char* CompleteQuests_30 = "complete_quests_30";
    static constexpr const char* CompleteQuests_60 = "complete_quests_60";
    static constexpr const char* CompleteQuests_100 = "complete_quests_100";

    // These follow the number of captains owned.
    static constexpr const char* OwnCommanders_2 = "own_commanders_2";
    static constexpr const char* OwnCommanders_5 = "own_commanders_5";
    static constexpr const char* OwnCommanders_8 = "own_commanders_8";
    static constexpr const char* OwnCommanders_10 = "own_commanders_10";

    // The two commander names here concern captains, like OwnCommanders and unlike ReachCommander.
    static constexpr const char* FirstCommanderRankUp = "first_commander_rank_up";
    static constexpr const char* FirstCommanderLevelUp = "first_commander_level_up";
    static constexpr const char* FirstBuildEquipment = "first_build_equipment";
    static constexpr const char* FirstEquipmentLevelUp = "first_equipment_level_up";
    static constexpr const char* FirstEquipmentRankUp = "first_equipment_rank_up";
    static constexpr const char* FirstJoinguild = "first_joinguild";
    // Sent when the statistics count at least one attack on an alien of level 1 or level 2.
    static constexpr const char* FirstAttackMonsterLv1 = "first_attack_monster_lv1";
    static constexpr const char* FirstAttackMonsterLv2 = "first_attack_monster_lv2";

    // Sent on exactly that day after creation, and not made up for later.
    static constexpr const char* Day3Retention = "day3_retention";
    static constexpr const char* Day5Retention = "day5_retention";
    static constexpr const char* Day7Retention = "day7_retention";

    /// While it is set, no check but CheckContinuousLogin does anything. Test robots set it.
    static bool& s_lock_appsFlyer();

    // Like the captain, power and level checks, sends all milestones up to the current figure, so
    // a skipped call is made good by the next.
    static void CheckBuildingAppsFlyerEvent();
    static void CheckCaptainNumAppsFlyerEvent();
    // Call this just after a captain has really gained a level, since nothing here verifies it.
    // The same holds for the next three checks and for joining a guild.
    static void CheckCaptainLevelUpAppsFlyerEvent();
    static void CheckCaptainRankUpAppsFlyerEvent();
    static void CheckEquipmentLevelUpAppsFlyerEvent();
    static void CheckEquipmentRankUpAppsFlyerEvent();
    // Call it while the player has his first part: it sends nothing when the count is not 1.
    static void CheckBuildEquipmentAppsFlyerEvent();
    static void CheckJoinGuildAppsFlyerEvent();
    static void CheckPowerAppsFlyerEvent();
    static void CheckPlayerLevelAppsFlyerEvent();
    // Concerns chapter 1 alone, and the stage check below stage 13 alone.
    static void CheckChapterAppsFlyerEvent();
    static void CheckStageAppsFlyerEvent();
    // Covers ships, quests, alien attacks and retention in one call. It does nothing until the
    // statistics are there.
    static void CheckStatisticsInfoAppsFlyerEvent();
    /// Whether the player came on every day since the account was made. Checks again after midnight.
    static void CheckContinuousLogin();
};

}  // namespace OrvSdk
