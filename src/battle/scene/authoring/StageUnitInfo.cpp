/*
 * Keeps the models of building and ship markers in step with the ids set on them, and a building's
 * obstacle in step with its position. Each OnFrame compares the id with the last one it dealt with
 * and rebuilds only on a change. The last ids start at -1, so the first frame already builds the
 * model for any other id. The two event components only hold fields and are merely registered
 * here.
 */
#include "battle/scene/authoring/StageUnitInfo.h"

#include "battle/navigation/NAVMeshSystem.h"
#include "core/collections/EnumExtensionMethods.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "ships/scene/models/AvatarProcessorInterface.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/ships/ShipSettings.h"

ENGINE_COMPONENT(StageBuildingInfo);
ENGINE_COMPONENT(StageShipInfo);
ENGINE_COMPONENT(StageEventListenInfo);
ENGINE_COMPONENT(StageEventHandlerInfo);

namespace {

constexpr int AuthoringScene = 0;

/// As small as on battlefields.
void PlaceModel(Engine::SceneObject& model, float scale) {
    Engine::Transform& place = model.GetTransform();
    place.SetLocalPosition({});
    place.SetLocalRotation({});
    place.SetLocalScale(Engine::Vector3::One() * scale);
}

}  // namespace

void StageBuildingInfo::OnFrame() {
    HOTFIX(OnFrame);
    // Noted before RefreshTowerModel, which sets _lastTowerId and would hide the change from the
    // test below.
    const bool isNew = _lastTowerId != towerId;
    if (isNew) RefreshTowerModel(towerId);
    const Engine::Vector3 position = GetTransform().Position();
    if (!isNew && position == _lastPosition) return;
    _lastPosition = position;
    RemoveFromNavMesh();
    if (TableManager::TowerSettings::Get(towerId)) AddToNavMesh();
}

void StageBuildingInfo::OnDestroyed() {
    HOTFIX(OnDestroyed);
    RemoveFromNavMesh();
}

void StageBuildingInfo::RefreshTowerModel(int newTowerId) {
    HOTFIX(RefreshTowerModel, newTowerId);
    // Set even if no model is found below, so that an unknown id is not looked up again in each
    // frame.
    _lastTowerId = newTowerId;
    if (_model) _model->Destroy();
    const auto* const tower = TableManager::TowerSettings::Get(newTowerId);
    const auto* const resources = tower ? TableManager::BuildingResourcesSettings::Get(tower->ResourceLink) : nullptr;
    if (!resources) return;
    _model = Engine::AssetAt<Engine::Template>(resources->Path)->Instantiate(&GetObject());
    PlaceModel(*_model, 0.22f);
}

void StageBuildingInfo::AddToNavMesh() {
    HOTFIX(AddToNavMesh);
    // The position is the lowest corner of the box, not its middle: size 2 at (10, 0, 5) blocks
    // from there to (12, 2, 7).
    const Engine::Vector3 corner = GetTransform().Position();
    const float size = obstacleSize;
    const int id = NAVMeshSystem::AddAABBObstacle(AuthoringScene, {corner.x, corner.y, corner.z},
                                                  {corner.x + size, corner.y + size, corner.z + size});
    // -1 means that no obstacle was added. The id then stays empty, and RemoveFromNavMesh has
    // nothing to remove.
    if (id != -1) _obstacleId = id;
}

void StageBuildingInfo::RemoveFromNavMesh() {
    HOTFIX(RemoveFromNavMesh);
    if (_obstacleId) NAVMeshSystem::RemoveObstacle(AuthoringScene, *_obstacleId);
    _obstacleId.reset();
}

void StageShipInfo::OnFrame() {
    HOTFIX(OnFrame);
    if (_lastShipGroupId != shipGroupId) RefreshShipModel(shipGroupId);
}

void StageShipInfo::RefreshShipModel(int newShipGroupId) {
    HOTFIX(RefreshShipModel, newShipGroupId);
    _lastShipGroupId = newShipGroupId;
    if (_model) _model->Destroy();
    // The group names the ship, and the ship gives type and level. If either row is missing, the
    // marker stays without a model.
    const auto* const group = TableManager::ShipGroupSettings::Get(newShipGroupId);
    const auto* const ship = group ? TableManager::ShipSettings::Get(group->ShipID) : nullptr;
    if (!ship) return;
    _model = Engine::SceneObject::Create("Model", &GetObject());
    PlaceModel(*_model, 0.25f);
    AvatarConfig parts;
    _model->Add<AvatarProcessorInterface>().InitAvatarData(EnumExtensionMethods::ToUnitType(EShipType(ship->Type)),
                                                           ship->Level, parts, {});
}
