#pragma once

#include <deque>

#include "battle/UserInputData.h"
#include "battle/samples/PVEAttackerShipConfig.h"
#include "battle/units/records/StageDataInfo.h"
#include "engine/assets/TextAsset.h"
#include "engine/input/Finger.h"
#include "engine/view/Layers.h"
#include "tools/battle_tests/display/BattleTester.h"

namespace Engine {
struct RayHit;
}

/// Plays the battle of a stage outside the game. Taps put ships on the water or use a skill, as the fields say.
class PVEBattleTester : public BattleTester {
public:
    NESTED_NAMED_ENUM(EInputType, None = 0, PlaceShip = 1, UseSkill = 2);

    // These two take the place of what is made up.
    Engine::Field<std::shared_ptr<Engine::TextAsset>> inputArmy{this, "inputArmy"};            ///< an AllArmy
    Engine::Field<std::shared_ptr<Engine::TextAsset>> inputUserInput{this, "inputUserInput"};  ///< an AllUserInputData
    Engine::Field<std::string> randomSeed{this, "randomSeed"};                                 ///< a number, or 1
    Engine::Field<int> stageID{this, "stageID"};
    Engine::Field<float> timeScale{this, "timeScale", 1};
    Engine::Field<bool> needDamage{this, "needDamage"};
    Engine::Field<bool> maxTacticsPoint{this, "maxTacticsPoint"};
    Engine::Field<EInputType> nowInputType{this, "nowInputType"};  ///< what a tap does
    Engine::Field<int> inputIndex{this, "inputIndex"};             ///< the fleet, or the id of the skill
    Engine::Field<int> usedFPS{this, "usedFPS", 30};
    Engine::Field<int> usedAIThink{this, "usedAIThink", 10};
    Engine::Field<std::shared_ptr<PVEAttackerShipConfig>> config{this, "config"};  ///< in place of these four:
    Engine::Field<OneShipData> battleShip{this, "battleShip"};
    Engine::Field<OneShipData> destroyerShip{this, "destroyerShip"};
    Engine::Field<OneShipData> submarine{this, "submarine"};
    Engine::Field<OneShipData> airCraftCarrier{this, "airCraftCarrier"};

    PVEBattleTester();

    // For buttons.
    void SetInputIndex(int value) { inputIndex = value; }
    void SwitchInputType(int type) { nowInputType = EInputType(type); }

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void PrepareLoading() override;
    std::vector<std::string> TemplatePaths() const override;
    Engine::Routine LoadTerrain() override;
    void LogTime(std::string_view step, double begin) override;
    GameLogic::BattlePace Pace() const override { return {usedFPS, usedAIThink}; }
    void CreateFakeData() override;
    void EndBattle() override;
    void UpdateBattle() override;
    void OnBattleUpdate(float timeElapsed) override;

private:
    struct ReplayedInput {
        int frame;
        GameLogic::UserInputData input;
        int targetUnitId;  ///< 0 for none
    };

    void CreateRecords(std::string& army, std::string& input);
    void LoadUserInput(std::string_view record);
    void OnModuleBeforeUpdate();
    void OnFingerTouch(const Engine::FingerPtr& finger);
    void PlaceShip(const Engine::RayHit& hit);
    void TriggerSkill(const Engine::RayHit& hit);
    bool IsInSpawnRegion(const Engine::Vector3& point) const;
    bool IsOverlapOtherShip(const Engine::Vector3& p, float radius) const;

    Engine::Field<Engine::LayerMask> _layerMask{this, "_layerMask", Engine::RayCastLayers};
    std::string stageFile;  ///< "003_012"
    double _startTime = 0;  ///< of the present step of the start
    std::vector<GameLogic::Region> _spawnRegions;
    std::vector<GameLogic::Handle<GameLogic::IUnit>> _listShips;  ///< that taps have put on the water
    double _lastSpawnTime = 0;                                    ///< until then taps place nothing
    // What waits for the next frame of the battle.
    std::deque<GameLogic::UserInputData> _cachedUserInput;
    std::deque<ReplayedInput> _replayedInput;
};
