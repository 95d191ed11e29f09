// Power towers and the stones that they are made of.

#include "events_and_quests/conditions/ConditionTypes.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using PowerTowers = Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE;
using PowerTower = std::shared_ptr<Wire::PowerTowerInfo>;
using TableManager::PowerTowerEffectSettings;
using TableManager::PowerTowerSetting;
using TableManager::PowerTowerSettings;

/// Null unless he has it, the tables know it and it is in this state.
PowerTower FindPowerTower(Player& player, int id, EPowerTowerStatus status) {
    // Because the row is checked here, callers may dereference PowerTowerSettings::Get for the
    // tower they receive. They get a shared pointer of their own, which stays valid when the tower
    // is taken out of the list.
    for (const PowerTower& tower : player.Kept<PowerTowers>().powerTower)
        if (tower->id == id && tower->status == status && PowerTowerSettings::Get(tower->powerTowerId)) return tower;
    return nullptr;
}

float StrengthOf(Player& player, const Wire::PowerTowerInfo& tower) {
    // A charge lasts until its start plus its duration: started at 900 for 200 seconds, it still
    // holds at 1000 and is over at 1100. With both fields at 0 the tower isn't charged.
    const bool isCharged = player.Now() < tower.startTimeOffset + tower.duration;
    return tower.effectValue *
           (isCharged ? TableManager::ParameterSettings::SingleSetting().PowerTowerChargeEffectRate : 1);
}

void AddPowerTowerEffects(Player& player, Attributes& sum) {
    // Only placed towers have an effect, while those in store or in production give none. Towers
    // whose effect the tables lack are skipped.
    for (const PowerTower& tower : player.Kept<PowerTowers>().powerTower)
        if (const auto* const effect = PowerTowerEffectSettings::Get(tower->effectIndex))
            if (tower->status == EPowerTowerStatus::ePLACED)
                sum.Add(AttributeType::Of(effect->Type, effect->TargetType), StrengthOf(player, *tower));
}

std::int64_t PowerOfPowerTowers(Player& player) {
    std::int64_t power = 0;
    // The power depends on how close the tower comes to the best possible roll: 0.04 of at most
    // 0.05 counts as 0.8. A charge raises this share too, possibly above 1. The status plays no
    // part here, unlike in AddPowerTowerEffects.
    for (const PowerTower& tower : player.Kept<PowerTowers>().powerTower)
        if (const auto* const effect = PowerTowerEffectSettings::Get(tower->effectIndex))
            power += PowerTowerSetting::GetPower(effect->BasePower, StrengthOf(player, *tower) / effect->ValueMax);
    return power;
}

EErrorCode CheckTowerOrder(Player& player, const auto& request) {
    // Both ways of producing pass through here. It makes sure that the row, its requirement and at
    // least one effect exist, on which ProductionSeconds and RollPowerTower rely without asking
    // again. Only one tower can be ordered at a time.
    const auto* const row = PowerTowerSettings::Get(request.powerTowerId);
    if (!row || !row->RequirementSetting() || row->RandomEffectList().empty() || request.powerTowerCount != 1)
        return EErrorCode::eEC_PowerTower_Invalid;
    const int most = TableManager::ParameterSettings::SingleSetting().MaxPowerTowerCount;
    // Every tower in the list takes a place, also one in production: with a maximum of 50, the
    // order is accepted at 49 and refused at 50.
    return std::ssize(player.Kept<PowerTowers>().powerTower) < most ? EErrorCode::eEC_Success
                                                                    : EErrorCode::eEC_PowerTower_Full;
}

// The requirement is dereferenced unchecked, so call CheckTowerOrder first.
std::int64_t ProductionSeconds(Player& player, const PowerTowerSetting& row) {
    return WorkSeconds(player, row.RequirementSetting()->RequirementTime, AttributeType::WorkBonusPowerTowerProducing);
}

PowerTower RollPowerTower(Player& player, const PowerTowerSetting& row, EPowerTowerStatus status) {
    constexpr int Steps = 100;
    const auto& effects = row.RandomEffectList();
    // The table has nine columns of rates, but a tower may have fewer effects. Cutting the list to
    // their number keeps the rolled index inside the effects: with four effects only the first
    // four rates take part.
    std::vector rates{row.RandomEffectRate1, row.RandomEffectRate2, row.RandomEffectRate3,
                      row.RandomEffectRate4, row.RandomEffectRate5, row.RandomEffectRate6,
                      row.RandomEffectRate7, row.RandomEffectRate8, row.RandomEffectRate9};
    rates.resize(effects.size());
    const auto& effect = *effects[player.RollAmong(rates)];
    Wire::PowerTowerInfo& tower = AddTo(player.Kept<PowerTowers>().powerTower);
    tower.id = player.NewId();
    tower.powerTowerId = row.PowerTowerID;
    tower.status = status;
    tower.effectIndex = effect.PowerTowerEffectID;
    // The roll picks one of evenly spaced values between the two limits: 25 of 100 steps between
    // 0.02 and 0.06 gives 0.03.
    tower.effectValue = std::lerp(effect.ValueMin, effect.ValueMax, float(player.Roll(Steps + 1)) / Steps);
    tower.newFlag = 1;
    // The deed is counted as soon as the tower is rolled, so for a normal production at its start
    // and not at its end.
    CountDeed(player, EConditionType::eBuild_Power_Tower);
    // Callers get the listed object itself and not a copy, so what they set on it is kept.
    return player.Kept<PowerTowers>().powerTower.back();
}

EErrorCode ProducePowerTower(Player& player, const Wire::MSG_CL2GS_BUILD_POWER_TOWER_REQUEST& request,
                             Wire::MSG_GS2CL_BUILD_POWER_TOWER_RESPONSE& response) {
    if (const EErrorCode result = CheckTowerOrder(player, request); result != EErrorCode::eEC_Success) return result;
    // Only one production runs at a time. This is asked before paying, so that a refusal costs
    // nothing.
    if (FindJob(player, EScheduleType::ePowerTower_Building)) return EErrorCode::eEC_PowerTower_BuildInProgress;
    const PowerTowerSetting& row = *PowerTowerSettings::Get(request.powerTowerId);
    if (Pay(player, MaterialsOf(row.Requirement)) != EErrorCode::eEC_Success)
        return EErrorCode::eEC_PowerStone_NotEnough;
    response.schedule = StartJob(player, EScheduleType::ePowerTower_Building, ProductionSeconds(player, row));
    response.powerTower = RollPowerTower(player, row, EPowerTowerStatus::eBUILDING);
    // The shared uId links tower and job: StoreProducedTower, FinishPowerTower and
    // CancelPowerTower all rely on it. The answer holds the same object as the player's list, so
    // this one assignment sets both.
    response.powerTower->uId = response.schedule->uId;
    return EErrorCode::eEC_Success;
}

EErrorCode ProducePowerTowerAtOnce(Player& player, const Wire::MSG_CL2GS_INSTANT_BUILD_POWER_TOWER_REQUEST& request,
                                   Wire::MSG_GS2CL_INSTANT_BUILD_POWER_TOWER_RESPONSE& response) {
    if (const EErrorCode result = CheckTowerOrder(player, request); result != EErrorCode::eEC_Success) return result;
    const PowerTowerSetting& row = *PowerTowerSettings::Get(request.powerTowerId);
    // The price covers the materials and the whole production time. No job is started, so this
    // also works while another tower is being produced, and the new one goes straight into the
    // store.
    const EErrorCode result =
        Pay(player, PriceAtOnce(player, MaterialsOf(row.Requirement), ProductionSeconds(player, row)));
    if (result == EErrorCode::eEC_Success) response.powerTower = RollPowerTower(player, row, EPowerTowerStatus::eNONE);
    return result;
}

void StoreProducedTower(Player& player, const Job& job) {
    // The tower leaves production by its job's uId. With status eNONE it is in store, where it can
    // be placed or decomposed.
    for (const PowerTower& tower : player.Kept<PowerTowers>().powerTower)
        if (tower->uId == job.uId) tower->status = EPowerTowerStatus::eNONE;
}

EErrorCode FinishPowerTower(Player& player, const Wire::MSG_CL2GS_INSTANT_FINISH_POWER_TOWER_REQUEST& request,
                            Wire::MSG_GS2CL_INSTANT_FINISH_POWER_TOWER_RESPONSE&) {
    const PowerTower tower = FindPowerTower(player, request.id, EPowerTowerStatus::eBUILDING);
    // The job is looked up only if there is a tower. If either is missing the answer is the same,
    // because there is nothing to finish.
    const auto job = tower ? FindJob(player, tower->uId.Value()) : nullptr;
    if (!job) return EErrorCode::eEC_PowerTower_NotFound;
    const EErrorCode result = Pay(player, PriceAtOnce(player, {}, SecondsLeft(player, *job)));
    // Only the job is ended here. The tower's status is left to StoreProducedTower, the rule for
    // ended jobs of this type.
    if (result == EErrorCode::eEC_Success) FinishJob(player, job->uId);
    return result;
}

/// The answer has room for one kind of stone.
EErrorCode TurnIntoStones(Player& player, const PowerTower& tower, const Goods& stones, auto& response) {
    // The tower is still used after it has left the list, so the caller must hold a pointer of its
    // own and not pass the list's element.
    std::erase(player.Kept<PowerTowers>().powerTower, tower);
    Give(player, stones);
    response.id = tower->id;
    // Without this check an empty refund would ask for the front of an empty list.
    if (!stones.empty()) response.powerStone = ListOf(stones).front();
    return EErrorCode::eEC_Success;
}

EErrorCode CancelPowerTower(Player& player, const Wire::MSG_CL2GS_CANCEL_BUILD_POWER_TOWER_REQUEST& request,
                            Wire::MSG_GS2CL_CANCEL_BUILD_POWER_TOWER_RESPONSE& response) {
    const PowerTower tower = FindPowerTower(player, request.id, EPowerTowerStatus::eBUILDING);
    if (!tower) return EErrorCode::eEC_PowerTower_NotFound;
    // The job goes together with the tower, or it would later end for a tower that no longer
    // exists.
    CancelJob(player, tower->uId);
    return TurnIntoStones(player, tower,
                          RefundOf(MaterialsOf(PowerTowerSettings::Get(tower->powerTowerId)->Requirement)), response);
}

EErrorCode DecomposePowerTower(Player& player, const Wire::MSG_CL2GS_DECOMPOSE_POWER_TOWER_REQUEST& request,
                               Wire::MSG_GS2CL_DECOMPOSE_POWER_TOWER_RESPONSE& response) {
    // Only towers in store can be decomposed. A placed one has to be removed first, and one in
    // production is cancelled instead.
    const PowerTower tower = FindPowerTower(player, request.id, EPowerTowerStatus::eNONE);
    if (!tower) return EErrorCode::eEC_PowerTower_NotFound;
    const PowerTowerSetting& row = *PowerTowerSettings::Get(tower->powerTowerId);
    // The yield has its own columns in the table and isn't worked out from the materials, as the
    // refund in CancelPowerTower is.
    return TurnIntoStones(player, tower, {{row.ExtractItem, row.ItemAmount}}, response);
}

/// Answers the tower that stood there, or null.
PowerTower ClearTowerSpace(Player& player, int spaceId) {
    for (const PowerTower& tower : player.Kept<PowerTowers>().powerTower) {
        if (tower->status != EPowerTowerStatus::ePLACED || tower->spaceId != spaceId) continue;
        tower->status = EPowerTowerStatus::eNONE;
        // Dereferenced without a check, because PlacePowerTower lets a tower stand only where
        // BuildingOn has found a building.
        Wire::PlayerCityBuilding& building = *BuildingOn(player, spaceId);
        // The tower and the building on the space both record who stands where, so they are
        // cleared together. An id and level of 0 mark the space as empty.
        tower->spaceId = building.id = building.level = 0;
        return tower;
    }
    return nullptr;
}

EErrorCode PlacePowerTower(Player& player, const Wire::MSG_CL2GS_PLACE_POWER_TOWER_REQUEST& request,
                           Wire::MSG_GS2CL_PLACE_POWER_TOWER_RESPONSE& response) {
    const PowerTower tower = FindPowerTower(player, request.id, EPowerTowerStatus::eNONE);
    if (!tower) return EErrorCode::eEC_PowerTower_NotFound;
    const auto allowed = TableManager::AvailableBuildingSettings::GetAvailableBuildings(request.spaceId);
    Wire::PlayerCityBuilding* const building = BuildingOn(player, request.spaceId);
    // The space must exist, allow some kind of tower and be open to this player. All of this is
    // settled before the tower already standing there is touched.
    if (!building || !allowed || std::ranges::none_of(*allowed, &TableManager::AvailableBuildingSetting::IsTower) ||
        !IsSpaceOpen(player, request.spaceId))
        return EErrorCode::eEC_PowerTower_InvalidSpace;
    // Has to come before the assignments below. ClearTowerSpace sets the building's id and level
    // to 0 and takes the first placed tower with this space, so run later it could remove the new
    // tower again.
    response.removeTower = ClearTowerSpace(player, request.spaceId);
    tower->status = EPowerTowerStatus::ePLACED;
    tower->spaceId = response.spaceId = request.spaceId;
    building->id = tower->powerTowerId;
    building->level = PowerTowerSettings::Get(tower->powerTowerId)->Level;
    response.placeTower = tower;
    // A copy, so that the answer keeps the building as it is now. The placed tower is passed as
    // the kept object itself.
    response.playerCityBuilding = std::make_shared<Wire::PlayerCityBuilding>(*building);
    return EErrorCode::eEC_Success;
}

EErrorCode RemovePowerTower(Player& player, const Wire::MSG_CL2GS_REMOVE_POWER_TOWER_REQUEST& request,
                            Wire::MSG_GS2CL_REMOVE_POWER_TOWER_RESPONSE& response) {
    const PowerTower tower = FindPowerTower(player, request.id, EPowerTowerStatus::ePLACED);
    if (!tower) return EErrorCode::eEC_PowerTower_NotFound;
    // The client must name the space on which this tower stands. Otherwise ClearTowerSpace would
    // remove a different one.
    if (tower->spaceId != request.spaceId) return EErrorCode::eEC_PowerTower_InvalidSpace;
    response.spaceId = request.spaceId;
    response.removeTower = ClearTowerSpace(player, request.spaceId);
    return EErrorCode::eEC_Success;
}

EErrorCode ChargePowerTower(Player& player, const Wire::MSG_CL2GS_CHARGE_POWER_TOWER_REQUEST& request,
                            Wire::MSG_GS2CL_CHARGE_POWER_TOWER_RESPONSE& response) {
    PowerTower tower = FindPowerTower(player, request.id, EPowerTowerStatus::ePLACED);
    // A tower in store can be charged as well as a placed one, but not one in production.
    if (!tower) tower = FindPowerTower(player, request.id, EPowerTowerStatus::eNONE);
    if (!tower) return EErrorCode::eEC_PowerTower_NotFound;
    const auto* const effect = PowerTowerEffectSettings::Get(tower->effectIndex);
    const auto essences = TableManager::ItemSettings::GetItemsByItemType(int(EItemType::ePOWER_ESSENCE));
    if (!effect || !essences) return EErrorCode::eEC_PowerTower_Invalid;
    // The price is always in the first essence that the tables list for this type, whichever tower
    // is charged.
    const Goods price{{essences->front()->ItemID, TableManager::ParameterSettings::SingleSetting().ExpendPowerEssence}};
    if (const EErrorCode result = Pay(player, price); result != EErrorCode::eEC_Success) return result;
    // A new charge replaces the rest of the old one and doesn't add to it: with 600 seconds left
    // and a duration of 3600, it ends 3600 seconds from now.
    tower->startTimeOffset = player.Now();
    tower->duration = effect->Time;
    response.tower = tower;
    return EErrorCode::eEC_Success;
}

EErrorCode NoteTowersSeen(Player& player, const Wire::MSG_CL2GS_MODIFY_POWER_TOWER_NEWFLAG_REQUEST& request,
                          Wire::MSG_GS2CL_MODIFY_POWER_TOWER_NEWFLAG_RESPONSE& response) {
    const auto& towers = player.Kept<PowerTowers>().powerTower;
    // All ids are checked before the first flag changes, so one unknown id leaves every tower as
    // it was.
    for (const int id : request.id)
        if (!FindById(towers, id)) return EErrorCode::eEC_PowerTower_NotFound;
    for (const int id : request.id) FindById(towers, id)->newFlag = 0;
    response.id = request.id;
    return EErrorCode::eEC_Success;
}

EErrorCode TransformStones(Player& player, const Wire::MSG_CL2GS_TRANSFORM_POWER_STONE_REQUEST& request,
                           Wire::MSG_GS2CL_TRANSFORM_POWER_STONE_RESPONSE& response) {
    response.type = request.type;
    // The request's stones are echoed for the case of a refusal, and replaced below by what was
    // made.
    response.powerStone = request.powerStone;
    const auto* const stone = request.powerStone ? TableManager::ItemSettings::Get(request.powerStone->id) : nullptr;
    // The kinds of stone are taken as one unbroken range of item types between these two.
    if (!stone || stone->Type < int(EItemType::ePOWER_MINE_ATK) || stone->Type > int(EItemType::ePOWER_MINE_OTHER))
        return EErrorCode::eEC_PowerStone_Invalid;
    const bool isUpwards = request.type == 0;
    const std::int64_t spent = request.powerStone->amount;
    const int ratio = TableManager::ParameterSettings::SingleSetting().PowerMineUpgrade;
    // Upwards, several stones become one, so the amount must divide evenly. With a ratio of 4, 12
    // stones give 3 and 13 are refused, while downwards 3 stones give 12.
    if (spent < 1 || (isUpwards && spent % ratio != 0)) return EErrorCode::eEC_General_Invalid_Argument;

    // Never null, since the stone itself is of this type.
    const auto& kin = *TableManager::ItemSettings::GetItemsByItemType(stone->Type);
    // The next stone is the one of the same type whose quality is one higher or lower. If there is
    // none, the stone is already at the end of its row, and the error tells at which end.
    const auto next =
        std::ranges::find(kin, stone->Quality + (isUpwards ? 1 : -1), &TableManager::ItemSetting::Quality);
    if (next == kin.end())
        return isUpwards ? EErrorCode::eEC_PowerStone_Maximum_Level : EErrorCode::eEC_PowerStone_Minimum_Level;
    const Goods made{{(*next)->ItemID, isUpwards ? spent / ratio : spent * ratio}};
    // Cost and yield go through one call, so the new stones aren't given when the old ones can't
    // be paid.
    if (Exchange(player, {{stone->ItemID, spent}}, made) != EErrorCode::eEC_Success)
        return EErrorCode::eEC_PowerStone_NotEnough;
    // Only upward transformations count as composing.
    if (isUpwards) CountDeed(player, EConditionType::eCompose_Power_Stone);
    response.powerStone = ListOf(made).front();
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(PowerTower) {
    rules.abilities.emplace_back(EAbilitySource::ePOWER_TOWER, &AddPowerTowerEffects);
    rules.power[EPowerModuleType::ePOWER_MODULE_TYPE_POWER_TOWER] = &PowerOfPowerTowers;
    // This is how a tower that was produced over time reaches the store. Those made at once get
    // that status when they are rolled.
    rules.jobEnded[EScheduleType::ePowerTower_Building] = &StoreProducedTower;

    rules.Load<Wire::MSG_CL2GS_GET_POWER_TOWER_LIST_REQUEST, PowerTowers>();
    rules.On(&ProducePowerTower);
    rules.On(&ProducePowerTowerAtOnce);
    rules.On(&FinishPowerTower);
    rules.On(&CancelPowerTower);
    rules.On(&DecomposePowerTower);
    rules.On(&PlacePowerTower);
    rules.On(&RemovePowerTower);
    rules.On(&ChargePowerTower);
    rules.On(&NoteTowersSeen);
    rules.On(&TransformStones);
}

}  // namespace Standin
