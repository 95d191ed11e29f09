#pragma once

#include "battle/units/base/UnitRoles.h"
#include "battle/units/settings/AirplaneInfo.h"
#include "battle/units/settings/AirplaneSetting.h"

namespace GameLogic {

/// A plane of a carrier. In the simulation a sortie is only a set of times: take-off, the way out with the release of
/// one projectile, the way back, the landing. The view flies it by them. Nothing can hit a plane.
class Airplane : public IAttackableUnit {
public:
    /// The simulation knows only the first two; the view goes on from there by its own clock.
    NESTED_NAMED_ENUM(PlaneCommand, None = 0, TakingOff = 1, Approach = 2, Comeback = 3, Landing = 4);
    // Seconds.
    static constexpr float takeOffTime = 0.5f;
    static constexpr float landTime = 0.5f;
    static constexpr float moveToTime = takeOffTime;

    Airplane();
    ~Airplane() override;

    /// Throws std::invalid_argument unless info and setting are a plane's.
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;
    void OnUpdate(float deltaTime) override;

    AirplaneInfo* UnitInfo() const { return static_cast<AirplaneInfo*>(BaseUnit::UnitInfo()); }
    AirplaneSetting* UnitSetting() const { return static_cast<AirplaneSetting*>(BaseUnit::UnitSetting()); }
    GameLogic::AirCraftCarrier* AirCraftCarrier() const { return _carrier.Get(); }
    /// Where the apron of its carrier would be on this unit.
    Vector3 GetRelatedPosition(const IUnit& unit) const;

    /// Takes the notice of a shot on board.
    void LoadMissile(Handle<FireIdentifier> identifier);
    /// Begins a sortie, whose take-off waits for so many seconds.
    void SetStartAttack(ITargetableUnit& target, float delay);
    /// Tells the view of a new Command.
    void SendCommand() { OnLogicEvent(LogicEventType::AiStateChanged); }

    /// Releases the projectile.
    void Attack(ITargetableUnit& target) override;
    bool IsAttackable() const override { return false; }
    float AttackCoolDown() const override;
    /// A plane has none: it throws std::logic_error.
    float AttackRange() const override;
    float GetWeaponReachTargetTime(const ITargetableUnit& target) const override;

    bool AllowAttack = true;  ///< it is free for a sortie
    bool ParkInCarrier = true;
    PlaneCommand Command = PlaneCommand::None;
    double nowRandomAltitude = 0;  ///< from -1 to 1, for the view

    // The sortie, in seconds of flight.
    float initDuration = 0;  ///< of each way
    float comeBackTime = 0;
    float startLandingTime = 0;
    float remainingTime = 0;
    const Vector3& FirePosition() const { return _firePosition; }
    ITargetableUnit* Target() const { return cachedTarget.Get(); }

protected:
    void OnCreate() override {}
    void OnDestroy() override;
    void OnParentChanged() override;

private:
    void HandleFlyTime();
    void UpdateFlyProgress(float deltaTime);
    void TakeOff();
    /// A notice that is still on board is delivered at once.
    void DoGiveUp();

    Handle<GameLogic::AirCraftCarrier> _carrier;
    Handle<ITargetableUnit> cachedTarget;
    Handle<FireIdentifier> _fireIdentifier;
    Vector3 _firePosition;
    float _delayFlyTime = 0;
    float _elapseTime = 0;
    float _fireTime = 0;
    bool _fired = false;
};

}  // namespace GameLogic
