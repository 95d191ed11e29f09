#pragma once

#include "events_and_quests/activities/LevelStarView.h"
#include "ui/text/TextListItemView.h"

/// A stage with its stars, as a row of a list.
class DropLevelView : public TextListItemView {
public:
    using ClickCallback = Engine::Callback<void(int idx)>;

    void InitView(int idx, int chapter, int level, int starCount, ClickCallback onClick);
    void OnClick();

private:
    /// Its texts.
    enum contentType { LevelName = 0, Chapter = 1, Level = 2 };

    Engine::FieldList<LevelStarView> levelStars{this, "levelStars"};
    BoolInvokeEvent bossLevelState{this, "bossLevelState"};
    BoolInvokeEvent lockLevelState{this, "lockLevelState"};

    int levelIdx = 0;
    ClickCallback _onClick;
};
