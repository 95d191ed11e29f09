#pragma once

#include "core/types/EnumNames.h"

namespace PropertyObserve {

/// The names under which values are published for others to watch. Scene data names them by their texts.
NAMED_ENUM(PropertyKey, None = 0, IntProperty, IntProperty2, FloatProperty, HpPercentage, StringProperty, BoolProperty,
           TimeSpanProperty, DateTimeProperty, IntProperty3, IntProperty4, IntProperty5, IntProperty6,
           ShowSubmarineDebugDraw, ShowBattleshipDebugDraw, ShowDestroyerDebugDraw, ShowAircraftCarrierDebugDraw,
           ShipMeshSwitch, MissleMeshSwitch, EnvironmentSwitch, EffectSwitch, UiSwitch, DebugInfoSwitch, NewbieSwitch,
           LocalDateTime, ServerBuildTime, TacticsPoint, BattleElapsedTime, BattleTimeCountdown, AttackerForce,
           DefenderForce, AttackerDynamicForce, DefenderDynamicForce, FortressDynamicForce, AttackerLostForce,
           DefenderLostForce, PlayerId, PlayerName, PlayerLevel, PlayerExp, PlayerVip, PlayerVipExp,
           PlayerVipContinuousDays, PlayerTotalPower, PlayerHasEnergy, PlayerHasStamina, PlayerHasFood, PlayerHasMetal,
           PlayerHasOil, PlayerHasUranium, PlayerHasGold, PlayerHasDiamond, PlayerHonorPoint, PlayerPosition,
           PlayerGuildCoin, PlayerGuildCoinDaily, PlayerStaminaReveseTime, MailUnreadCount, HelpCount, GuildVerify,
           AlliesRequest, GuildAttack, GuildDefence, GuildBattle, GuildPoint, GuildDiagram, GuildGiftCount,
           GuildManagerCount, GuildTechCount, GuildGiftLevel, TalentPoint, PlayerInfoPoint, UncollectedQuestCount,
           MainScene, WorldScene, BattleScene, MaxStamina, MaxEnergy, PVEItemCount, CaptainHintCount, ServerBuildID,
           PowerTowerNewCount, CapitalBuffCount, GuildEventCount, GuildBoardUnreadCount, EnableChangeAmount,
           EnableManufacture, EnablePurchase, AnyNewbieQuestFinished, BattlePause, WorkerSpeedUp, WorldMapLoading,
           PrivacyPolicyVersion, HasTidemootNotify, SevenDayNotify);

}  // namespace PropertyObserve
