#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/maths/Geometry.h"
#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "world/scene/labels/CampFlagColorConfig.h"

namespace Engine {
class Mesh;
}
class DetailGuildInfo;
class MapInfo;
class TileInfo;
class WorldMapCameraController;
class WorldMapUiController;
struct GuildTerritoryInfo;

/// Draws the ground of alliances around the place that the camera looks at, in the colour of their relation to the
/// player's own. While he places something or aims a weapon, a grid shows the tiles and which of them are free.
///
/// The mesh has a square for each tile of a window that follows the camera. Its second coordinates choose the picture
/// of a border (UVType) from an atlas, the third ones are 1 where the ground is inactive, and the alpha is 1 where a
/// tile is free.
class FollowCameraGridsProcessor : public BaseComponent {
public:
    // The world scene's entry sets these two.
    Engine::Ref<WorldMapUiController> uiController;
    MapInfo* worldMapInfo = nullptr;
    Engine::Field<WorldMapCameraController> cameraController{this, "cameraController", Engine::Unset::StaysEmpty};

    // The window, in tiles.
    Engine::Field<int> offsetX{this, "offsetX"};  ///< from what the camera looks at
    Engine::Field<int> offsetZ{this, "offsetZ"};
    Engine::Field<std::uint32_t> _rowCount{this, "_rowCount", 12};
    Engine::Field<std::uint32_t> _columnCount{this, "_columnCount", 15};

    Engine::Field<Engine::Color> color{this, "color", Engine::Color::White()};  ///< of the mesh before it is filled
    Engine::Field<std::shared_ptr<CampFlagColorConfig>> colorConfig{this, "colorConfig"};
    Engine::Field<std::shared_ptr<Engine::Material>> _destMaterial{this, "_destMaterial"};

    // The atlas, in pixels.
    Engine::Field<float> _textureSize{this, "_textureSize", 512};
    Engine::Field<float> _rectSize{this, "_rectSize", 64};
    Engine::Field<float> _space{this, "_space"};  ///< before each picture

    void OnStart() override;
    void OnLateFrame() override;

protected:
    void OnDestroyFromBase() override;

private:
    static constexpr int CornerCount = 4, UVTypeCount = 47;
    /// Of a square: left down, left up, right up, right down.
    using UVRect = std::array<Engine::Vector2, CornerCount>;

    /// A tile of the window or one around it.
    struct Cell {
        const TileInfo* tile = nullptr;
        const GuildTerritoryInfo* ground = nullptr;
        bool isOnMap = false;
        bool isInPreview = false;  ///< on the ground that the building would claim
    };
    /// How a tile is drawn.
    struct DrawInfo {
        Engine::Color color = Engine::Color::White();
        std::uint8_t type = 0;  ///< a UVType
        bool isInactive = false;
        friend bool operator==(const DrawInfo&, const DrawInfo&) = default;
    };
    /// What holds for the whole window in this frame.
    struct Frame {
        int colStart, rowStart;
        const DetailGuildInfo* guild;  ///< the player's own, or null
        bool isSelecting, isAiming;
    };

    void SetupUVRects();
    void SetupMesh();
    void ShowBaseGrid(bool show);

    void ReadCells(const Frame& frame);
    DrawInfo GetDrawInfo(const Frame& frame, int column, int row);
    std::uint8_t GestDestUVType(const Frame& frame, const Cell& cell, int guildId) const;
    static bool IsGuildInfoAndSelfTerr(const Frame& frame, const Cell& neighbour, const Cell& cell, int guildId);
    Engine::Color RelationColor(const Frame& frame, int guildId);
    /// Answers whether the tile was drawn otherwise before.
    bool FillCellVertexData(int column, int row, const DrawInfo& info);

    int Columns() const { return int(_columnCount.Get()); }
    int Rows() const { return int(_rowCount.Get()); }

    std::shared_ptr<Engine::Mesh> _projectedGridMesh;
    std::array<UVRect, UVTypeCount> _uvMapRects;
    std::vector<Cell> _cells;                                      ///< row by row, with one more on each side
    std::vector<DrawInfo> _drawn;                                  ///< what the mesh holds
    std::optional<std::pair<int, Engine::Color>> _latestRelation;  ///< neighbours mostly have the same owner
    bool _isInBuildMode = false;                                   ///< the material shows the grid
};
