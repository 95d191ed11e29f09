/*
 * Reads the map tiles in a window around the camera's target each late frame, works out a colour,
 * a border picture and an inactive mark for each, and draws them as one mesh. OnStart prepares the
 * atlas rectangles and a mesh of fixed size; after that only vertex data changes. In a frame,
 * ReadCells must run first, because the choice of a border looks at neighbouring cells, including
 * a rim outside the window. GetDrawInfo then judges each tile, and FillCellVertexData writes it
 * only if it differs from what the mesh holds. The buffers are sized once, so the row and column
 * counts must not change afterwards.
 */
#include "world/scene/placing/FollowCameraGridsProcessor.h"

#include <algorithm>
#include <cmath>

#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/render/Mesh.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "engine/view/Camera.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/MapInfo.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/placing/WorldMapUiController.h"

using Engine::Color;
using Engine::Vector3;

ENGINE_COMPONENT(FollowCameraGridsProcessor);

namespace {

const Engine::NameId SHOW_BASE_GRID_ID("IsShowBaseGrid");

/// The pictures of the atlas, by their numbers here: Full comes first, Empty last, and the others in between in this
/// order but for the first fourteen (see AtlasOrder). The first words name the sides that are border, the others the
/// corners that the border only touches.
enum class UVType : std::uint8_t {
    // The first sixteen values are sums of the side bits in Outside: LeftUp is 1 + 2 = 3 and Full
    // is 1 + 2 + 4 + 8 = 15. TypesByOutside casts such sums straight to a type, so nothing may be
    // inserted or moved here.
    Empty,
    Left,
    Up,
    LeftUp,
    Right,
    LeftRight,
    UpRight,
    LeftUpRight,
    Down,
    DownLeft,
    UpDown,
    DownLeftUp,
    RightDown,
    RightDownLeft,
    UpRightDown,
    Full,
    // From here on the value fixes the place in the atlas, so a new order needs a new picture. The
    // last value is 46, which makes 47 types with Empty and must agree with UVTypeCount.
    TopLeft_RightDownCorner,
    TopRight_LeftDownCorner,
    RightDown_UpRightCorner,
    LeftDown_TopRightCorner,
    Left_TopAndDownRightCorner,
    Left_TopRightCorner,
    Left_DownRightCorner,
    Top_LeftAndRightDownCorner,
    Top_LeftDownCorner,
    Top_RightDownCorner,
    Right_TopAndDownLeftCorner,
    Right_LeftTopCorner,
    Right_LeftDownCorner,
    Down_LeftRightTopCorner,
    Down_LeftTopCorner,
    Down_RightTopCorner,
    None_FullCorner,
    None_TopTwoAndRightDownCorners,
    None_TopRightAndDownTwoCorners,
    None_TopLeftAndDownTwoCorners,
    None_TopTwoAndDownLeftCorners,
    None_LeftTwoCorners,
    None_TopTwoCorners,
    None_RightTwoCorners,
    None_DownTwoCorners,
    None_LeftTopAndRightDownCorners,
    None_LeftDownAndRightTopCorners,
    None_TopLeftCorner,
    None_TopRightCorner,
    None_RightDownCorner,
    None_LeftDownCorner,
};

/// The neighbours that lie outside, as bits: the sides, whose sums are the first sixteen types, and the corners. Up is
/// where rows grow.
enum Outside { Left = 1, Up = 2, Right = 4, Down = 8, LeftUp = 16, RightUp = 32, RightDown = 64, LeftDown = 128 };

// Lists only what can remain after TypesByOutside has dropped the corners beside a border. With
// Right and Down as border, LeftUp is the one corner left, so that pair has a single entry. Two
// opposite sides or three sides leave no corner and need none.
constexpr std::pair<UVType, int> TypesWithCorners[] = {
    {UVType::TopLeft_RightDownCorner, Up | Left | RightDown},
    {UVType::TopRight_LeftDownCorner, Up | Right | LeftDown},
    {UVType::RightDown_UpRightCorner, Right | Down | LeftUp},
    {UVType::LeftDown_TopRightCorner, Left | Down | RightUp},
    {UVType::Left_TopAndDownRightCorner, Left | RightUp | RightDown},
    {UVType::Left_TopRightCorner, Left | RightUp},
    {UVType::Left_DownRightCorner, Left | RightDown},
    {UVType::Top_LeftAndRightDownCorner, Up | LeftDown | RightDown},
    {UVType::Top_LeftDownCorner, Up | LeftDown},
    {UVType::Top_RightDownCorner, Up | RightDown},
    {UVType::Right_TopAndDownLeftCorner, Right | LeftUp | LeftDown},
    {UVType::Right_LeftTopCorner, Right | LeftUp},
    {UVType::Right_LeftDownCorner, Right | LeftDown},
    {UVType::Down_LeftRightTopCorner, Down | LeftUp | RightUp},
    {UVType::Down_LeftTopCorner, Down | LeftUp},
    {UVType::Down_RightTopCorner, Down | RightUp},
    {UVType::None_FullCorner, LeftUp | RightUp | RightDown | LeftDown},
    {UVType::None_TopTwoAndRightDownCorners, LeftUp | RightUp | RightDown},
    {UVType::None_TopRightAndDownTwoCorners, RightUp | RightDown | LeftDown},
    {UVType::None_TopLeftAndDownTwoCorners, LeftUp | RightDown | LeftDown},
    {UVType::None_TopTwoAndDownLeftCorners, LeftUp | RightUp | LeftDown},
    {UVType::None_LeftTwoCorners, LeftUp | LeftDown},
    {UVType::None_TopTwoCorners, LeftUp | RightUp},
    {UVType::None_RightTwoCorners, RightUp | RightDown},
    {UVType::None_DownTwoCorners, RightDown | LeftDown},
    {UVType::None_LeftTopAndRightDownCorners, LeftUp | RightDown},
    {UVType::None_LeftDownAndRightTopCorners, RightUp | LeftDown},
    {UVType::None_TopLeftCorner, LeftUp},
    {UVType::None_TopRightCorner, RightUp},
    {UVType::None_RightDownCorner, RightDown},
    {UVType::None_LeftDownCorner, LeftDown},
};

/// By the neighbours outside. A corner beside a border is part of that border.
constexpr auto TypesByOutside = [] {
    // Worked out at compile time for all 256 sums of the eight bits. Example: Left, LeftUp and
    // RightUp outside give 1 + 16 + 32 = 49. LeftUp lies beside the left border and is dropped,
    // which leaves Left | RightUp = 33 and the type Left_TopRightCorner.
    std::array<std::uint8_t, 256> types{};
    for (int outside = 0; outside < 256; ++outside) {
        // The side bits are the lowest four, so 15 parts them from the corners.
        int corners = outside & ~15;
        if (outside & (Left | Up)) corners &= ~LeftUp;
        if (outside & (Right | Up)) corners &= ~RightUp;
        if (outside & (Right | Down)) corners &= ~RightDown;
        if (outside & (Left | Down)) corners &= ~LeftDown;
        const int sides = outside & 15;
        // The plain border is the default. An entry with corners replaces it if its pattern fits
        // exactly.
        types[std::size_t(outside)] = std::uint8_t(sides);
        for (const auto& [type, pattern] : TypesWithCorners)
            if (pattern == (sides | corners)) types[std::size_t(outside)] = std::uint8_t(type);
    }
    return types;
}();

/// The types at the start of the atlas; from there on each stands at its own number less one.
constexpr UVType AtlasOrder[] = {UVType::Full,       UVType::LeftUpRight, UVType::UpRightDown, UVType::RightDownLeft,
                                 UVType::DownLeftUp, UVType::LeftUp,      UVType::UpRight,     UVType::RightDown,
                                 UVType::DownLeft,   UVType::LeftRight,   UVType::UpDown,      UVType::Left,
                                 UVType::Up,         UVType::Right,       UVType::Down};

/// The ground that the building which is being placed would claim.
std::optional<Engine::Rect> PreviewArea(const WorldMapUiController& ui) {
    // Aiming a weapon takes precedence: no ground is previewed then, even if the build panel is
    // active.
    const BuildModeUi* const placing = ui.IsBuildMode() && !ui.IsWeaponTargetSelectMode() ? ui.BuildModeUi() : nullptr;
    const auto* const building = placing ? placing->BuildingSetting() : nullptr;
    // A capital claims no ground for the alliance, and neither does a building with an area of 0.
    if (!building || building == TableManager::WorldBuildingSettings::CapitalSetting() || building->Area == 0)
        return {};
    // The same sum as in the checks of build mode, so that the picture and the rule agree: index
    // 10, Size 3 and Area 9 give a square from 7 with a side of 9, which covers 7 to 15.
    const int reach = (building->Area - building->Size) / 2;
    const auto side = float(building->Area);
    return Engine::Rect{{float(placing->IndexX() - reach), float(placing->IndexY() - reach)}, {side, side}};
}

}  // namespace

// The mesh.

void FollowCameraGridsProcessor::OnStart() {
    HOTFIX(OnStart);
    SetupUVRects();
    SetupMesh();
    // The flag starts as false, so this call does reach the material. Had it begun with false,
    // ShowBaseGrid would have returned early and left the material at whatever value it came with.
    // The first drawn frame then sets the real state.
    ShowBaseGrid(true);
}

void FollowCameraGridsProcessor::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _projectedGridMesh = nullptr;
}

void FollowCameraGridsProcessor::SetupUVRects() {
    HOTFIX(SetupUVRects);
    const float pitch = _space + _rectSize;
    // At least one column, since the loop divides by this number.
    const int columns = std::max(int(_textureSize / (_space + 64)), 1);
    for (int place = 0; place < UVTypeCount; ++place) {
        const bool isListed = place < int(std::size(AtlasOrder));
        // After the listed fifteen, place 15 holds type 16 and place 45 holds type 46. The
        // remainder turns the last place, 46, into type 0, which is Empty.
        const int type = isListed ? int(AtlasOrder[place]) : (place + 1) % UVTypeCount;
        const auto column = float(place % columns), row = float(place / columns);
        // The space before a picture is left out on the left and at the bottom, while the far
        // edges end with the pitch. With a texture of 512, pictures of 64 and no space, place 9 is
        // column 1 of row 1 and spans 0.125 to 0.25 both ways.
        const float left = (_space + column * pitch) / _textureSize, right = (column + 1) * pitch / _textureSize;
        const float bottom = (_space + row * pitch) / _textureSize, top = (row + 1) * pitch / _textureSize;
        _uvMapRects[std::size_t(type)] = {{{left, bottom}, {left, top}, {right, top}, {right, bottom}}};
    }
}

void FollowCameraGridsProcessor::SetupMesh() {
    HOTFIX(SetupMesh);
    _projectedGridMesh = std::make_shared<Engine::Mesh>();
    Engine::Mesh& mesh = *_projectedGridMesh;
    std::vector<int>& triangles = mesh.triangles.emplace_back();
    for (int row = 0; row < Rows(); ++row)
        for (int column = 0; column < Columns(); ++column) {
            // Each square has four vertices of its own, although neighbours share positions,
            // because every tile needs its own colour and picture. The squares lie row by row,
            // which lets FillCellVertexData compute the first vertex of a tile.
            const int first = int(mesh.vertices.size());
            // The corners must come in the order of UVRect, since both are later matched by
            // number.
            for (const Engine::Vector2 corner : {Engine::Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
                mesh.vertices.push_back({float(column) + corner.x, 0, float(row) + corner.y});
                mesh.coordinates.push_back(corner);
            }
            // Two triangles that share the diagonal from corner 0 to corner 2. The second square
            // starts at vertex 4 and gets 4, 5, 6 and 6, 7, 4.
            for (const int corner : {0, 1, 2, 2, 3, 0}) triangles.push_back(first + corner);
        }
    mesh.colors.assign(mesh.vertices.size(), color);
    // Given their full length here, because FillCellVertexData writes by index and never appends.
    mesh.secondCoordinates.resize(mesh.vertices.size());
    mesh.thirdCoordinates.resize(mesh.vertices.size());
    mesh.FitBounds();
    // Nothing equals what is not a number, so the first frame fills all.
    _drawn.assign(std::size_t(Columns() * Rows()), {.color = {NAN, 0, 0, 0}});
    // The rim of one cell lets GestDestUVType step to all eight neighbours of a window tile
    // without checking bounds. A window of 15 by 12 tiles needs 17 by 14 cells.
    _cells.resize(std::size_t((Columns() + 2) * (Rows() + 2)));
}

void FollowCameraGridsProcessor::ShowBaseGrid(bool show) {
    HOTFIX(ShowBaseGrid, show);
    // The material is touched only when the state changes, although this is called each frame.
    if (show == _isInBuildMode) return;
    _isInBuildMode = show;
    if (const auto& material = _destMaterial.Get()) material->Set(SHOW_BASE_GRID_ID, show ? 1.f : 0.f);
}

bool FollowCameraGridsProcessor::FillCellVertexData(int column, int row, const DrawInfo& info) {
    HOTFIX(FillCellVertexData, column, row, info);
    const auto place = std::size_t(column + row * Columns());
    // The place counts within the window, not on the map. When the window moves, a tile is
    // rewritten only if its new content looks different from the old.
    if (_drawn[place] == info) return false;
    _drawn[place] = info;
    Engine::Mesh& mesh = *_projectedGridMesh;
    for (std::size_t corner = 0; corner < CornerCount; ++corner) {
        const std::size_t vertex = place * CornerCount + corner;
        mesh.colors[vertex] = info.color;
        // Only this value differs between the four corners; colour and inactive mark are the same
        // for the whole tile.
        mesh.secondCoordinates[vertex] = _uvMapRects[info.type][corner];
        mesh.thirdCoordinates[vertex] = {info.isInactive ? 1.f : 0.f, 0};
    }
    return true;
}

// Each frame.

void FollowCameraGridsProcessor::OnLateFrame() {
    HOTFIX(OnLateFrame);
    if (!uiController || !cameraController || !worldMapInfo || !Subsystems::SystemManager::Instance()) return;
    // The minimap hides the camera, and whoever leaves the map gives up its data first.
    if (!cameraController->mainCamera->GetObject().IsActive() || !worldMapInfo->HasMapData()) return;
    const Vector3 middle = cameraController->CameraForwardHitSeaLevelPosition();
    const auto start = [](int offset, float at, int count) {
        // Puts the target in the middle and keeps the window on the map. With 15 columns, no
        // offset and the target at 100.7, it starts at 100 - 7 = 93. The inner max keeps the upper
        // bound from falling below the lower one, which std::clamp requires.
        return std::clamp(offset + int(at) - count / 2, 0, std::max(KingdomLength - count, 0));
    };
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const bool isAiming = uiController->IsWeaponTargetSelectMode();
    const Frame frame{start(offsetX, middle.x, Columns()), start(offsetZ, middle.z, Rows()),
                      guilds ? guilds->GuildInfo() : nullptr, isAiming || uiController->IsBuildMode(), isAiming};

    // What GetDrawInfo answers for a tile that has no ground and is not free. If all tiles are
    // like this outside the selecting modes, the mesh is not drawn.
    const DrawInfo nothing{.color = {1, 1, 1, 0}};
    // Kept for one frame only, as relations and colours may change between frames.
    _latestRelation.reset();
    if (guilds) ReadCells(frame);
    bool hasChanged = false, isSeen = frame.isSelecting;
    for (int row = 0; row < Rows(); ++row)
        for (int column = 0; column < Columns(); ++column) {
            const DrawInfo info = guilds ? GetDrawInfo(frame, column, row) : DrawInfo();
            // The form |= does not stop at the first change, so all tiles are filled.
            hasChanged |= FillCellVertexData(column, row, info);
            isSeen |= guilds && info != nothing;
        }
    // One step for the whole mesh, however many tiles were rewritten.
    if (hasChanged) _projectedGridMesh->revision.Advance();
    ShowBaseGrid(frame.isSelecting);
    if (!isSeen || !_destMaterial.Get()) return;
    // The vertices count from the window's own corner, so moving the mesh to the first column and
    // row puts each square onto its tile.
    const Vector3 place{float(frame.colStart), 0.01f, float(frame.rowStart)};
    const auto placement = Engine::Matrix::FromAxes(Vector3::Right(), Vector3::Up(), Vector3::Forward(), place);
    GetRuntime().Service<Engine::Graphics>().DrawInFrame({_projectedGridMesh, _destMaterial.Get(), placement});
}

void FollowCameraGridsProcessor::ReadCells(const Frame& frame) {
    HOTFIX(ReadCells, frame);
    // The cells begin one tile before the window, so the rim may have negative coordinates at the
    // edge of the map.
    const int left = frame.colStart - 1, bottom = frame.rowStart - 1, width = Columns() + 2, height = Rows() + 2;
    // Cells that the loop below does not reach must not keep pointers or marks from the last
    // frame. They stay off the map, without tile and ground.
    std::ranges::fill(_cells, Cell());
    for (const auto& [x, y, tile] : worldMapInfo->GetRangeAccessor(left, bottom, width, height)) {
        Cell& cell = _cells[std::size_t(x - left + (y - bottom) * width)];
        cell.isOnMap = true;
        cell.tile = tile;
        if (tile && tile->HasGuildTerritoryInfo()) cell.ground = tile->GuildTerritoryInfo.get();
    }
    // Only with an alliance, because whoever finds isInPreview set reads frame.guild without
    // checking it.
    const auto preview = frame.guild ? PreviewArea(*uiController) : std::nullopt;
    if (!preview) return;
    // From map to cell coordinates. If left is 92 and the preview begins at 90 with a side of 9,
    // startX is -2 and columns 0 to 6 are marked.
    const int startX = int(preview->min.x) - left, startY = int(preview->min.y) - bottom, side = int(preview->size.x);
    for (int row = std::max(startY, 0); row < std::min(startY + side, height); ++row)
        for (int column = std::max(startX, 0); column < std::min(startX + side, width); ++column)
            _cells[std::size_t(column + row * width)].isInPreview = true;
}

FollowCameraGridsProcessor::DrawInfo FollowCameraGridsProcessor::GetDrawInfo(const Frame& frame, int column, int row) {
    HOTFIX(GetDrawInfo, frame, column, row);
    // One is added both ways to step over the rim. This must stay a reference into _cells, since
    // GestDestUVType finds the neighbours from its address.
    const Cell& cell = _cells[std::size_t(column + 1 + (row + 1) * (Columns() + 2))];
    const bool isFree = frame.isSelecting && (!cell.tile || cell.tile->IsEmpty()) &&
                        worldMapInfo->CanUseAt(frame.colStart + column, frame.rowStart + row);
    DrawInfo info;
    // Claimed ground goes before the preview: a tile that has an owner keeps that owner's colour
    // and border.
    if (cell.ground) {
        info.color = RelationColor(frame, cell.ground->GuildId);
        info.type = GestDestUVType(frame, cell, cell.ground->GuildId);
        const auto isJoined = [this](std::uint64_t id) {
            const auto* const placing = uiController->BuildModeUi();
            return placing && placing->TempActiveSet().contains(id);
        };
        // Inactive ground is shown as active during placing if one of its buildings would be
        // joined by the new one. While aiming, or outside both modes, only its present state
        // counts.
        info.isInactive =
            !cell.ground->IsActive && (!frame.isSelecting || frame.isAiming ||
                                       std::ranges::none_of(cell.ground->CoverBuildingAreaObjIds, isJoined));
    } else if (isFree && cell.isInPreview) {
        info.color = RelationColor(frame, frame.guild->GuildId);
        info.type = GestDestUVType(frame, cell, frame.guild->GuildId);
    }
    // Replaces the alpha of the relation colour, which here tells only whether the tile is free.
    info.color.a = isFree ? 1 : 0;
    return info;
}

Color FollowCameraGridsProcessor::RelationColor(const Frame& frame, int guildId) {
    HOTFIX(RelationColor, frame, guildId);
    if (!_latestRelation || _latestRelation->first != guildId) {
        const auto& colors = colorConfig.Get();
        const auto found = colors ? colors->RelationColor(guildId, frame.guild) : std::nullopt;
        // White stands in when there is no colour configuration or it has no answer.
        _latestRelation.emplace(guildId, found.value_or(Color::White()));
    }
    return _latestRelation->second;
}

std::uint8_t FollowCameraGridsProcessor::GestDestUVType(const Frame& frame, const Cell& cell, int guildId) const {
    HOTFIX(GestDestUVType, frame, cell, guildId);
    // One row further in _cells, counted with the rim.
    const int up = Columns() + 2;
    int outside = 0;
    // The edge of the map is always a border. The preview may mark cells beyond it, so isOnMap has
    // to be asked first.
    for (const auto& [side, step] : {std::pair(Left, -1), {Up, up}, {Right, 1}, {Down, -up}})
        if (const Cell& next = (&cell)[step]; !next.isOnMap || !IsGuildInfoAndSelfTerr(frame, next, cell, guildId))
            outside |= side;
    // The corners need no such question: if a corner is off the map, so is a side next to it, and
    // TypesByOutside then drops that corner.
    for (const auto& [corner, step] :
         {std::pair(LeftUp, up - 1), {RightUp, up + 1}, {RightDown, 1 - up}, {LeftDown, -1 - up}})
        if (!IsGuildInfoAndSelfTerr(frame, (&cell)[step], cell, guildId)) outside |= corner;
    return TypesByOutside[std::size_t(outside)];
}

bool FollowCameraGridsProcessor::IsGuildInfoAndSelfTerr(const Frame& frame, const Cell& neighbour, const Cell& cell,
                                                        int guildId) {
    HOTFIX_STATIC(FollowCameraGridsProcessor, IsGuildInfoAndSelfTerr, frame, neighbour, cell, guildId);
    // A neighbour with an owner is judged by that owner alone, whether or not it is also in the
    // preview.
    if (neighbour.ground) return neighbour.ground->GuildId == guildId;
    if (!neighbour.isInPreview) return false;
    // A previewed neighbour with tile info counts as inside. Without it, it does so only for
    // another previewed tile or for the player's own alliance, so foreign ground keeps its border
    // there.
    return neighbour.tile || !cell.ground || cell.ground->GuildId == frame.guild->GuildId;
}
