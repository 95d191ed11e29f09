/*
 * Keeps the player's talents and remaining points as the server reports them. The handlers put
 * level ids into the ledger _talents and then set the points; a notification and a level-up finish
 * with an event, so that its listeners find the new state. The queries combine the ledger with the
 * tables to tell levels and what is unlocked. RequestLevelUpTalent changes nothing itself: the new
 * level arrives with the response.
 */
#include "research/talents/TalentSystem.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/properties/PropertyManager.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "research/talents/TalentEvents.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/growth/TalentSettings.h"

using TableManager::TalentLevelSetting;
using TableManager::TalentLevelSettings;

REGISTER_SUBSYSTEM(TalentSystem);

namespace {

// Tells the ledger what a level grants. An unknown id grants nothing; a row with neither an
// ability nor an unlock is logged but still returned.
LevelLedger::Gift GiftOfTalentLevel(int talentLevelID) {
    const auto* const level = TalentLevelSettings::Get(talentLevelID);
    if (!level) return {};
    if (level->Ability < 1 && level->UnlockID < 1)
        Debug::LogErrorFormat("Talent Level ID {0} Content Empty", talentLevelID);
    return {level->Ability, level->UnlockID};
}

}  // namespace

TalentSystem::TalentSystem() : NetworkSubsystemBase(SystemId), _talents(&GiftOfTalentLevel) {
    // The player system is handed to the ledger whenever talents are set or taken back, and the
    // first request waits for it.
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

void TalentSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&TalentSystem::OnInfo);
    Handle(&TalentSystem::OnInfoNotify);
    Handle(&TalentSystem::OnLevelUp);
    usedPropertyManager().AddProperty(PropertyKey::TalentPoint, _talentPoint);
}

void TalentSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedPropertyManager().RemoveProperty(PropertyKey::TalentPoint);
}

void TalentSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Drops the levels of an earlier connection; the state set next makes DoInitProcess ask for
    // them anew.
    _talents.Forget();
    _initState.Transit(InitState::Request);
}

bool TalentSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    const InitState state = _initState.Tick();
    if (state == InitState::Wait && GetOtherSystem<PlayerSystem>()) _initState.Transit(InitState::Request);
    // Entering keeps the request from being sent again on later ticks.
    if (state == InitState::Request && _initState.Entering()) {
        Load<Wire::MSG_CL2GS_TALENT_INFO_REQUEST>();
        _initState.Transit(InitState::Ready);
    }
    // The state was read before the transitions above, so the call that sends the request still
    // returns false.
    return state == InitState::Ready;
}

void TalentSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

const TalentLevelSetting* TalentSystem::GetNowTalentLevel(int talentID) const {
    HOTFIX(GetNowTalentLevel, talentID);
    // Asks first whether the talent is held, so null is distinct from a talent held at level 0.
    return GetAllTalent().contains(talentID) ? TalentLevelSettings::Get(_talents.ReachedLevelId(talentID)) : nullptr;
}

const TalentLevelSetting* TalentSystem::GetNextTalentLevel(int talentID) const {
    HOTFIX(GetNextTalentLevel, talentID);
    // The level ids of a talent follow one another, so 702 leads to 703. After the highest level
    // there is no row and the result is null.
    return TalentLevelSettings::Get(_talents.ReachedLevelId(talentID) + 1);
}

bool TalentSystem::IsAllLearnt() const {
    HOTFIX(IsAllLearnt);
    return std::ranges::none_of(TableManager::TalentSettings::GetAll(),
                                [this](const auto& talent) { return GetNextTalentLevel(talent.TalentID) != nullptr; });
}

int TalentSystem::ReachedLevel(int talentID) const {
    HOTFIX(ReachedLevel, talentID);
    const auto* const reached = GetNowTalentLevel(talentID);
    return reached ? reached->Level : 0;
}

bool TalentSystem::IsWeapon(int talentID) const {
    HOTFIX(IsWeapon, talentID);
    // The first level speaks for the whole talent: talent 7 is a weapon if row 701 has an
    // UnlockID.
    const auto* const first = TalentLevelSettings::Get(talentID * 100 + 1);
    return first && first->UnlockID != 0;
}

bool TalentSystem::IsMet(const TableManager::TalentConditionSetting& condition) const {
    HOTFIX(IsMet, condition);
    const auto* const reached = GetNowTalentLevel(condition.TalentID);
    // A required level of 0 still needs a reached row, so a talent that the player lacks doesn't
    // meet it.
    return reached && reached->Level >= condition.Value1;
}

bool TalentSystem::IsTalentUnlock(int talentID) const {
    HOTFIX(IsTalentUnlock, talentID);
    const auto* const talent = TableManager::TalentSettings::Get(talentID);
    if (!talent) {
        Debug::LogErrorFormat("Can't found talentSetting talentId:{0}", talentID);
        return false;
    }
    const auto prerequisites = TableManager::TalentConditionSettings::GetPrerequisites(talentID);
    const auto met = std::ranges::count_if(prerequisites, [this](const auto* condition) { return IsMet(*condition); });
    // With three prerequisites, MultipleCondition 2 needs two of them met and 0 needs all three.
    // With neither prerequisites nor a MultipleCondition, 0 >= 0 leaves the talent unlocked from
    // the start.
    return met >= (talent->MultipleCondition > 0 ? talent->MultipleCondition : std::ssize(prerequisites));
}

int TalentSystem::TalentPower() {
    HOTFIX(TalentPower);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    const auto* const level = player ? TableManager::PlayerLevelSettings::Get(player->Level().Value()) : nullptr;
    return level ? level->BasePower : 0;
}

void TalentSystem::RequestLevelUpTalent(int talentLevelID) {
    HOTFIX(RequestLevelUpTalent, talentLevelID);
    const auto request = std::make_shared<Wire::MSG_CL2GS_TALENT_LEVEL_UP_REQUEST>();
    request->talentLevelId = talentLevelID;
    SendAndShowLoadingMask(request);
}

void TalentSystem::OnInfo(const Wire::MSG_GS2CL_TALENT_INFO_RESPONSE& response) {
    HOTFIX(OnInfo, response);
    // A refused request leaves the readiness, the levels and the points as they were.
    if (response.nResult != EErrorCode::eEC_Success) return;
    SetReady(true);
    for (const int talentLevelID : response.talentLevelId) AddTalent(talentLevelID);
    // Set after the talents, so whoever observes the points finds the new levels already in place.
    _talentPoint.SetValue(response.talentPoint);
}

void TalentSystem::OnInfoNotify(const Wire::MSG_GS2CL_TALENT_INFO_NOTIFY& notify) {
    HOTFIX(OnInfoNotify, notify);
    // The notification replaces the whole set. Without the reset, talents missing from its list
    // would remain.
    ResetTalent();
    for (const int talentLevelID : notify.talentLevelId) AddTalent(talentLevelID);
    _talentPoint.SetValue(notify.talentPoint);
    usedEventSystem().SendEvent(TalentInfoNotify::Allocate(TalentPoint()));
}

void TalentSystem::OnLevelUp(const Wire::MSG_GS2CL_TALENT_LEVEL_UP_RESPONSE& response) {
    HOTFIX(OnLevelUp, response);
    if (response.nResult != EErrorCode::eEC_Success) return;
    AddTalent(response.talentLevelId);
    // The response can carry further levels besides the main one; they go in before the points and
    // the event, which names just the main level.
    for (const int talentLevelID : response.updateTalentLevelId) AddTalent(talentLevelID);
    _talentPoint.SetValue(response.talentPoint);
    usedEventSystem().SendEvent(TalentLevelUpResponse::Allocate(response.talentLevelId, TalentPoint()));
}

void TalentSystem::AddTalent(int talentLevelID) {
    HOTFIX(AddTalent, talentLevelID);
    _talents.Set(talentLevelID, GetOtherSystem<PlayerSystem>());
}

void TalentSystem::ResetTalent() {
    HOTFIX(ResetTalent);
    // Unlike Forget in OnConnected, this hands over the player system, just as AddTalent does when
    // a level is set.
    _talents.TakeAllBack(GetOtherSystem<PlayerSystem>());
}
