/*
 * Declares the government window, which ties two toggles to two pages. Both toggle handlers and
 * OnShow go through Switch, so the page and the info button change together.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "ui/windows/UIRootHandler.h"

class GoldenQuestController;
class GoldenQuestPanel;
class PiggyAccumulateGoldEvent;
class QuestPanel;
class SceneObjectSwitch;
enum class QuestToggleType;

namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// The government: its quests, and the quests for gold. QuestInitData chooses the page; without it the last one stays.
class GovermentUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

private:
    // The page is chosen by the number of the enum value, so the order of QuestToggleType must
    // match the entries of PanelSwitcher.
    void Switch(QuestToggleType toggleType);
    void OnQuestToggle(bool isOn);
    void OnGoldenQuestToggle(bool isOn);
    static void OnPiggyGold(const PiggyAccumulateGoldEvent& event);

    Engine::Field<SceneObjectSwitch> PanelSwitcher{this, "PanelSwitcher"};
    Engine::Field<::QuestPanel> QuestPanel{this, "QuestPanel"};
    Engine::Field<::GoldenQuestPanel> GoldenQuestPanel{this, "GoldenQuestPanel"};
    // Told of each showing and hiding, and whether the showing came with QuestInitData.
    Engine::Field<GoldenQuestController> GoldenController{this, "GoldenController"};
    Engine::Field<Engine::Toggle> QuestToggle{this, "QuestToggle", &GovermentUI::OnQuestToggle};
    Engine::Field<Engine::Toggle> GoldenQuestToggle{this, "GoldenQuestToggle", &GovermentUI::OnGoldenQuestToggle};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> AudioPlayer{this, "AudioPlayer"};
    Engine::Field<Engine::Button> BackButton{this, "BackButton", &GovermentUI::DestroyUI};
    Engine::Field<Engine::SceneObject> InfoButtonGo{this, "InfoButtonGo"};  ///< explains the quests for gold

    // False until the first OnShow; only that one falls back to the Quest page when no data is
    // given.
    bool _isInit = false;
};
