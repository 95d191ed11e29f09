/*
 * Keeps the graphics levels in a list sorted by level and carries the chosen one over into the
 * engine. GameConfig is asked for the chosen level at each query, and its entry is then searched
 * in the list. Init fills that list from a table and EngineQuality, one AddQualitySetting per row.
 * ApplyNowQualitySetting writes the entry to the shared render settings, calls the hooks of
 * SceneQuality and ends with ApplyPowerSavingMode, which overrides part of what was just written.
 * A level may lack an entry: the getters then fall back to fixed answers, and applying only logs a
 * warning.
 */
#include "services/settings/QualitySettingDB.h"

#include <algorithm>

#include "app/settings/StaticGameSetting.h"
#include "core/config/BattleSetting.h"
#include "core/log/Debug.h"
#include "core/singleton/LocalConfig.h"
#include "engine/device/Device.h"
#include "engine/render/Graphics.h"
#include "engine/template/AssetFields.h"
#include "services/settings/EngineQuality.h"
#include "services/settings/SceneQuality.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;
using QuilityLevel = QualitySettingDB::QuilityLevel;
using Utility::Resource::VarientType;

ENGINE_ASSET(QualitySettingDB);
LOCAL_CONFIG(QualitySettingDB);

namespace {

Engine::RenderSettings& Rendering() {
    return Engine::Service<Engine::Graphics>().settings;
}

}  // namespace

// The callback asks Instance() at each call and holds no pointer to this object, so it reports the
// level chosen at that moment.
void QualitySettingDB::Initialize() {
    Engine::Service<Utility::BattleField::GraphicsQuality>().getNowQualityLevel = [] {
        return int(Instance()->GetNowQualityLevel());
    };
}

QuilityLevel QualitySettingDB::GetNowQualityLevel() const {
    const QualitySettingData* const data = GetNowQualitySettingData();
    return data ? data->QuilityLevel() : QuilityLevel::Fast;
}

VarientType QualitySettingDB::GetQualityBundleVariant() const {
    const QualitySettingData* const data = GetNowQualitySettingData();
    if (!data) return VarientType::None;
    // The comparison relies on the order of the enum's values. Simple itself already gets High;
    // only levels below it get Standard.
    return data->QuilityLevel() < QuilityLevel::Simple ? VarientType::Standard : VarientType::High;
}

bool QualitySettingDB::BuildingEffectDisable() const {
    const QualitySettingData* const data = GetNowQualitySettingData();
    return data && data->_buildEffectDisable;
}

// The pointer leads into the list, so do not keep it across AddQualitySetting or Init, which empty
// and refill the list.
const QualitySettingData* QualitySettingDB::GetQuality(QuilityLevel level) const {
    const int index = GetQualityIndex(level);
    return index < 0 ? nullptr : &_qualitySettingList[std::size_t(index)].Get();
}

// Should a level occur twice, the entry nearer the front is the one in use.
int QualitySettingDB::GetQualityIndex(QuilityLevel level) const {
    for (std::size_t index = 0; index < _qualitySettingList.Size(); ++index)
        if (_qualitySettingList[index]->QuilityLevel() == level) return int(index);
    return -1;
}

// Rebuilds the list from a sorted copy. The search needs the entries to be sorted already, which
// holds as long as they are added here. upper_bound places an entry behind those of equal level,
// so adding a level again does not replace the older entry, which lookups go on finding. With Fast
// and Good present, Simple lands between them.
void QualitySettingDB::AddQualitySetting(const QualitySettingData& data) {
    std::vector<QualitySettingData> sorted;
    for (const auto& entry : _qualitySettingList) sorted.push_back(entry.Get());
    sorted.insert(std::ranges::upper_bound(sorted, data.QuilityLevel(), {}, &QualitySettingData::QuilityLevel), data);
    _qualitySettingList.Resize(0);
    for (const QualitySettingData& entry : sorted) _qualitySettingList.Add().Get() = entry;
}

// Shadows, detail bias and texture resolution come from EngineQuality, the rest from the rows.
// Fields that are not set here, such as _targetDPI, keep the defaults of QualitySettingData.
void QualitySettingDB::Init() {
    using Data = QualitySettingData;
    struct Row {
        QuilityLevel level;
        Data::ScreenResolution screen;
        int maxEffects;
        float visiblePeriod;
        Data::ShaderLOD shaderLod;
        Data::WaterType cityWater, otherWater;
        bool postProcess;
        int cascades, vsync;
    };
    using enum Data::ScreenResolution;
    using enum Data::WaterType;
    constexpr Row Rows[] = {
        {QuilityLevel::Fast, HD, 30, 0.2f, Data::ShaderLOD::Diffuse, SimpleWater, SimpleWater, false, 0, 0},
        {QuilityLevel::Simple, HD, 60, 0.15f, Data::ShaderLOD::Diffuse, SimpleWater, SimpleWater, false, 0, 0},
        {QuilityLevel::Good, HD, 100, 0.15f, Data::ShaderLOD::BumpedSpecular, VertexWater, PlaneWater, false, 0, 1},
        {QuilityLevel::Beautiful, FHD, 120, 0.15f, Data::ShaderLOD::BumpedSpecular, VertexWater, PlaneWater, true, 2,
         1},
    };
    _qualitySettingList.Resize(0);
    for (const Row& row : Rows) {
        const EngineQuality& engine = EngineQuality::Of(row.level);
        Data data(row.level);
        data._screenResolution = row.screen;
        // The number of skipped levels doubles as the enum's value: 0 is Full, 1 is Half and 2 is
        // Quarter.
        data._textureResolution = Data::TextureRes(engine.skippedTextureLevels);
        data._shadow = engine.shadows.kind;
        data._shadowDistance = engine.shadows.distance;
        data._shadowMask = engine.shadows.maskMode;
        data._shadowRes = engine.shadows.resolution;
        data._lodBias = engine.detailBias;
        data._shadowCascades = row.cascades;
        data._vsyncCount = row.vsync;
        data._fpsMode = Data::FPSMode::NormalMode;
        data._maxBattleEffectCount = row.maxEffects;
        data._updateBattleEffectVisibleTimer = row.visiblePeriod;
        data._shaderLod = row.shaderLod;
        data._cityWaterType = row.cityWater;
        data._otherWaterType = row.otherWater;
        data._postProcessToggle = row.postProcess;
        AddQualitySetting(data);
    }
}

// The order matters at the end: power saving has to come after the level's own values, or they
// would undo its lower frame rate and simpler shadows.
void QualitySettingDB::ApplyNowQualitySetting(bool updateWater) {
    const QualitySettingData* const data = GetNowQualitySettingData();
    if (!data) {
        Debug::LogWarning("Quality Setting Data is Missing!", LogTag::System);
        return;
    }
    Debug::LogFormat("Apply Quality Level to {0}", data->QuilityLevel(), LogTag::System);

    Engine::RenderSettings& rendering = Rendering();
    // Looked up in EngineQuality by level, while the settings below come from the entry.
    rendering.skippedTextureLevels = EngineQuality::Of(data->QuilityLevel()).skippedTextureLevels;
    rendering.shadows.kind = data->_shadow;
    rendering.shadows.distance = data->_shadowDistance;
    rendering.shadows.maskMode = data->_shadowMask;
    rendering.shadows.resolution = data->_shadowRes;
    rendering.shadows.cascades = data->_shadowCascades;
    rendering.detailBias = data->_lodBias;
    rendering.shaderDetail = int(data->_shaderLod.Get());

    const auto& scene = Engine::Service<SceneQuality>();
    // The hooks are empty until something fills them in, and calling an empty std::function
    // throws, hence the checks.
    if (updateWater && scene.reloadNowOcean) scene.reloadNowOcean();
    // Without a predicate the rate is applied.
    if (!IsSyncRateAppliable || IsSyncRateAppliable(*this)) {
        rendering.framesPerRefresh = data->_vsyncCount;
        // The enum's value is the rate itself, so NormalMode asks for 30 frames per second.
        Engine::Runtime::Current().SetTargetFrameRate(int(data->_fpsMode.Get()));
    }
    if (scene.setBuildingEffectsActive) scene.setBuildingEffectsActive(!data->_buildEffectDisable);
    ApplyPowerSavingMode(GameConfig::PowerSaving());
}

// Switching on overwrites the render settings directly. Switching off does not bring the former
// values back; they come from ApplyNowQualitySetting, which writes the level's values before it
// calls this.
void QualitySettingDB::ApplyPowerSavingMode(bool enable) {
    using Engine::Shadows;
    Debug::LogFormat("Apply Power Saving Mode:{0}", enable);
    const auto& scene = Engine::Service<SceneQuality>();
    if (scene.setBuildingEffectsQuality)
        scene.setBuildingEffectsQuality(enable ? SceneQuality::Effects::Low : SceneQuality::Effects::High);

    Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    if (enable) {
        Engine::Runtime::Current().SetTargetFrameRate(15);
        Engine::RenderSettings& rendering = Rendering();
        // On a screen with 60 refreshes per second, 4 refreshes a frame give the same 15 frames as
        // the target rate above.
        rendering.framesPerRefresh = 4;
        // Soft shadows become hard ones, but a level without shadows must stay so, or saving power
        // would add work.
        if (rendering.shadows.kind != Shadows::Kind::None) rendering.shadows.kind = Shadows::Kind::Hard;
        rendering.shadows.resolution = Shadows::Resolution::Low;
        rendering.shadows.cascades = 0;
        screen.sleepTimeout = Engine::Screen::SystemSleepTimeout;
    } else if (const auto* setting = Utility::StaticGameSetting::Instance(); setting && setting->KeepScreenOn()) {
        screen.sleepTimeout = Engine::Screen::NeverSleep;
    }
}
