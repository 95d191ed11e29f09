/*
 * Builds the table that tells which type of value belongs to each property name. The constructor
 * lists the names in groups, one group for each type, and passes them one at a time to
 * AddNameToTypeMapping, which fills nameToTypeDic and refuses a second entry for a name. Each
 * object fills a table of its own, and more names can be added to it after construction.
 */
#include "ui/binding/PropertyNameInfo.h"

#include "core/log/Debug.h"

namespace PropertyObserve {

PropertyNameInfo::PropertyNameInfo() {
    using enum PropertyKey;
    // A new key belongs in the row of the type its values have, whatever its name suggests:
    // IntProperty3, IntProperty4, IntProperty5 and IntProperty6 stand for a Quaternion, a Vector2,
    // a Vector3 and a Color.
    const std::pair<PropertyType, std::vector<PropertyKey>> types[] = {
        {PropertyType::Int,
         {IntProperty,
          IntProperty2,
          TacticsPoint,
          AttackerForce,
          DefenderForce,
          AttackerDynamicForce,
          DefenderDynamicForce,
          FortressDynamicForce,
          PlayerLevel,
          PlayerExp,
          PlayerVip,
          PlayerVipExp,
          PlayerVipContinuousDays,
          PlayerHasEnergy,
          PlayerHasStamina,
          PlayerGuildCoin,
          PlayerGuildCoinDaily,
          MailUnreadCount,
          HelpCount,
          GuildVerify,
          AlliesRequest,
          GuildAttack,
          GuildDefence,
          GuildBattle,
          GuildPoint,
          GuildDiagram,
          GuildGiftCount,
          GuildManagerCount,
          GuildTechCount,
          GuildGiftLevel,
          TalentPoint,
          PlayerInfoPoint,
          UncollectedQuestCount,
          MaxStamina,
          MaxEnergy,
          CaptainHintCount,
          ServerBuildID,
          PowerTowerNewCount,
          CapitalBuffCount,
          GuildEventCount,
          GuildBoardUnreadCount,
          SevenDayNotify}},
        {PropertyType::Long,
         {PlayerTotalPower, PlayerHasFood, PlayerHasMetal, PlayerHasOil, PlayerHasUranium, PlayerHasGold,
          PlayerHasDiamond, PlayerHonorPoint}},
        {PropertyType::ULong, {PlayerId}},
        {PropertyType::Float, {FloatProperty, HpPercentage, BattleElapsedTime}},
        {PropertyType::String,
         {StringProperty, DateTimeProperty, BattleTimeCountdown, AttackerLostForce, DefenderLostForce, PlayerName}},
        {PropertyType::Bool,
         {BoolProperty,
          ShowSubmarineDebugDraw,
          ShowBattleshipDebugDraw,
          ShowDestroyerDebugDraw,
          ShowAircraftCarrierDebugDraw,
          ShipMeshSwitch,
          MissleMeshSwitch,
          EnvironmentSwitch,
          EffectSwitch,
          UiSwitch,
          DebugInfoSwitch,
          NewbieSwitch,
          MainScene,
          WorldScene,
          BattleScene,
          EnableChangeAmount,
          EnableManufacture,
          EnablePurchase,
          AnyNewbieQuestFinished,
          BattlePause,
          WorkerSpeedUp,
          HasTidemootNotify}},
        {PropertyType::TimeSpan, {TimeSpanProperty}},
        {PropertyType::DateTime, {LocalDateTime, ServerBuildTime}},
        {PropertyType::Vector3, {IntProperty5}},
        {PropertyType::Vector2, {IntProperty4}},
        {PropertyType::Color, {IntProperty6}},
        {PropertyType::Quaternion, {IntProperty3}},
        {PropertyType::WorldMapPosition, {PlayerPosition}},
    };
    // Rows are taken from top to bottom, so a key listed under two types would keep the type of
    // the upper row, and the lower one would only be logged.
    for (const auto& [type, keys] : types)
        for (const PropertyKey key : keys) AddNameToTypeMapping(key, type);
}

void PropertyNameInfo::AddNameToTypeMapping(PropertyKey key, PropertyType type) {
    // The insertion does nothing when the key is present, even if the type is the same, and the
    // flag it returns then leads to the log entry. Adding PlayerId as Int after construction, for
    // example, logs an error and leaves it as ULong.
    if (!nameToTypeDic.try_emplace(key, type).second)
        CommonUtility::Debug::LogErrorFormat(
            "propertyName( {0} ) existed in NameToType Map!!!! Please check setting!!!!", key);
}

}  // namespace PropertyObserve
