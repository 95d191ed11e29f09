/*
 * Writes a tower level as text and skips the write when level and type are unchanged.
 */
#include "defences/screens/towers/PowerTowerLevelText.h"

#include "defences/towers/PowerTowerUtility.h"
#include "engine/script/Hotfix.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(PowerTowerLevelText);

UITextHandler& PowerTowerLevelText::Target() {
    HOTFIX(Target);
    // The result is stored in the field, so the search or the adding happens once.
    if (!targetText) targetText = Get<UITextHandler>();
    if (!targetText) targetText = &GetObject().Add<UITextHandler>();
    return *targetText;
}

void PowerTowerLevelText::SetLevel(int level, PowerTowerType towerType) {
    HOTFIX(SetLevel, level, towerType);
    if (level == _lastLevel && towerType == _lastTowerType) return;
    Target().SetText(PowerTowerUtility::LevelToString(level));
    _lastLevel = level;
    _lastTowerType = towerType;
}

void PowerTowerLevelText::Clear() {
    HOTFIX(Clear);
    // These match no level on show, so the next SetLevel writes even the same one again.
    _lastLevel = -1;
    _lastTowerType = PowerTowerType::Max;
    Target().SetText("");
}
