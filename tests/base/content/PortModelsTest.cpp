// The port's models, as the tables name them and as the game loads them.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/object/Transform.h"
#include "engine/render/Mesh.h"
#include "engine/template/Template.h"
#include "engine/view/MeshRenderer.h"
#include "resources/loading/LoadManager.h"
#include "tables/ContentTables.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/BuildingSpaceSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/base/ResourcePathSettings.h"

namespace TableManager {
namespace {

// Complaints logged during a test fail it in TearDown, even where no expectation looks at what
// went wrong.
class PortModelsTest : public testing::Test {
protected:
    void TearDown() override { EXPECT_THAT(world.complaints, testing::IsEmpty()); }

    // The name after '#' must be the loaded template's own; otherwise this throws, so that a test
    // does not measure another model than the one it asked for.
    Engine::SceneObject& Make(const std::string& path) {
        const auto model = Utility::Resource::LoadManager::LoadResourceDirectly<Engine::Template>(path);
        if (!model || !path.ends_with('#' + model->name)) throw std::runtime_error("there is no model " + path);
        return model->Instantiate();
    }
    /// As it is seen from afar, without its finest level of detail.
    std::size_t TrianglesOf(const std::string& path) {
        // Indices are summed and divided by 3: a mesh with 1,200 of them in its first list counts
        // as 400 triangles.
        std::size_t triangles = 0;
        for (const auto* const renderer : Make(path).GetAllInChildren<Engine::MeshRenderer>())
            if (renderer->GetObject().Name() != "LOD0") triangles += renderer->mesh.Get()->triangles[0].size() / 3;
        return triangles;
    }
    /// By rising level; for power towers those of all kinds.
    static std::vector<std::string> ModelsOf(const AvailableBuildingSetting& available) {
        // A tower gets one path for each row of PowerTowerSettings, in the table's order; a
        // building gets one for each of its level rows, all for the same BuildingModel.
        std::vector<std::string> paths;
        if (available.IsTower())
            for (const auto& tower : PowerTowerSettings::GetAll())
                paths.push_back(tower.BuildingResourceSetting()->Path);
        else
            for (const auto* const level : *BuildingLevelUpSettings::GetByBuildingId(available.BuildingValue))
                paths.push_back(level->GetBuildingResourcesSetting(available.BuildingModel)->Path);
        return paths;
    }

    ContentTables tables;
    Engine::TestWorld world;
};

TEST_F(PortModelsTest, EverySpaceHasAPlotOfItsOwnNearItsArea) {
    constexpr float PlotWidth = 4.6f, AreaReach = 28;
    const Engine::Transform& plan = Make("Models/Port/Plan#Plan").GetTransform();
    std::vector<Engine::Vector3> taken;
    for (const BuildingCitySetting& space : BuildingCitySettings::GetAll()) {
        SCOPED_TRACE(space.SpaceID);
        const auto *const plot = plan.Find("Slot_space" + std::to_string(space.SpaceID)),
                          *const area = plan.Find("Slot_area" + std::to_string(space.AreaNumber));
        ASSERT_TRUE(plot && area);
        const Engine::Vector3 place = plot->Position();
        EXPECT_LT(Distance(place, area->Position()), AreaReach);
        // Plots are compared as squares, by the larger of the x and z distances. Offsets of 3 and
        // 5 pass because 5 exceeds 4.6, while 4 and 4 fail although the centres lie about 5.7
        // apart.
        for (const Engine::Vector3& other : taken)
            EXPECT_GT(std::max(std::abs(place.x - other.x), std::abs(place.z - other.z)), PlotWidth);
        taken.push_back(place);
    }
}

TEST_F(PortModelsTest, EveryKindOfBuildingHasModelsOfItsOwnThatGrow) {
    std::map<std::string, int> kindOfModel;
    for (const AvailableBuildingSetting& available : AvailableBuildingSettings::GetAll()) {
        const std::vector<std::string> paths = ModelsOf(available);
        SCOPED_TRACE(paths.front());
        // emplace keeps the first entry for a path, so a model shared by two kinds compares the
        // first kind's id with the second's and fails, while the same kind offered again passes.
        for (const std::string& path : paths)
            EXPECT_EQ(kindOfModel.emplace(path, available.BuildingValue).first->second, available.BuildingValue);
        // With a single model there is no paths[1] to compare.
        if (paths.size() == 1) continue;
        EXPECT_LT(TrianglesOf(paths[0]), TrianglesOf(paths[1]));
        // This asks for at least three levels: with two, paths[1] would be the last as well and
        // could not be smaller than itself.
        if (available.IsBuilding()) {
            EXPECT_LT(TrianglesOf(paths[1]), TrianglesOf(paths.back()));
        }
    }
}

TEST_F(PortModelsTest, TheFullestPortIsLightEnoughForASoftwareDriver) {
    std::size_t triangles = TrianglesOf("Models/Port/Island#Island");
    for (int area = 2; area <= 5; ++area) {
        const std::string number = std::to_string(area);
        triangles += TrianglesOf("Models/Port/Island#Area" + number);
        // The wild models must have triangles but are not added to the sum.
        EXPECT_GT(TrianglesOf("Models/Port/Island#Wild" + number), 0u);
    }
    for (const BuildingCitySetting& space : BuildingCitySettings::GetAll()) {
        // The heaviest choice for each space gives the worst case without trying combinations:
        // models of 300, 900 and 700 triangles add 900.
        std::size_t most = 0;
        for (const auto* const available : *AvailableBuildingSettings::GetAvailableBuildings(space.SpaceID))
            for (const std::string& path : ModelsOf(*available)) most = std::max(most, TrianglesOf(path));
        triangles += most;
    }
    EXPECT_LT(triangles, 60'000u);
}

}  // namespace
}  // namespace TableManager
