#pragma once

#include <optional>

#include "battle/driver/hosting/BattleFiles.h"
#include "battle/driver/hosting/BattleRunner.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "engine/assets/TextAsset.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// Lets a developer fight battles between players from a scene, whole or phase by phase. A battle holds the frame up
/// until it is over. The tables and the battlefield are files below ./RunScript/BattleModule.
class RunBattle : public Engine::Component {
public:
    NESTED_NAMED_ENUM(ModuleStep, None = 0, Create = 1, InitModule = 2, InitInfo = 3, Update = 4, Dump = 5,
                      Dispose = 6);

    Engine::Field<int> randomSeed{this, "randomSeed", 1};
    /// Asks for one battle in the next frame.
    Engine::Field<bool> doNext{this, "doNext"};
    /// Encoded AllArmy records to fight in place of the creator's.
    Engine::FieldList<std::shared_ptr<Engine::TextAsset>> inputs{this, "inputs"};
    // The size of the creator's battle.
    Engine::Field<int> needRound{this, "needRound"};
    Engine::Field<int> roundAddArmyCount{this, "roundAddArmyCount"};
    Engine::Field<int> defenderCount{this, "defenderCount"};
    Engine::Field<int> attackerCount{this, "attackerCount"};
    // For StepUpdate.
    Engine::Field<std::string> rootPath{this, "rootPath", BattleRunner::DefaultRootPath};
    Engine::Field<ModuleStep> nowStep{this, "nowStep"};
    Engine::Field<int> fps{this, "fps", GameLogic::PaceOfPlayerBattles.fps};
    Engine::Field<int> aiThinkFrames{this, "aiThinkFrames", GameLogic::PaceOfPlayerBattles.aiThinkFrames};
    Engine::Field<int> totalTime{this, "totalTime", 6000};
    // Of the last battle or step.
    Engine::Field<int> clientResult{this, "clientResult"};
    Engine::Field<float> clientElapsedTime{this, "clientElapsedTime"};

    /// Fights the creator's battle and logs how much the heap has grown.
    void Run();
    void RunInput();
    /// Performs the phase `nowStep` of a battle of the first input, without its units. Throws std::logic_error for a
    /// phase that comes before Create.
    void StepUpdate();

    void OnStart() override;
    void OnFrame() override;

private:
    void Fight(std::span<const std::string> records);
    GameLogic::BattleModuleDriver& SteppedDriver() const;

    /// Its description and sea, as the first component read them.
    static inline std::optional<GameLogic::BattleFiles> s_battlefield;

    std::optional<PVPBattleArmyCreater> creator;
    BattleRunner client{true};
    GameLogic::Lent<GameLogic::IBattleModuleApi> logModule;
    std::string allarmyInput;
};
