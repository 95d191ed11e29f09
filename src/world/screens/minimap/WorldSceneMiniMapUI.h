#pragma once

#include "engine/template/Template.h"
#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Toggle;
}
class WorldSceneMiniMapSceneObj;

/// The whole kingdom at a glance, in place of the world map while this window is open. The player goes to what he taps.
class WorldSceneMiniMapUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    void OnResouceToggleValueChanged();
    void OnMemberToggleValueChanged();

protected:
    void OnDestroyFromBase() override;

private:
    /// The player's position in his alliance lets him see where its members are.
    static bool CanSeeMembers();
    void EndScene();

    Engine::Field<std::shared_ptr<Engine::Template>> sceneObjectTemplate{this, "sceneObjectTemplate"};
    Engine::Field<Engine::Toggle> resouceToggle{this, "resouceToggle"};
    Engine::Field<Engine::Toggle> memberToggle{this, "memberToggle"};
    // In the legend.
    Engine::Field<Engine::SceneObject> memberIconRoot{this, "memberIconRoot"};
    Engine::Field<Engine::SceneObject> leaderIconRoot{this, "leaderIconRoot"};

    Engine::Ref<WorldSceneMiniMapSceneObj> _uiSceneObject;
};
