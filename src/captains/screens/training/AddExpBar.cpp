/*
 * Animates an experience gain: Set shows the starting point and works out the target, then OnFrame
 * moves towards it a step at a time, reporting the shown level through the callback.
 */
#include "captains/screens/training/AddExpBar.h"

#include <algorithm>

#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/ships/CaptainRankSettings.h"

using TableManager::CaptainLevelSettings;

ENGINE_COMPONENT(AddExpBar);

void AddExpBar::Set(int level, int exp, int plusExp, Engine::Callback<void(int level)> setLevel) {
    HOTFIX(Set, level, exp, plusExp, setLevel);
    // Stored first, because SetLevelAndExp calls it straight away.
    _levelUpAction = std::move(setLevel);
    SetLevelAndExp(level, exp);
    CountNewLevelAndExp(level, exp, plusExp);
    ExpText->SetText(Core::Format("+{0:#,0}", plusExp));
}

void AddExpBar::SetLevelAndExp(int level, int exp) {
    HOTFIX(SetLevelAndExp, level, exp);
    _level = level;
    _exp = exp;
    _levelUpAction(level);
    const int start = CaptainLevelSettings::StartOf(level), end = CaptainLevelSettings::EndOf(level);
    // Experience is a running total, so the level's start is subtracted: 150 in a level from 100
    // to 300 fills 0.25. A level without width shows an empty bar instead of dividing by zero.
    FillAmount->SetFillAmount(end > start ? float(exp - start) / float(end - start) : 0);
}

void AddExpBar::CountNewLevelAndExp(int level, int exp, int plusExp) {
    HOTFIX(CountNewLevelAndExp, level, exp, plusExp);
    _targetLevel = level;
    _targetExp = exp + plusExp;
    // One gain may pass several levels. Reaching a level's end exactly already counts as the next.
    while (_targetExp >= CaptainLevelSettings::EndOf(_targetLevel) && CaptainLevelSettings::Has(_targetLevel + 1))
        ++_targetLevel;
}

void AddExpBar::OnFrame() {
    HOTFIX(OnFrame);
    if (_level >= _targetLevel && _exp >= _targetExp) return;
    const int end = CaptainLevelSettings::EndOf(_level);
    // A level 200 wide moves by 10 a frame; the minimum of 1 keeps a very narrow one from standing
    // still.
    const int step = std::max(int(float(end - CaptainLevelSettings::StartOf(_level)) * Intensity), 1);
    // The step is cut off at the boundary, so no level is skipped on the way.
    if (_level < _targetLevel && _exp + step >= end)
        SetLevelAndExp(_level + 1, end);
    else
        SetLevelAndExp(_level, std::min(_exp + step, _targetExp));
}
