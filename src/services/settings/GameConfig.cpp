/*
 * Keeps the device settings in one shared Values object, which the getters read without touching
 * the storage. Initialize fills it from the stored settings, and the setters change both sides. On
 * and off settings go through a table of Switch constants, while the quality has a current and a
 * next level, so that a change waits for the next Initialize. The suggested level limits what can
 * be chosen and stands in when nothing is stored. It depends on the quality filter, which has to
 * be handed over first to have an effect.
 */
#include "services/settings/GameConfig.h"

#include <algorithm>
#include <array>

#include "app/settings/StaticGameSetting.h"
#include "core/text/ORVUtility.h"
#include "engine/assets/AssetNames.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/loop/Runtime.h"
#include "services/settings/QualityFilterData.h"
#include "services/settings/QualitySettingDB.h"

namespace {

using QuilityLevel = GameConfig::QuilityLevel;

// Until Initialize runs, both quality levels are zero, which is Fastest. The filter is not a
// stored setting, so Initialize leaves it in place.
struct Values {
    QuilityLevel currentQuality{}, nextQuality{};
    bool isMusicMute = false;
    bool isEffectSoundMute = false;
    bool isVoiceMute = false;
    bool isAutoClearCache = false;
    bool isAutoHideProgress = false;
    bool isDefaultShowSchedule = false;
    bool isPowerSaving = false;
    int showScheduleIndex = 0;
    std::shared_ptr<const QualityFilterData> qualityFilter;
};

Values& Current() {
    return Engine::Service<Values>();
}

/// A setting that is on or off.
struct Switch {
    // A pointer to member lets a constant name its flag, though the Values object is only looked
    // up when the switch is used.
    bool Values::*value;
    std::string_view key;
    bool fallback = false;
    // When false, Set still hands the new value to the stored settings but leaves the call to Save
    // to others.
    bool isSavedAtOnce = true;

    // Only a stored 1 counts as on; the fallback turns into 1 or 0 and passes through the same
    // comparison.
    void Read() const { Current().*value = Engine::Service<Engine::StoredSettings>().Integer(key, fallback) == 1; }
    void Set(bool on) const {
        Current().*value = on;
        auto& stored = Engine::Service<Engine::StoredSettings>();
        stored.Set(key, std::int32_t(on));
        if (isSavedAtOnce) stored.Save();
    }
};

constexpr Switch MusicMute{&Values::isMusicMute, GameConfig::IsMusicMuteKey};
constexpr Switch EffectSoundMute{&Values::isEffectSoundMute, GameConfig::IsEffectSoundMuteKey};
constexpr Switch VoiceMute{&Values::isVoiceMute, GameConfig::IsVoiceMuteKey};
// The last two arguments are the fallback and whether to save at once: this one is on by default
// and does not save by itself.
constexpr Switch ClearCache{&Values::isAutoClearCache, GameConfig::AutoClearCacheKey, true, false};
constexpr Switch HideProgress{&Values::isAutoHideProgress, GameConfig::AutoHideProgress, true};
constexpr Switch SavePower{&Values::isPowerSaving, GameConfig::PowerSavingMode, false, false};
constexpr Switch ShowSchedule{&Values::isDefaultShowSchedule, GameConfig::DefaultShowSchedule};

}  // namespace

// A switch missing from the list here would keep its initial false, whatever is stored for it.
// Calling this again also resets the schedule index and makes a level stored by SetNextQuality the
// current one.
void GameConfig::Initialize() {
    Values& values = Current();
    values.currentQuality = values.nextQuality = ReGetCurrentQuality();
    for (const Switch& setting :
         {MusicMute, EffectSoundMute, VoiceMute, ClearCache, HideProgress, SavePower, ShowSchedule})
        setting.Read();
    values.showScheduleIndex = values.isDefaultShowSchedule ? 0 : -1;
}

QuilityLevel GameConfig::CurrentQuality() {
    return Current().currentQuality;
}
QuilityLevel GameConfig::NextQuality() {
    return Current().nextQuality;
}
// Takes the lower of the two levels, which relies on the enumerators rising with quality:
// Beautiful (4) on a device with the suggestion Good (3) stores 3. The current level does not
// change, and Save is not called.
void GameConfig::SetNextQuality(QuilityLevel level) {
    Current().nextQuality = std::min(level, SuggestionQuality());
    Engine::Service<Engine::StoredSettings>().Set(CurrentQualityKey, std::int32_t(Current().nextQuality));
}
QuilityLevel GameConfig::ReGetCurrentQuality() {
    return QuilityLevel(
        Engine::Service<Engine::StoredSettings>().Integer(CurrentQualityKey, std::int32_t(SuggestionQuality())));
}

// The order of the checks matters: an old shader model outweighs everything, and Windows players
// are settled before the emulator check, which their processor names could match too. Only the
// remaining devices reach the filter, with Good as the answer while there is none.
QuilityLevel GameConfig::SuggestionQuality() {
    constexpr int ShaderModel3 = 30;
    if (Engine::Service<Engine::Device>().facts.shaderLevel < ShaderModel3) return QuilityLevel::Fastest;
    if (ORVUtility::GetRuntimePlatform() == ORVUtility::RuntimePlatform::WindowsPlayer) return QuilityLevel::Beautiful;
    if (IsEnumlator()) return QuilityLevel::Good;
    const auto& filter = Current().qualityFilter;
    return filter ? filter->FilterQuality() : QuilityLevel::Good;
}

// Affects later calls of SuggestionQuality only; levels already read by Initialize are not worked
// out again.
void GameConfig::SetQualityFilter(std::shared_ptr<const QualityFilterData> filter) {
    Current().qualityFilter = std::move(filter);
}

bool GameConfig::IsEnumlator() {
    // The name is lowercased first, so the signs below must be in lower case: "Intel Core" matches
    // through "intel".
    const std::string processor = Engine::LowerCase(Engine::Service<Engine::Device>().facts.processor);
    return std::ranges::any_of(std::array{"x86", "amd", "intel", "ati", "netease"},
                               [&](const char* sign) { return processor.find(sign) != std::string::npos; });
}

bool GameConfig::IsMusicMute() {
    return Current().isMusicMute;
}
void GameConfig::SetMusicMute(bool mute) {
    MusicMute.Set(mute);
}
bool GameConfig::IsEffectSoundMute() {
    return Current().isEffectSoundMute;
}
void GameConfig::SetEffectSoundMute(bool mute) {
    EffectSoundMute.Set(mute);
}
bool GameConfig::IsVoiceMute() {
    return Current().isVoiceMute;
}
void GameConfig::SetVoiceMute(bool mute) {
    VoiceMute.Set(mute);
}
bool GameConfig::AutoClearCache() {
    return Current().isAutoClearCache;
}
void GameConfig::SetAutoClearCache(bool clear) {
    ClearCache.Set(clear);
}
bool GameConfig::IsAutoHideProgress() {
    return Current().isAutoHideProgress;
}
void GameConfig::SetAutoHideProgress(bool hide) {
    HideProgress.Set(hide);
}
bool GameConfig::PowerSaving() {
    return Current().isPowerSaving;
}
void GameConfig::SetPowerSaving(bool save) {
    SavePower.Set(save);
}
bool GameConfig::IsDefaultShowSchedule() {
    return Current().isDefaultShowSchedule;
}
// Changes the default only; the schedule index follows at the next Initialize.
void GameConfig::SetDefaultShowSchedule(bool show) {
    ShowSchedule.Set(show);
}

int GameConfig::ShowScheduleIndex() {
    return Current().showScheduleIndex;
}
void GameConfig::SetShowScheduleIndex(int index) {
    Current().showScheduleIndex = index;
}

// The quality is applied even when there is no game setting to ask about the screen.
void GameConfig::InitQuality() {
    const auto* const setting = Utility::StaticGameSetting::Instance();
    if (setting && setting->KeepScreenOn())
        Engine::Service<Engine::Device>().screen.sleepTimeout = Engine::Screen::NeverSleep;
    SetupNowQualitySetting();
}

void GameConfig::SetupNowQualitySetting() {
    if (QualitySettingDB* const qualities = QualitySettingDB::Instance()) qualities->ApplyNowQualitySetting(true);
}
