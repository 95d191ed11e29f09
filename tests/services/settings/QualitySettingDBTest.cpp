/*
 * Checks how the stored quality level becomes settings of the engine and of the scene. Use stores
 * a level, lets GameConfig read it and returns the shared QualitySettingDB; ApplyNowQualitySetting
 * then writes to the render settings, the frame rate, the screen and the hooks of SceneQuality.
 * The tests read the results back from the services of their world.
 */
#include "services/settings/QualitySettingDB.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/config/BattleSetting.h"
#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/render/Graphics.h"
#include "resources/bundles/AssetBundleInfo.h"
#include "services/settings/SceneQuality.h"

namespace {

using Engine::Shadows;
using Utility::Resource::VarientType;
using enum GameConfig::QuilityLevel;

class QualitySettingDBTest : public testing::Test {
protected:
    // The level has to be stored before Initialize, which takes it over from there. The result is
    // the shared instance, so a hook set on it also holds for later calls through Instance.
    QualitySettingDB& Use(GameConfig::QuilityLevel level) {
        world.Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey, int(level));
        GameConfig::Initialize();
        return *QualitySettingDB::Instance();
    }

    Engine::TestWorld world;
    Engine::RenderSettings& rendering = world.Service<Engine::Graphics>().settings;
};

TEST_F(QualitySettingDBTest, TellsWhatTheLevelInForceMeans) {
    // Fastest is reported as Fast, both here and to the battlefield through its service. Only the
    // bundle variant still tells the two apart: None for Fastest, Standard for Fast.
    for (const auto& [level, variant, inForce] :
         {std::tuple{Fastest, VarientType::None, Fast}, std::tuple{Fast, VarientType::Standard, Fast},
          std::tuple{Simple, VarientType::High, Simple}, std::tuple{Beautiful, VarientType::High, Beautiful}}) {
        const QualitySettingDB& qualities = Use(level);
        EXPECT_EQ(qualities.GetQualityBundleVariant(), variant);
        EXPECT_EQ(qualities.GetNowQualityLevel(), inForce);
        EXPECT_EQ(world.Service<Utility::BattleField::GraphicsQuality>().getNowQualityLevel(), int(inForce));
    }
}

TEST_F(QualitySettingDBTest, KeepsItsEntriesInOrder) {
    QualitySettingDB qualities;
    for (const auto level : {Good, Fast, Beautiful}) qualities.AddQualitySetting(QualitySettingData(level));
    // Indices count from 0, so the last of three entries is at 2. A level without an entry gives
    // -1 as index and a null pointer as entry, and callers have to check for it.
    EXPECT_EQ(qualities.GetQualityIndex(Beautiful), 2);
    EXPECT_EQ(qualities.GetQualityIndex(Simple), -1);
    EXPECT_EQ(qualities.GetQuality(Simple), nullptr);
    qualities.Init();
    // Init supplies the entry for Simple that was missing above.
    EXPECT_EQ(qualities.GetQualityIndex(Simple), 1);
    EXPECT_EQ(qualities.GetQuality(Beautiful)->_maxBattleEffectCount, 120);
}

TEST_F(QualitySettingDBTest, SetsUpTheEngineAndTheScene) {
    std::vector<std::string> calls;
    auto& scene = world.Service<SceneQuality>();
    scene.reloadNowOcean = [&] { calls.push_back("ocean"); };
    scene.setBuildingEffectsActive = [&](bool active) { calls.push_back(active ? "effects on" : "effects off"); };
    scene.setBuildingEffectsQuality = [&](SceneQuality::Effects quality) {
        calls.push_back(quality == SceneQuality::Effects::High ? "high" : "low");
    };
    // The argument decides whether the ocean is reloaded: true puts "ocean" first in the list,
    // while the call with false further down leaves it out.
    Use(Beautiful).ApplyNowQualitySetting(true);
    EXPECT_THAT(calls, testing::ElementsAre("ocean", "effects on", "high"));
    EXPECT_EQ(rendering.shadows.kind, Shadows::Kind::HardAndSoft);
    EXPECT_EQ(rendering.shadows.cascades, 2);
    EXPECT_EQ(rendering.shaderDetail, 500);
    EXPECT_EQ(rendering.framesPerRefresh, 1);
    EXPECT_EQ(world.TargetFrameRate(), 60);

    calls.clear();
    world.SetTargetFrameRate(45);
    // While this hook answers false, the frame rate is left alone: the 45 set above survives. The
    // shadows still follow the new level.
    Use(Fast).IsSyncRateAppliable = [](const QualitySettingDB&) { return false; };
    QualitySettingDB::Instance()->ApplyNowQualitySetting(false);
    EXPECT_THAT(calls, testing::ElementsAre("effects on", "high"));
    EXPECT_EQ(rendering.shadows.kind, Shadows::Kind::None);
    EXPECT_EQ(world.TargetFrameRate(), 45);
}

TEST_F(QualitySettingDBTest, PowerSavingGoesBeforeTheLevel) {
    GameConfig::SetPowerSaving(true);
    QualitySettingDB& qualities = Use(Beautiful);
    // Refusing the sync rate shows that power saving doesn't ask this hook: the frame rate still
    // drops to 15.
    qualities.IsSyncRateAppliable = [](const QualitySettingDB&) { return false; };
    qualities.ApplyNowQualitySetting(true);
    EXPECT_EQ(world.TargetFrameRate(), 15);
    EXPECT_EQ(rendering.framesPerRefresh, 4);
    EXPECT_EQ(rendering.shadows.kind, Shadows::Kind::Hard);
    EXPECT_EQ(rendering.shadows.resolution, Shadows::Resolution::Low);
    // A reference, so that the check at the end sees the value written by the second call.
    const int& sleepTimeout = world.Service<Engine::Device>().screen.sleepTimeout;
    EXPECT_EQ(sleepTimeout, Engine::Screen::SystemSleepTimeout);

    GameConfig::SetPowerSaving(false);
    // Switching power saving off isn't enough for the shadows and the screen in this test; the
    // settings are applied again before they are checked.
    qualities.ApplyNowQualitySetting(true);
    EXPECT_EQ(rendering.shadows.kind, Shadows::Kind::HardAndSoft);
    EXPECT_EQ(sleepTimeout, Engine::Screen::NeverSleep);
}

TEST_F(QualitySettingDBTest, ALevelWithoutAnEntryChangesNothing) {
    // A value of the test's own, which would be overwritten if any entry were applied. Fastest
    // doesn't borrow the entry of Fast here, although GetNowQualityLevel reports it as Fast.
    rendering.detailBias = 7;
    Use(Fastest).ApplyNowQualitySetting(true);
    EXPECT_EQ(rendering.detailBias, 7);
    EXPECT_THAT(world.complaints, testing::Contains(testing::HasSubstr("Quality Setting Data is Missing!")));
}

}  // namespace
