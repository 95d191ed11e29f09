#pragma once

#include "render/ocean/OceanWaveData.h"
#include "render/post/IPostRenderManager.h"

/// Sums the waves of its data into a tile in every frame. Shaders find it as _WaveMap, with the slopes along x and z
/// and the height, and how many tiles go into a world unit as _WaveMapScale.
class OceanWaveRenderer : public Engine::Component {
public:
    /// Drops the waves that it has. Without data the sea is flat.
    void SetWaveData(const std::shared_ptr<OceanWaveData>& data);

    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void Draw();

    std::shared_ptr<Engine::Material> _material;
    int _resolution = 1;
    float _tileSize = 1;
    RenderTexturePtr _tile;
};
