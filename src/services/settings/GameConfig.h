#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "core/types/EnumNames.h"

class QualityFilterData;

/// The player's settings for this device: read from the stored settings all at once, and written one by one as they
/// change.
class GameConfig {
public:
    /// The level of the graphics.
    NESTED_NAMED_ENUM(QuilityLevel, Fastest = 0, Fast = 1, Simple = 2, Good = 3, Beautiful = 4);
    // The levels that players may choose.
    static constexpr QuilityLevel QuilityLevelMin = QuilityLevel::Fast;
    static constexpr QuilityLevel QuilityLevelMax = QuilityLevel::Beautiful;

    // Bytes.
    static constexpr std::int64_t Kilo = 1024;
    static constexpr std::int64_t Mega = 1024 * Kilo;
    static constexpr std::int64_t Giga = 1024 * Mega;

    // Keys of the stored settings.
    static constexpr std::string_view IsMusicMuteKey = "IsMusicMute";
    static constexpr std::string_view IsEffectSoundMuteKey = "IsEffectSoundMute";
    static constexpr std::string_view IsVoiceMuteKey = "IsVoiceMute";
    static constexpr std::string_view CurrentQualityKey = "CurrentQuality";
    static constexpr std::string_view AutoClearCacheKey = "AutoClearCache";
    static constexpr std::string_view AutoHideProgress = "AutoHideProgress";
    static constexpr std::string_view DefaultShowSchedule = "DefaultShowSchedule";
    static constexpr std::string_view PowerSavingMode = "PowerSavingMode";

    /// Reads all settings anew.
    static void Initialize();

    static QuilityLevel CurrentQuality();
    /// The level from the next Initialize on.
    static QuilityLevel NextQuality();
    /// Stores at most the level that is suggested for the device.
    static void SetNextQuality(QuilityLevel level);
    /// As it is stored now.
    static QuilityLevel ReGetCurrentQuality();
    static QuilityLevel MaxAvailableQuality() { return SuggestionQuality(); }
    /// What suits the device.
    static QuilityLevel SuggestionQuality();
    /// What SuggestionQuality judges a phone by; it comes with the first bundle.
    static void SetQualityFilter(std::shared_ptr<const QualityFilterData> filter);
    /// Whether the device looks like an emulator.
    static bool IsEnumlator();

    static bool IsMusicMute();
    static void SetMusicMute(bool mute);
    static bool IsEffectSoundMute();
    static void SetEffectSoundMute(bool mute);
    static bool IsVoiceMute();
    static void SetVoiceMute(bool mute);
    static bool AutoClearCache();
    static void SetAutoClearCache(bool clear);
    /// The main screen and the map hide their progress displays by themselves.
    static bool IsAutoHideProgress();
    static void SetAutoHideProgress(bool hide);
    static bool PowerSaving();
    static void SetPowerSaving(bool save);
    /// The main screen opens with its list of schedules.
    static bool IsDefaultShowSchedule();
    static void SetDefaultShowSchedule(bool show);

    /// The list of schedules that the main screen shows, or -1; not stored.
    static int ShowScheduleIndex();
    static void SetShowScheduleIndex(int index);

    /// Keeps the screen on if the application wants that, and applies the quality.
    static void InitQuality();
    static void SetupNowQualitySetting();
};
