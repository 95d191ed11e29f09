#pragma once

#include <map>
#include <memory>

#include "base/BuildingTypes.h"
#include "base/scene/ambience/folk/BuildingFolkRouteInfo.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class BuildingSpace;
class CutsceneShowEvent;
class MainSceneEntry;
class MainSceneUiController;
class MoveCameraToBuildingSpaceEvent;

/// Owns the spaces of the home port: hands each its info, leads the camera to them, looks after their badges and name
/// plates, a few in each frame, and announces the kinds of building that have become available.
class BuildingSpaceController : public BaseComponent {
public:
    struct BuildingPositionInfo : Engine::Record {
        Engine::Field<BuildingSpace> _building{this, "_building", Engine::Unset::StaysEmpty};

        BuildingSpace* BuildingPosition() const { return _building; }
        // 0 without a space.
        int SpaceId() const;
        int AreaNumber() const;
    };

    Engine::FieldList<BuildingPositionInfo> buildingPositionInfos{this, "buildingPositionInfos"};
    Engine::Field<MainSceneEntry> sceneEntry{this, "sceneEntry", Engine::Unset::StaysEmpty};
    /// Seconds from the start of one pass over badges and plates to that of the next.
    Engine::Field<float> checkBuildingStateInterval{this, "checkBuildingStateInterval"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<std::shared_ptr<BuildingFolkRouteInfo>> _folkRouteInfo{this, "_folkRouteInfo"};

    /// On each arrival at the port.
    void Initialize();
    /// Of whichever space the camera is close to.
    void EndFocus();
    /// Asks only the first space, one of the lowest area.
    bool IsAnySpaceLoadingBuilding() const;
    int BuildingLoadedCount() const;
    void SetBuildingModelLoadDelay(bool delay);

    // Null when there is none.
    BuildingSpace* GetBuildingSpace(int spaceId) const;
    const BuildingFolkRouteBind* GetFolkRouteBind(int buildingId) const;
    MainSceneUiController* UiController() const;
    /// By their ids.
    std::map<int, BuildingSpace*> GetPositionsByAreaNumber(int areaNumber) const;
    /// Visits those that exist, in the order of the list.
    template <class Visit>
    void ForEachSpace(const Visit& visit) const {
        for (const auto& position : buildingPositionInfos)
            if (BuildingSpace* const space = position->BuildingPosition()) visit(*space);
    }

    void OnReceiveSpaceInfo(const BuildingSpaceInfos* spaceInfos);
    // Badges and name plates.
    void PauseBuildingOperatingEffect();
    void ResumeBuildingOperatingEffect();
    void CheckAndShowBuildingUnlock();

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }

private:
    void SortByArea();
    void OnMoveCameraToBuildingSpace(const MoveCameraToBuildingSpaceEvent& event);
    void OnCutsceneShow(const CutsceneShowEvent& event);
    void OnUIVisibleChange();

    float _checkBuildingStateInterval = 0;  ///< since the last pass began
    bool _isCutsceneShown = false;
    std::size_t _checkingIndex = 0;
    bool _isChecking = false;
};
