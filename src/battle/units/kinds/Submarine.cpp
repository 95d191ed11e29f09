/*
 * Keeps a ship on the undersea layer until it is made to surface, and gives it a cruise control
 * and a path-finding agent of its own. The unit holds the flags while its mind holds the timer, so
 * the two are tied by a pointer. GetFsmModule stores that pointer, and must have run before
 * SetIsSeen writes through it.
 */
#include "battle/units/kinds/Submarine.h"

#include "battle/ai/SubmarineAI.h"
#include "battle/movement/ShipCruisePVE.h"
#include "battle/navigation/ShipCrowdAgent.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

namespace GameLogic {

void Submarine::OnCreate() {
    BaseShip::OnCreate();
    SetLayer(int(FieldQuery::Layer::Undersea));
}

Handle<AI::IFSMModule> Submarine::GetFsmModule() {
    const auto& constants = TableManager::BattleParameterSettings::SingleSetting();
    const auto mind = Context().Make<AI::SubmarineAI>();
    mind->submarineAppearAgainTime = constants.SubmarineAppearAgainTime;
    mind->submarineSneakAgainTime = constants.SubmarineSneakAgainTime;
    // Only borrowed: the returned handle carries the ownership of the mind.
    _ai = mind.Get();
    return mind;
}

void Submarine::SetIsSeen(bool isSeen) {
    _isSeen = isSeen;
    _ai->submarineTimer = 0;
    OnLogicEvent(LogicEventType::ShipStateChanged, BoxingBool{isSeen});
}

// SetIsOnSurface(false) does not undo this, because IsOnSurface() also reads this flag;
// IsRealOnSurface() ignores it.
void Submarine::ComeToSurface() {
    _comeToSurface = true;
    SetLayer(int(FieldQuery::Layer::Surface));
}

void Submarine::Attack(ITargetableUnit& target) {
    // Even an attack that the target refuses clears the flags, which the record of a later skill attack shows.
    if (!IsDead() && IsAttackable()) Context().attack.ResetAttackEvent();
    BaseShip::Attack(target);
}

void Submarine::HandleFinalDestination(Vector3 destination) {
    if (!IsDead()) HeadFor(destination);
}

void Submarine::Move(float elapsedTime) {
    CruiseControl()->ShipMove(elapsedTime);
}

Handle<ShipCruiseBase> Submarine::CreateCruiseControl() {
    return Context().Make<SubmarineCruisePVE>();
}

Handle<CrowdAgent::ShipCrowdAgent> Submarine::CreateAgent() {
    return Context().Make<CrowdAgent::PathfindCrowdAgent>(*this, CrowdAgent::ShipCrowdAgent::GetAvoidRank(UnitKind()));
}

}  // namespace GameLogic
