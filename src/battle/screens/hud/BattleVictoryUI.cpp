/*
 * Decides whether the player won, shows the matching look and plays the matching sound when the
 * window is created. Closing it, by button or back key, runs the callback that came with the data.
 * Without that data nothing is shown, but the window can still be closed.
 */
#include "battle/screens/hud/BattleVictoryUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/audio/AudioEventCollection.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(BattleVictoryUI);

namespace {

/// A draw is the defender's.
bool HasWon(const BattleVictoryUIData& data) {
    if (data.StaticResultSpecified) return data.StaticResult;
    const bool hasAttackerWon = data.BattleResult == GameLogic::BattleResult::Attacker;
    // Equal sides mean a win: for a defender and a result of Defender this is false == false,
    // hence true.
    return hasAttackerWon == (data.MainPlayerCampType == GameLogic::CampType::Attacker);
}

}  // namespace

void BattleVictoryUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    _initData = std::dynamic_pointer_cast<const BattleVictoryUIData>(InitData());
    if (!_initData) return;
    const bool hasWon = HasWon(*_initData);
    ResultSwitch->Switch(hasWon ? Victory : Defeat);
    adviceText->SetText(_initData->DefeatAdvice);
    const auto& sounds = AudioEventCollection::Default();
    Utility::Audio::AudioManagerSoundEngine::Instance()->SendEvent(
        (hasWon ? sounds.BattleVictory : sounds.BattleLose)->AudioId());
}

void BattleVictoryUI::OnBackBtnClick() {
    HOTFIX(OnBackBtnClick);
    // This copy keeps the data alive through DestroyUI, so OnClose can run without touching a
    // member of the closed window.
    const auto data = _initData;
    DestroyUI();
    if (data) data->OnClose();
}

void BattleVictoryUI::OnEscape() {
    HOTFIX(OnEscape);
    if (!std::exchange(_isActiveEscape, true)) OnBackBtnClick();
}
