#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/scene/camera/BaseCutsceneUnit.h"
#include "battle/scene/camera/ICutsceneInterface.h"
#include "engine/template/Field.h"
#include "engine/view/Layers.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Camera;
class SequencePlayer;
}  // namespace Engine

/// Plays the close-ups of a battle. It tells of itself with a CutscenePlayerEvent.
///
/// A cutscene is a template with these children:
/// - one with a SequencePlayer, whose duration is that of the cutscene, and with a camera on it or below it,
/// - places for the figures, named after the CutsceneReplaceTypes,
/// - "Attacker" and "Defender", which hold the places of further units: those of the defender's side are
///   "Attacker/Attacker_1" and so on, those of the attacker's "Defender/Defender_1". They are hidden unless they are
///   taken.
class CutscenePlayer : public BaseComponent, public ICutsceneInterface {
public:
    Engine::Field<Engine::LayerMask> cutsceneUseLayers{this, "cutsceneUseLayers", Engine::EveryLayer};

    void OnStart() override;

    void AddCutsceneSource(const std::string& cutsceneName, std::shared_ptr<Engine::Template> source) override;
    void SwitchBattleUnit(const std::string& cutsceneName, const std::string& targetName, GameLogic::IUnit& unit,
                          GameLogic::CampType activeCamp) override;
    void Init(const std::string& cutsceneName, CutscenePlayerHandler onComplete) override;
    bool Play(const std::string& cutsceneName) override;
    void Pause(const std::string& cutsceneName) override;
    void Stop(const std::string& cutsceneName) override;

protected:
    void OnDestroyFromBase() override;

private:
    /// Null, with a warning in the log, for a cutscene that is not set up.
    Engine::SequencePlayer* FindDirector(const std::string& cutsceneName) const;
    /// Null when there is no source, or when the cutscene is set up already.
    Engine::SequencePlayer* Instantiate(const std::string& cutsceneName);
    Engine::Routine CompleteAfter(float duration);
    void OnComplete();
    void DestroyCutscene(const std::string& cutsceneName);
    void SwitchMainCamera(bool isOn);
    void ReturnToBattle();

    Engine::Ref<Engine::Camera> _mainCamera;  ///< of the battle
    std::map<std::string, std::shared_ptr<Engine::Template>> _cutsceneTemplateList;
    std::map<std::string, Engine::Ref<Engine::SceneObject>> _cutsceneList;
    std::vector<std::unique_ptr<BaseCutsceneUnit>> _recycleList;  ///< who appears in the present one
    std::string _playingCutscene;                                 ///< the latest that was set up
    bool _isPlayingCutscene = false;
    CutscenePlayerHandler CompleteHandle;
    Engine::RoutineHandle _timer;
};
