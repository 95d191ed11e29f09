/*
 * Shows one of two scene objects and hides the other, so a star appears either as earned or as not
 * earned.
 */
#pragma once

#include "engine/template/Field.h"

/// A star that was earned or not.
struct LevelStarView : Engine::Record {
    Engine::Field<Engine::SceneObject> starOn{this, "starOn"};
    Engine::Field<Engine::SceneObject> starOff{this, "starOff"};

    void On() { Show(true); }
    void Off() { Show(false); }

private:
    void Show(bool isEarned) {
        starOn->SetActive(isEarned);
        starOff->SetActive(!isEarned);
    }
};
