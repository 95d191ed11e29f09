#pragma once

#include "alliance/screens/buildings/BuildingLevelsTab.h"

class LanguageSwitcher;
namespace Engine {
class Text;
}

/// The facilities of the player's alliance by their ranks.
class WonderTab : public BuildingLevelsTab {
public:
    WonderTab();

    void Refresh() override;
    /// Shows the bases on which they are built.
    void OnBuildClick();

private:
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Text> builtCount{this, "builtCount"};
    Engine::Field<Engine::SceneObject> listPanel{this, "listPanel"};
};
