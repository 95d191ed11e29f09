#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "battle/scene/camera/CutsceneBattleData.h"
#include "battle/scene/camera/ICutsceneInterface.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class CutscenePlayerEvent;
class CutsceneQueueData;

namespace BattleField {

/// Decides which attacks are shown in a close-up, and plays it. The scene leads it:
///
///     if (const auto data = cameraModule->CheckCutsceneCondition(attack)) ...  // chosen; IsCutscene() from now on
///     for each template of data, one after the other:
///         cameraModule->SavePlayCutsceneData(attack);
///         cameraModule->AddCutsceneSource(data->cutsceneName, source);
///         if (!cameraModule->PlayBattleCutscene(next)) next();
///     cameraModule->FinishCutscene();
///
/// Each close-up plays at most once in a battle, and there is a pause after each.
class BattleCameraModule : public BaseComponent {
public:
    using Units = std::vector<GameLogic::Handle<GameLogic::IUnit>>;

    /// For developers: if not empty, every attack is shown in this close-up.
    static inline std::string TEST_CUTSCENE_NAME;

    Engine::Field<float> coolDownTime{this, "coolDownTime"};  ///< seconds until the first close-up
    /// For developers: these play in their order in place of those that suit the attacks.
    Engine::Field<std::vector<std::string>> TestCutsceneData{this, "TestCutsceneData"};

    void OnStart() override;

    /// Takes the units of the battle, which fill the background.
    void Init(Units unitList);
    /// The first of a name counts.
    void AddCutsceneData(const std::string& cutsceneName, std::shared_ptr<CutsceneQueueData> data);

    /// Chooses the attack if a close-up of it may begin now, and answers that close-up; else null.
    std::shared_ptr<CutsceneQueueData> CheckCutsceneCondition(const CutsceneBattleData& cutsceneData);
    /// The same at any time, for the developers' display.
    std::shared_ptr<CutsceneQueueData> GetCutsceneData(const CutsceneBattleData& cutsceneData);
    /// A close-up that suits the weapon of the ship, by chance one of several.
    static std::optional<CutsceneInfo> GetCutsceneInfo(const GameLogic::IUnit& unitData);

    /// Whether an attack is chosen whose close-up has not begun.
    bool IsCutscene() const;
    void SavePlayCutsceneData(const CutsceneBattleData& cutsceneData);
    /// The chosen attack gets no close-up.
    void RemoveCutscene();

    void AddCutsceneSource(const std::string& cutscene, std::shared_ptr<Engine::Template> sceneObject);
    /// Shows the chosen attack; the delay of the answer is the time that the shot takes. Without an answer nothing
    /// plays, and the handler is not called.
    std::optional<CutsceneInfo> PlayBattleCutscene(CutscenePlayerHandler completeHandler);
    /// The close-up is over with all its templates.
    void FinishCutscene();

protected:
    void OnDestroyFromBase() override;

private:
    void OnRecvCutsceneInterfaceEvent(const CutscenePlayerEvent& playerEvent);
    std::optional<CutsceneInfo> TakeCutsceneInfo();
    void SwitchCutsceneUnit(const std::string& name, const Units& unitList);
    bool IsOfCutscene(const GameLogic::IUnit& unit) const;
    void OnComplete();

    Engine::Ref<ICutsceneInterface> _cutscenePlayer;
    Units _battleUnitList;
    std::map<std::string, std::shared_ptr<CutsceneQueueData>> _usedCutscne;
    std::set<std::string> _cutsceneRecord;  ///< those that have played

    std::optional<CutsceneBattleData> _cutsceneData;  ///< the attack that is shown
    std::optional<CutsceneInfo> _cutsceneInfo;        ///< what was drawn for it
    CutscenePlayerHandler _completeHandler;
    float _lastActiveTime = 0;  ///< of the last decision or end
    bool _isActive = false;
    bool _isUseTestCutscene = false;
    int _nowCutscenePlayTimes = 0;
    GameLogic::CampType _nowActiveCamp = GameLogic::CampType::Attacker;
};

}  // namespace BattleField
