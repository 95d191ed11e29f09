#pragma once

#include <string>
#include <string_view>

#include "core/types/EnumNames.h"

/// The commands that the console offers. A name that begins with "Pm" is one for the server.
NAMED_ENUM(PmCmdType, PmAddAttr = 0, PmDelItem, PmDelAllItem, PmAddItem, PmAddCityBuilding, PmSetCityBuildingLevel,
           PmWorkingCompletecityBuilding, PmPartCraftCheck, PmFillParts, AddMaterial, PmSeteqUnlockSlotCount,
           PmGetEqUnlockSlotCount, QuerySpace, PartShowIdx, PmAddPart, PmDelPart, PmDelAllPart, PmResetPart, PmSetPart,
           SendGift, PmAddShip, PmAllIdleShipsToDamaged, RandomBattle, PmChangeCapitalBuff, PmCancelCapitalBuff,
           PmMoveCapital, PmSetGateHp, PmAddGateBurn, PmSetGateAmmo, SetTower, PmSetTechLevel, ChangeMainSceneEvn,
           PmWarhouseresource, PmWarhouselog, PmWarhouseareatax, PmAddGuildBuildingHp, PmGuildTechLevel, PmAddDiagram,
           PmAddGuildRebuildingTime, PmQueryability, PmAddguildgift, PmSetgiftlevel, PmSetgiftexp, PmSetgiftenergy,
           ClearFirstVideoFlag, ClearAllNewbieFlag, SyncServerTime, Pmvipnextday, Pmsetvipday, Pmresetvipday,
           Pmfinishnewbiequest, Pmresettalent, Pmsettalentpoint, PmClearWeaponCd, PmClearAllWeaponCd,
           PmClearWeaponEffects, PmWeapondebug, PmRefreshallgoods, PmFinishgoldquest, DeleteLanguageSetting,
           RefreshNotification, Pmresetattendance, Pmsetattendanceday, Pmtimerrewardtime, Pmtimerrewardcount,
           PmUnlockCityArea, PmFullCityBuilding, PmAddOnlineTime, PmResetOnlineTime, ShowOnlineTime,
           PmSetnewbiequestflag, PmSetsevendaysstarttime, PmClearsevendaysreward, PmSpeedupgoldquestrefresh,
           PmSettechall, PmAddCaptain, PmSetperiodquestvalue, Max);

/// What the button of a command says; its name when there is nothing else.
std::string_view DescriptionOf(PmCmdType type);
/// What is typed for it, without its parameters: "pm addattr" or "queryspace".
std::string CommandText(PmCmdType type);
