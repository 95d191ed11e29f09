#pragma once

#include <cstdint>
#include <vector>

#include "core/types/OrderedMap.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "render/environment/EnvionmentSceneType.h"

namespace Engine {
class Camera;
}
class CameraControllerBase;
class WorldSceneMiniMapCameraController;
class WorldSceneMiniMapIcon;

/// The small sea of the minimap with what is on it: the player's port, his alliance, the wonders, the throne and the
/// rich fields. While it is enabled it takes the place of the world map on the screen, with a camera and a light of its
/// own, and no finger reaches the map.
class WorldSceneMiniMapSceneObj : public BaseComponent {
public:
    /// The length of a tile.
    static constexpr float Ratio = 1.0f / 60;

    void SetDistributionVisibility(bool isVisible);
    /// Of the alliance's members.
    void SetGuildMemberVisibility(bool isVisible);

    void Refresh();
    // Each for one kind of icon. Nothing happens while this is inactive.
    void RefreshSelf();
    void RefreshGuildMember();
    void RefreshCurrentPosition();
    void RefreshGuildBuilding();
    void RefreshWonderBuilding();
    void RefreshThroneBuilding();

    /// Takes the player to the tile under a point of the sea.
    static void OnPlaneClick(Engine::Vector3 point);
    /// Closes the minimap, and all that would come back after it, and takes the player to a square of tiles.
    static void GoTo(int x, int y, int size);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    using Icon = Engine::Ref<WorldSceneMiniMapIcon>;
    using IconTemplate = Engine::Field<WorldSceneMiniMapIcon>;

    void TakeTheScreen();
    void GiveTheScreenBack();
    void CentreOnMap();
    /// The icon is made when it is shown for the first time, beside its template, whose order says which lie on top.
    void ShowIcon(Icon& icon, const IconTemplate& original, int x, int y, int size);

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::Camera> _worldCam{this, "_worldCam", Optional};
    IconTemplate myCastleTemplate{this, "myCastleTemplate"};
    IconTemplate allianceLeaderTemplate{this, "allianceLeaderTemplate"};
    IconTemplate allianceMemberTemplate{this, "allianceMemberTemplate"};
    IconTemplate currentLocationTemplate{this, "currentLocationTemplate"};
    IconTemplate allianceFortTemplate{this, "allianceFortTemplate"};
    IconTemplate throneTemplate{this, "throneTemplate"};
    IconTemplate wonderTemplate{this, "wonderTemplate"};
    // Where the rich fields of each resource lie.
    Engine::Field<Engine::SceneObject> res1{this, "res1", Optional};
    Engine::Field<Engine::SceneObject> res2{this, "res2", Optional};
    Engine::Field<Engine::SceneObject> res3{this, "res3", Optional};
    Engine::Field<Engine::SceneObject> res4{this, "res4", Optional};
    Engine::Field<WorldSceneMiniMapCameraController> miniMapCamera{this, "miniMapCamera"};

    std::vector<Icon> _memberIcons;  ///< those that are not needed now are hidden
    Icon _myCapitalIcon, _currentPosIcon, _leaderIcon, _allianceFortIcon, _throneBuildingIcon;
    Core::OrderedMap<int, Icon> _wonderBuildingIdToIconDic;
    bool _memberVisibility = true;

    // What the map has on the screen.
    Engine::Ref<Engine::Camera> _prevCam;
    Engine::Ref<CameraControllerBase> _prevController;
    EnvionmentSceneType _prevSceneType = EnvionmentSceneType::None;
};
