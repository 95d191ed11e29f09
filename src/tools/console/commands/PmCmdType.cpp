/*
 * Gives each console command its two texts: the label on its button and the line that is typed for
 * it. The label comes from a table indexed by the value of the PmCmdType, while the typed line is
 * built from the enumerator's name. Changing a label therefore affects only what is shown, but
 * renaming an enumerator changes the command itself. Odd spellings and capitals inside the names
 * are part of this: PmWorkingCompletecityBuilding becomes "pm workingcompletecitybuilding".
 */
#include "tools/console/commands/PmCmdType.h"

#include <array>

#include "engine/assets/AssetNames.h"

namespace {

/// By PmCmdType.
constexpr std::string_view CommandLabels[] = {
    "更新玩家屬性資料",                           // PmAddAttr
    "刪除Item",                                   // PmDelItem
    "刪除所有Item",                               // PmDelAllItem
    "增加Item",                                   // PmAddItem
    "建立建築",                                   // PmAddCityBuilding
    "設定建築等級",                               // PmSetCityBuildingLevel
    "立即完成城建建築",                           // PmWorkingCompletecityBuilding
    "開/關裝備製作條件檢查",                      // PmPartCraftCheck
    "直接塞裝備到背包",                           // PmFillParts
    "增加此頁面裝備需要的材料",                   // AddMaterial
    "設定裝備解鎖數量",                           // PmSeteqUnlockSlotCount
    "取得裝備解鎖數量",                           // PmGetEqUnlockSlotCount
    "更新特定space的資訊",                        // QuerySpace
    "顯示此頁道具UID",                            // PartShowIdx
    "增加裝備",                                   // PmAddPart
    "刪除指定裝備",                               // PmDelPart
    "刪除所有裝備",                               // PmDelAllPart
    "重置指定裝備的隨機能力",                     // PmResetPart
    "設定指定裝備的隨機能力",                     // PmSetPart
    "送禮給特定玩家",                             // SendGift
    "增加船艦",                                   // PmAddShip
    "將所有船隻設定為損害",                       // PmAllIdleShipsToDamaged
    "隨機戰鬥資料",                               // RandomBattle
    "開啟玩家基地增益",                           // PmChangeCapitalBuff
    "關閉玩家基地增益",                           // PmCancelCapitalBuff
    "移動玩家基地",                               // PmMoveCapital
    "設定城門耐久值",                             // PmSetGateHp
    "增加燃燒時間",                               // PmAddGateBurn
    "設定彈藥數",                                 // PmSetGateAmmo
    "設定炮塔",                                   // SetTower
    "設定科技等級資料",                           // PmSetTechLevel
    "變更城建環境",                               // ChangeMainSceneEvn
    "新增特定資源",                               // PmWarhouseresource
    "新增假log",                                  // PmWarhouselog
    "強制取得領地稅收",                           // PmWarhouseareatax
    "增減聯盟建物血量",                           // PmAddGuildBuildingHp
    "調整聯盟科技等級",                           // PmGuildTechLevel
    "增加聯盟設計圖",                             // PmAddDiagram
    "調整聯盟建物冷卻時間",                       // PmAddGuildRebuildingTime
    "列出玩家屬性資料",                           // PmQueryability
    "新增聯盟禮物(限自己)",                       // PmAddguildgift
    "設定聯盟禮物等級",                           // PmSetgiftlevel
    "設定聯盟禮物經驗值",                         // PmSetgiftexp
    "設定聯盟禮物能量",                           // PmSetgiftenergy
    "清除第一次播放開頭影片的記錄",               // ClearFirstVideoFlag
    "清除新手標記",                               // ClearAllNewbieFlag
    "同步Server時間",                             // SyncServerTime
    "強制跨天",                                   // Pmvipnextday
    "指定連續登入天數",                           // Pmsetvipday
    "重置連續登入天數",                           // Pmresetvipday
    "完成當前新手章節所有任務",                   // Pmfinishnewbiequest
    "不扣道具重置天賦",                           // Pmresettalent
    "設定天賦點數",                               // Pmsettalentpoint
    "清除指定個人兵器CD時間",                     // PmClearWeaponCd
    "清除所有個人兵器CD時間",                     // PmClearAllWeaponCd
    "清除指定大地圖物件的武器效果",               // PmClearWeaponEffects
    "開啟大地圖武器Debug模式",                    // PmWeapondebug
    "刷新商港清單",                               // PmRefreshallgoods
    "完成金幣任務",                               // PmFinishgoldquest
    "刪除語言設定",                               // DeleteLanguageSetting
    "重新設定本地推播",                           // RefreshNotification
    "將簽到領獎時間清除，當天可再次領獎",         // Pmresetattendance
    "將已簽到天數改成n天，n介於0到28(最後一日)",  // Pmsetattendanceday
    "設定在線獎勵秒數",                           // Pmtimerrewardtime
    "設定在線獎勵次數",                           // Pmtimerrewardcount
    "解鎖全部內城區域",                           // PmUnlockCityArea
    "建物全滿",                                   // PmFullCityBuilding
    "增加累積線上時間",                           // PmAddOnlineTime
    "重設累積線上時間",                           // PmResetOnlineTime
    "顯示累積線上時間",                           // ShowOnlineTime
    "完成全部新手章節",                           // PmSetnewbiequestflag
    "設定七日活動開始時間(Ex:190402120000)",      // PmSetsevendaysstarttime
    "清除七日活動領獎紀錄",                       // PmClearsevendaysreward
    "加速金幣任務的冷卻時間",                     // PmSpeedupgoldquestrefresh
    "科技全滿",                                   // PmSettechall
    "增加軍官 Id(0:全部)",                        // PmAddCaptain
    "完成週期性任務",                             // PmSetperiodquestvalue
};
// The enumerators count up from 0, so Max equals the number of commands, and adding one without a
// label stops the build here. Only the length is compared: two labels in the wrong order still
// compile and would appear on each other's buttons. A new label must go to the same place in the
// table as its enumerator has in the list.
static_assert(std::size(CommandLabels) == std::size_t(PmCmdType::Max));

}  // namespace

// The labels are literals, so a view of one stays valid for as long as the program runs.
std::string_view DescriptionOf(PmCmdType type) {
    // PmDelItem has the value 1 and so gets the second label. Max and anything above it lie past
    // the end of the table and fall back to the name.
    return type < PmCmdType::Max ? CommandLabels[std::size_t(type)] : Core::EnumName(type);
}

// Works from the name alone and never looks at the table, so a command's place in the list has no
// effect on its text. Two names that differ only in capitals would give the same line.
std::string CommandText(PmCmdType type) {
    std::string text(Core::EnumName(type));
    // The space goes in after the two letters of the prefix: PmSetGateHp becomes "Pm SetGateHp".
    // PartShowIdx begins with "Pa" and stays in one piece, as do SendGift and SetTower.
    if (text.starts_with("Pm")) text.insert(2, " ");
    // Lowered last, because the test above looks for a capital P: "Pm SetGateHp" ends as "pm
    // setgatehp" and PartShowIdx as "partshowidx".
    return Engine::LowerCase(text);
}
