#pragma once

#include "core/types/EnumNames.h"

/// The game subsystems. The class of a subsystem bears its name.
NAMED_ENUM(SubsystemType, LoginSystem = 0, TableSystem, DebugSystem, TestSystem, PmSystem, BattleSystem, PlayerSystem,
           BuildingSystem, MailSystem, ChatSystem, MilitarySystem, ItemSystem, ScheduleSystem, ShipSystem,
           CaptainSystem, WorksBureauSystem, FleetSystem, WorldMapSystem, GuildSystem, RallySystem, PowerTowerSystem,
           GuildBuildingSystem, AlertSystem, CityWallSystem, TechSystem, AchievementSystem, MarketSystem,
           GuildTechSystem, CapitalBuffSystem, StoreSystem, ActivitySystem, TalentSystem, NewbieSystem,
           WorldWeaponSystem, NotificationSystem, CountSystem);
