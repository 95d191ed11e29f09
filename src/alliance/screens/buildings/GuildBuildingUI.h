#pragma once

#include "ui/windows/UIRootHandler.h"
#include "world/WorldTypes.h"

class LanguageSwitcher;
namespace Engine {
class Toggle;
}

/// The buildings of the player's alliance by their kinds. Each tab keeps itself up to date.
class GuildBuildingUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;

    /// Leaves what lies over the tabs, or else the window.
    void OnBackClick();
    /// Shows this place on the map, whose size is in tiles, and closes the windows that led here.
    static void LeaveFor(const WorldMapPosition& position, int size);

private:
    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<Engine::Toggle> fundationToggle{this, "fundationToggle"};
    Engine::Field<Engine::Toggle> allianceTowerToggle{this, "allianceTowerToggle"};
    Engine::Field<Engine::Toggle> wonderToggle{this, "wonderToggle"};
    Engine::Field<Engine::Toggle> specialToggle{this, "specialToggle"};
    Engine::Field<Engine::Toggle> superMineListToggle{this, "superMineListToggle"};
    // What may lie over the tabs.
    Engine::Field<Engine::SceneObject> allianceList{this, "allianceList"};
    Engine::Field<Engine::SceneObject> wonderList{this, "wonderList"};
    Engine::Field<Engine::SceneObject> detailObj{this, "detailObj"};
};
