#pragma once

#include "services/settings/GameConfig.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIRootHandler.h"

/// Lets developers choose the lowest level of the graphics, to test its water; a service of the runtime. The rendering
/// fills it in.
struct LowEndWaterTest {
    bool isAllowed = false;
};

/// The player's settings. Every choice is stored at once; another level of the graphics starts the game anew.
class SettingUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;

private:
    using QuilityLevel = GameConfig::QuilityLevel;

    void ShowQuality();
    /// The toggles stand for the levels from the highest to the lowest.
    QuilityLevel LevelOf(int index) const;

    void OnMusicChange(int index);
    void OnEffectSoundChange(int index);
    void OnQualityChange(int index);
    void OnPowerSavingChange(int index);
    void OnProgressChange(int index);
    void OnScheduleChange(int index);
    void ChangeQuality(QuilityLevel nextQuality);
    /// Selects the level in force.
    void KeepQuality();

    // The first toggle of a row means on, the second off.
    Engine::Field<CommonToggleView> musicToggleView{this, "musicToggleView"};
    Engine::Field<CommonToggleView> effectSoundToggleView{this, "effectSoundToggleView"};
    Engine::Field<CommonToggleView> qualityToggleView{this, "qualityToggleView"};
    Engine::Field<CommonToggleView> powerSavingToggleView{this, "powerSavingToggleView"};
    Engine::Field<CommonToggleView> progressToggleView{this, "progressToggleView"};
    Engine::Field<CommonToggleView> scheduleToggleView{this, "scheduleToggleView"};
    Engine::Field<Engine::SceneObject> qualityPanel{this, "qualityPanel"};

    bool _ignoreNow = false;  ///< the level in force is being shown
};
