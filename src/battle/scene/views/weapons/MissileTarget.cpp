/*
 * Hands out points on a model for shots to land on. The points are scattered once, on first need,
 * and later requests walk round the list from the last index.
 */
#include "battle/scene/views/weapons/MissileTarget.h"

#include <random>

#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(MissileTarget);

using Engine::Vector3;

void MissileTarget::ScatterPoints() {
    HOTFIX(ScatterPoints);
    std::minstd_rand generator;  // the same points for every unit of a kind
    // Gives -1.00 to 0.99 in steps of 0.01.
    const auto draw = [&] { return (float(generator() % 200) - 100) * 0.01f; };
    const Vector3 extents = explosionArea->size * (0.5f * explosionExtendRate);
    for (int i = 0; i < dummyAttackTargets; ++i) {
        const float x = draw(), y = draw(), z = draw();
        _dummyAttackTargetList.push_back(explosionArea->center + extents * Vector3(x, y, z));
    }
}

Vector3 MissileTarget::GetRandomAttackTargetInArea(int index) {
    HOTFIX(GetRandomAttackTargetInArea, index);
    if (_dummyAttackTargetList.empty() && explosionArea->size != Vector3()) ScatterPoints();
    Vector3 point;
    if (const std::size_t count = _dummyAttackTargetList.size()) {
        const int steps = index < 1 ? GetRuntime().Service<Engine::Random>().Between(0, int(count)) : index;
        // With 5 points, index 2 from point 4 goes to (4 + 2) % 5 = 1.
        _randomIndex = (_randomIndex + std::size_t(steps)) % count;
        point = _dummyAttackTargetList[_randomIndex];
    }
    const Engine::Transform& root = targetRoot ? *targetRoot : GetTransform();
    // The result is an offset in world axes from this object; with no points it leads to the root.
    return root.ToWorld(point) - GetTransform().Position();
}
