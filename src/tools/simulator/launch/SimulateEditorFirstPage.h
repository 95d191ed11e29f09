#pragma once

#include <functional>

#include "engine/template/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditorCampUI.h"
#include "tools/simulator/editor/SimulateEditorPage.h"
#include "tools/simulator/launch/SaveSettings.h"

namespace SimulateEditor {

/// The two camps, how their battle is run, and the saved set-ups. From here the battle is watched, or fought without a
/// scene. After a watched battle the simulator comes back with the same set-up.
class SimulateEditorFirstPage : public SimulateEditorPage {
public:
    Engine::Field<Engine::SceneObject> rootObj{this, "rootObj", Engine::Unset::StaysEmpty};  ///< ends with the launch
    /// The simulator, which the battle opens when it is over. Its own template cannot name it.
    static constexpr const char* EditorWindowTemplate = "Editors/SimulateEditor";
    /// Shown during the battle.
    Engine::Field<std::shared_ptr<Engine::Template>> simulatorWindow{this, "simulatorWindow"};
    Engine::Field<Engine::Dropdown> SourceDropDown{this, "SourceDropDown"};  ///< the saved set-ups
    Engine::Field<Engine::InputField> BattleTimeInput{this, "BattleTimeInput"};
    Engine::Field<Engine::Button> ClearButton{this, "ClearButton"};
    Engine::Field<Engine::Button> SaveButton{this, "SaveButton"};
    Engine::Field<Engine::InputField> SaveInput{this, "SaveInput"};
    Engine::Field<Engine::Dropdown> BattleMode{this, "BattleMode"};
    Engine::Field<Engine::InputField> BattleCountInput{this, "BattleCountInput"};
    Engine::Field<Engine::InputField> BattleWaveTime{this, "BattleWaveTime"};
    Engine::Field<Engine::InputField> DefenderFleetCount{this, "DefenderFleetCount"};
    Engine::Field<Engine::InputField> RandomSeedInput{this, "RandomSeedInput"};
    Engine::Field<SimulateEditorCampUI> AttackerCampUI{this, "AttackerCampUI"};
    Engine::Field<SimulateEditorCampUI> DefenderCampUI{this, "DefenderCampUI"};
    Engine::Field<Engine::Button> EnterButton{this, "EnterButton"};
    Engine::Field<Engine::Button> LogButton{this, "LogButton"};
    Engine::Field<Engine::Text> messageText{this, "messageText"};  ///< results, and what went wrong

    void Init() override;
    void Refresh();
    void OnEnabled() override;

private:
    void ChooseSource(int place);
    void SaveSetUp();
    void ClearSetUps();
    void EnterBattle();
    void TryLogOnly();

    /// Does what a click asks for, and says so on the page if it cannot be done.
    void Try(const std::function<void()>& action);
    /// The first click only shows the question; the next one, if no other comes between, is the answer.
    bool IsSure(const std::string& question);
    void OfferSources(int place);
    int Seed() const;
    int DefenderCount() const;

    SaveSettings _settings;
    ChoiceList _modes;
    std::string _question, _answered;  ///< that of this click, and that of the one before
};

}  // namespace SimulateEditor
