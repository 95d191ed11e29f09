#pragma once

#include <vector>

#include "battle/memory/Pooled.h"
#include "engine/object/Tracked.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"

class AddTacticsPointEffectEvnet;
class BattleShipController;
class BattleShipView;
class BattleSkillController;
class BattleSkillView;
class LanguageSwitcher;
class LatchGroup;
class OnStageBattleClicked;
class OnStageBattleUnitClicked;
namespace TableManager {
class PVEStageSetting;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// Turns the player's touches of the battlefield into orders for the battle: a fleet is put there or a tactic is used,
/// as the chosen card says. It also counts what he has left, on which his stars depend.
class BattleInputController : public BaseComponent {
public:
    /// The battle of the stage begins.
    void UpdateArmy(int stageId, const Wire::Army& army);

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    /// Points on their way to the counter.
    struct FlyingPoint {
        Engine::Ref<Engine::Transform> marker;
        float factor;  ///< the share of the way that the next frame covers
    };

    void OnStageBattleClicked(const ::OnStageBattleClicked& event);
    void OnStageBattleUnitClicked(const ::OnStageBattleUnitClicked& event);
    void OnAddTacticsPointEffect(const AddTacticsPointEffectEvnet& event);
    void OnBattleEnd();

    void UseSkill(BattleSkillView& card, Engine::Vector3 point, const GameLogic::IVisibleUnit* visibleUnit);
    void PlaceShip(BattleShipView& card, Engine::Vector3 point);
    void OnShipPlaced(BattleShipView* card, GameLogic::IUnit* unit);
    bool IsOverlapOtherShip(const Engine::Vector3& point, float radius) const;
    void DoFlyPoint(const Engine::Vector3& from);
    void MovePoints();
    void RefreshData();
    void RefreshSpawnCount();
    void UpdateStarNum(int count);

    StringInvokeEvent _fleetCount{this, "_fleetCount"};
    StringInvokeEvent _maxFleetCount{this, "_maxFleetCount"};
    Engine::Field<Engine::SceneObject> _spawnHint{this, "_spawnHint"};  ///< how to send a fleet, until he does
    Engine::Field<LatchGroup> _latchGroup{this, "_latchGroup"};
    Engine::Field<BattleShipController> _shipController{this, "_shipController"};
    Engine::Field<BattleSkillController> _skillController{this, "_skillController"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> _audioPlayer{this, "_audioPlayer"};
    Engine::Field<Engine::Transform> _pointTrans{this, "_pointTrans"};     ///< what flies to the counter
    Engine::Field<Engine::Transform> _targetTrans{this, "_targetTrans"};   ///< the counter
    Engine::Field<Engine::SceneObject> _effectGo{this, "_effectGo"};       ///< plays at each arrival
    Engine::Field<float> _pointInitSpeed{this, "_pointInitSpeed", 0.02f};  ///< the share of the way in the first frame
    Engine::Field<float> _pointAccelerate{this, "_pointAccelerate", 0.02f};
    Engine::Field<LanguageSwitcher> _survivalRateStr{this, "_survivalRateStr"};
    Engine::FieldList<Engine::SceneObject> starObjects{this, "starObjects"};

    bool _isBattleEnd = false;
    const TableManager::PVEStageSetting* _stage = nullptr;  ///< null before the battle
    int _spawnCount = 0;                                    ///< fleets that may still come
    double _lastSpawnTime = 0;                              ///< before it no touch places a ship
    std::uint64_t _lastSkillFrame = 0;
    std::vector<GameLogic::Handle<GameLogic::BaseShip>> _listShips;  ///< all that the player has put there
    int _starNum = 0;
    int _survivalRate = -1;  ///< in percent, as it is shown
    std::vector<FlyingPoint> _flyingPoints;
};
