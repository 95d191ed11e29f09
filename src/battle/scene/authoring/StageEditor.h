#pragma once

#include <memory>

#include <filesystem>
#include <functional>
#include "battle/scene/authoring/StageSave.h"
#include "engine/render/Material.h"
#include "engine/ui/InputField.h"

class MappingUnitBase;
namespace Engine {
class Mesh;
class Text;
}  // namespace Engine

/// The panel with which designers lay out a stage in the open scene. Units, regions and the rest are markers there
/// (MappingUnitBase, StageTerrainScript), which the mouse drags.
///
/// A stage is kept in three files, all named after it: the layout for the next time, the units as XML, which can be
/// edited by hand and read back, and the battlefield for servers and clients.
class StageEditor : public Engine::Component {
public:
    static constexpr const char* StageDataFolder = "Assets/PublicAssets/StageData/";
    static constexpr std::string_view UnitDetailFile = "StageUnitDetail.xml";

    /// Of the stage, such as 001_003: chapter and unit.
    Engine::Field<std::string> stageName{this, "stageName", "新的關卡"};
    Engine::Field<std::string> stageIntro{this, "stageIntro", "請輸入關卡介紹"};
    Engine::Field<bool> isPve{this, "isPve", true};
    Engine::Field<MapSizeEnum> mapSize{this, "mapSize", MapSizeEnum::Small};
    Engine::Field<WeatherType> weatherType{this, "weatherType"};
    Engine::Field<bool> showGrid{this, "showGrid", true};
    Engine::Field<float> tileSize{this, "tileSize", 0.1f};  ///< of the grid's mesh, for each unit of the map's size

    /// Whether a layout or a battlefield is kept under this name.
    static bool IsKept(const std::string& stage);
    /// Gives a marker the next free number if it has none, or one that another marker bears.
    static void Register(MappingUnitBase& mappingUnit);

    // The buttons. They tell on the panel what they did, or what went wrong; then nothing has changed.
    void WriteSave();
    void ImportUnitInfoXML();
    void ExportUnitInfoXML();
    void ExportServerData();
    void SwitchGrid();
    void SetMapSize(int width);

    /// Takes up the layout that was kept under this name, or else the battlefield. A new name keeps what is there.
    void OpenStage(const std::string& name);
    /// In place of all units in the scene. They get new numbers, and triggers follow those whom they name.
    void CreateUnitsByData(const UnitSaveCollection& collection);
    void OnStart() override;
    void OnFrame() override;

private:
    void Try(const std::string& success, const std::function<void()>& action);
    /// Throws std::invalid_argument with a question when a stage other than the open one is kept under its name. To do
    /// the same again, while the question is on the panel, is to agree, for the file that the action owns from then on.
    void CheckOwner(const std::string& action, std::string& owned);
    /// Throws std::invalid_argument for a stage whose name is none for a file.
    std::filesystem::path ContentFile(const std::string& beforeName, const std::string& afterName) const;

    void ReadSave();
    void LayOut(const StageSave& save);
    /// Shows the islands of the stage.
    void LoadTemplateFromAssetBundle(const std::string& stage);

    void DrawStageInfo();
    void DrawTileMesh();
    /// What has no model: regions, ways, points, and above each unit the colour of its side.
    void DrawMarkers();
    void DrawGrid(const std::shared_ptr<Engine::Material>& material, Engine::Vector3 centre, Engine::Vector3 size);
    void UpdateCameraMode();
    void OnStageNameChange(std::string name);

    Engine::Field<std::shared_ptr<Engine::Material>> tileMaterial{this, "tileMaterial"};
    Engine::Field<std::shared_ptr<Engine::Material>> regionMaterial{this, "regionMaterial"};
    Engine::Field<Engine::InputField> stageNameInput{this, "stageNameInput", &StageEditor::OnStageNameChange};
    Engine::Field<Engine::Text> infoText{this, "infoText"}, messageText{this, "messageText"};

    std::unique_ptr<StageSave> currentSave = std::make_unique<StageSave>();
    std::shared_ptr<Engine::Mesh> _tileMesh;
    std::string _ownedLayout, _ownedBattlefield;  ///< the stages whose files may be replaced
    MapSizeEnum _lastMapSize{};
    Engine::Ref<Engine::SceneObject> sceneTemplate;
};
