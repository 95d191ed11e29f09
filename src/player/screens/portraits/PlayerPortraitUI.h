#pragma once

#include "ui/windows/UIRootHandler.h"

class PlayerPortraitTab;

/// The window in which the player chooses his head and its frame. It always opens on those that he has.
class PlayerPortraitUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnReloaded() override;

    void OnPlayerPortraitToggleValueChange(bool isOn);
    void OnUploadToggleValueChange(bool isOn);

private:
    Engine::Field<PlayerPortraitTab> playerPortraitPanel{this, "playerPortraitPanel"};
    Engine::Field<Engine::SceneObject> onUploadPanel{this, "onUploadPanel", Engine::Unset::StaysEmpty};
};
