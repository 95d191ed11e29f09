/*
 * Turns the corners that NAVMeshSystem reports for a scene into one engine mesh and submits it for
 * drawing in OnLateFrame. A build announcement just leaves its scene id behind a lock, and the
 * next OnFrame picks it up. Separately, a timer rebuilds the scene chosen in OnStart.
 */
#include "battle/navigation/authoring/NAVShower.h"

#include <numeric>

#include "battle/navigation/NAVMeshSystem.h"
#include "core/text/ParseInteger.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"

ENGINE_COMPONENT(NAVShower);

void NAVShower::OnCreated() {
    _corners.resize(100'000);
    _mesh = std::make_shared<Engine::Mesh>();
    _mesh->triangles.resize(1);
    _material = std::make_shared<Engine::Material>("Custom/Color");
    _material->Set("_Color", Engine::Color{0.3137f, 0.9196f, 1, 1});
    NAVMeshSystem::AddAfterBuildNAVFromMemoryData(
        this, [this](std::int64_t sceneId) { AfterBuildNAVFromMemoryData(sceneId); });
}

void NAVShower::AfterBuildNAVFromMemoryData(std::int64_t sceneId) {
    const std::lock_guard guard(_announcedLock);
    _announced = sceneId;
}

void NAVShower::OnStart() {
    _sceneId = Core::ParseInteger<std::int64_t>(usedSceneID.Get()).value_or(1);
}

void NAVShower::OnFrame() {
    // Taking the id empties the slot, so that one announcement causes one rebuild; of several
    // between two frames the last wins. The lock is released before Rebuild, so announcing threads
    // do not wait for it.
    std::unique_lock guard(_announcedLock);
    const std::optional<std::int64_t> announced = std::exchange(_announced, std::nullopt);
    guard.unlock();
    if (announced) Rebuild(*announced);

    _timer -= GetRuntime().Time().delta;
    if (_timer > 0) return;
    _timer = RebuildSeconds;
    Rebuild(_sceneId);
}

void NAVShower::Rebuild(std::int64_t sceneId) {
    const auto count = std::size_t(NAVMeshSystem::BuildNAVMeshDebugInfo(sceneId, _corners));
    _mesh->vertices.clear();
    for (const PointValue& corner : std::span(_corners).first(count))
        _mesh->vertices.emplace_back(corner.x, corner.y, corner.z);
    _mesh->triangles[0].resize(count);
    // Corners are not shared: index i names vertex i, and three in a row make a triangle.
    std::iota(_mesh->triangles[0].begin(), _mesh->triangles[0].end(), 0);
    _mesh->FitBounds();
    _mesh->revision.Advance();
}

void NAVShower::OnLateFrame() {
    GetRuntime().Service<Engine::Graphics>().DrawInFrame({_mesh, _material});
}

void NAVShower::OnDestroyed() {
    // The callback captured this object's address, so it must not outlive the object.
    NAVMeshSystem::RemoveAfterBuildNAVFromMemoryData(this);
}
