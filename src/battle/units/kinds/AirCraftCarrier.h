#pragma once

#include "battle/units/settings/ShipKindSettings.h"
#include "battle/units/ships/BaseShip.h"

namespace GameLogic {

/// A ship whose planes, its children, carry its shots. The damage lands in the next frame as ever; the planes bring the
/// notice.
///
/// When no plane is free the notice waits on board, and later shots at that target add to it. It leaves with the next
/// plane, or is delivered on the spot when the carrier turns to another target, gives up or sinks.
class AirCraftCarrier : public BaseShip {
public:
    void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info, Handle<IUnitSetting> setting,
                  bool createEmptyVisibleUnit) override;

    AirCraftCarrierSetting* UnitSetting() const {
        return static_cast<AirCraftCarrierSetting*>(BaseShip::UnitSetting());
    }
    int PlaneCount() const { return UnitSetting()->AirplaneSetting->PlaneCount; }

    /// Launches up to two planes, a second apart.
    void Attack(ITargetableUnit& target) override;
    void CancalAttack() override { DeliverWaitingShot(); }
    float GetWeaponReachTargetTime(const ITargetableUnit& target) const override;

    // For its planes.
    void GiveUpAttack(ITargetableUnit& target, FireIdentifier& identifier);
    void RecordAirplaneMissileFired(const ITargetableUnit& target, const FireIdentifier& identifier);

protected:
    void OnCreate() override;
    void OnDestroy() override;
    Handle<AI::IFSMModule> GetFsmModule() override;
    bool HasWeapon() const override { return false; }

private:
    Handle<FireIdentifier> IdentifierFor(const ITargetableUnit& target, const Shot& shot);
    /// Answers whether any was free.
    bool LaunchPlanes(ITargetableUnit& target, const Handle<FireIdentifier>& identifier, bool isCritical);
    void DeliverWaitingShot();

    Handle<FireIdentifier> _waitingToAttack;
    Handle<ITargetableUnit> _waitingToAttackTarget;
};

}  // namespace GameLogic
