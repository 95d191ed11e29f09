/*
 * Picks one badge for a building space by running tests in a fixed order until one applies. The
 * tests set the badge through ShowIf, which also answers whether it did, so the chain in DoCheck
 * is at once the order of priority and the action. SetStateA plays the effect that belongs to the
 * badge and ClearA stops it, with _stateA and _stateAEffectKey remembering what is shown. FreeJob
 * serves both the badge for a free finish and FinishFreeJob, which carries it out, so the two
 * follow one rule.
 */
#include "base/scene/buildings/BuildingOperatingStateChecker.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/StopEffect.h"
#include "core/config/ConstantDefine.h"
#include "defences/towers/PowerTowerInfo.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Collider.h"
#include "items/MarketSystem.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "render/devtools/DemoSwitches.h"
#include "render/effects/EffectPlayer.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "store/SignInRewardInfo.h"
#include "store/StoreSystem.h"
#include "tables/base/PowerTowerSettings.h"
#include "world/rallies/RallySystem.h"

ENGINE_COMPONENT(BuildingOperatingStateChecker);

namespace {

// The look-up goes by type alone and knows nothing of the space. Null means either that no such
// job runs or that the subsystem is absent.
std::shared_ptr<ScheduleInfoBind> RunningSchedule(EScheduleType type) {
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    return schedules ? schedules->TryGetScheduleByType(type) : nullptr;
}

}  // namespace

void BuildingOperatingStateChecker::DoCheck() {
    HOTFIX(DoCheck);
    if (_pauseCheck) return;
    if (!_buildingSpace) _buildingSpace = Get<BuildingSpace>();
    // The first test that applies hides those after it: a job that can be finished for free shows
    // that badge and not the one for working. The tests read the space's data without checking it,
    // so both null tests must come first.
    const bool hasBadge = _buildingSpace && _buildingSpace->SpaceInfo() &&
                          (DoCheckLock() || DoCheckSpace() || DoCheckFreeSpeedUp() || DoCheckReward() ||
                           DoCheckOperating() || DoCheckProducing() || DoCheckEnergy() || DoCheckSpecial());
    // Without this, the badge of a state that has ended would stay.
    if (!hasBadge) ClearA();
}

void BuildingOperatingStateChecker::PauseCheck() {
    HOTFIX(PauseCheck);
    _pauseCheck = true;
    ClearA();
}

void BuildingOperatingStateChecker::ResumeCheck() {
    HOTFIX(ResumeCheck);
    _pauseCheck = false;
}

void BuildingOperatingStateChecker::Clear() {
    HOTFIX(Clear);
    // Checks are not paused by this, so the next DoCheck may bring the badge back.
    ClearA();
}

// The tests.

bool BuildingOperatingStateChecker::DoCheckLock() {
    HOTFIX(DoCheckLock);
    return ShowIf(Info().IsLocked(), StateA::Lock);
}

bool BuildingOperatingStateChecker::DoCheckSpace() {
    HOTFIX(DoCheckSpace);
    // An empty tower space is left to DoCheckPowerTower, which shows Idle there when a tower could
    // be built.
    return ShowIf(!Info().IsPowerTowerSpace() && TableId() == 0, StateA::Space);
}

bool BuildingOperatingStateChecker::DoCheckFreeSpeedUp() {
    HOTFIX(DoCheckFreeSpeedUp);
    return ShowIf(FreeJob() != nullptr, StateA::VipFreeTime);
}

// Work on the building itself comes first; only a tech center without such work looks at the
// running research. The job must have strictly less time left than the player's free time: with
// 300 free, 299 left qualifies and 300 does not.
std::shared_ptr<ScheduleInfoBind> BuildingOperatingStateChecker::FreeJob() const {
    HOTFIX(FreeJob);
    const bool hasJob = Info().BuildingInfo->State != Wire::PlayerCityWorkingType::NONE;
    if (!hasJob && TableId() != ConstantDefine::TechCenterId) return nullptr;
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto job = RunningSchedule(hasJob ? EScheduleType::eCity_Building_Work : EScheduleType::eResearch);
    return player && job && job->RemainingTime() < player->FreeSpeedUpTime().Value() ? job : nullptr;
}

void BuildingOperatingStateChecker::FinishFreeJob() {
    HOTFIX(FinishFreeJob);
    // The job is looked up again, since it may have ended after the badge was set. A job that is
    // found also proves that the player's subsystem is there.
    if (const auto job = FreeJob())
        NormalScheduleInfo(job, false).OnButtonClick(NeedSubsystem<PlayerSystem>().FreeSpeedUpTime().Value());
}

bool BuildingOperatingStateChecker::DoCheckReward() {
    HOTFIX(DoCheckReward);
    if (TableId() == ConstantDefine::AdministrationId) {
        const auto* const store = GetSubsystem<StoreSystem>();
        return ShowIf(store && store->SignInRewarInfo() && !store->SignInRewarInfo()->IsSigned(), StateA::Reword);
    }
    // The subsystem is fetched for the market only; for other buildings the null pointer makes the
    // test fail.
    const auto* const market = TableId() == ConstantDefine::MarketId ? GetSubsystem<MarketSystem>() : nullptr;
    return ShowIf(market && market->AnyItemCanExchange(), StateA::Reword);
}

bool BuildingOperatingStateChecker::DoCheckOperating() {
    HOTFIX(DoCheckOperating);
    using enum EScheduleType;
    // RunningSchedule also gives null when the subsystem is absent, so without this line a shelter
    // would be shown as idle although its job is unknown.
    if (!GetSubsystem<ScheduleSystem>()) return false;
    const auto isWorking = [this](EScheduleType type) { return ShowIf(bool(RunningSchedule(type)), StateA::Working); };
    const auto* const ships = GetSubsystem<ShipSystem>();
    switch (TableId()) {
        case ConstantDefine::GateId:
            // A gate without a running job gets no idle badge from here.
            return isWorking(eGateAmmo) || isWorking(eGateHp);
        case ConstantDefine::TechCenterId: {
            const auto* const research = GetSubsystem<TechSystem>();
            // Idle asks for a new research, so it is left out once everything is researched.
            return isWorking(eResearch) || ShowIf(research && !research->IsAllTechResearched(), StateA::Idle);
        }
        case ConstantDefine::ShipyardId:
            // The shipyard is asked by its space id, so two yards can show different states. The
            // second ShowIf is reached only when the first has not applied.
            return ships && (ShowIf(ships->GetScheduleIdFromSpaceId(Info().SpaceId) != 0, StateA::Working) ||
                             ShowIf(true, StateA::Idle));
        case ConstantDefine::MaintenanceId:
            // Idle needs at least one damaged ship, as there is nothing to repair otherwise.
            return isWorking(eFix_Ship) ||
                   ShowIf(ships && ships->ShipDamagedSet().GetAllTypeShipCount() >= 1, StateA::Idle);
        case ConstantDefine::ShelterId:
            return isWorking(eHide_Army) || ShowIf(true, StateA::Idle);
        default:
            return Info().IsPowerTowerSpace() && DoCheckPowerTower();
    }
}

bool BuildingOperatingStateChecker::DoCheckPowerTower() {
    HOTFIX(DoCheckPowerTower);
    const auto* const towers = GetSubsystem<PowerTowerSystem>();
    if (!towers) return false;
    // A tower stands here, and AdditionalInfo is the key to its data rather than a level. When its
    // buff is not up, the test below may still show Idle, just as on an empty tower space.
    if (TableId() > 0) {
        const auto tower = towers->GetPowerTowerInfo(Info().BuildingInfo->AdditionalInfo);
        if (!tower) return false;
        if (ShowIf(tower->IsBuffUp(), StateA::Working)) return true;
    }
    using TableManager::PowerTowerSetting;
    // Idle appears when no tower is being built and the materials suffice for at least one row of
    // the tower table.
    return ShowIf(
        !RunningSchedule(EScheduleType::ePowerTower_Building) &&
            std::ranges::any_of(TableManager::PowerTowerSettings::GetAll(), &PowerTowerSetting::IsMaterialEnough),
        StateA::Idle);
}

bool BuildingOperatingStateChecker::DoCheckProducing() {
    HOTFIX(DoCheckProducing);
    return ShowIf(IsStoreFull(TableId()), StateA::Producing);
}

// At or above the limit counts as full, so 1000 of 1000 and 1200 of 1000 both do, and 999 of 1000
// does not. Buildings that are not listed, and a game without the player's subsystem, answer
// false.
bool BuildingOperatingStateChecker::IsStoreFull(int buildingId) {
    HOTFIX_STATIC(BuildingOperatingStateChecker, IsStoreFull, buildingId);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return false;
    switch (buildingId) {
        case ConstantDefine::FarmId:
            return player->FoodRes().Value() >= player->FoodResMax().Value();
        case ConstantDefine::MetalMineId:
            return player->MetalRes().Value() >= player->MetalResMax().Value();
        case ConstantDefine::OilWellId:
            return player->OilRes().Value() >= player->OilResMax().Value();
        case ConstantDefine::UraniumMineId:
            return player->UraniumRes().Value() >= player->UraniumResMax().Value();
        default:
            return false;
    }
}

bool BuildingOperatingStateChecker::DoCheckEnergy() {
    HOTFIX(DoCheckEnergy);
    const auto* const player = TableId() == ConstantDefine::NavalPort ? GetSubsystem<PlayerSystem>() : nullptr;
    // The badge shows while stamina is at its maximum or above it.
    return ShowIf(player && player->Stamina().Value() >= player->StaminaMax().Value(), StateA::Energy);
}

bool BuildingOperatingStateChecker::DoCheckSpecial() {
    HOTFIX(DoCheckSpecial);
    const auto* const rallies = TableId() == ConstantDefine::AlliancePierId ? GetSubsystem<RallySystem>() : nullptr;
    return ShowIf(rallies && !rallies->reinforceInfos.empty(), StateA::Reinforce);
}

// Needs a space that was found and has its data. DoCheck makes sure of both before the tests run;
// FinishFreeJob reads through here as well, so a DoCheck must have found the space earlier.
const BuildingSpaceInfo& BuildingOperatingStateChecker::Info() const {
    return *_buildingSpace->SpaceInfo();
}

int BuildingOperatingStateChecker::TableId() const {
    return Info().BuildingInfo->TableId;
}

// The badge.

bool BuildingOperatingStateChecker::ShowIf(bool applies, StateA state) {
    HOTFIX(ShowIf, applies, state);
    if (applies) SetStateA(state);
    return applies;
}

void BuildingOperatingStateChecker::SetStateA(StateA state) {
    HOTFIX(SetStateA, state);
    // The effect of an unchanged badge plays on; otherwise each check would start it anew.
    if (state == _stateA) return;
    // This must come before the assignment, because ClearA sets _stateA back to None.
    ClearA();
    _stateA = state;
    const bool isClutter = state == StateA::Energy || state == StateA::Idle || state == StateA::Lock;
    // The state is already stored, so Badge answers correctly even when no effect is played, as
    // with the idle, energy and lock badges in demo mode.
    if (!effectPlayer || (isClutter && Engine::Service<DemoSwitches>().DemoMode)) return;
    for (const auto& entry : stateAEffects) {
        if (entry->state != state) continue;
        Utility::Effect::PlayEffectParameter effect;
        if (!effectPlayer->GetEffectParameterById(entry->effectName, effect)) return;
        // The effect is placed on the tap box of the space, if there is a space beside this
        // component.
        if (const auto* const space = Get<BuildingSpace>()) effect.target = space->touchRange->GetObject();
        _stateAEffectKey = Utility::Effect::EffectManager::Instance()->PlayEffect(effect);
        // The first entry for a state decides, and further entries for the same state are not
        // looked at.
        return;
    }
}

void BuildingOperatingStateChecker::ClearA() {
    HOTFIX(ClearA);
    _stateA = StateA::None;
    StopEffect(_stateAEffectKey);
}
