/*
 * Translates between the markers of the scene and the text that describes a battlefield. Serialize
 * gathers units, paths, regions, support points and the spotlight into a StageDataInfo and has it
 * written; Deserialize parses such a text and fills a StageSave, from which StageEditor makes
 * markers again. What a unit does besides standing there lies in tables keyed by its sequence
 * number, so numbers have to be unique before anything is written. The order of the units comes
 * from UnitComparer and not from the order in which the scene finds them.
 */
#include "battle/scene/authoring/StageBattleInfo.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>

#include "battle/navigation/StageDescription.h"
#include "battle/scene/authoring/MappingUnitBase.h"
#include "battle/scene/authoring/StageEditor.h"
#include "battle/scene/authoring/StageSave.h"
#include "battle/scene/authoring/StageSpotLight.h"
#include "battle/scene/authoring/StageTerrainScript.h"
#include "battle/scene/authoring/StageUnitInfo.h"
#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/script/Hotfix.h"

using BattlePlace = BattleField::Utility::Vector3;

namespace {

template <class Marker>
std::vector<Marker*> FindMarkers() {
    return Engine::Runtime::Current().GetScenes().FindAll<Marker>();
}

// Files an entry under the unit's number. try_emplace never overwrites, so a number that the table
// already has ends in an exception and not in a lost entry.
template <class Map, class Entry>
void AddUnique(Map& map, const MappingUnitBase& unit, Entry entry) {
    if (!map.try_emplace(unit.sequenceId.Get(), std::move(entry)).second)
        throw std::invalid_argument(Core::Format("Two units of the stage have the number {0}", unit.sequenceId.Get()));
}

// Adds the unit itself and one table entry for each info component on its object; a unit without
// such a component is simply absent from that table.
void AddUnit(GameLogic::StageDataInfo& stage, const MappingUnitBase& unit) {
    stage.unitMapping.push_back(unit.ToUnitStaticSetting());
    if (const auto* const building = unit.Get<StageBuildingInfo>())
        AddUnique(stage.dicBuildConfig, unit, GameLogic::StageBuildConfig{building->towerId});
    if (const auto* const ship = unit.Get<StageShipInfo>())
        AddUnique(stage.dicShipConfig, unit, GameLogic::StageShipConfig{ship->shipGroupId});
    if (const auto* const trigger = unit.Get<StageEventListenInfo>())
        AddUnique(stage.dicEventListenerConfig, unit,
                  GameLogic::EventListenerInfo{trigger->InvokeEvent, trigger->InvokeEventValue, trigger->EventAction,
                                               trigger->EventTag});
    if (const auto* const handler = unit.Get<StageEventHandlerInfo>())
        AddUnique(stage.dicEventHandlerConfig, unit,
                  GameLogic::EventHandlerInfo{handler->UnitAction, unit.SlotId(), {}});
}

// The way back from AddUnit: joins the unit with its entries in the tables. Where a table lacks
// the unit, the fields of save stay untouched, and StageEditor takes a 0 in them as no component.
void SaveUnit(const GameLogic::StageDataInfo& stage, const GameLogic::UnitBattleInfo::UnitStaticSetting& unit,
              UnitSave& save) {
    const auto find = [&unit](const auto& table) {
        const auto found = table.find(unit.sequence);
        return found == table.end() ? nullptr : &found->second;
    };
    // The description does not say what kind a unit is; the slot does. Slot 99 is a ship, slot 100
    // a building.
    const bool isShip = unit.slotId < MappingUnitBase::FirstBuildingSlot;
    save.sequenceId = unit.sequence;
    save.name = Core::Format("{0} {1}", isShip ? "Ships" : "Building", unit.sequence);
    save.parentName = "Units";
    save.ownerForce = unit.force;
    save.slotId = unit.slotId;
    save.position = Engine::Vector3(unit.position);
    save.rotation = Engine::Vector3(unit.rotation);
    // The description has no scale for units, so they come back at their natural size.
    save.scale = Engine::Vector3::One();
    if (const auto* const ship = find(stage.dicShipConfig); ship && isShip) save.tableId = ship->shipGroupId;
    if (const auto* const building = find(stage.dicBuildConfig); building && !isShip) save.tableId = building->towerId;
    if (const auto* const trigger = find(stage.dicEventListenerConfig)) {
        save.InvokeEvent = int(trigger->InvokeEvent);
        save.InvokeEventValue = trigger->InvokeEventValue;
        save.EventAction = int(trigger->EventAction);
        save.EventTag = trigger->EventTag;
    }
    if (const auto* const handler = find(stage.dicEventHandlerConfig)) save.UnitAction = int(handler->UnitAction);
}

}  // namespace

// Compares camp, then slot, then place among the siblings. SlotId throws for a slot that the
// marker's kind cannot have, so sorting can throw as well.
int StageBattleInfo::UnitComparer::Compare(const MappingUnitBase& a, const MappingUnitBase& b) {
    const auto key = [](const MappingUnitBase& unit) {
        return std::tuple(unit.ownerForce.Get(), unit.SlotId(), unit.GetTransform().SiblingIndex());
    };
    const auto order = key(a) <=> key(b);
    // The second half is a bool: 1 when a comes later, 0 when the keys are equal.
    return order < 0 ? -1 : order > 0;
}

std::vector<MappingUnitBase*> StageBattleInfo::FindUnits() {
    HOTFIX_STATIC(StageBattleInfo, FindUnits);
    auto units = FindMarkers<MappingUnitBase>();
    // Siblings under different parents can have equal keys; a stable sort leaves those in the
    // order in which they were found.
    std::ranges::stable_sort(units, [](const auto* a, const auto* b) { return UnitComparer::Compare(*a, *b) < 0; });
    return units;
}

std::string StageBattleInfo::Serialize(bool isPve) {
    HOTFIX_STATIC(StageBattleInfo, Serialize, isPve);
    const auto editors = FindMarkers<StageEditor>();
    if (editors.empty()) throw std::logic_error("There is no stage editor in the scene");
    GameLogic::StageDataInfo stage;
    stage.isPve = isPve;
    stage.mapSize = std::uint8_t(editors.front()->mapSize.Get());
    for (const MappingUnitBase* const unit : FindUnits()) AddUnit(stage, *unit);

    for (const StagePatrolPath* const path : FindMarkers<StagePatrolPath>()) {
        std::vector<BattlePlace> nodes;
        for (const Engine::Vector3& node : path->nodes.Get()) nodes.emplace_back(node);
        // Unlike a unit's number, a slot with two paths is no error: the first path found stays
        // and the later one is dropped with a warning.
        if (!stage.dicSlotPath.try_emplace(path->slotId.Get(), std::move(nodes)).second)
            CommonUtility::Debug::LogWarning("路徑有重複的SlotId");
    }
    for (const StageSpawnRegion* const region : FindMarkers<StageSpawnRegion>()) {
        // A region is flat: the marker's x and z scale are its width and depth, and its height is
        // not written.
        const Engine::Vector3 centre = region->GetTransform().Position(), size = region->GetTransform().LocalScale();
        stage.spawnRegions.push_back({centre.x, centre.z, size.x, size.z, BattlePlace(region->facingAngle())});
    }
    auto supportPoints = FindMarkers<StageSupportPoint>();
    // The points of a camp are kept as a list, so their order is fixed here by their place among
    // the siblings.
    std::ranges::stable_sort(supportPoints, {}, [](const auto* point) { return point->GetTransform().SiblingIndex(); });
    for (const StageSupportPoint* const point : supportPoints)
        stage.campSupportPoints[point->campType].push_back(
            {BattlePlace(point->GetTransform().Position()), BattlePlace(point->GetTransform().EulerAngles())});
    // Only the first light counts; without one the stage keeps its default bundle.
    if (const auto lights = FindMarkers<StageSpotLight>(); !lights.empty())
        stage.spotlightBundle = GameLogic::StageSpotLightBundle(*lights.front()->bundle);
    return WriteStageDescription(stage);
}

std::unique_ptr<StageSave> StageBattleInfo::Deserialize(std::string_view description) {
    HOTFIX_STATIC(StageBattleInfo, Deserialize, description);
    const GameLogic::StageDataInfo stage = GenerateStageDataInfo(description);
    // Only what the description holds is filled in. The name, the intro and the weather stay as a
    // new StageSave has them.
    auto save = std::make_unique<StageSave>();
    save->isPve = stage.isPve;
    save->mapSize = MapSizeEnum(stage.mapSize);
    save->camSpotLight->Take(stage.spotlightBundle);
    for (const auto& unit : stage.unitMapping) SaveUnit(stage, unit, *save->unitSaveCollection->UnitSaveArray.Add());
    for (const GameLogic::Region& region : stage.spawnRegions) {
        StageSpawnRegionData& data = *save->spawnRegions.Add();
        data.facingAngle = region.FacingAngle.y();
        data.position = Engine::Vector3(region.Center());
        // Width and height go back to x and z, the reverse of Serialize; a height of 1 stands in
        // for the one that was not written.
        data.scale = Engine::Vector3{region.width, 1, region.height};
    }
    for (const auto& [slotId, nodes] : stage.dicSlotPath) {
        StagePatrolPathData& data = *save->patrolPaths.Add();
        data.id = slotId;
        for (const BattlePlace& node : nodes) data.points->emplace_back(node);
    }
    for (const auto& [camp, points] : stage.campSupportPoints)
        for (const GameLogic::SupportPointData& point : points) {
            StageSupportPointData& data = *save->supportPoints.Add();
            data.campType = camp;
            data.position = Engine::Vector3(point.position);
            data.rotation = Engine::Vector3(point.eulerAngles);
        }
    return save;
}
