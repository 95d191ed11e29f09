#pragma once

#include "battle/scene/camera/CutsceneBattleData.h"
#include "tools/battle_tests/display/BattleTester.h"
#include "tools/battle_tests/display/SimpleShipInfo.h"

class CutsceneTester;

/// Shows one ship that fires at another from the end of its range, again and again and without damage, and the close-up
/// of such a shot. What is changed about the ships counts after a reset.
class BattleSimpleDisplay : public BattleTester {
public:
    struct SideInfo : SimpleShipInfo {
        Engine::Field<int> dummyShipCount{this, "dummyShipCount"};  ///< others, made up, that look on
    };

    Engine::Field<CutsceneTester> cutsceneTest{this, "cutsceneTest"};
    Engine::Field<bool> resetBattle{this, "resetBattle"};
    Engine::Field<SideInfo> attackerInfo{this, "attackerInfo"};
    Engine::Field<SideInfo> defenderInfo{this, "defenderInfo"};
    Engine::Field<float> attackCoolDown{this, "attackCoolDown",
                                        2};  ///< seconds; each battle begins with the ship's own
    Engine::Field<bool> nextAttackCauseCutscene{this, "nextAttackCauseCutscene"};

    BattleSimpleDisplay() : BattleTester({.needsClones = true}) {}

    void OnFieldSet(std::string_view name) override;
    void OnDestroyed() override;

protected:
    void LoadMore() override;
    void DefaultSetting() override;
    void CreateFakeData() override;
    void EndBattle() override;
    bool TakeReset() override;
    void UpdateBattle() override;

private:
    void CorrectShips();
    void PlaceShips(std::uint64_t attackerId, std::uint64_t defenderId);
    void Shoot();
    void PlayCutscene();
    void PlayNextCutsceneQueue();
    void EndCutscene();

    GameLogic::Handle<GameLogic::IAttackableUnit> _attackerUnit;
    GameLogic::Handle<GameLogic::ITargetableUnit> _defenderUnit;
    float _attackTimer = 0;  ///< seconds since the last shot
    // The close-up that plays.
    bool _isPlayingCutscene = false;
    BattleField::CutsceneBattleData _currentCutData;
    std::size_t _nextCutsceneIndex = 0;
};
