/*
 * Shows the stored settings as rows of toggles and stores what the player picks. OnShow fills the
 * on/off rows from GameConfig before it attaches their handlers, and the handlers write back to
 * GameConfig, some also passing the choice to the sound engine or the quality settings. The
 * graphics level takes a longer path: ShowQuality prepares its toggles, OnQualityChange asks the
 * player, and ChangeQuality, once confirmed, stores the level and loads the initial scene.
 */
#include "views/settings/SettingUI.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/settings/QualitySettingDB.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using Utility::Audio::AudioManagerSoundEngine;

ENGINE_COMPONENT(SettingUI);

namespace {

/// Devices below this cannot draw any but the lowest level.
bool HasLevels() {
    return Engine::Service<Engine::Device>().facts.shaderLevel >= 30;
}

}  // namespace

void SettingUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The handler is taken off while the row is filled: the window may be shown again with the
    // last one still attached, and filling must not count as a choice. A row that is not set is
    // skipped.
    const auto show = [this](CommonToggleView* row, bool isOn, void (SettingUI::*onChange)(int)) {
        if (!row) return;
        row->onToggleChange = nullptr;
        row->InitToggleData(isOn ? 0 : 1);
        row->onToggleChange = {this, onChange};
    };
    // GameConfig stores muting, but the row shows whether sound is on: muted music gives isOn
    // false and so toggle 1, which OnMusicChange reads back as mute.
    show(musicToggleView, !GameConfig::IsMusicMute(), &SettingUI::OnMusicChange);
    show(effectSoundToggleView, !GameConfig::IsEffectSoundMute(), &SettingUI::OnEffectSoundChange);
    show(powerSavingToggleView, GameConfig::PowerSaving(), &SettingUI::OnPowerSavingChange);
    show(progressToggleView, GameConfig::IsAutoHideProgress(), &SettingUI::OnProgressChange);
    show(scheduleToggleView, GameConfig::IsDefaultShowSchedule(), &SettingUI::OnScheduleChange);
    ShowQuality();
}

void SettingUI::ShowQuality() {
    HOTFIX(ShowQuality);
    if (qualityPanel) qualityPanel->SetActive(HasLevels());
    // Without levels to choose from, the panel is hidden and no handler is attached.
    if (!qualityToggleView || !HasLevels()) return;
    const auto& toggles = qualityToggleView->usedToggles;
    for (int index = 0; index < int(toggles.Size()); ++index) {
        Engine::Toggle* const toggle = toggles[std::size_t(index)];
        if (!toggle) continue;
        const QuilityLevel level = LevelOf(index);
        // Levels above MaxAvailableQuality cannot be picked, but their toggles are not hidden for
        // it.
        toggle->SetInteractable(level <= GameConfig::MaxAvailableQuality());
        if (level == QuilityLevel::Fastest) toggle->GetObject().SetActive(Engine::Service<LowEndWaterTest>().isAllowed);
    }
    KeepQuality();
    qualityToggleView->onToggleChange = {this, &SettingUI::OnQualityChange};
}

SettingUI::QuilityLevel SettingUI::LevelOf(int index) const {
    HOTFIX(LevelOf, index);
    // With four toggles, index 0 gives level 3 and index 3 gives level 0. KeepQuality does the
    // same sum the other way.
    return QuilityLevel(int(qualityToggleView->usedToggles.Size()) - 1 - index);
}

void SettingUI::OnMusicChange(int index) {
    HOTFIX(OnMusicChange, index);
    const bool isMute = index == 1;
    GameConfig::SetMusicMute(isMute);
    AudioManagerSoundEngine::Instance()->SetBackgroundMusicMute(isMute);
}

void SettingUI::OnEffectSoundChange(int index) {
    HOTFIX(OnEffectSoundChange, index);
    const bool isMute = index == 1;
    GameConfig::SetEffectSoundMute(isMute);
    AudioManagerSoundEngine::Instance()->SetEffectSoundMute(isMute);
    // Clicks have no row of their own here and follow the effects.
    AudioManagerSoundEngine::Instance()->SetClickSoundMute(isMute);
}

void SettingUI::OnPowerSavingChange(int index) {
    HOTFIX(OnPowerSavingChange, index);
    GameConfig::SetPowerSaving(index == 0);
    if (auto* const quality = QualitySettingDB::Instance()) quality->ApplyNowQualitySetting(false);
}

void SettingUI::OnProgressChange(int index) {
    HOTFIX(OnProgressChange, index);
    GameConfig::SetAutoHideProgress(index == 0);
}

void SettingUI::OnScheduleChange(int index) {
    HOTFIX(OnScheduleChange, index);
    GameConfig::SetDefaultShowSchedule(index == 0);
}

void SettingUI::OnQualityChange(int index) {
    HOTFIX(OnQualityChange, index);
    const QuilityLevel nextQuality = LevelOf(index);
    // _ignoreNow drops a change that KeepQuality itself causes; picking the level in force asks
    // nothing.
    if (_ignoreNow || !HasLevels() || nextQuality == GameConfig::CurrentQuality()) return;
    KeepQuality();  // until the player agrees; the back key closes the question without a word to us
    auto request = MessageBoxRequest::CreateDefault();
    request.TitleText = "{Message_100011}";
    request.ContentText = "{UI_Set_12}";
    request.PositiveText = "{Message_100001}";
    request.HasCancelButton = true;
    request.HasNegativeButton = false;
    request.IsTouchOutsideCancelable = false;
    request.IsDismissAfterClick = true;
    // The level is captured by value, as the toggles already show the old one again.
    request.SetOnPositiveClick({this, [this, nextQuality](const MessageBoxRequest&) { ChangeQuality(nextQuality); }});
    MessageBoxManager::Instance()->Show(request);
}

void SettingUI::ChangeQuality(QuilityLevel nextQuality) {
    HOTFIX(ChangeQuality, nextQuality);
    GameConfig::SetNextQuality(nextQuality);
    GameConfig::Initialize();
    UIManager::Instance()->DestroyUI(UIName::MainUI);
    UIManager::Instance()->CloseAllUIScene();
    SceneManager::Instance()->LoadScene(Utility::Scene::SceneType::InitialScene);
}

void SettingUI::KeepQuality() {
    HOTFIX(KeepQuality);
    // After the first showing the handler stays attached, so this flag keeps the selection below
    // from being taken for the player's choice.
    _ignoreNow = true;
    qualityToggleView->InitToggleData(int(qualityToggleView->usedToggles.Size()) - 1 -
                                      int(GameConfig::CurrentQuality()));
    _ignoreNow = false;
}
