/*
 * Builds the armies of a tutorial battle from a saved text, enters the player as the first
 * attacker and loads the battle scene with the settings in a bundle. A missing text, a side
 * without attackers and a refused change of scene are each thrown as errors. Execute is done once
 * the loading has been started.
 */
#include "tutorial/scene/NewbieReplay.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/simulator/SimulateSaveData.h"
#include "battle/stage/BattleType.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"

using Utility::Scene::SceneType;

ENGINE_COMPONENT(NewbieReplay);

Engine::Routine NewbieReplay::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    PlayReplay();
    co_return;
}

void NewbieReplay::PlayReplay() {
    HOTFIX(PlayReplay);
    constexpr int MostDefenders = 50;
    if (!_replay.Get()) throw std::runtime_error("The tutorial's battle has no armies");
    SimulateEditor::SimulateSaveData camps;
    camps.Load(_replay.Get()->Text());
    // The same seed also goes into the bundle below, so a change to it affects both the making of
    // the armies and the battle.
    const auto armies = camps.ToAllAramyList(_randomSeed, MostDefenders);
    const auto& attackers = armies.front()->attacker;
    if (attackers.empty()) throw std::runtime_error("The player has no army in the tutorial's battle");
    armies.front()->n64BattleId = 1;
    // Without a player system the first attacker keeps the id and name that came from the saved
    // text.
    if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        attackers.front()->u64PlayerId = player->PlayerId().Value();
        attackers.front()->playerName = player->PlayerName().Value();
    }
    const Engine::Callback<void()> onEnd(this, &NewbieReplay::OnBattleEnd);
    // The int casts take the plain number out of its field, so that the bundle holds an int and
    // not the field's wrapper.
    const bool isStarted = SceneManager::Instance()->LoadScene(
        SceneType::BattleScene,
        Utility::Scene::MakeSceneBundle(
            {{std::string(ConstantDefine::BattleKeyType), Engine::MakeData(BattleType::Perform)},
             {std::string(ConstantDefine::BattleKeyStageId), Engine::MakeData(int(_stageId))},
             {"BattleTimeLimit", Engine::MakeData(int(_battleTime))},
             {"BattleRandomSeed", Engine::MakeData(int(_randomSeed))},
             {"BattleWaveTime", Engine::MakeData(int(_battleWaveTime))},
             {"AllArmyList", Engine::MakeData(armies)},
             {"Callback", Engine::MakeData(onEnd)},
             {"BattleEndSceneType", Engine::MakeData(_backSceneType.Get())}}));
    if (!isStarted) throw std::runtime_error("The tutorial's battle cannot start during another change of scene");
}

// Does no work of its own. It is what the bundle carries as the battle's Callback.
void NewbieReplay::OnBattleEnd() {
    HOTFIX(OnBattleEnd);
}
