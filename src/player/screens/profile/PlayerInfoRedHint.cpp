/*
 * Recomputes the badge count from scratch whenever the talent points or the notice flag change, or
 * the subsystems report ready, and writes it to a single published property.
 */
#include "player/screens/profile/PlayerInfoRedHint.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/properties/PropertyKey.h"
#include "research/talents/TalentSystem.h"

ENGINE_COMPONENT(PlayerInfoRedHint);

void PlayerInfoRedHint::OnCreated() {
    HOTFIX(OnCreated);
    AddProperty(PropertyKey::PlayerInfoPoint, _playerInfoPoint);
    _talentPoint = SubscribeProperty<int>(PropertyKey::TalentPoint, &PlayerInfoRedHint::Refresh);
    _tidemoot = SubscribeProperty<bool>(PropertyKey::HasTidemootNotify, &PlayerInfoRedHint::Refresh);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&PlayerInfoRedHint::Refresh);
    // Refresh dereferences both subscriptions, so this call has to come after they are assigned.
    Refresh();
}

void PlayerInfoRedHint::Refresh() {
    HOTFIX(Refresh);
    const auto* const talents = GetSubsystem<TalentSystem>();
    // Once all talents are learnt, leftover points count as 0: 5 points and a notice then give 1
    // instead of 6.
    const int points = talents && talents->IsAllLearnt() ? 0 : _talentPoint->Value();
    _playerInfoPoint.SetValue((_tidemoot->Value() ? 1 : 0) + points);
}
