/*
 * Draws one march as a column of sprite ships that faces the march's end, with an animated line
 * from start to end. The manager places the object, calls Init and then feeds SetPosition, which
 * measures the way from the start and lets UpdateDistance grow or cut the column and fit the tap
 * collider. New data comes in through UpdateMarch, which turns the ships and redraws the line but
 * leaves the length of the column to the next SetPosition.
 */
#include "world/scene/marches/MarchController.h"

#include "core/types/ToInteger.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/Collider.h"
#include "render/camera/LineRenderAnimatedArrow.h"
#include "ships/scene/models/SpriteShipController.h"
#include "world/marches/March.h"
#include "world/scene/marches/MarchManager.h"
#include "world/scene/marches/MeshRenderAnimatedArrow.h"
#include "world/scene/marches/WorldMapShipMarchGroup.h"

using Engine::Vector3;

ENGINE_COMPONENT(MarchController);

namespace {

LineRenderAnimatedArrow::ColorIndex ArrowColor(March::MarchRelation relation) {
    using enum LineRenderAnimatedArrow::ColorIndex;
    switch (relation) {
        case March::MarchRelation::Self:
            return Green;
        case March::MarchRelation::Guild:
            return Orange;
        case March::MarchRelation::Enemy:
            return Red;
        default:
            return Gray;
    }
}

}  // namespace

void MarchController::Init(MarchManager& manager, std::shared_ptr<::March> march, MeshRenderAnimatedArrow* arrow) {
    HOTFIX(Init, manager, march, arrow);
    _manager = manager;
    _march = std::move(march);
    _lineRender = arrow;
    GetTransform().LookAt(_march->End3DPos());
    if (!_march->ShipTypeList.empty()) AddSpriteShip(0, _march->ShipTypeList.front());
    UpdateLine(*_march);
}

void MarchController::UpdateMarch(std::shared_ptr<::March> march) {
    HOTFIX(UpdateMarch, march);
    _march = std::move(march);
    GetTransform().LookAt(_march->End3DPos());
    // The ships are sprites, so after the object has turned they must be told its rotation to show
    // the right direction.
    for (const auto& ship : _shipList)
        if (ship) ship->UpdateDirection(GetTransform().Rotation(), SpriteShipController::Wake::Keep);
    UpdateLine(*_march);
}

void MarchController::UpdateLine(const ::March& march) {
    HOTFIX(UpdateLine, march);
    if (!_lineRender) return;
    const auto aboveSea = [](Vector3 place) { return Vector3{place.x, ::March::s_yOffset, place.z}; };
    _lineRender->GetObject().SetActive(true);
    _lineRender->SetAnimate(aboveSea(march.Start3DPos()), aboveSea(march.End3DPos()), march.Speed(),
                            int(ArrowColor(march.Relation)));
}

void MarchController::SetPosition(Vector3 position) {
    HOTFIX(SetPosition, position);
    GetTransform().SetPosition(position);
    if (_march) UpdateDistance(Distance(position, _march->Start3DPos()));
}

void MarchController::UpdateDistance(float distance) {
    HOTFIX(UpdateDistance, distance);
    constexpr float Row = ::March::s_zOffset + ::March::s_xOffset;
    const std::vector<int>& kinds = _march->ShipTypeList;
    // A full row of way adds a pair behind the leader: 2.5 rows of distance round down to 2 and
    // want 5 ships, while less than one row wants 1. The cap bounds the value before it becomes an
    // int.
    const int rows = Core::RoundDown(std::min(distance / Row, float(KingdomLength)));
    const std::size_t wanted = rows < 1 ? 1 : std::size_t(2 * rows + 1);
    while (_shipList.size() < std::min(wanted, kinds.size()))
        AddSpriteShip(int(_shipList.size()), kinds[_shipList.size()]);
    for (; _shipList.size() > wanted; _shipList.pop_back())
        if (const auto& last = _shipList.back()) last->GetObject().Destroy();

    if (_shipList.size() == _shipViewCount) return;
    _shipViewCount = _shipList.size();
    if (!BoxCollider) return;
    // Two ships share a row, so 5 ships give 5 / 2 + 1 = 3 rows and a length of 4.5. The centre at
    // -1.75 then makes the box reach from -4 to 0.5; the front end stays at 0.5 for other lengths
    // too.
    const float length = float(_shipViewCount / 2 + 1) * 1.5f;
    BoxCollider->center = Vector3{0, 0, 0.5f - length / 2};
    BoxCollider->size = Vector3{1, 1, length};
}

void MarchController::AddSpriteShip(int index, int kind) {
    HOTFIX(AddSpriteShip, index, kind);
    // The place is taken before the template is looked up, so a ship without one still counts.
    // Otherwise the loop in UpdateDistance would ask for the same index forever.
    auto& added = _shipList.emplace_back();
    const auto original = _manager ? _manager->GetShipController(kind) : nullptr;
    if (!original) return;
    Engine::SceneObject& ship = original->Instantiate(&GetObject());
    ship.SetActive(true);
    // Index 0 leads in the middle; odd ones get side 0.5, even ones -0.5. Ships 3 and 4 thus both
    // stand in row 2, half of s_xOffset to either side.
    const float side = index == 0 ? 0 : float(index % 2) - 0.5f;
    const int row = (index + 1) / 2;
    ship.GetTransform().SetLocalPosition({-side * ::March::s_xOffset, 0.02f, float(-row) * ::March::s_zOffset});
    ship.GetTransform().SetLocalRotation({});
    added = ship.Get<SpriteShipController>();
    if (!added) return;
    added->ShowVFX();
    added->UpdateDirection(GetTransform().Rotation(), SpriteShipController::Wake::Keep);
}

void MarchController::OnClick() {
    HOTFIX(OnClick);
    if (_manager) _manager->OnClickController(*this);
}

void MarchController::DoRelase() {
    HOTFIX(DoRelase);
    _shipList.clear();
    GetObject().Destroy();
}
