#pragma once

#include "engine/template/Field.h"

class LanguageSwitcher;

/// Base of the titles of groups that fold.
class FoldingTitle : public Engine::Component {
public:
    void OnUpClick();
    void OnDownClick();

protected:
    /// The player folds or unfolds the group.
    virtual void OnSwitch() = 0;
    void ShowFolding(bool isShown);

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};

private:
    // One of these two is shown.
    Engine::Field<Engine::SceneObject> upBtn{this, "upBtn"};  ///< while the group is unfolded
    Engine::Field<Engine::SceneObject> downBtn{this, "downBtn"};
};
