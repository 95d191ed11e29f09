/*
 * Checks the stored settings of the game: its switches, the opening of the schedules and the
 * graphics quality. GameConfig is static, so Initialize plays the part of a restart: it reads the
 * stored values again, and a test calls it wherever a new start matters. The suggested quality
 * comes from the device facts and a filter, and it limits what can be chosen for the next start.
 */
#include "services/settings/GameConfig.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/template/AssetFields.h"
#include "resources/patch/PatchManager.h"
#include "services/settings/QualityFilterData.h"

namespace {

using enum GameConfig::QuilityLevel;

class GameConfigTest : public testing::Test {
protected:
    Engine::TestWorld world;
    Engine::SystemFacts& facts = world.Service<Engine::Device>().facts;
    Engine::StoredSettings& stored = world.Service<Engine::StoredSettings>();
};

TEST_F(GameConfigTest, EachSwitchHasItsKeyAndDefault) {
    struct Switch {
        std::string_view key;
        bool (*get)();
        void (*set)(bool);
        bool fallback;
    };
    for (const Switch& c : {
             Switch{"IsMusicMute", &GameConfig::IsMusicMute, &GameConfig::SetMusicMute, false},
             Switch{"IsEffectSoundMute", &GameConfig::IsEffectSoundMute, &GameConfig::SetEffectSoundMute, false},
             Switch{"IsVoiceMute", &GameConfig::IsVoiceMute, &GameConfig::SetVoiceMute, false},
             Switch{"AutoClearCache", &GameConfig::AutoClearCache, &GameConfig::SetAutoClearCache, true},
             Switch{"AutoHideProgress", &GameConfig::IsAutoHideProgress, &GameConfig::SetAutoHideProgress, true},
             Switch{"PowerSavingMode", &GameConfig::PowerSaving, &GameConfig::SetPowerSaving, false},
             Switch{"DefaultShowSchedule", &GameConfig::IsDefaultShowSchedule, &GameConfig::SetDefaultShowSchedule,
                    false},
         }) {
        GameConfig::Initialize();
        EXPECT_EQ(c.get(), c.fallback) << c.key;
        c.set(!c.fallback);
        EXPECT_EQ(c.get(), !c.fallback) << c.key;
        // The -1 would show up if nothing had been stored, so the setter must write 0 or 1 at
        // once.
        EXPECT_EQ(stored.Integer(c.key, -1), !c.fallback) << c.key;
        stored.Set(c.key, 2);  // only 1 means yes
        GameConfig::Initialize();
        EXPECT_FALSE(c.get()) << c.key;
    }
}

TEST_F(GameConfigTest, TheMainScreenOpensWithItsSchedulesOnRequest) {
    GameConfig::Initialize();
    EXPECT_EQ(GameConfig::ShowScheduleIndex(), -1);
    // The index is read after another Initialize, as at the next start: 0 instead of -1.
    GameConfig::SetDefaultShowSchedule(true);
    GameConfig::Initialize();
    EXPECT_EQ(GameConfig::ShowScheduleIndex(), 0);
}

TEST_F(GameConfigTest, SuggestsWhatSuitsTheDevice) {
    const auto filter = std::make_shared<QualityFilterData>();
    Engine::ReadFields(*filter, R"({"ramFilterOrder": [{"platform": 11, "matchLevel": 2}]})");
    EXPECT_EQ(GameConfig::SuggestionQuality(), Good);
    Utility::Resource::PatchManager::Instance()->FetchQualityFilterData(filter);
    EXPECT_EQ(GameConfig::SuggestionQuality(), Simple);
    // The filter is still in place, but these processors lead to Good instead of Simple. The odd
    // spelling of inTEL shows that capitals do not matter.
    for (const char* emulator : {"inTEL Core", "AMD Ryzen", "x86_64", "NetEase"}) {
        facts.processor = emulator;
        EXPECT_EQ(GameConfig::SuggestionQuality(), Good) << emulator;
    }
    // NetEase is still the processor here, yet Windows decides; below, a shader level of 29
    // outweighs even that.
    facts.platform = Engine::Platform::Windows;
    EXPECT_EQ(GameConfig::SuggestionQuality(), Beautiful);
    facts.shaderLevel = 29;
    EXPECT_EQ(GameConfig::SuggestionQuality(), Fastest);
    GameConfig::Initialize();
    EXPECT_EQ(GameConfig::CurrentQuality(), Fastest);
}

TEST_F(GameConfigTest, ANewQualityHoldsFromTheNextStartAndIsNotAboveTheSuggestedOne) {
    GameConfig::Initialize();
    // The device is worth Good, so Beautiful is cut down to it, while the lower Fast is accepted.
    GameConfig::SetNextQuality(Beautiful);
    EXPECT_EQ(GameConfig::NextQuality(), Good);
    GameConfig::SetNextQuality(Fast);
    // The choice is kept apart from the running quality until Initialize takes it over.
    EXPECT_EQ(GameConfig::CurrentQuality(), Good);
    GameConfig::Initialize();
    EXPECT_EQ(GameConfig::CurrentQuality(), Fast);
}

}  // namespace
