/*
 * Lets a robot develop its port: it unlocks areas, builds and upgrades, researches, spends talent
 * points and produces ships. Each module's Act looks at the current state, finishes running work
 * if the free time allows, and otherwise chooses from the tables something whose conditions and
 * materials are met. Buildings and research prefer a target that fits wholly into the free time,
 * and else take the first possible one. The building module keeps notes in its fields during a
 * pass, such as a lacking material, which it then tries to buy.
 */
#include "tools/robots/port/PortModules.h"

#include "base/model/BuildingSystem.h"
#include "core/log/Debug.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "items/ItemSystem.h"
#include "items/MaterialCheck.h"
#include "items/WorkingFormula.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "research/talents/TalentSystem.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tools/robots/panel/RobotSettings.h"

using namespace TableManager;
using CommonUtility::Debug;
using Wire::PlayerCityWorkingType;

namespace {

// The top level is compared with a building's AdditionalInfo, the space is the one that research
// requires, and ship ids from 1000 upwards are never collected.
constexpr int TopBuildingLevel = 30, ResearchSpace = 4, FirstUnproducibleShip = 1000;

bool ConditionsHold(RowList<ManufactureConditionSetting> conditions, const Subsystems::ISystemManager* manager) {
    const ManufactureConditionSetting* failed = nullptr;
    return ConditionCheck::CheckConditions(conditions, failed, manager);
}

// Compares the work time after bonuses, not the plain time of the table. The limit is included:
// 300 seconds fit into 300 free ones.
bool FitsFreeTime(int workBonus, const ManufactureSetting& requirement, float freeTime,
                  const Subsystems::ISystemManager* manager) {
    return float(WorkingFormula::RemainingWorkTime(workBonus, requirement.RequirementTime, manager)) <= freeTime;
}

}  // namespace

bool HasBuildingOn(const RobotModuleBase& robot, int spaceId) {
    const auto space = robot.Get<BuildingSystem>().GetSpaceInfo(spaceId);
    // The checks run from left to right: an unknown space gives null and must be ruled out before
    // it is asked anything.
    return space && !space->IsLocked() && space->BuildingInfo->TableId != 0;
}

std::vector<int> CollectShip(Subsystems::ISystemManager* manager) {
    std::vector<int> ships;
    // A produce condition of 0 means that nothing stands in the way. The ids come in the order of
    // the table.
    for (const ShipSetting& ship : ShipSettings::GetAll())
        if (ship.ShipID < FirstUnproducibleShip && ship.GetProduceCondition(manager) == 0) ships.push_back(ship.ShipID);
    return ships;
}

// Buildings.

int BuildingLevelUpModule::DefaultSpaceIDToBuildingID(int spaceId) {
    // Both ends of a range belong to it: space 22 lies in 21 to 24 and gets 10006. A space outside
    // the ranges, such as 3, gives 0, and CollectBuildingData then leaves it empty.
    static constexpr struct {
        int firstSpace, lastSpace, buildingId;
    } plans[] = {{2, 2, 10019},   {4, 4, 10005},   {5, 5, 10004},   {8, 8, 10003},   {21, 24, 10006}, {25, 25, 10009},
                 {26, 26, 10002}, {27, 27, 10012}, {28, 28, 10008}, {29, 29, 10007}, {31, 31, 10015}, {32, 32, 10016},
                 {33, 33, 10017}, {34, 34, 10018}, {35, 35, 10011}, {37, 37, 10014}, {41, 47, 10019}, {51, 57, 10019}};
    for (const auto& plan : plans)
        if (spaceId >= plan.firstSpace && spaceId <= plan.lastSpace) return plan.buildingId;
    return 0;
}

bool BuildingLevelUpModule::Act(const RobotModuleConfig&) {
    // Belongs to one pass. Left over from an earlier one, it would make the robot buy a material
    // that may no longer be lacking.
    _notEnoughMaterial = nullptr;
    // Read up front because FinishWork and CollectBuildingData both compare with it.
    _freeSpeedUpTime = float(Get<PlayerSystem>().FreeSpeedUpTime().Value());
    if (CheckCanUnlockArea()) return true;
    // While the builders are busy, finishing their work is all that is tried; no candidates are
    // collected and nothing is bought.
    if (Get<BuildingSystem>().CurrentWorkingInfo().Type != PlayerCityWorkingType::NONE) return FinishWork();

    const std::vector<Candidate> candidates = CollectBuildingData();
    // With nothing to build, the result tells whether an offer for a lacking material was found.
    if (candidates.empty()) return TryBuyNotEnoughMaterialItemID();
    // A candidate that costs no waiting goes first, wherever it stands in the list; otherwise the
    // first one is taken.
    const auto free = std::ranges::find_if(candidates, &Candidate::isFree);
    const bool isSent = BuildOrLevelUp(free == candidates.end() ? candidates.front() : *free);
    // Buys for a space that was out of reach in this pass, even though another one is being built.
    // The result is ignored, so the call reports only the building request.
    TryBuyNotEnoughMaterialItemID();
    return isSent;
}

bool BuildingLevelUpModule::CheckCanUnlockArea() {
    auto& port = Get<BuildingSystem>();
    if (port.UnlockableAreaIds().empty()) return false;
    // One area per call; the others wait for later calls.
    port.SendUnlockArea(port.UnlockableAreaIds().front());
    return true;
}

bool BuildingLevelUpModule::FinishWork() {
    auto& port = Get<BuildingSystem>();
    const BuildingWorkingInfo& work = port.CurrentWorkingInfo();
    const auto& job = work.ScheduleInfo;
    // Here the limit is excluded, unlike in FitsFreeTime: with 300 free seconds, a job with 299
    // left is finished and one with 300 waits.
    if (!job || !job->CanUseVipFreeTime() || float(job->RemainingTime()) >= _freeSpeedUpTime) return false;
    if (work.Type != PlayerCityWorkingType::REMOVE) {
        port.SendFreeFinish();
        return true;
    }
    // Set by BuildOrLevelUp; 0 counts as no space, and then there is nothing to send.
    if (_targetSpaceId == 0) return false;
    BuildRequestResult result{};
    port.SendLevelUpBuildingFinishAtOnce(_targetSpaceId, true, result);
    return true;
}

std::vector<BuildingLevelUpModule::Candidate> BuildingLevelUpModule::CollectBuildingData() {
    const auto& port = Get<BuildingSystem>();
    std::vector<Candidate> candidates;
    // Locked spaces and those of power towers are skipped. The order of this map decides which
    // candidate comes first.
    for (const auto& [spaceId, space] : port.GetAllSpaceInfo()) {
        if (!port.IsSpaceUnlocked(spaceId) || space->IsPowerTowerSpace() || space->IsLocked()) continue;
        const BuildingInfo& building = *space->BuildingInfo;
        const bool isEmpty = building.TableId == 0;
        // An empty space gets the building planned for it, an occupied one keeps its own and is
        // considered for the next level.
        const int buildingId = isEmpty ? DefaultSpaceIDToBuildingID(spaceId) : building.TableId;
        if (buildingId == 0 || (!isEmpty && building.AdditionalInfo == TopBuildingLevel)) continue;
        // Besides choosing, this call notes a lacking material in _notEnoughMaterial. If several
        // spaces lack something, the last one noted is bought.
        if (const ManufactureSetting* const requirement = RequirementWithinReach(*space, buildingId))
            candidates.push_back(
                {spaceId, buildingId, isEmpty,
                 FitsFreeTime(AttributeType::WorkBonusBuilding, *requirement, _freeSpeedUpTime, _manager)});
    }
    return candidates;
}

const ManufactureSetting* BuildingLevelUpModule::RequirementWithinReach(const BuildingSpaceInfo& space,
                                                                        int buildingId) {
    const BuildingSetting* const building = BuildingSettings::Get(buildingId);
    if (!building) {
        Debug::LogErrorFormat("TableData ERROR? BuildingSettings {0}", buildingId);
        return nullptr;
    }
    // For an empty space the building's own requirement counts; for an occupied one it is replaced
    // by that of the next level. Null without a next level, or if that has no condition list.
    const ManufactureSetting* requirement = building->RequirementSetting();
    if (space.BuildingInfo->TableId != 0) {
        const BuildingLevelUpSetting* const next = space.BuildingInfo->NextBuildingLevelUpSetting;
        requirement = next ? next->RequirementSetting() : nullptr;
        if (!requirement || !requirement->GetConditionList()) return nullptr;
    }
    // A null requirement passes on purpose to the next check, which logs it.
    if (requirement && !ConditionsHold(requirement->GetConditionList(), _manager)) return nullptr;
    // Asked of occupied spaces too. For an empty space this is the same row as requirement, so
    // from here on requirement isn't null and can be used without a test.
    if (!building->RequirementSetting()) {
        Debug::LogErrorFormat("TableData ERROR? ManufactureSettings {0}", building->Requirement);
        return nullptr;
    }

    const auto materials = requirement->GetMeterialList();
    EItemType lacking{};
    // No material list means that nothing is needed. Otherwise CheckMaterials tells in lacking
    // which type was short.
    if (!materials || MaterialCheck::CheckMaterials(materials, lacking, _manager)) return requirement;
    // Turns the lacking type back into a row of the list, since the purchase needs an item id. If
    // no item matches, an earlier note stays.
    const auto missing = std::ranges::find_if(*materials, [&](const ManufactureMaterialSetting* material) {
        const auto item = Get<ItemSystem>().GetItem(material->ItemID);
        return item && EItemType(item->BaseData->Type) == lacking;
    });
    if (missing != materials->end()) _notEnoughMaterial = *missing;
    return nullptr;
}

bool BuildingLevelUpModule::BuildOrLevelUp(const Candidate& target) {
    auto& port = Get<BuildingSystem>();
    // Remembered before sending, for FinishWork in a later call.
    _targetSpaceId = target.spaceId;
    BuildRequestResult result{};
    // Two choices give four requests: an empty space is built on and an occupied one upgraded, and
    // a free target is finished at once in the same request.
    if (target.isEmptySpace)
        return target.isFree ? port.SendConstructBuildingFinishAtOnce(target.spaceId, target.buildingId, true, result)
                             : port.SendConstructBuilding(target.spaceId, target.buildingId, result);
    return target.isFree ? port.SendLevelUpBuildingFinishAtOnce(target.spaceId, true, result)
                         : port.SendUpgradeBuilding(target.spaceId, result);
}

bool BuildingLevelUpModule::TryBuyNotEnoughMaterialItemID() {
    if (!_notEnoughMaterial) return false;
    const int itemId = _notEnoughMaterial->ItemID, store = StoreSettings::GetSameItemStoreID(itemId);
    const StoreSetting* first = nullptr;
    // Takes the offer with the lowest sort number, and the first in the table among equals.
    for (const StoreSetting& offer : StoreSettings::GetAll())
        if (offer.StoreNumber == store && offer.ItemIndex == itemId && (!first || offer.SortBy < first->SortBy))
            first = &offer;
    // One piece per call. The result is true as soon as an offer exists, even if the gold doesn't
    // suffice.
    if (first && AffordOrAskGold(first->Price)) Get<ItemSystem>().BuyItem(*first, 1);
    return first != nullptr;
}

// Research.

bool TechLevelUpModule::Act(const RobotModuleConfig&) {
    const auto freeTime = float(Get<PlayerSystem>().FreeSpeedUpTime().Value());
    if (!HasBuildingOn(*this, ResearchSpace)) return false;
    auto& research = Get<TechSystem>();
    // Only one research runs at a time, so a running one is either finished for free or left
    // alone, and no new one is looked for.
    if (research.UpgradingTechLevelId() != 0) {
        const auto job = Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eResearch);
        const bool isFree = job && job->CanUseVipFreeTime() && float(job->RemainingTime()) <= freeTime;
        if (isFree) research.FreeFinish();
        return isFree;
    }

    // The first possible level is kept in reserve while the search goes on for one that fits the
    // free time. If A takes an hour and a later C fits, C is done at once; without such a C, A is
    // started.
    const TechLevelSetting* first = nullptr;
    for (const TechSetting& tech : TechSettings::GetAll()) {
        const TechLevelSetting* const level = research.GetNextTechLevel(tech.TechID);
        if (!level || !IsConditionPassed(*level) || !IsMaterialPassed(*level)) continue;
        const ManufactureSetting* const requirement = level->RequirementSetting();
        // A level without a requirement row can't count as free, but may still become the reserve.
        if (requirement && FitsFreeTime(AttributeType::WorkBonusRearching, *requirement, freeTime, _manager)) {
            research.UpgradeTechAtOnce(level->TechLevelID, true, 0);
            return true;
        }
        if (!first) first = level;
    }
    if (first) research.UpgradeTechByTechLevelID(first->TechLevelID);
    return first != nullptr;
}

bool TechLevelUpModule::IsConditionPassed(const TechLevelSetting& level) const {
    const auto conditions = ManufactureConditionSettings::GetConditionByManufactureId(level.ManufactureID);
    // A level without conditions in the table is refused, whereas one without materials passes in
    // IsMaterialPassed.
    return conditions && ConditionsHold(conditions, _manager);
}

bool TechLevelUpModule::IsMaterialPassed(const TechLevelSetting& level) const {
    const auto materials = ManufactureMaterialSettings::GetMaterialByManufactureId(level.ManufactureID);
    EItemType lacking{};
    return !materials || MaterialCheck::CheckMaterials(materials, lacking, _manager);
}

// Talents.

bool TalentLevelUpModule::Act(const RobotModuleConfig&) {
    auto& talents = Get<TalentSystem>();
    if (talents.TalentPoint() < 1) return false;
    for (const TalentSetting& talent : TalentSettings::GetAll()) {
        if (!talents.IsTalentUnlock(talent.TalentID)) continue;
        const TalentLevelSetting* const now = talents.GetNowTalentLevel(talent.TalentID);
        // At the highest level there is no next row to ask for. A talent that hasn't been learnt
        // has no level row and goes on.
        if (now && now->Level == TalentLevelSettings::GetMaxLevel(talent.TalentID)) continue;
        // The id of a level is the talent's id times 100 plus the level: talent 12 at level 3 asks
        // for 1204, and if not learnt yet for 1201.
        talents.RequestLevelUpTalent(talent.TalentID * 100 + (now ? now->Level + 1 : 1));
        break;
    }
    // With points in hand the answer is true, whether or not a talent could be raised.
    return true;
}

// Ships.

bool ShipProduceModule::Act(const RobotModuleConfig& config) {
    int shipId = config.setting->shipProduceTargetID;
    // An id that the table doesn't know is treated like no target, so a producible ship is picked
    // instead.
    if (shipId > 0 && !ShipSettings::Get(shipId)) shipId = 0;
    const int most = Get<PlayerSystem>().ShipProduceCountMaxFinal().Value();
    // Depends on the count from the previous call. With a target it is the player's maximum.
    // Without one, a previous 1 and a maximum of 50 give 1, while a previous 50 and a maximum of
    // 40 give 40. It must be set before CheckResource, which multiplies by it.
    _maxManufacture = shipId != 0 || most < _maxManufacture ? most : 1;

    // Looks for a free yard first, so the ships are collected only if there is somewhere to
    // produce them.
    const auto* const yard =
        std::ranges::find_if(RobotShipyardSpaces, [this](int spaceId) { return CheckSpaceCanProduce(spaceId); });
    if (yard == std::end(RobotShipyardSpaces)) return false;
    const std::vector<int> producible = CollectShip(_manager);
    if (shipId == 0 && !producible.empty()) shipId = PickFrom(producible);
    // The count must come first: it refuses 0, which remains if nothing is producible, and a
    // target that can't be produced. CheckResource uses the ship's row without a null test.
    if (std::ranges::count(producible, shipId) == 0 || !CheckResource(shipId)) return false;
    Get<ShipSystem>().RequestProduceShip(*yard, shipId, _maxManufacture, false, 0);
    return true;
}

bool ShipProduceModule::CheckSpaceCanProduce(int spaceId) const {
    if (!HasBuildingOn(*this, spaceId)) return false;
    std::shared_ptr<ScheduleInfoBind> job;
    ShipSystem::Work work;
    Get<ShipSystem>().GetShipYardWorkQueue(spaceId, job, work);
    // Only work decides; a yard that has just a job still counts as free.
    return !work;
}

bool ShipProduceModule::CheckResource(int shipId) const {
    const ManufactureSetting* const requirement = ShipSettings::Get(shipId)->RequirementSetting1();
    // Without a requirement or a material list, nothing stands in the way of production.
    const auto materials = requirement ? requirement->GetMeterialList() : nullptr;
    return !materials || std::ranges::all_of(*materials, [this](const ManufactureMaterialSetting* material) {
        // The items of the four resources bear the numbers of their types.
        const auto owned = MaterialCheck::ResourceOf(Get<PlayerSystem>(), EItemType(material->ItemID));
        // Materials for which ResourceOf gives nothing aren't checked here and pass. The cast
        // comes before the multiplication, since 200000 for each of 20000 ships is 4000000000,
        // more than a 32-bit int holds.
        return !owned || *owned >= std::int64_t(material->ItemAmount) * _maxManufacture;
    });
}
