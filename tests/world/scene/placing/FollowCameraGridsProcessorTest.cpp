/*
 * Runs one late frame of the camera grid on a map whose ground the test lays out itself, then
 * reads the drawn mesh tile by tile. Draw captures the mesh, the window's start and the grid
 * switch; the readers below it turn tile coordinates into a vertex of that mesh, so they need a
 * Draw that answered true first and a tile inside the window. The tests cover borders between
 * owners, the preview while something is placed, and the window at the edges of the map.
 */
#include "world/scene/placing/FollowCameraGridsProcessor.h"

#include "engine/render/Graphics.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "world/scene/placing/MadeUpSea.h"
#include "world/scene/placing/PlacingScreen.h"

namespace {

using Engine::Color;

/// The ground around the middle of the view, as the material gets it.
class GridTest : public PlacingScreen {
protected:
    // Strangers must differ from the player's own alliance and from 0, which stands for nobody in
    // the checks below. Side is the width of the drawn window in tiles.
    static constexpr int Strangers = 901, Side = 30;
    // The alpha is 0 in all three because ColorAt sets it to 0 before comparing; IsFreeAt reads
    // the alpha separately.
    static constexpr Color Own{1, 164 / 255.f, 54 / 255.f, 0}, Others{201 / 255.f, 214 / 255.f, 224 / 255.f, 0},
        Nobody{1, 1, 1, 0};

    /// Answers false when nothing is drawn.
    bool Draw() {
        auto& graphics = world.Service<Engine::Graphics>();
        // The list may already hold drawings of this frame, so a new one is recognised by the
        // count having changed, and is then the last entry.
        const std::size_t before = graphics.DrawnInFrame().size();
        WorldSceneSharedResourceManager::Instance()->cameraGridProcessor->OnLateFrame();
        if (graphics.DrawnInFrame().size() == before) return false;
        const Engine::DrawMesh& drawing = graphics.DrawnInFrame().back().drawing;
        _mesh = drawing.mesh;
        // The mesh's origin carried into the world is the window's lowest corner. World z serves
        // as the map's y.
        start = drawing.placement.Point({});
        isGridShown = drawing.material->Number("IsShowBaseGrid") == 1;
        return true;
    }
    // Tiles lie row by row with four vertices each, and the first of the four speaks for the tile.
    // Two columns and one row from the start gives (2 + 1 * 30) * 4 = 128.
    std::size_t VertexOf(int x, int y) const { return std::size_t(x - int(start.x) + (y - int(start.z)) * Side) * 4; }
    /// Without the alpha.
    Color ColorAt(int x, int y) const {
        Color color = _mesh->colors[VertexOf(x, y)];
        color.a = 0;
        return color;
    }
    bool IsFreeAt(int x, int y) const { return _mesh->colors[VertexOf(x, y)].a == 1; }
    bool IsInactiveAt(int x, int y) const { return _mesh->thirdCoordinates[VertexOf(x, y)].x == 1; }
    /// As the shader reads the atlas: sides from 1 (left, up, right, down), then corners from 16 (left up and on).
    int BorderAt(int x, int y) const {
        // Indexed by atlas cell, eight to a row: 47 entries fill five rows and seven cells of the
        // sixth, where the last one, 0, means no border.
        static constexpr int Borders[] = {15,  7,   14,  13,  11,  3,  6,   12,  9,  5,   10, 1,   2,  4,   8,  67,
                                          134, 28,  41,  97,  33,  65, 194, 130, 66, 148, 20, 132, 56, 24,  40, 240,
                                          112, 224, 208, 176, 144, 48, 96,  192, 80, 160, 16, 32,  64, 128, 0};
        // The coordinates are eighths of the atlas, rounded because they are floats. (0.25, 0.125)
        // is column 2 of row 1, so entry 10, whose value 10 = 2 + 8 is a border above and below.
        const Engine::Vector2 corner = _mesh->secondCoordinates[VertexOf(x, y)] * 8;
        return Borders[std::lround(corner.x) + 8 * std::lround(corner.y)];
    }

    Engine::Vector3 start;  ///< of the window
    bool isGridShown = false;

private:
    std::shared_ptr<const Engine::Mesh> _mesh;
};

TEST_F(GridTest, GroundHasABorderWhereItsOwnerChanges) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // The alliance gives the player an id other than 0, without which his ground could not be told
    // from nobody's.
    CreateAllianceWithFort();
    const int own = Get<GuildSystem>().GuildInfo()->GuildId;
    const WorldMapPosition middle =
        WorldSceneUtility::Vector3ToWorldMapIndex(Camera().CameraForwardHitSeaLevelPosition());
    // Clears the map, so the fort that came with the alliance does not disturb the layout.
    const MadeUpSea sea(Get<WorldMapSystem>());
    EXPECT_FALSE(Draw()) << "nobody has ground here";

    sea.Put(Fort, middle.x, middle.y, own);
    sea.Put(Depot, middle.x + 7, middle.y + 7, own);  // both touch its corner
    sea.Put(Tower, middle.x + 9, middle.y - 3, Strangers, false);
    ASSERT_TRUE(Draw());
    EXPECT_FALSE(isGridShown);
    // A tile may have no info or no territory; both count as owner 0.
    const auto ownerOf = [&](int x, int y) {
        const TileInfo* const tile = sea.map.GetTileInfoAt(x, y, false);
        return tile && tile->HasGuildTerritoryInfo() ? tile->GuildTerritoryInfo->GuildId : 0;
    };
    int grounds = 0;
    for (int y = int(start.z); y < int(start.z) + Side; ++y)
        for (int x = int(start.x); x < int(start.x) + Side; ++x) {
            const int owner = ownerOf(x, y);
            ASSERT_EQ(ColorAt(x, y), owner == 0 ? Nobody : owner == own ? Own : Others) << x << ", " << y;
            ASSERT_EQ(IsInactiveAt(x, y), owner == Strangers);
            // Unowned tiles need just the plain colour, so their border is not checked.
            if (owner == 0) continue;
            ++grounds;
            const auto differs = [&](int columns, int rows) { return ownerOf(x + columns, y + rows) != owner; };
            // Each comparison counts as 0 or 1: a tile with other owners to the left and above
            // gets 1 + 2 = 3.
            int border = differs(-1, 0) + 2 * differs(0, 1) + 4 * differs(1, 0) + 8 * differs(0, -1);
            const int sides = border;
            // A corner counts when neither side that meets there has a border, as the side's line
            // covers it already. The last number masks those two sides: for the upper left it is 1
            // + 2 = 3. If just that diagonal tile differs, the border is 16; if the left one
            // differs too, it is 1.
            for (const auto& [corner, columns, rows, beside] :
                 {std::tuple(16, -1, 1, 3), {32, 1, 1, 6}, {64, 1, -1, 12}, {128, -1, -1, 9}})
                if (!(sides & beside) && differs(columns, rows)) border += corner;
            ASSERT_EQ(BorderAt(x, y), border) << x << ", " << y;
        }
    // Without this the loop would also pass on a window that shows hardly any ground.
    EXPECT_GT(grounds, 150);
}

TEST_F(GridTest, WhilePlacingItShowsWhatIsFreeAndWhatWouldBeClaimed) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    CreateAllianceWithFort();
    const int own = Get<GuildSystem>().GuildInfo()->GuildId;
    const auto [kingdom, x, y] = WorldSceneUtility::Vector3ToWorldMapIndex(Camera().CameraForwardHitSeaLevelPosition());
    const MadeUpSea sea(Get<WorldMapSystem>());
    sea.Put(Fort, x - 8, y, Strangers, false);
    StartPlacing(Tower, x, y);  // claims from -2 to 4
    ASSERT_TRUE(Draw());
    EXPECT_TRUE(isGridShown);
    // The far corner of the claim, so its border runs above (2) and to the right (4).
    EXPECT_EQ(ColorAt(x + 4, y + 4), Own);
    EXPECT_EQ(BorderAt(x + 4, y + 4), 2 + 4);
    EXPECT_EQ(ColorAt(x + 5, y), Nobody);
    EXPECT_TRUE(IsFreeAt(x + 5, y));
    // The claim reaches x - 2, but the strangers' fort at x - 8 already holds that tile, and a
    // preview does not recolour it.
    EXPECT_EQ(ColorAt(x - 2, y), Others) << "that ground is theirs";
    EXPECT_TRUE(IsInactiveAt(x - 2, y));
    EXPECT_FALSE(IsFreeAt(x - 8, y));

    // The port claims nothing, and in the end only ground is left.
    Labels().ShowBuildModeUiForTeleport(x, y, nullptr, true);
    ASSERT_TRUE(Draw());
    EXPECT_EQ(ColorAt(x, y), Nobody);
    sea.Put(Depot, x + 5, y, own);
    Labels().HideAllUi();
    ASSERT_TRUE(Draw());
    EXPECT_FALSE(isGridShown);
    EXPECT_FALSE(IsFreeAt(x + 7, y));

    const WorldMapPosition island = MadeUpSea::Island;
    Camera().MoveWorldPositionToCenter(island, 1);
    // No coordinates are given, so the tower starts in the middle of the view, which was just
    // moved to the island.
    StartPlacing(Tower);
    ASSERT_TRUE(Draw());
    EXPECT_FALSE(IsFreeAt(island.x, island.y));
    EXPECT_TRUE(IsFreeAt(island.x + 1, island.y));
}

TEST_F(GridTest, TheWindowStaysOnTheMap) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // Something must be placed, since on a map without ground nothing would be drawn.
    StartPlacing(Tower, 0, 0);
    // At tile 0 a centred window would begin below 0 and is held at 0; at the last tile it is held
    // at KingdomLength - 30, so that its far side ends with the map.
    for (const auto& [tile, expected] : {std::pair(0, 0.f), {KingdomLength - 1, float(KingdomLength - Side)}}) {
        Camera().MoveWorldPositionToCenter({-1, tile, tile}, 1);
        Camera().MoveWorldPositionToCenterSmoothly({-1, tile, tile}, 1);  // which may go to the very edge
        // Gives the smooth movement time to arrive before the window is read.
        PlayFor(3);
        ASSERT_TRUE(Draw());
        EXPECT_EQ(start.x, expected);
        EXPECT_EQ(start.z, expected);
    }
}

}  // namespace
