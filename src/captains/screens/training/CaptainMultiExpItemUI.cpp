/*
 * Works out how many experience items are worth giving a captain and previews the level they
 * bring. Init fixes the limits in experience counted since level 1. SetCount then turns the chosen
 * amount into a level and a rest, which ShowExp prints as percentages.
 */
#include "captains/screens/training/CaptainMultiExpItemUI.h"

#include <algorithm>

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "tables/ships/CaptainRankSettings.h"

using TableManager::CaptainLevelSettings;

ENGINE_COMPONENT(CaptainMultiExpItemUI);

namespace {

int PercentOfLevel(int level, int exp) {
    // The product is taken in 64 bits so that it cannot overflow, and a level without a span gives
    // 0.
    const int span = CaptainLevelSettings::EndOf(level) - CaptainLevelSettings::StartOf(level);
    return span > 0 ? int(std::int64_t(exp) * 100 / span) : 0;
}

}  // namespace

void CaptainMultiExpItemUI::Init(int playerLevel, int level, int exp, int addExp, int maxCount,
                                 Engine::Callback<void(int)> onConfirm) {
    HOTFIX(Init, playerLevel, level, exp, addExp, maxCount, onConfirm);
    _maxLevel = std::min(playerLevel, int(CaptainLevelSettings::GetAll().size()));
    _level = level;
    _exp = exp;
    _addExp = addExp;
    _maxExp = CaptainLevelSettings::EndOf(_maxLevel) - 1;
    _captainExp = CaptainLevelSettings::StartOf(level) + exp;
    const int lacking = std::max(_maxExp - _captainExp, 0);
    // Rounds up without a sum that could overflow: 250 lacking at 100 an item gives 2 + 1 = 3. An
    // item worth 0 would divide by zero, so the stock is the limit then.
    const int useful = addExp > 0 ? lacking / addExp + int(lacking % addExp != 0) : maxCount;
    const int most = std::max(std::min(useful, maxCount), 1);
    SelectCountUI::Init(most, most, std::move(onConfirm));
}

void CaptainMultiExpItemUI::SetCount(int count) {
    HOTFIX(SetCount, count);
    SelectCountUI::SetCount(count);
    const std::int64_t total = _captainExp + std::int64_t(CountSlider->Value()) * _addExp;
    // Stops one point short of the top level's end, so with a span of 200 the text reads 199 * 100
    // / 200 = 99 percent.
    if (total >= _maxExp) return ShowExp(_maxLevel, _maxExp - CaptainLevelSettings::StartOf(_maxLevel));
    // Searches down from the top level for the one whose start the total has reached, but not
    // below the present level.
    int level = _maxLevel;
    while (level > _level && total < CaptainLevelSettings::StartOf(level)) --level;
    ShowExp(level, int(total) - CaptainLevelSettings::StartOf(level));
}

void CaptainMultiExpItemUI::ShowExp(int level, int exp) {
    HOTFIX(ShowExp, level, exp);
    ExpInformation->SetText(Core::Format("{0} ({1}) -> {2} ({3})", _level, PercentOfLevel(_level, _exp), level,
                                         PercentOfLevel(level, exp)));
}
