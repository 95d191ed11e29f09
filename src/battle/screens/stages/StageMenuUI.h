#pragma once

#include "battle/stage/StageUtility.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "ui/windows/UIRootHandler.h"

class BattleSceneEvent;
class StageController;
namespace TableManager {
class PVEStageSetting;
}

/// The map of the stages. It opens on the stage of its data, or else on the latest one.
class StageMenuUI : public Utility::UI::UIRootHandler, public StageUtility::IStageController {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnReloaded() override;

    void SetStage(int stageId) override;
    /// From a battle it leads home.
    void CloseWithPatchView();

private:
    void OnStageSelected(const TableManager::PVEStageSetting* const& stageSetting);
    void OnBattleSceneEvent(const BattleSceneEvent& evt);

    Engine::Field<StageController> _stageController{this, "_stageController"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> _audioPlayer{this, "_audioPlayer"};
};
