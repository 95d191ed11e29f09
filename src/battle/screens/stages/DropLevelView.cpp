/*
 * Fills a list row with a stage's numbers and stars, and hands the row's index to the callback
 * when it is clicked. InitView must come first, as it stores both index and callback.
 */
#include "battle/screens/stages/DropLevelView.h"

#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(DropLevelView);

void DropLevelView::InitView(int idx, int chapter, int level, int starCount, ClickCallback onClick) {
    HOTFIX(InitView, idx, chapter, level, starCount, onClick);
    Show();
    levelIdx = idx;
    // With a starCount of 2, places 0 and 1 light up and later ones go dark.
    for (int place = 0; auto& star : levelStars) place++ < starCount ? star->On() : star->Off();
    SetContent(LevelName, std::to_string(idx));
    SetContent(Chapter, std::to_string(chapter));
    SetContent(Level, std::to_string(level));
    bossLevelState.Raise(false);
    lockLevelState.Raise(false);
    _onClick = std::move(onClick);
}

void DropLevelView::OnClick() {
    HOTFIX(OnClick);
    GetRuntime().GetLog().Write(Engine::LogLevel::Info, "Click on Level " + GetContent(LevelName));
    if (_onClick) _onClick(levelIdx);
}
