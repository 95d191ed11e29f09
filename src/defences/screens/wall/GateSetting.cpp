/*
 * Builds a gate from templates and later changes its look in place. ResetAllCreated clears the old
 * objects and makes the empty roots, which CreateAllData needs and then fills from the middle
 * outwards, tracking the left and right ends of what stands. Doors, their destroying doubles and
 * the end pillars share one copied material, so DisplayBroken alters them all through it. The
 * destroying doubles are built along with the doors but stay on the invisible layer until
 * DestroyGate swaps the two.
 */
#include "defences/screens/wall/GateSetting.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/view/Layers.h"
#include "engine/view/MeshRenderer.h"

ENGINE_COMPONENT(GateSetting);

void GateSetting::OnStart() {
    HOTFIX(OnStart);
    // What the scene already holds then stays, but no doors or material are recorded here, so
    // until a build the methods that act on them do nothing.
    if (dontRebuildAtStart) return;
    ResetAllCreated();
    CreateAllData();
}

// Building it.

void GateSetting::ResetAllCreated() {
    HOTFIX(ResetAllCreated);
    // Clearing the flags lets DestroyGate and PlaySmoke act once more on the new gate.
    _isSmoking = _isDestroying = false;
    _allGate.clear();
    _cachedMaterial = nullptr;
    // The loop after this removes the remaining children and ends only because DestroyNow takes
    // effect at once; with a deferred removal the child count would not fall.
    if (rootObject) rootObject->DestroyNow();
    while (GetTransform().ChildCount() > 0) GetTransform().Child(0)->GetObject().DestroyNow();
    rootObject = AddNode("Root", GetObject());
    _gateObject = AddNode("GateRoot", *rootObject);
    _cityWallObject = AddNode("CityWallRoot", *rootObject);
}

void GateSetting::CreateAllData() {
    HOTFIX(CreateAllData);
    if (!_gateObject || !_cityWallObject) return;
    // Must come before the first part is placed, since PlaceInGateLook hands out this copy.
    CopyMaterial();
    float left = 0, right = 0;  // the ends of what stands, towards -x and +x
    if (gateCount < 1) {
        // Without doors a single wall pillar stands in the middle, with no end pillars, and the
        // walls begin at its edges.
        Place(templateWallPilar, *_cityWallObject, 0);
        right = wallPilarWidth / 2;
        left = -right;
    } else {
        AddDoor(0);
        right = gateDoorWidth / 2;
        left = -right;
        // Further doors go left and right in turn. Three doors of width 2.2 stand at 0, -2.2 and
        // 2.2, and the ends are then -3.3 and 3.3.
        for (int door = 1; door < gateCount; ++door) {
            const bool isLeft = door % 2 == 1;
            AddDoor(isLeft ? left - gateDoorWidth / 2 : right + gateDoorWidth / 2);
            isLeft ? left -= gateDoorWidth : right += gateDoorWidth;
        }
        // Positions are centres, hence half a width beyond the end: with an end at 3.3 and a width
        // of 1.64 the pillar stands at 4.12 and the end moves to 4.94.
        PlaceInGateLook(templatePillar, *_cityWallObject, right + pillarWidth / 2);
        PlaceInGateLook(templatePillar, *_cityWallObject, left - pillarWidth / 2);
        right += pillarWidth;
        left -= pillarWidth;
    }
    AddWalls(leftWallCount, right, 1);
    AddWalls(rightWallCount, left, -1);
}

void GateSetting::CopyMaterial() {
    HOTFIX(CopyMaterial);
    const auto* const door =
        templateGate.Get() ? templateGate->get()->Prototype().Get<Engine::MeshRenderer>() : nullptr;
    const auto shared = door ? door->SharedMaterial() : nullptr;
    if (!shared) return;
    // A copy keeps later changes away from the template's own material. If no material was found,
    // the parts keep theirs and DisplayBroken does nothing.
    _cachedMaterial = std::make_shared<Engine::Material>(*shared);
    _cachedMaterial->name = "Custom " + shared->name;
}

void GateSetting::AddDoor(float x) {
    HOTFIX(AddDoor, x);
    Door& door = _allGate.emplace_back();
    door.object = PlaceInGateLook(templateGate, *_gateObject, x);
    if (!templateDestroyingGate.Get()) return;
    door.destroying = PlaceInGateLook(templateDestroyingGate, AddNode("Destroying", *_gateObject, x), 0);
    // Has to follow the placing, because Place puts the part on the gate's own layer.
    ChangeAllChildLayer(*door.destroying, GetRuntime().Service<Engine::Layers>().Number(InvisiblelayerName));
}

void GateSetting::AddWalls(int count, float begin, int direction) {
    HOTFIX(AddWalls, count, begin, direction);
    const float side = float(direction);
    for (int wall = 0; wall < count; ++wall) {
        // From 4.94 towards +x, with widths 1.92 and 0.52, the wall stands at 5.90, its pillar at
        // 7.12, and the next pair begins at 7.38. Each stretch thus ends in a pillar.
        Place(templateWall, *_cityWallObject, begin + side * wallWidth / 2);
        Place(templateWallPilar, *_cityWallObject, begin + side * (wallWidth + wallPilarWidth / 2));
        begin += side * (wallWidth + wallPilarWidth);
    }
}

Engine::SceneObject& GateSetting::AddNode(const char* name, Engine::SceneObject& parent, float x) const {
    HOTFIX(AddNode, name, parent, x);
    Engine::SceneObject& node = Engine::SceneObject::Create(name, &parent);
    node.layer = GetObject().layer;
    node.GetTransform().SetLocalPosition({x, 0, 0});
    return node;
}

Engine::SceneObject* GateSetting::Place(const Part& part, Engine::SceneObject& parent, float x) const {
    HOTFIX(Place, part, parent, x);
    if (!part.Get()) return nullptr;
    Engine::SceneObject& placed = part->get()->Instantiate(&parent);
    placed.GetTransform().SetLocalPosition({x, 0, 0});
    placed.GetTransform().SetLocalRotation({});
    placed.GetTransform().SetLocalScale(Engine::Vector3::One());
    ChangeAllChildLayer(placed, GetObject().layer);
    return &placed;
}

Engine::SceneObject* GateSetting::PlaceInGateLook(const Part& part, Engine::SceneObject& parent, float x) const {
    HOTFIX(PlaceInGateLook, part, parent, x);
    Engine::SceneObject* const placed = Place(part, parent, x);
    if (placed) ChangeMaterial(*placed);
    return placed;
}

void GateSetting::ChangeMaterial(const Engine::SceneObject& part) const {
    HOTFIX(ChangeMaterial, part);
    if (!_cachedMaterial) return;
    for (auto* const mesh : part.GetAllInChildren<Engine::MeshRenderer>()) mesh->SetMaterial(_cachedMaterial);
}

void GateSetting::ChangeAllChildLayer(const Engine::SceneObject& part, int layer) {
    HOTFIX_STATIC(GateSetting, ChangeAllChildLayer, part, layer);
    // Only objects that carry a renderer change their layer; plain nodes between them keep theirs.
    for (const auto* const renderer : part.GetAllInChildren<Engine::Renderer>()) renderer->GetObject().layer = layer;
}

// What happens to it.

void GateSetting::PlayOnDoors(std::string_view state) {
    HOTFIX(PlayOnDoors, state);
    for (const Door& door : _allGate)
        if (auto* const animator = door.object ? door.object->GetInChildren<Engine::Animator>() : nullptr)
            animator->Play(state);
}

void GateSetting::OpenGate() {
    HOTFIX(OpenGate);
    PlayOnDoors("OpenState");
}

void GateSetting::CloseGate() {
    HOTFIX(CloseGate);
    PlayOnDoors("CloseState");
}

void GateSetting::StopAnimation() {
    HOTFIX(StopAnimation);
    for (const Door& door : _allGate)
        if (auto* const animator = door.object ? door.object->GetInChildren<Engine::Animator>() : nullptr)
            animator->SetEnabled(false);
}

void GateSetting::DestroyGate() {
    HOTFIX(DestroyGate);
    // The flag is set only if there are doors, so a call before the build does not use up the one
    // time.
    if (_allGate.empty() || std::exchange(_isDestroying, true)) return;
    const int invisible = GetRuntime().Service<Engine::Layers>().Number(InvisiblelayerName);
    for (const Door& door : _allGate) {
        if (door.object) ChangeAllChildLayer(*door.object, invisible);
        // A door without a destroying double simply vanishes.
        if (!door.destroying) continue;
        ChangeAllChildLayer(*door.destroying, GetObject().layer);
        if (auto* const animator = door.destroying->GetInChildren<Engine::Animator>()) animator->Play("Take 001");
    }
}

void GateSetting::PlaySmoke() {
    HOTFIX(PlaySmoke);
    if (!rootObject || std::exchange(_isSmoking, true)) return;
    // Half the width of all doors: three of 2.2 put the smoke at 3.3 and -3.3.
    const float end = float(gateCount) * gateDoorWidth / 2;
    for (const float x : {end, -end}) Place(templateSmokeParticle, *rootObject, x);
}

void GateSetting::DisplayBroken() {
    HOTFIX(DisplayBroken);
    // The main texture decides whether anything changes; the other two are then set as they are,
    // even when empty.
    if (!mainTex.Get() || !_cachedMaterial) return;
    _cachedMaterial->Set("_MainTex", mainTex.Get());
    _cachedMaterial->Set("_SpecularMap", specularMap.Get());
    _cachedMaterial->Set("_BumpMap", bumpMap.Get());
}
