/*
 * Makes a box for each level in the table and leads it from UnFinish over Finish to Received.
 * Finish is set only when a box is looked up with a high enough current level, while Load and Add
 * set Received and Clear takes all boxes back.
 */
#include "events_and_quests/activities/SevenDaysBoxInfos.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "tables/growth/PlayerLevelSettings.h"

SevenDaysBoxInfo::SevenDaysBoxInfo(const TableManager::LevelFunctionSetting& setting)
    : Level(setting.Level), RewardId(setting.Value2) {}

SevenDaysBoxInfos::SevenDaysBoxInfos() {
    using namespace TableManager;
    // Without rows the error is logged and there are no boxes, so each lookup gives null.
    if (const auto rows = LevelFunctionSettings::GetGroupByType(int(LevelFunctionType::ChestOfSevenDayActivity)))
        _boxSettings = *rows;
    else
        Debug::LogErrorFormat("LevelFunctionSettings doesn't contain Type:{0}", "ChestOfSevenDayActivity");
    for (const auto* const row : _boxSettings) _boxInfos[row->Level] = std::make_shared<SevenDaysBoxInfo>(*row);
}

std::shared_ptr<SevenDaysBoxInfo> SevenDaysBoxInfos::GetBoxInfoByLevel(int currentLevel, int level) {
    HOTFIX(GetBoxInfoByLevel, currentLevel, level);
    if (!_boxInfos.contains(level)) return nullptr;
    const auto& box = _boxInfos.at(level);
    // Only an unfinished box moves on; a received one must not become claimable again.
    if (currentLevel >= level && box->State() == TreasureBoxState::UnFinish) box->SetState(TreasureBoxState::Finish);
    return box;
}

void SevenDaysBoxInfos::Load(const std::vector<int>& levels) {
    HOTFIX(Load, levels);
    // Boxes that are not named keep their state.
    for (const int level : levels) Add(level);
}

void SevenDaysBoxInfos::Add(int level) {
    HOTFIX(Add, level);
    if (_boxInfos.contains(level)) _boxInfos.at(level)->SetState(TreasureBoxState::Received);
}

void SevenDaysBoxInfos::Clear() {
    HOTFIX(Clear);
    for (const auto& [level, box] : _boxInfos) box->SetState(TreasureBoxState::UnFinish);
}
