/*
 * Turns a level into display text, in Roman numerals when no game setting is available.
 */
#include "defences/towers/PowerTowerUtility.h"

#include "app/settings/StaticGameSetting.h"
#include "engine/script/Hotfix.h"

std::string PowerTowerUtility::LevelToString(int level) {
    HOTFIX_STATIC(PowerTowerUtility, LevelToString, level);
    constexpr const char* numerals[] = {"I", "II", "III", "IV"};
    // Level 5 becomes 1, which also keeps the index below inside the array.
    const int shown = level >= 1 && level <= std::ssize(numerals) ? level : 1;
    const auto* const build = Utility::StaticGameSetting::Instance();
    return build && build->ChinaMainLandVersion() ? std::to_string(shown) : numerals[shown - 1];
}
