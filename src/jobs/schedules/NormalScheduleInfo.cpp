/*
 * Drives the line of a running job: progress, remaining time, the kind of button and what a tap
 * does. Each line shares its ScheduleInfoBind with whoever else holds it and reads it anew on each
 * call, so updates to the job show without rebuilding the line. For marches the job only gives
 * ids, and the troop itself is looked up in the fleet subsystem. A button tap goes through
 * GetButtonType first and then acts on the answer, while the shipyard variant skips that and opens
 * the speed-up window.
 */
#include "jobs/schedules/NormalScheduleInfo.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "items/SpeedUpItemUiInitData.h"
#include "jobs/schedules/ScheduleAction.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "research/tech/TechSystem.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetSystem.h"
#include "world/rallies/RallySystem.h"

namespace {

/// 0 for a value that the job lacks.
int StateOf(const ScheduleInfoBind& job, std::size_t index) {
    return index < job.State.size() ? job.State[index] : 0;
}

/// Null unless the job is the march of a troop that is still out.
const Troop* TroopOf(const ScheduleInfoBind& job) {
    // The result is borrowed from the fleet's dictionary and is good only while the troop stays
    // there, so callers look it up on each call and do not keep it. A march with an empty State
    // searches for id 0.
    const auto* const fleets = job.IsWorldTroop() ? GetSubsystem<FleetSystem>() : nullptr;
    if (!fleets) return nullptr;
    const auto& troops = fleets->TroopGroupInst().TroopDict;
    const auto found = troops.find(StateOf(job, 0));
    return found == troops.end() ? nullptr : found->second.get();
}

TroopContent ContentOf(const Troop& troop) {
    // Callers pass a troop that TroopOf has just found, so the fleet subsystem was there a moment
    // before.
    return NeedSubsystem<FleetSystem>().GetTroopContent(troop.Type, troop.Status);
}

/// 0 for a kind of job that no bonus shortens.
int WorkBonusOf(EScheduleType type) {
    // GetNoPolicyPercent reads 0 as "no bonus", so a kind that gains a bonus needs its own case
    // here to get a value there.
    switch (type) {
        case EScheduleType::eCity_Building_Work:
            return AttributeType::WorkBonusBuilding;
        case EScheduleType::eResearch:
            return AttributeType::WorkBonusRearching;
        case EScheduleType::eProduce_Ship:
            return AttributeType::WorkBonusShipProducing;
        case EScheduleType::eUpgrade_Ship:
            return AttributeType::WorkBonusShipUpgrading;
        case EScheduleType::eFix_Ship:
            return AttributeType::WorkBonusShipFixing;
        case EScheduleType::ePowerTower_Building:
            return AttributeType::WorkBonusPowerTowerProducing;
        default:
            return 0;
    }
}

// Covers the same two kinds as ScheduleInfoBind::CanUseVipFreeTime, which decides whether the Free
// button appears. A kind added there needs a branch here too, or its button would do nothing.
// Neither call is given the job's id.
void FinishFree(EScheduleType type) {
    if (auto* const port = GetSubsystem<BuildingSystem>(); port && type == EScheduleType::eCity_Building_Work)
        port->SendFreeFinish();
    if (auto* const research = GetSubsystem<TechSystem>(); research && type == EScheduleType::eResearch)
        research->FreeFinish();
}

}  // namespace

NormalScheduleInfo::NormalScheduleInfo(std::shared_ptr<ScheduleInfoBind> bind, bool stateAmount)
    : _bind(std::move(bind)) {
    // The parameter was emptied by the move above, so the job must be read through the member. It
    // must not be null. Texts and icon are filled at this point, unlike progress and button, which
    // follow the job later.
    InitScheduleDisplay(*_bind, stateAmount);
}

int NormalScheduleInfo::ScheduleUId() const {
    HOTFIX(ScheduleUId);
    return _bind->UId;
}

// Searches the rallies for the one in which the player's own troop has this id. Only the player
// whose id is that of the rally's ourside gets SpeedUp; a mere participant, an unknown troop or a
// missing subsystem gives None.
ScheduleButtonType NormalScheduleInfo::GetRallyButtonType(int troopID) {
    HOTFIX_STATIC(NormalScheduleInfo, GetRallyButtonType, troopID);
    const auto* const rallies = GetSubsystem<RallySystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!rallies || !player) return ScheduleButtonType::None;
    const std::uint64_t me = player->PlayerId().Value();
    for (const auto& rally :
         rallies->RallySet().GetRallyList(GuildBattleType::RallyAttack, GuildBattleType::RallyAttack)) {
        const auto mine = std::ranges::find_if(rally->oursideTroop, [me](auto& one) { return one->u64PlayerId == me; });
        // Being in the rally is not enough: the entry must carry a troop, and with the id asked
        // for, since the player may have other troops in other rallies.
        if (mine == rally->oursideTroop.end() || !(*mine)->troop || (*mine)->troop->id != troopID) continue;
        return rally->ourside && rally->ourside->id == me ? ScheduleButtonType::SpeedUp : ScheduleButtonType::None;
    }
    return ScheduleButtonType::None;
}

int NormalScheduleInfo::TroopIconIndex() const {
    HOTFIX(TroopIconIndex);
    const Troop* const troop = TroopOf(*_bind);
    // -1 means that there is no troop to show, either because the job is no march or because the
    // troop is gone.
    return troop ? ContentOf(*troop).IconType : -1;
}

// Takes the share of progress that is owed to the given bonus off the total. The subtracted part
// equals bonus / speed.
float NormalScheduleInfo::GetNoPolicyPercent(float bonus, const AttributeReader& getAttr) const {
    HOTFIX(GetNoPolicyPercent, bonus, getAttr);
    const int attribute = WorkBonusOf(_bind->Type);
    if (attribute == 0) return 0;
    const float speed = getAttr(attribute) + 1;
    // With an attribute of 0.5 the speed is 1.5; a bonus of 0.3 then accounts for 1 - 1.2 / 1.5 =
    // 0.2, so a progress of 0.6 gives 0.4. The result is not clamped: early in a job, at 0.1, it
    // is -0.1.
    return _bind->PassedTimeFinalPercantage() - (1 - (speed - bonus) / speed);
}

float NormalScheduleInfo::GetPercent() const {
    HOTFIX(GetPercent);
    return _bind->PassedTimeFinalPercantage();
}

std::string NormalScheduleInfo::GetRemainTimeString() const {
    HOTFIX(GetRemainTimeString);
    return ORVUtility::SecondsToRemainingTimeString(_bind->RemainingTime());
}

std::int64_t NormalScheduleInfo::GetRemainTime() const {
    HOTFIX(GetRemainTime);
    return _bind->RemainingTime();
}

bool NormalScheduleInfo::GetButtonInteractable() const {
    HOTFIX(GetButtonInteractable);
    const Troop* const troop = TroopOf(*_bind);
    // Only a march that is still out can disable the button; jobs at home and vanished troops
    // leave it enabled.
    return !troop || troop->IsRecallButtonActive();
}

// The order of the tests is the order of precedence. Hiding and marches are settled first, then a
// free finish wins over asking the alliance, and speeding up is what remains.
ScheduleButtonType NormalScheduleInfo::GetButtonType(int vipFreeTime) const {
    HOTFIX(GetButtonType, vipFreeTime);
    if (_bind->Type == EScheduleType::eHide_Army) return ScheduleButtonType::Goto;
    if (_bind->IsWorldTroop()) {
        const Troop* const troop = TroopOf(*_bind);
        if (!troop) return ScheduleButtonType::None;
        // In this one state the button depends on the player's part in the rally, which the
        // content found by type and status cannot tell.
        const bool attacksWithRally =
            troop->Type == ETroopType::eRALLY_ATTACK_PLAYER && troop->Status == ETroopStatus::eAPPROACHING;
        return attacksWithRally ? GetRallyButtonType(troop->TroopID) : ContentOf(*troop).ButtonType;
    }
    // The limit is exclusive: with 300 of free time, a job with 299 left is Free and one with 300
    // left is not.
    if (_bind->CanUseVipFreeTime() && _bind->RemainingTime() < vipFreeTime) return ScheduleButtonType::Free;
    return _bind->GuildHelp ? ScheduleButtonType::Help : ScheduleButtonType::SpeedUp;
}

bool NormalScheduleInfo::IsCanUseVipFreeTime() const {
    HOTFIX(IsCanUseVipFreeTime);
    return _bind->CanUseVipFreeTime();
}

bool NormalScheduleInfo::IsShowShip() const {
    HOTFIX(IsShowShip);
    return GetShipCount() > 0;
}

int NormalScheduleInfo::GetShipCount() const {
    HOTFIX(GetShipCount);
    const Troop* const troop = TroopOf(*_bind);
    return troop ? troop->FleetInst.GetShipCount() : 0;
}

void NormalScheduleInfo::OnBarClick() {
    HOTFIX(OnBarClick);
    switch (_bind->Type) {
        case EScheduleType::eCity_Building_Work:
            // A job without values yields space 0.
            return ScheduleAction::GotoSpace(StateOf(*_bind, 0));
        case EScheduleType::eGateAmmo:
            return ScheduleAction::GotoBuilding(ConstantDefine::GateId);
        case EScheduleType::eGateHp:
            return UIManager::Instance()->Show(UIName::CityWallRepair, false);
        case EScheduleType::eTroop:
        case EScheduleType::eRally:
            // The current progress goes along with the troop's id, so it is taken at the moment of
            // the tap.
            return WorldSceneUtility::FollowTroop(StateOf(*_bind, 0), GetPercent());
        default:
            return ScheduleAction::Goto(_bind->Type);  // the others are watched where they are started
    }
}

void NormalScheduleInfo::OnButtonClick(int vipFreeTime) {
    HOTFIX(OnButtonClick, vipFreeTime);
    // The type is worked out again at the tap, so the action fits the job as it is now, even if it
    // changed since the button was drawn. Pass the same vipFreeTime as for drawing, or the two may
    // differ.
    switch (GetButtonType(vipFreeTime)) {
        case ScheduleButtonType::Goto:
            return ScheduleAction::Goto(_bind->Type);
        case ScheduleButtonType::SpeedUp:
            return ShowSpeedUp();
        case ScheduleButtonType::Help:
            if (auto* const guild = GetSubsystem<GuildSystem>()) guild->RequestRegisterGuildHelp(_bind->UId);
            return;
        case ScheduleButtonType::Free:
            return FinishFree(_bind->Type);
        case ScheduleButtonType::Return:
            // A recall needs the troop and its rally, the first two values of State; a missing one
            // is sent as 0.
            if (auto* const fleets = GetSubsystem<FleetSystem>())
                fleets->RecallTroop(StateOf(*_bind, 0), StateOf(*_bind, 1));
            return;
        case ScheduleButtonType::None:
            return;
    }
}

std::string NormalScheduleInfo::GetFocusPluginName() const {
    HOTFIX(GetFocusPluginName);
    return _bind->Type == EScheduleType::eCity_Building_Work ? FocusNameOfBuilders() : "";
}

void NormalScheduleInfo::ShowSpeedUp() const {
    const auto data = std::make_shared<SpeedUpItemUiInitData>(_bind->UId, EScheduleType::eUnknown);
    // Only eTroop gets the store number; a job of type eRally keeps the default of the data.
    if (_bind->Type == EScheduleType::eTroop) data->storeNumber = ConstantDefine::SpeedUpStoreNumber;
    UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, data);
}

void ShipyardScheduleInfo::OnBarClick() {
    HOTFIX(OnBarClick);
    ShowSpeedUp();
}

// The switch of the base class is bypassed, so neither vipFreeTime nor the button type matters
// here.
void ShipyardScheduleInfo::OnButtonClick(int vipFreeTime) {
    HOTFIX(OnButtonClick, vipFreeTime);
    ShowSpeedUp();
}

std::string ShipyardScheduleInfo::GetFocusPluginName() const {
    HOTFIX(GetFocusPluginName);
    // The space comes from the constructor and not from the job's State.
    return FocusNameOfShipyard(_spaceID);
}

std::string ShipyardScheduleInfo::GetHintContent() const {
    HOTFIX(GetHintContent);
    return HintContentOfShipyard(_spaceID);
}
