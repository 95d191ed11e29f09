#pragma once

#include <deque>

#include "base/scene/buildings/BuildingNameView.h"
#include "engine/input/Finger.h"
#include "events/component/BaseComponent.h"
#include "resources/loading/ObjectFieldSaveAsString.h"

namespace Engine {
class Canvas;
class CanvasScaler;
}  // namespace Engine
class BuildingSpaceController;
class CutsceneShowEvent;

/// Lends the name plates to the spaces and decides when they are seen: the names show while the player drags the port
/// and fade afterwards, and of those that would overlap only the first does. No plate shows during a cutscene or a
/// building's window.
class MainSceneUiController : public BaseComponent {
public:
    using BuildingNameViewWrap = Utility::ObjectFieldSaveAsString<BuildingNameView>;

    Engine::Field<BuildingSpaceController> spaceController{this, "spaceController"};
    Engine::Field<Engine::Canvas> nameCanvas{this, "nameCanvas"};
    Engine::Field<Engine::CanvasScaler> nameCanvasScaler{this, "nameCanvasScaler"};
    Engine::Field<float> hideCanvusDelay{this, "hideCanvusDelay"};  ///< seconds before a fade
    Engine::Field<float> fadeOutDuration{this, "fadeOutDuration"};
    Engine::Field<float> showNameDistanceThreshold{this, "showNameDistanceThreshold"};  ///< of a drag, in pixels
    Engine::Field<BuildingNameViewWrap> nameTemplate{this, "nameTemplate"};
    // Two layers of the canvas, in the same place.
    Engine::Field<Engine::Transform> viewRoot{this, "viewRoot"};
    Engine::Field<Engine::Transform> nameRoot{this, "nameRoot"};

    /// Ends when plates can be made.
    Engine::Routine Initialize();
    /// Null when the template is missing.
    BuildingNameView* CreateBuildingNameView(const Engine::Transform& anchor);
    void RecycelBuildingNameView(BuildingNameView& view);

    void FadeOutNameText(bool now);
    void HideUi();
    void ShowUi();
    /// One of those that show a building from close by.
    static bool IsBuildingWindowShown();

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    Engine::Routine DoFadeOut(bool now);
    void SetNameAlpha(float alpha);
    void ShowNames();
    void OnFingerSet(const Engine::FingerPtr& finger);
    void OnFingerUp(const Engine::FingerPtr& finger);
    void OnCutsceneShow(const CutsceneShowEvent& event);
    void OnUIVisibleChange();

    std::deque<Engine::Ref<BuildingNameView>> _nameViewQueue;  ///< free ones
    Engine::RoutineHandle _hideCanvusRoutine;
    bool _isCutsceneShown = false;
    float _nameAlpha = 1;
};
