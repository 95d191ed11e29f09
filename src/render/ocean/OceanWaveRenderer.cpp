/*
 * Draws the waves of a sea into one repeating tile, which shaders read as the global _WaveMap.
 * SetWaveData turns the data into a small texture of waves and a material, and Draw runs that
 * material over the tile with the current progress. The tile is given back when the data changes
 * or the component is disabled, and the next Draw borrows another and publishes it.
 */
#include "render/ocean/OceanWaveRenderer.h"

#include <random>

#include "engine/loop/Runtime.h"
#include "engine/render/FloatTexture.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "render/post/PostDrawing.h"

ENGINE_ASSET(OceanWaveData);
ENGINE_COMPONENT(OceanWaveRenderer);

namespace {

constexpr int MostWaves = 256, LargestWaveTile = 1024;
/// After so many seconds all waves are where they began, so that shaders never need a large time.
constexpr double WavePeriod = 240;

/// A pixel for each wave: how many crests it has across the tile along x and z, its height and its phase.
std::shared_ptr<Engine::FloatTexture> ChooseWaves(const OceanWaveData& data) {
    const int count = std::clamp(data.waveCount.Get(), 1, MostWaves);
    auto waves = std::make_shared<Engine::FloatTexture>(count, 1);
    // The sequence of this generator is fixed by the standard, so a seed gives the same numbers
    // everywhere. Each wave takes two, first for its angle and then for its phase.
    std::mt19937 random(std::uint32_t(data.seed.Get()));
    const auto chance = [&] { return float(random()) / float(random.max()); };
    // With a waveCount of 0 the texture still has one pixel, but no wave is written to it.
    for (int i = 0; i < data.waveCount && i < count; ++i) {
        // Lengths shrink by a constant ratio. Of 24 waves from 16 down to 3, number 12 is about
        // 6.9 long; the shortest length itself is not reached.
        const float length = data.longestWave * std::pow(data.shortestWave / data.longestWave, float(i) / float(count));
        const float angle = (data.windDirection + data.spread * (2 * chance() - 1)) * Engine::RadiansPerDegree;
        const float crests = data.tileSize / length;
        // Whole numbers of crests let the edges of the tile meet. A tile of 96 and a length of 16
        // give 6 crests, which at 30 degrees become 3 along x and 5 along z.
        waves->colors[std::size_t(i)] = {std::round(crests * std::sin(angle)), std::round(crests * std::cos(angle)),
                                         data.steepness * length, chance()};
    }
    return waves;
}

}  // namespace

void OceanWaveRenderer::SetWaveData(const std::shared_ptr<OceanWaveData>& data) {
    HOTFIX(SetWaveData, data);
    // The resolution may change, and only a missing tile makes Draw borrow one and set the globals
    // again.
    PostDrawing::GiveBack(_tile);
    _resolution = data ? std::clamp(data->resolution.Get(), 1, LargestWaveTile) : 1;
    _tileSize = data ? data->tileSize.Get() : 1;
    _material = std::make_shared<Engine::Material>("Ocean/Waves");
    _material->Set("_Waves", data ? ChooseWaves(*data) : std::make_shared<Engine::FloatTexture>(1, 1));
    _material->Set("_TileSize", _tileSize);
    _material->Set("_Period", float(WavePeriod));
    if (IsActiveAndEnabled()) Draw();
}

void OceanWaveRenderer::OnLateFrame() {
    HOTFIX(OnLateFrame);
    if (_material) Draw();
}

void OceanWaveRenderer::OnDisabled() {
    HOTFIX(OnDisabled);
    PostDrawing::GiveBack(_tile);
}

void OceanWaveRenderer::Draw() {
    HOTFIX(Draw);
    if (!_tile) {
        _tile = PostDrawing::Borrow(_resolution, _resolution, 0, PostDrawing::FinestFormat());
        _tile->wrap = Engine::Texture::Wrap::Repeat;
        _tile->filter = Engine::Texture::Filter::Trilinear;
        Engine::ShaderValues& globals = Engine::Service<Engine::Graphics>().values;
        globals.Set("_WaveMap", _tile);
        globals.Set("_WaveMapScale", 1 / _tileSize);
    }
    static const Engine::NameId progress = "_Progress";
    // Only the fraction of the period counts: 300 seconds give 1.25 periods and so 0.25.
    _material->Set(progress, float(std::fmod(GetRuntime().Time().now / WavePeriod, 1)));
    PostDrawing::Blit(nullptr, _tile, _material);
}
