/*
 * Holds the islands that are drawn against the chart that ships steer by, for each battlefield in
 * the model file except the buoys. A model's name leads to its chart, and its island statements
 * become terrains. The centre of each cell away from the shore is then looked up in both, and the
 * first cell where they differ stops the test.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "battle/navigation/SeaChart.h"
#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/models/ModelFile.h"
#include "engine/models/Terrain.h"

namespace {

using namespace Engine::Models;

/// Whether all cells around it, up to this distance, are like the cell itself.
bool IsFarFromShore(const SeaChart& sea, int x, int z, float distance) {
    // The distance becomes whole cells, rounded down: 1 unit over cells of 0.5 gives a reach of 2,
    // a square of 25 cells of which the circle keeps 13. Near the border this asks the chart about
    // cells outside its grid.
    const int reach = int(distance / sea.CellSize());
    for (int dz = -reach; dz <= reach; ++dz)
        for (int dx = -reach; dx <= reach; ++dx)
            if (std::hypot(dx, dz) <= reach && sea.IsWater(x + dx, z + dz) != sea.IsWater(x, z)) return false;
    return true;
}

// The islands are drawn from the files by which the ships find their way.
TEST(Battlefields, ShowLandExactlyWhereShipsCannotSail) {
    constexpr float Tolerance = 1;
    Engine::TestWorld world;
    const auto content = world.Service<Engine::Folders>().content;
    const auto file =
        world.Service<Engine::Assets>().LoadNow<Engine::AssetCollection>("Models/Battle/Battlefields.model");
    ASSERT_TRUE(file) << testing::PrintToString(world.complaints);
    int checked = 0;
    for (const Model& model : dynamic_cast<ModelFile&>(*file).Models()) {
        if (model.name.starts_with("Buoys")) continue;
        const bool isStage = model.name.starts_with("Stage");
        // "Stage3" reads the chart "Pve3", while the battlefields with other names share a single
        // one.
        const std::string navigation = isStage ? "Pve" + model.name.substr(5) : "PVP_NavData";
        const SeaChart sea = SeaChart::FromBytes(
            Engine::ReadFile(content / "Assets/PublicAssets/Config/BattleUseData" / (navigation + ".bytes")));
        const float size = model.Last(Statement::Kind::Size)->numbers[0];
        std::vector<Terrain> islands;
        for (const Statement* const line : model.statements)
            if (line->kind == Statement::Kind::Island) islands.emplace_back(*line);
        for (int z = 0; z < sea.Height(); ++z)
            for (int x = 0; x < sea.Width(); ++x) {
                if (!IsFarFromShore(sea, x, z, Tolerance)) continue;
                // Half a cell is added to reach the centre: with the origin at -100 and cells of
                // 2, cell 3 lies at -93. Terrains are asked in fractions of the model's size,
                // hence the division below.
                const Engine::Vector2 place{sea.OriginX() + (float(x) + 0.5f) * sea.CellSize(),
                                            sea.OriginZ() + (float(z) + 0.5f) * sea.CellSize()};
                const bool showsLand = std::ranges::any_of(
                    islands, [&](const Terrain& island) { return island.HeightAt(place / size) > 0; });
                ++checked;
                ASSERT_EQ(showsLand, !sea.IsWater(x, z)) << model.name << " at " << place.x << ", " << place.y;
            }
    }
    // Without this the test would also pass if no cell had been compared.
    EXPECT_GT(checked, 100'000);
}

}  // namespace
