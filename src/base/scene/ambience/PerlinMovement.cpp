/*
 * Sets height and tilt each frame from one noise value, so both swing together. OnStart must run
 * first, as it stores the base height and the wave direction.
 */
#include "base/scene/ambience/PerlinMovement.h"

#define STB_PERLIN_IMPLEMENTATION
#include <stb/stb_perlin.h>

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"

using Engine::Quaternion;
using Engine::Vector3;

ENGINE_COMPONENT(PerlinMovement);

void PerlinMovement::OnStart() {
    _startPosition = GetTransform().Position();
    const auto& ocean = _targetOceanMaterial.Get();
    if (!ocean) return;
    const Vector3 waves = Normalized(Vector3(ocean->Number("_WaveXSpeed"), 0, ocean->Number("_WaveZSpeed")));
    // Without wave speeds the vector is zero and useless as an axis, so the default direction
    // stays.
    if (waves != Vector3()) _waveDirection = waves;
}

void PerlinMovement::OnFrame() {
    // The noise repeats after this many units, which keeps its arguments small and exact in a long session.
    constexpr double NoisePeriod = 256;
    const float drift = float(std::fmod(GetRuntime().Time().now / 2, NoisePeriod));
    const Vector3 place = GetTransform().Position();
    // Maps noise from -1..1 to 0..1. A ratio of 7 then tilts between -3.5 and 3.5 degrees.
    const float noise =
        std::clamp(stb_perlin_noise3(place.x + drift, place.z + drift, 0, 0, 0, 0) / 2 + 0.5f, 0.f, 1.f);
    GetTransform().SetPosition({place.x, _startPosition.y + noise * _moveRange, place.z});
    GetTransform().SetRotation(Quaternion::AngleAxis(_angle, Vector3::Up()) *
                               Quaternion::AngleAxis((noise - 0.5f) * _rotationRatio, _waveDirection));
}
