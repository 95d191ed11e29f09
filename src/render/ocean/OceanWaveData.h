#pragma once

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// The waves of a sea, on a square tile that repeats. Lengths are in world units.
class OceanWaveData : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<float> tileSize{this, "tileSize", 96};
    Engine::Field<int> resolution{this, "resolution", 128};  ///< pixels along the tile
    Engine::Field<int> waveCount{this, "waveCount", 24};
    Engine::Field<float> longestWave{this, "longestWave", 16}, shortestWave{this, "shortestWave", 3};
    /// Of each wave: its height above the level, over its length.
    Engine::Field<float> steepness{this, "steepness", 0.003f};
    // In degrees: where the waves run, from forward to the right, and how far they stray to either side.
    Engine::Field<float> windDirection{this, "windDirection"}, spread{this, "spread", 50};
    Engine::Field<int> seed{this, "seed", 1};
};
