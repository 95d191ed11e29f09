/*
 * Opens the windows of a battle with data from the bundle and the units, and leaves the scene when
 * the victory window closes. InitUI chooses between the battle window and the stage's input
 * window. On the way _mainPlayerCamp is settled and a reported outcome is kept in _reportResult;
 * ShowBattleResult passes both on, so InitUI has to come first. OnVictoryClosed then waits for the
 * stage's result or returns to the earlier scene.
 */
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/scene/stage/StageSpotLightController.h"
#include "battle/screens/hud/BattleWindowData.h"
#include "battle/stage/BattleType.h"
#include "core/debug/Profiler.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/StageEvents.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "ui/windows/UIManager.h"

// The windows that the scene opens, and the way out when the last of them closes.

using GameLogic::CampType;
using Utility::Scene::FindInBundle;

namespace {

/// A value of another class counts as none.
template <class T>
std::shared_ptr<T> RecordIn(const Utility::Scene::SceneBundle& bundle, const char* key) {
    const auto found = bundle->find(key);
    // The cast pointer shares ownership with the bundle, so the window's data keeps the record
    // alive after the bundle is gone.
    return found == bundle->end() ? nullptr : std::dynamic_pointer_cast<T>(found->second);
}

std::string TextIn(const Utility::Scene::SceneBundle& bundle, const char* key) {
    const auto* const text = FindInBundle<std::string>(bundle, key);
    return text ? *text : std::string();
}

}  // namespace

void BattleSceneEntry::InitUI() {
    HOTFIX(InitUI);
    // Just ShowBattleUI may fill this again, so a stage cannot show the outcome of an earlier
    // report.
    _reportResult.reset();
    const auto* const type = FindInBundle<BattleType>(_bundles, "BattleType");
    // A missing type counts as Default. Types other than Default and Stage, such as Perform, open
    // no window here.
    if (!type || *type == BattleType::Default) {
        ShowBattleUI();
    } else if (*type == BattleType::Stage) {
        // The player attacks in a stage, so there is no search for the camp as in ShowBattleUI.
        _mainPlayerCamp = CampType::Attacker;
        ShowStageBattleUI();
    }
}

void BattleSceneEntry::ShowBattleUI() {
    HOTFIX(ShowBattleUI);
    const auto data = std::make_shared<BattleUIInitData>();
    GetAllUnits(data->UnitList);
    data->MainPlayerID = _isSimulator ? 1 : _playerSelfId;
    // Needs the filled unit list, and must run before the camp is copied into the data on the next
    // line.
    ChooseMainCamp(data->UnitList, data->MainPlayerID);
    data->MainPlayerCampType = _mainPlayerCamp;
    for (const auto& unit : data->UnitList) {
        const GameLogic::IUnitInfo& info = *unit->UnitInfo();
        // try_emplace keeps the first entry of a team: five units of team 2 leave one entry, with
        // the player and camp of the first.
        data->WarPlayers.try_emplace(info.TeamId, GameLogic::PlayerBattleInfo{info.PlayerId, info.CampType});
    }
    data->CutsceneEnable = battleSetting.Get()->EnableCutScene();
    data->BattleTotalSecond = battleSetting.Get()->roundSecond;
    data->Template = _simulatorEditorTemplate;
    data->BattleID = GetBattleId();
    data->BackSceneType = _fromSceneType;
    // The key's presence decides, whatever its value: an entry that holds false still means true
    // here.
    data->IsNPC = _bundles->contains("IsNPC");
    data->AttackerName = TextIn(_bundles, "AttackerName");
    data->DefenderName = TextIn(_bundles, "DefenderName");
    data->AttackerIcon = RecordIn<Wire::PlayerPhoto>(_bundles, "AttackerIcon");
    data->DefenderIcon = RecordIn<Wire::PlayerPhoto>(_bundles, "DefenderIcon");
    data->AttackerFlag = RecordIn<Wire::GuildFlag>(_bundles, "AttackerFlag");
    data->DefenderFlag = RecordIn<Wire::GuildFlag>(_bundles, "DefenderFlag");
    if (const bool* const result = FindInBundle<bool>(_bundles, "WinOrLose")) _reportResult = *result;

    // A window that loads late must not take the battle back to its beginning.
    const auto onLoaded = [this](auto&&...) {
        // Compares the states by their numeric order, so the values of BattleState must stay
        // declared in the order in which a battle passes through them.
        if (_battleState.Current() < BattleState::StartBattle) _battleState.Transit(BattleState::StartBattle);
    };
    UIManager::Instance()->Show(UIName::BattleUI, data, {this, onLoaded});
}

/// The side of the main player's units. Of a battle without any, the side that has no units.
void BattleSceneEntry::ChooseMainCamp(const Units& units, std::uint64_t mainPlayerId) {
    HOTFIX(ChooseMainCamp, units, mainPlayerId);
    bool hasAttacker = false, hasDefender = false;
    for (const auto& unit : units) {
        const GameLogic::IUnitInfo& info = *unit->UnitInfo();
        // The first unit of the player decides, and the rest are not looked at.
        if (info.PlayerId == mainPlayerId) {
            _mainPlayerCamp = info.CampType;
            return;
        }
        (info.CampType == CampType::Attacker ? hasAttacker : hasDefender) = true;
    }
    // With attackers alone the player becomes the defender, and with no units at all too, since
    // this test comes first. With defenders alone he attacks. If both sides have units,
    // _mainPlayerCamp keeps its former value.
    if (!hasDefender)
        _mainPlayerCamp = CampType::Defender;
    else if (!hasAttacker)
        _mainPlayerCamp = CampType::Attacker;
    else
        Debug::LogError("Can't Find Main Camp");
}

void BattleSceneEntry::ShowStageBattleUI() {
    HOTFIX(ShowStageBattleUI);
    _stageSpotLightController->SetSpotlights(Battlefield().spotlightBundle);
    const auto data = std::make_shared<BattleInputInitData>();
    data->stageId = GetStageId();
    GetAllUnits(data->units);
    // Unlike the battle window, this one does not move _battleState when it has loaded.
    UIManager::Instance()->Show(UIName::BattleInputUI, data);
}

void BattleSceneEntry::ShowBattleResult() {
    HOTFIX(ShowBattleResult);
    const auto data = std::make_shared<BattleVictoryUIData>();
    // Tells a reported defeat from no report, since StaticResult is false in both cases.
    data->StaticResultSpecified = _reportResult.has_value();
    data->StaticResult = _reportResult.value_or(false);
    data->MainPlayerCampType = _mainPlayerCamp;
    data->BattleResult = _battleResult;
    data->OnClose = {this, &BattleSceneEntry::OnVictoryClosed};
    UIManager::Instance()->Show(UIName::BattleVictoryUI, data);
    SendEvent(OnShowVictoryEvent::Allocate());
    if (auto* const profiler = Utility::Log::Profiler::Instance()) profiler->EndProfiling();
}

void BattleSceneEntry::OnVictoryClosed() {
    HOTFIX(OnVictoryClosed);
    // A stage stays in the scene, because its own result has yet to be shown.
    if (Battlefield().isPve) return _battleState.Transit(BattleState::WaitForResponse);
    Utility::Scene::SceneValues values;
    // A simulated battle takes its template back to the editor; other battles take their id, under
    // the key for the mail.
    if (_simulatorEditorTemplate)
        values["editorWindowTemplate"] = _simulatorEditorTemplate;
    else
        values["mailBattleID"] = Engine::MakeData(GetBattleId());
    SceneManager::Instance()->LoadScene(_fromSceneType, Utility::Scene::MakeSceneBundle(std::move(values)));
    _battleState.Transit(BattleState::BattleFinish);
}
