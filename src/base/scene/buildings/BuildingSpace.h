#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/BuildingTypes.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioEventData.h"
#include "ui/UIName.h"

namespace Engine {
class BoxCollider;
}
namespace TableManager {
class AvailableBuildingSetting;
}
class BuildingFolkRouteLoader;
class BuildingModelLoader;
class BuildingNameView;
class BuildingOperatingStateChecker;
class BuildingSpaceController;
class BuildingStateController;
class MainSceneCameraController;
class MainSceneUiController;

/// One space of the home port as it is seen: the model of its building in the state of its job, or the mark of an empty
/// space, and its name plate. It answers taps, and follows its space also while it is hidden.
class BuildingSpace : public BaseComponent {
public:
    using Info = std::shared_ptr<BuildingSpaceInfo>;
    using AvailableBuilding = TableManager::AvailableBuildingSetting;

    enum class LoadingTag { Preview = 0, Normal = 1 };
    /// What a model is asked for.
    struct LoadingTagObj : Engine::Data {
        LoadingTagObj(LoadingTag tag, BuildingAction change) : loadingTag(tag), action(change) {}

        LoadingTag loadingTag;
        BuildingAction action;
    };

    BuildingSpace();

    Engine::Field<BuildingSpaceController> buildingSpaceController{this, "buildingSpaceController",
                                                                   Engine::Unset::StaysEmpty};
    /// The camera aims at its object.
    Engine::Field<Engine::BoxCollider> touchRange{this, "touchRange"};
    Engine::Field<BuildingModelLoader> buildingModelLoader{this, "buildingModelLoader"};
    Engine::Field<BuildingFolkRouteLoader> folkRouteLoader{this, "folkRouteLoader"};
    Engine::Field<Engine::SceneObject> spaceBase{this, "spaceBase"};  ///< the mark of an empty space
    Engine::Field<Engine::Transform> namePos{this, "namePos"};
    Engine::Field<Engine::Transform> levelPos{this, "levelPos", Engine::Unset::StaysEmpty};
    Engine::Field<Utility::Audio::AudioEventData> tapAudioId{this, "tapAudioId"};
    Engine::Field<Utility::Audio::AudioEventData> exitAudioId{this, "exitAudioId"};
    Engine::Field<int> _spaceId{this, "_spaceId"};
    Engine::Field<int> _areaNumber{this, "_areaNumber"};

    int SpaceId() const { return _spaceId; }
    int AreaNumber() const { return _areaNumber; }
    /// Null while its area is locked.
    const Info& SpaceInfo() const { return _spaceInfo; }
    BuildingNameView* NameView() const { return _nameView; }
    BuildingOperatingStateChecker* OperatingStateChecker();

    void SetSpaceInfo(const Info& spaceInfo, BuildingAction action);
    /// Hides the model and gives the name plate back.
    void Clear(bool clearInfo);
    void ClearUi();
    void ShowEmptyMarkMash();
    void HideEmptyMarkMesh();
    /// Empty when the tables name no model.
    static std::string GetBuildingTemplatePath(const BuildingSpaceInfo& spaceInfo);

    /// Comes close and opens the ring of actions.
    void OnBuildingTap();
    /// A locked space explains itself, and some buildings open a window of their own. All others take the focus, with
    /// BuildingFocusUI, CommonBuildingUI or no window.
    void OnBuildingTap(bool isSmoothly, std::optional<UIName> showUIName);
    /// Brings it to the middle of the screen.
    void AimBuilding();
    void MoveCameraToAtZoomInY(bool isSmoothly);
    /// Gives up the focus.
    void BackCameraToRecordY();
    /// The same at once and without a sound, if it has the focus.
    void EndFocus();

    // Only on an empty space.
    void ShowPreviewBuilding(const AvailableBuilding& building);
    void HidePreviewBuilding();

    void OnCreated() override;
    void OnStart() override;

private:
    void ShowBuilding(BuildingAction action);
    void ShowFolkRoute();
    void ShowNameView();
    void ShowDemolition();
    void OnBuildingModelLoaded(Engine::SceneObject* model, const Engine::DataPtr& tag);
    void ExplainLock() const;
    /// Answers whether the building has a window that needs no close-up.
    bool OpenOwnWindow() const;
    void OpenFocusWindow(UIName window);
    void PlaySound(const Utility::Audio::AudioEventData& sound) const;

    bool IsEmpty() const;
    /// The building that the space offers, if it offers nothing else.
    const AvailableBuilding* OnlyBuilding() const;
    // Null outside the home port.
    MainSceneCameraController* CameraController() const;
    MainSceneUiController* UiController() const;

    Engine::Ref<BuildingNameView> _nameView;
    Info _spaceInfo;
    bool _isFocus = false;
    Engine::Ref<BuildingOperatingStateChecker> _stateChecker;
    Engine::Ref<BuildingStateController> _buildingStateController;
};
