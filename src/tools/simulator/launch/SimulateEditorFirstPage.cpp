/*
 * Runs the start page, where a set-up is chosen, edited, saved and fought, either in the battle
 * scene or without one. The fields write into SaveData as they change, and Refresh writes SaveData
 * back into them after a whole set-up has been replaced. The buttons and the source list act
 * through Try, which shows exceptions as messages and lets a risky action be confirmed by a second
 * press. A service keeps the set-up while the page is gone for a battle.
 */
#include "tools/simulator/launch/SimulateEditorFirstPage.h"

#include <limits>
#include <map>
#include <optional>
#include <stdexcept>

#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManager.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/assets/Assets.h"
#include "protocol/messages/Battles.h"
#include "tools/simulator/editor/NumberField.h"
#include "tools/simulator/editor/SimulateEditor.h"
#include "tools/simulator/launch/BattleRunner.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorFirstPage);

using Engine::MakeData;
using Utility::Scene::MakeSceneBundle;
using Utility::Scene::SceneType;

namespace {

// Used both when the field is followed and when it is read for a battle, so an empty field means
// the same in both.
constexpr int UsualDefenderCount = 50;

/// What the designer left when he went to watch the battle. The save text would lack some of it.
struct WatchedSetUp {
    // Empty when nobody is coming back from a battle.
    std::optional<SimulateSaveData> setUp;
    std::string seed;
};

// The empty text is answered before the check against least. With least 0, "12" gives 12 and "-3"
// throws; Try shows the message to the designer.
int NumberIn(const Engine::InputField& field, int whenEmpty, int least = 0) {
    const std::string& text = field.GetText();
    if (text.empty()) return whenEmpty;
    const auto number = Core::ParseInteger<int>(text);
    if (!number || *number < least)
        throw std::invalid_argument(Core::Format("\"{0}\" is no whole number from {1} on", text, least));
    return *number;
}

}  // namespace

void SimulateEditorFirstPage::Init() {
    // Assigns into the existing object, so whoever already points to SaveData sees the restored
    // set-up. This has to precede the Refresh at the end.
    if (auto& watched = Engine::Service<WatchedSetUp>(); watched.setUp) {
        *SaveData = std::move(*watched.setUp);
        RandomSeedInput->SetText(watched.seed);
        // Moving out of the optional does not empty it. Without this line the next Init would take
        // the moved-from set-up.
        watched = {};
    }
    _settings.LoadSaveSetting();
    SaveInput->SetText(_settings.NewName());
    OfferSources(0);

    std::vector<std::string> modes;
    for (const auto& mode : BattleMode->Options()) modes.push_back(mode->text);
    _modes.Offer(*BattleMode, this, modes, [this](int mode) { SaveData->BattleMode = mode; });
    // The member pointer picks which number of SaveData a field writes to, and whenEmpty is the
    // number for an empty field.
    const auto follow = [this](Engine::InputField& field, int SimulateSaveData::*number, int whenEmpty) {
        FollowNumber(
            field, this, [this, number](int value) { (*SaveData).*number = value; }, whenEmpty);
    };
    follow(*BattleTimeInput, &SimulateSaveData::BattleTime, 0);
    follow(*BattleWaveTime, &SimulateSaveData::WaveTime, 0);
    follow(*BattleCountInput, &SimulateSaveData::BattleCount, 0);
    follow(*DefenderFleetCount, &SimulateSaveData::DefenderCount, UsualDefenderCount);
    const auto bind = [this](Engine::Button& button, void (SimulateEditorFirstPage::*onClick)()) {
        // Clearing first keeps a repeated Init from making one click act twice.
        button.onClick.Clear();
        button.onClick.Add(this, [this, onClick] { Try([this, onClick] { (this->*onClick)(); }); });
    };
    bind(*ClearButton, &SimulateEditorFirstPage::ClearSetUps);
    bind(*SaveButton, &SimulateEditorFirstPage::SaveSetUp);
    bind(*EnterButton, &SimulateEditorFirstPage::EnterBattle);
    bind(*LogButton, &SimulateEditorFirstPage::TryLogOnly);
    Refresh();
}

void SimulateEditorFirstPage::OnEnabled() {
    // The page can be enabled before it has any data.
    if (SaveData) Refresh();
}

void SimulateEditorFirstPage::Refresh() {
    _modes.Show(SaveData->BattleMode, std::to_string(SaveData->BattleMode));
    BattleTimeInput->SetText(std::to_string(SaveData->BattleTime));
    BattleCountInput->SetText(std::to_string(SaveData->BattleCount));
    BattleWaveTime->SetText(std::to_string(SaveData->WaveTime));
    DefenderFleetCount->SetText(std::to_string(SaveData->DefenderCount));
    // Each camp gets the address of its player inside SaveData, so its edits land in the same
    // set-up that is saved and fought.
    AttackerCampUI->Init("Attacker", {SaveData, &SaveData->Attacker});
    DefenderCampUI->Init("Defender", {SaveData, &SaveData->Defender});
}

// True only if the action just before this one asked the very same question. The name or count
// within the text matters too: a changed name asks anew.
bool SimulateEditorFirstPage::IsSure(const std::string& question) {
    if (_answered == question) return true;
    _question = question;
    messageText->SetText(question);
    return false;
}

void SimulateEditorFirstPage::Try(const std::function<void()>& action) {
    // Moves the open question on by one action. The first press finds _answered empty and asks;
    // the second finds the question there and goes ahead. Another action in between uses it up, so
    // the next press asks again.
    _answered = std::exchange(_question, {});
    // Cleared before the action, so that a question or result it writes stays visible.
    messageText->SetText({});
    try {
        action();
    } catch (const std::exception& error) {
        messageText->SetText(error.what());
    }
}

// The saved set-ups.

void SimulateEditorFirstPage::OfferSources(int place) {
    // No handler is attached while the options and the value change, so filling the list cannot
    // load a set-up over the designer's edits.
    SourceDropDown->onValueChanged.Clear();
    SourceDropDown->ClearOptions();
    SourceDropDown->AddOptions(_settings.SaveKeyList());
    SourceDropDown->SetValue(place);
    SourceDropDown->onValueChanged.Add(this, [this](int chosen) { Try([this, chosen] { ChooseSource(chosen); }); });
}

// Place 0 has no text to load, so it gives a cleared set-up with the default times.
void SimulateEditorFirstPage::ChooseSource(int place) {
    if (place == 0) {
        SaveData->Clear();
        SimulateEditor::UseDefaultTimes(*SaveData);
    } else {
        SaveData->Load(_settings.SaveString(place));
    }
    Refresh();
}

void SimulateEditorFirstPage::SaveSetUp() {
    const std::string& name = SaveInput->GetText();
    if (name.empty()) return;
    // Not every place is an existing set-up: 0 is the placeholder, and the list's size means the
    // name is new. Only an existing one other than the chosen source needs the second press. The
    // placeholder's name passes this check, but AddSaveSetting throws for it.
    const int place = _settings.PlaceOf(name);
    if (place > 0 && place < std::ssize(_settings.SaveKeyList()) && place != SourceDropDown->Value() &&
        !IsSure(Core::Format("\"{0}\" is another set-up. Press again to replace it.", name)))
        return;
    _settings.AddSaveSetting(name, SaveData->Save());
    // The list may have grown, so it is offered again with the saved set-up as the chosen source.
    OfferSources(_settings.PlaceOf(name));
}

void SimulateEditorFirstPage::ClearSetUps() {
    // Less one for the placeholder. With nothing saved there is no question, yet the set-up on the
    // page is still reset.
    const std::size_t count = _settings.SaveKeyList().size() - 1;
    if (count > 0 && !IsSure(Core::Format("Press again to delete all {0} saved set-ups.", count))) return;
    const bool wasNew = SourceDropDown->Value() == 0;
    _settings.ClearSaveSetting();
    OfferSources(0);
    if (!wasNew) SaveData->Clear();
    SaveData->Load("{}");
    SimulateEditor::UseDefaultTimes(*SaveData);
    Refresh();
}

// The battle.

int SimulateEditorFirstPage::Seed() const {
    // The lowest int as the least value lets negative seeds through. An empty field is seed 0.
    return NumberIn(*RandomSeedInput, 0, std::numeric_limits<int>::min());
}

int SimulateEditorFirstPage::DefenderCount() const {
    return NumberIn(*DefenderFleetCount, UsualDefenderCount);
}

void SimulateEditorFirstPage::EnterBattle() {
    // The fields are read as text here, so a bad entry throws before anything has been started. An
    // empty wave time counts as 0 and is refused as well.
    const int waveTime = NumberIn(*BattleWaveTime, 0);
    if (waveTime == 0) throw std::invalid_argument("No battle has waves of 0 seconds");
    auto& scenes = *Utility::Scene::SceneManager::Instance();
    // The armies are made before a scene is asked for; if that throws, the page stays as it was.
    const auto battle =
        MakeSceneBundle({{"BattleTimeLimit", MakeData(NumberIn(*BattleTimeInput, 0))},
                         {"BattleRandomSeed", MakeData(Seed())},
                         {"BattleWaveTime", MakeData(waveTime)},
                         {"SimulateEditor", MakeData(true)},
                         {"usedTemplate", simulatorWindow.Get()},
                         {"AllArmyList", MakeData(SaveData->ToAllAramyList(Seed(), DefenderCount()))},
                         {"editorWindowTemplate", Engine::AssetAt<Engine::Template>(EditorWindowTemplate)}});
    bool isUnderWay;
    if (GameApp::IsInitialized()) {
        isUnderWay = scenes.LoadScene(SceneType::BattleScene, battle);
    } else {
        // Nobody logs in, so most subsystems are never ready.
        Subsystems::SystemManager::Instance()->SetIgnoreSubsystemReady(true);
        // The battle goes along as the scene to proceed to once the initial scene has set the app
        // up.
        isUnderWay = scenes.LoadInitScene(MakeSceneBundle({{"BackSceneType", MakeData(SceneType::BattleScene)},
                                                           {"BackSceneBundle", MakeData(battle)},
                                                           {"ForInitializeGameApp", MakeData(true)}}));
    }
    // Thrown before the set-up is put away and the page destroyed, so the designer can simply
    // press again.
    if (!isUnderWay) throw std::runtime_error("Another scene is being loaded");
    // The log over the battle is one of the developers' tools.
    if (auto* const setting = Utility::StaticGameSetting::Instance()) setting->DebugSetting().ShowDeveloperTools();
    // A copy of the whole object with the seed as typed, which Init takes back when the page
    // returns.
    Engine::Service<WatchedSetUp>() = {*SaveData, RandomSeedInput->GetText()};
    if (rootObj) rootObj->Destroy();
}

void SimulateEditorFirstPage::TryLogOnly() {
    constexpr int most = 1000;
    const int count = NumberIn(*BattleCountInput, 0);
    // Refused rather than cut down to the limit, so the designer never gets fewer battles than he
    // asked for.
    if (count > most) throw std::invalid_argument(Core::Format("At most {0} battles are fought at once", most));
    if (count == 0) return;
    const BattleRunner runner;  // reads the tables anew, from which the armies are made too
    // Composed once and copied count times, so all battles get identical waves and the same seed.
    const std::vector<BattleRunner::Battle> battles(std::size_t(count),
                                                    BattleRunner::Compose(*SaveData, Seed(), DefenderCount()));
    // They are all the same battle, and should end alike.
    std::map<std::string, int> endings;
    // Endings are counted by their text, with the time rounded to a tenth: 12.31 s and 12.34 s
    // fall together as 12.3 s. More than one entry means that equal battles ended differently.
    for (const BattleOutcome& outcome : runner.Run(battles))
        ++endings[outcome.battleResult == BattleOutcome::Failed
                      ? "failed, as the log tells"
                      : Core::Format("{0}, {1:F1} s", GameLogic::BattleUpdateResult(outcome.battleResult),
                                     outcome.elapsedTime)];
    std::string text;
    for (const auto& [ending, times] : endings)
        text += Core::Format("{0}{1} × {2}", text.empty() ? "" : "; ", times, ending);
    messageText->SetText(text);
}

}  // namespace SimulateEditor
