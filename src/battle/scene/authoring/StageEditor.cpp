/*
 * Opens, lays out, keeps and exports the stage that is being edited. ReadSave loads a StageSave
 * and LayOut turns it into markers in the scene; WriteSave gathers the markers into currentSave
 * again, and ExportServerData writes the battlefield from the same markers. These actions run
 * inside Try, which shows the outcome in messageText, and CheckOwner reads that text to recognise
 * a repeated request. _ownedLayout and _ownedBattlefield name the stage that may be overwritten
 * without asking. Every frame the markers are drawn anew and the camera mode follows the map size.
 */
#include "battle/scene/authoring/StageEditor.h"

#include <map>
#include <optional>

#include "battle/driver/core/BattleModuleFactory.h"
#include "battle/driver/hosting/BattleFiles.h"
#include "battle/navigation/SeaChart.h"
#include "battle/scene/authoring/MappingUnitBase.h"
#include "battle/scene/authoring/StageBattleInfo.h"
#include "battle/scene/authoring/StageSpotLight.h"
#include "battle/scene/authoring/StageTerrainScript.h"
#include "battle/scene/authoring/StageUnitInfo.h"
#include "battle/scene/camera/CameraModeController.h"
#include "battle/stage/BattleSystem.h"
#include "core/log/Debug.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/render/Graphics.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/ui/Text.h"
#include "render/devtools/DebugMeshDrawer.h"
#include "render/environment/ObjDynamicLoader.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipGroupSettings.h"

ENGINE_COMPONENT(StageEditor);
ENGINE_ASSET(StageSave);

using CommonUtility::Debug;

namespace {

/// Also those that are inactive.
std::vector<MappingUnitBase*> AllUnits() {
    std::vector<MappingUnitBase*> units;
    for (const auto& scene : Engine::Runtime::Current().GetScenes().All())
        for (Engine::Transform* const root : scene->Roots())
            for (auto* const unit : root->GetObject().GetAllInChildren<MappingUnitBase>(Engine::Inactive::Include))
                units.push_back(unit);
    return units;
}

template <class Marker>
void RemoveMarkers() {
    // Collected before the first is destroyed, since destroying changes the scene that is
    // searched. A Ref turns empty when its marker goes along with a parent, which the check below
    // relies on.
    std::vector<Engine::Ref<Marker>> markers;  // one may go with another that it hangs on
    for (Marker* const marker : Engine::Runtime::Current().GetScenes().FindAll<Marker>()) markers.emplace_back(marker);
    for (Marker* const marker : markers)
        if (marker) marker->GetObject().DestroyNow();
}

/// The objects on which units hang, by name.
class UnitParents {
public:
    /// Made if there is none. A unit without a parent has none afterwards either.
    Engine::SceneObject* Find(const std::string& name) {
        if (name.empty()) return nullptr;
        // A new name starts as null, so the scene is searched once per name and later units with
        // that parent reuse the result.
        Engine::SceneObject*& parent = _parents[name];
        if (!parent) parent = Engine::Runtime::Current().GetScenes().FindObject(name);
        if (!parent) parent = &Engine::SceneObject::Create(name);
        return parent;
    }

private:
    // Plain pointers, good only while no parent is destroyed; CreateUnitsByData therefore makes
    // this after it has removed the old units and drops it when it returns.
    std::map<std::string, Engine::SceneObject*> _parents;
};

// Builds the object of one saved unit. The saved number is not copied: the marker gets its own
// from Register, and CreateUnitsByData translates references to the old one.
MappingUnitBase& CreateUnit(const UnitSave& unit, Engine::SceneObject* parent) {
    Engine::SceneObject& object = Engine::SceneObject::Create(unit.name, parent);
    Engine::Transform& place = object.GetTransform();
    place.SetPosition(unit.position);
    place.SetEulerAngles(unit.rotation);
    place.SetLocalScale(unit.scale);
    // The kind follows from the slot, by the same limit that RequireSlot uses, so the SetSlotId
    // below cannot meet a slot of the wrong kind.
    const bool isShip = unit.slotId < MappingUnitBase::FirstBuildingSlot;
    MappingUnitBase& marker =
        isShip ? static_cast<MappingUnitBase&>(object.Add<MappingShip>()) : object.Add<MappingBuilding>();
    marker.ownerForce = unit.ownerForce;
    marker.SetSlotId(unit.slotId);
    // In this and the next two cases 0 means that the unit has none, and no component is added;
    // AddUnit then writes no entry for it either.
    if (unit.tableId != 0) {
        if (isShip)
            object.Add<StageShipInfo>().shipGroupId = unit.tableId;
        else
            object.Add<StageBuildingInfo>().towerId = unit.tableId;
    }
    if (unit.InvokeEvent != 0) {
        auto& trigger = object.Add<StageEventListenInfo>();
        trigger.InvokeEvent = GameLogic::InvokeEvent(unit.InvokeEvent.Get());
        trigger.InvokeEventValue = unit.InvokeEventValue;
        trigger.EventAction = GameLogic::EventAction(unit.EventAction.Get());
        trigger.EventTag = unit.EventTag;
    }
    if (unit.UnitAction != 0)
        object.Add<StageEventHandlerInfo>().UnitAction = GameLogic::UnitAction(unit.UnitAction.Get());
    return marker;
}

/// Throws std::invalid_argument for one whose ships or tower no table knows: its battle would fail, or never end.
void CheckUnits() {
    using namespace TableManager;
    for (const MappingUnitBase* const unit : StageBattleInfo::FindUnits()) {
        const auto* const ships = unit->Get<StageShipInfo>();
        const auto* const building = unit->Get<StageBuildingInfo>();
        if (ships && !ShipGroupSettings::Has(ships->shipGroupId))
            throw std::invalid_argument(Core::Format("There is no ship group {0}", ships->shipGroupId.Get()));
        if (building && !TowerSettings::Has(building->towerId))
            throw std::invalid_argument(Core::Format("There is no tower {0}", building->towerId.Get()));
    }
}

/// The sea as it was, cut or continued to this width. New water is open.
SeaChart SeaOfWidth(int width, const std::optional<SeaChart>& before) {
    constexpr int CellsPerUnit = 2;  // as in all stages, which have their origin in the middle
    const int cells = width * CellsPerUnit, beforeCells = before ? before->Width() : 0;
    // How many old cells lie outside the new sea on each side, negative when the sea grows. From
    // 200 cells to 120 it is 40, so new cell 0 is old cell 40; from 120 to 200 it is -40, and new
    // cells 0 to 39 have no old one.
    const int edge = (beforeCells - cells) / 2;
    // Without an earlier sea beforeCells is 0 and this is false for every cell, so before is not
    // dereferenced below.
    const auto wasCharted = [&](int cell) { return cell >= 0 && cell < beforeCells; };
    // A width of 60 gives 120 x 120 cells of 0.5 each, from -30 to 30 on both axes.
    SeaChart sea(1.0f / CellsPerUnit, float(width) / -2, float(width) / -2, cells, cells);
    for (int z = 0; z < cells; ++z)
        for (int x = 0; x < cells; ++x)
            if (!wasCharted(x + edge) || !wasCharted(z + edge) || before->IsWater(x + edge, z + edge)) sea.Flood(x, z);
    return sea;
}

}  // namespace

// Tells whether the stage has a layout or a battlefield description on disk; either is enough. The
// chart of the sea alone does not count.
bool StageEditor::IsKept(const std::string& stage) {
    HOTFIX_STATIC(StageEditor, IsKept, stage);
    const std::filesystem::path& content = Engine::Service<Engine::Folders>().content;
    return std::filesystem::exists(content / (StageDataFolder + stage + ".asset")) ||
           std::filesystem::exists(content / (BattleModuleFactory::VersionFilePlaceFolder + stage + ".txt"));
}

// Keeps the marker's number if it is set and no other unit has it, and otherwise gives it one more
// than the highest in use, or FirstLaidOutUnit if that is higher. With others at 7 and 12, a
// marker that also has 7 becomes 13, provided FirstLaidOutUnit is no higher. Inactive units count
// too, so they do not clash once they are switched on.
void StageEditor::Register(MappingUnitBase& mappingUnit) {
    HOTFIX_STATIC(StageEditor, Register, mappingUnit);
    int next = GameLogic::FirstLaidOutUnit;
    bool isFree = mappingUnit.sequenceId != 0;
    // Runs to the end even after a clash, because next has to pass the highest number of all.
    for (const MappingUnitBase* const other : AllUnits()) {
        if (other == &mappingUnit) continue;
        next = std::max(next, other->sequenceId + 1);
        isFree &= other->sequenceId != mappingUnit.sequenceId;
    }
    if (!isFree) mappingUnit.sequenceId = next;
}

void StageEditor::OnStart() {
    HOTFIX(OnStart);
    DebugMeshDrawer::Setup();
}

void StageEditor::OpenStage(const std::string& name) {
    HOTFIX(OpenStage, name);
    stageNameInput->SetText(name);
    // ReadSave builds its paths from stageName, so this comes first. Owning both files lets the
    // opened stage be written back without a question.
    stageName = _ownedLayout = _ownedBattlefield = name;
    ReadSave();
    LoadTemplateFromAssetBundle(name);
}

void StageEditor::OnFrame() {
    HOTFIX(OnFrame);
    if (showGrid) DrawTileMesh();
    DrawMarkers();
    DrawStageInfo();
    UpdateCameraMode();
}

// Changes the name alone and loads nothing. The owned names stay as they were, so the next write
// under the name of another existing stage asks first.
void StageEditor::OnStageNameChange(std::string name) {
    HOTFIX(OnStageNameChange, name);
    stageName = std::move(name);
}

void StageEditor::SetMapSize(int width) {
    HOTFIX(SetMapSize, width);
    // The enum's number is the width itself, which is why the rest of the code can turn mapSize
    // back into an int.
    mapSize = MapSizeEnum(width);
}

void StageEditor::SwitchGrid() {
    HOTFIX(SwitchGrid);
    showGrid = !showGrid;
}

// Runs an action and shows either the success text or the text of what it threw. No std::exception
// reaches the caller: OpenStage goes on to load the terrain even when ReadSave has failed.
void StageEditor::Try(const std::string& success, const std::function<void()>& action) {
    HOTFIX(Try, success, action);
    try {
        action();
        messageText->SetText(success);
    } catch (const std::exception& error) {
        Debug::LogError(error.what(), CommonUtility::LogTag::Designer);
        messageText->SetText(error.what());
    }
}

// Asks before another stage's file is replaced. The first call throws the question, which Try puts
// into messageText; a second call finds the same text there and goes ahead. It therefore only
// works inside Try. Any other message in between, or the question for the other action, means that
// it asks again.
void StageEditor::CheckOwner(const std::string& action, std::string& owned) {
    HOTFIX(CheckOwner, action, owned);
    // A name without files has nothing to lose. Both names are set at once, because after the
    // first file is written IsKept is true and the other action would ask about the stage just
    // made.
    if (!IsKept(stageName)) _ownedLayout = _ownedBattlefield = stageName;
    const std::string question =
        Core::Format("\"{0}\" is another stage. {1} again to replace it.", stageName.Get(), action);
    if (stageName.Get() != owned && messageText->GetText() != question) throw std::invalid_argument(question);
    owned = stageName;
}

std::filesystem::path StageEditor::ContentFile(const std::string& beforeName, const std::string& afterName) const {
    HOTFIX(ContentFile, beforeName, afterName);
    // The name becomes part of a path, so a slash would lead into another folder; an empty one
    // would leave just the extension.
    if (stageName->empty() || stageName->find_first_of("/\\") != std::string::npos)
        throw std::invalid_argument("\"" + stageName.Get() + "\" is no name for a file");
    return GetRuntime().Service<Engine::Folders>().content / (beforeName + stageName.Get() + afterName);
}

// The three files.

void StageEditor::WriteSave() {
    HOTFIX(WriteSave);
    Try("The layout is kept", [this] {
        // Comes before CheckOwner, so that an unusable name is refused before it can be recorded
        // as owned.
        const std::filesystem::path file = ContentFile(StageDataFolder, ".asset");
        CheckOwner("Keep", _ownedLayout);
        const auto& scenes = GetRuntime().GetScenes();
        StageSave& save = *currentSave;
        save.isPve = isPve;
        save.stageName = stageName;
        save.stageIntro = stageIntro;
        save.mapSize = mapSize;
        save.weatherType = weatherType;
        save.unitSaveCollection->SetData(StageBattleInfo::FindUnits());
        // Without a light in the scene the save keeps the way it already had.
        for (const StageSpotLight* const light : scenes.FindAll<StageSpotLight>()) save.camSpotLight = light->bundle;
        // currentSave is used again for each write, so this list and the two below are emptied
        // before they are filled.
        save.spawnRegions.Resize(0);
        for (const StageSpawnRegion* const region : scenes.FindAll<StageSpawnRegion>()) {
            StageSpawnRegionData& data = *save.spawnRegions.Add();
            data.facingAngle = region->GetFacingAngle();
            data.position = region->GetTransform().Position();
            data.scale = region->GetTransform().LocalScale();
        }
        save.patrolPaths.Resize(0);
        for (const StagePatrolPath* const path : scenes.FindAll<StagePatrolPath>()) {
            StagePatrolPathData& data = *save.patrolPaths.Add();
            data.id = path->slotId;
            data.points = path->nodes;
        }
        save.supportPoints.Resize(0);
        for (const StageSupportPoint* const point : scenes.FindAll<StageSupportPoint>()) {
            StageSupportPointData& data = *save.supportPoints.Add();
            data.campType = point->campType;
            data.position = point->GetTransform().Position();
            data.rotation = point->GetTransform().EulerAngles();
        }
        // Written last: an exception while the markers are gathered, such as for a wrong slot,
        // leaves the file on disk as it was.
        Engine::ReplaceFile(file, Engine::WriteFields(save));
    });
}

void StageEditor::ReadSave() {
    HOTFIX(ReadSave);
    Try("", [this] {
        const auto layout = ContentFile(StageDataFolder, ".asset");
        const auto battlefield = ContentFile(BattleModuleFactory::VersionFilePlaceFolder, ".txt");
        auto save = std::make_unique<StageSave>();
        // The layout goes first because it holds more: the description knows neither intro nor
        // weather. With neither file the scene and currentSave stay as they are.
        if (std::filesystem::exists(layout))
            Engine::ReadFields(*save, Engine::ReadFile(layout));
        else if (std::filesystem::exists(battlefield))
            save = StageBattleInfo::Deserialize(Engine::ReadFile(battlefield));
        else
            return;
        // currentSave is replaced only after the layout has succeeded; if LayOut throws, the
        // earlier save remains.
        LayOut(*save);
        currentSave = std::move(save);
    });
}

// Replaces the markers in the scene by those of the save. The save's stageName is not taken over;
// the name stays the one under which the stage was opened.
void StageEditor::LayOut(const StageSave& save) {
    HOTFIX(LayOut, save);
    isPve = save.isPve;
    stageIntro = save.stageIntro;
    mapSize = save.mapSize;
    weatherType = save.weatherType;
    CreateUnitsByData(*save.unitSaveCollection);
    for (StageSpotLight* const light : GetRuntime().GetScenes().FindAll<StageSpotLight>())
        light->bundle = save.camSpotLight;
    // Has to come before the loops that make new markers, so that it can only meet old ones.
    RemoveMarkers<StageTerrainScript>();
    for (const auto& data : save.spawnRegions) {
        auto& region = Engine::SceneObject::Create("SpawnRegion").Add<StageSpawnRegion>();
        region.SetFacingAngle(data->facingAngle);
        region.GetTransform().SetPosition(data->position);
        region.GetTransform().SetLocalScale(data->scale);
    }
    for (const auto& data : save.patrolPaths) {
        auto& path = Engine::SceneObject::Create("PatrolPath").Add<StagePatrolPath>();
        path.slotId = data->id;
        path.nodes = data->points;
    }
    for (const auto& data : save.supportPoints) {
        auto& point = Engine::SceneObject::Create("SupportPoint").Add<StageSupportPoint>();
        point.campType = data->campType;
        point.GetTransform().SetPosition(data->position);
        point.GetTransform().SetEulerAngles(data->rotation);
    }
}

void StageEditor::ExportUnitInfoXML() {
    HOTFIX(ExportUnitInfoXML);
    const std::filesystem::path file = GetRuntime().Service<Engine::Folders>().data / UnitDetailFile;
    Try("The units are in " + file.string(), [&] {
        UnitSaveCollection units;
        units.SetData(StageBattleInfo::FindUnits());
        Engine::ReplaceFile(file, units.ToXml());
    });
}

void StageEditor::ImportUnitInfoXML() {
    HOTFIX(ImportUnitInfoXML);
    const std::filesystem::path file = GetRuntime().Service<Engine::Folders>().data / UnitDetailFile;
    Try("The units are those of " + file.string(), [&] {
        UnitSaveCollection units;
        // Read into a collection of its own, so that an exception here comes before any unit of
        // the scene is removed.
        units.FromXml(Engine::ReadFile(file));
        CreateUnitsByData(units);
    });
}

// Replaces all units found in the scene by those of the collection. They get new numbers on the
// way, so triggers that wait for the death of a certain unit are pointed at its new number.
void StageEditor::CreateUnitsByData(const UnitSaveCollection& collection) {
    HOTFIX(CreateUnitsByData, collection);
    // Destroyed at once and not at the end of the frame, or Register would still count the old
    // units and number the new ones after them.
    RemoveMarkers<MappingUnitBase>();
    UnitParents parents;
    // From saved number to new number. If a saved number occurs twice, emplace keeps the first
    // unit as the target.
    std::map<int, int> newNumbers;
    std::vector<StageEventListenInfo*> triggers;
    for (const auto& unit : collection.UnitSaveArray) {
        const MappingUnitBase& marker = CreateUnit(*unit, parents.Find(unit->parentName));
        newNumbers.emplace(unit->sequenceId, marker.sequenceId);
        if (auto* const trigger = marker.Get<StageEventListenInfo>()) triggers.push_back(trigger);
    }
    // A second pass, because a trigger may name a unit that comes later in the collection. If
    // saved unit 9 was given 4, a value of 9 becomes 4; a value that matches no saved unit stays.
    // For other events the value is no unit number and is left alone.
    for (StageEventListenInfo* const trigger : triggers) {
        if (trigger->InvokeEvent != GameLogic::InvokeEvent::OnUnitKilled) continue;
        if (const auto found = newNumbers.find(int(trigger->InvokeEventValue)); found != newNumbers.end())
            trigger->InvokeEventValue = float(found->second);
    }
}

void StageEditor::ExportServerData() {
    HOTFIX(ExportServerData);
    Try("The battlefield is ready", [this] {
        const std::string folder = BattleModuleFactory::VersionFilePlaceFolder;
        const std::filesystem::path description = ContentFile(folder, ".txt"),
                                    sea = ContentFile(folder + "Pve", ".bytes");
        CheckOwner("Export", _ownedBattlefield);
        // This and Serialize can refuse the stage, so both run before the first file is replaced.
        CheckUnits();
        const std::string units = StageBattleInfo::Serialize(isPve) + "\n";
        std::optional<SeaChart> islands;
        // The old chart is read before it is overwritten, since its islands are carried over into
        // the new width.
        if (std::filesystem::exists(sea)) islands = SeaChart::FromBytes(Engine::ReadFile(sea));
        Engine::ReplaceFile(sea, SeaOfWidth(int(mapSize.Get()), islands).ToBytes());
        Engine::ReplaceFile(description, units);
    });
}

// What is seen.

void StageEditor::LoadTemplateFromAssetBundle(const std::string& stage) {
    HOTFIX(LoadTemplateFromAssetBundle, stage);
    const std::string path = Core::Format(BattleSystem::PATH_TERRAIN_TEMPLATE, stage);
    if (sceneTemplate) sceneTemplate->Destroy();
    try {
        sceneTemplate = Engine::AssetAt<Engine::Template>(path)->Instantiate();
    } catch (const Engine::WrongValue&) {
        return Debug::LogError("Terrain loading failed!!!!!!!! " + path);
    }
    for (ObjDynamicLoader* const loader : sceneTemplate->GetAllInChildren<ObjDynamicLoader>())
        loader->ForceLoadWorking();
}

void StageEditor::DrawStageInfo() {
    HOTFIX(DrawStageInfo);
    const int width = int(mapSize.Get());
    infoText->SetText(Core::Format("氣候 : {0}\n場景範圍 : {1} x {1}", Core::EnumText(weatherType.Get()), width));
}

void StageEditor::UpdateCameraMode() {
    HOTFIX(UpdateCameraMode);
    // exchange stores the new size and returns the last one, so the mode changes only when the
    // size does, and a missing controller is reported once per change and not every frame.
    if (std::exchange(_lastMapSize, mapSize) == mapSize) return;
    if (auto* const modes = GetRuntime().GetScenes().FindFirst<CameraModeController>())
        modes->Change(Core::Format("PVE_{0}", Core::EnumText(mapSize.Get())));
    else
        Debug::LogWarning("Can not find camModeController in scene.");
}

void StageEditor::DrawTileMesh() {
    HOTFIX(DrawTileMesh);
    // Sized afresh from mapSize each frame, so the grid follows SetMapSize at once.
    const float size = float(mapSize.Get()) * tileSize * 10;
    DrawGrid(tileMaterial, {}, {size, 0, size});
}

void StageEditor::DrawMarkers() {
    HOTFIX(DrawMarkers);
    // A unit's sphere floats above its marker at half the radius, so it is not mistaken for a
    // support point, which is drawn in the same camp colours.
    constexpr float Radius = 0.5f, Above = 3;
    const auto colorOf = [](GameLogic::CampType camp) {
        return camp == GameLogic::CampType::Attacker ? Engine::Color{0, 0, 1, 1} : Engine::Color{1, 0, 0, 1};
    };
    const auto& scenes = GetRuntime().GetScenes();
    for (const auto* const unit : scenes.FindAll<MappingUnitBase>())
        DebugMeshDrawer::DrawSphere(unit->GetTransform().Position() + Engine::Vector3::Up() * Above, Radius / 2,
                                    colorOf(unit->ownerForce));
    for (const auto* const point : scenes.FindAll<StageSupportPoint>())
        DebugMeshDrawer::DrawSphere(point->GetTransform().Position(), Radius, colorOf(point->campType));
    for (const auto* const path : scenes.FindAll<StagePatrolPath>())
        for (const Engine::Vector3& node : path->nodes.Get()) DebugMeshDrawer::DrawSphere(node, Radius, {1, 1, 0, 1});
    for (const auto* const region : scenes.FindAll<StageSpawnRegion>())
        DrawGrid(regionMaterial, region->GetTransform().Position(), region->GetTransform().LocalScale());
}

// Draws a flat rectangle for this frame only, so it has to be called every frame. Without a
// material nothing is drawn. Only x and z of the size count.
void StageEditor::DrawGrid(const std::shared_ptr<Engine::Material>& material, Engine::Vector3 centre,
                           Engine::Vector3 size) {
    HOTFIX(DrawGrid, material, centre, size);
    constexpr float AboveWaves = 0.3f;
    if (!material) return;
    // One mesh of size 1 x 1 serves the grid and all regions; it is made at the first call, and
    // the matrix below gives it its size.
    if (!_tileMesh) {
        _tileMesh = std::make_shared<Engine::Mesh>();
        _tileMesh->vertices = {{-0.5f, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}};
        _tileMesh->triangles = {{0, 1, 2, 0, 2, 3}};
        _tileMesh->FitBounds();
    }
    // The height of the given centre is ignored, so everything lies level just above the sea.
    centre.y = AboveWaves;
    // The axes carry the scale: with a size of 20 x 10, the corner at (-0.5, -0.5) lands 10 to the
    // left of the centre and 5 in front of it. The rectangle stays parallel to the axes, whatever
    // way a region faces.
    const auto place = Engine::Matrix::FromAxes({size.x, 0, 0}, Engine::Vector3::Up(), {0, 0, size.z}, centre);
    GetRuntime().Service<Engine::Graphics>().DrawInFrame({_tileMesh, material, place});
}
