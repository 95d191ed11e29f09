/*
 * Turns a SeaChart into a flat Detour navigation mesh of square tiles and answers questions on it:
 * the nearest water, ways, walls and triangles. The constructor sets up the mesh, the tile cache
 * and the query, then builds each tile from the chart. Obstacles are only requests to the tile
 * cache until ApplyObstacles rebuilds the tiles that they touch, so queries see the mesh as it was
 * last built. MakeRoomForRequest must come before each request, and it may apply the earlier ones
 * on its own.
 */
#include "battle/navigation/SeaMesh.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourTileCacheBuilder.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace {

constexpr int TileCells = 50;
// When all are taken, AddCylinder and AddBox return -1.
constexpr int MostObstacles = 512;
/// The tile cache takes this many requests between two updates, and remembers this many tiles to build anew.
constexpr int CacheQueueLength = 64;
/// Detour cuts a tile into at most 255 regions and has room for this many neighbours of each. It does not count them.
constexpr int MostRegionNeighbours = 16;

using TileGrid = std::array<unsigned char, TileCells * TileCells>;

/// Tiles are small and stay in memory as they are.
struct CopyingCompressor final : dtTileCacheCompressor {
    // Detour sizes its buffer by this, so a plain copy has to fit into it.
    int maxCompressedSize(int size) override { return size; }
    dtStatus compress(const unsigned char* from, int size, unsigned char* to, int room, int* written) override {
        if (size > room) return DT_FAILURE | DT_BUFFER_TOO_SMALL;
        std::memcpy(to, from, std::size_t(size));
        *written = size;
        return DT_SUCCESS;
    }
    // What was stored is the plain data, so reading it back is the same copy with the same check
    // of the room.
    dtStatus decompress(const unsigned char* from, int size, unsigned char* to, int room, int* written) override {
        return compress(from, size, to, room, written);
    }
};

/// No query passes a polygon without flags.
struct OpenAllPolygons final : dtTileCacheMeshProcess {
    // Runs whenever the cache builds a tile, so polygons made anew after an obstacle get their
    // flag too.
    void process(dtNavMeshCreateParams* params, unsigned char*, unsigned short* flags) override {
        std::fill_n(flags, params->polyCount, 1);
    }
};

/// A chart with too many neighbours is refused, but a fence of obstacles can make them later. Detour then indexes its
/// regions by stray bytes; every block has cleared room for that, so the tile comes out wrong and the heap stays whole.
struct RoomyTileMemory final : dtTileCacheAlloc {
    void* alloc(std::size_t size) override {
        constexpr std::size_t room = 256 * 32;
        return std::calloc(size + room, 1);
    }
    void free(void* block) override { std::free(block); }
};

// None of them has any state, so all meshes on all threads share them.
RoomyTileMemory tileMemory;
CopyingCompressor tileCompressor;
OpenAllPolygons tileProcess;

/// Of the regions that Detour will find: stretches of water in successive rows, each touching no other one there.
int MostNeighboursOfARegion(const TileGrid& areas) {
    // A run of water cells in one row, from begin up to but not including end. Water in cells 2, 3
    // and 5 gives {2, 4} and {5, 6}.
    struct Stretch {
        int begin, end;
        int neighbours = 0;  ///< of its region, in the row before the region's first
    };
    const auto touching = [](const Stretch& one) {
        // Stretches touch when they share a column; meeting at a corner, as {0, 3} and {3, 5} do,
        // is not enough.
        return [&one](const Stretch& other) { return one.begin < other.end && other.begin < one.end; };
    };
    int most = 0;
    std::vector<Stretch> before, row;
    // Goes one row past the tile. That row stays empty, so regions that reach the last row are
    // ended and counted as well.
    for (int z = 0; z <= TileCells; ++z, before.swap(row)) {
        row.clear();
        for (int x = 0; x < TileCells && z < TileCells; ++x) {
            if (!areas[z * TileCells + x]) continue;
            if (row.empty() || row.back().end != x) row.push_back({x, x});
            ++row.back().end;
        }
        // Counts as if each stretch began a region; the loop below replaces the number where it
        // continues one.
        for (Stretch& stretch : row) stretch.neighbours = int(std::ranges::count_if(before, touching(stretch)));
        for (const Stretch& stretch : before) {
            // A region goes on only where one stretch meets exactly one in the next row and that
            // one meets no other; the count from above the region is then handed down. Otherwise
            // the region ends here: a stretch with 1 neighbour above that splits into 2 below has
            // 3. next is dereferenced only when following is 1, as it may otherwise be the end.
            const int following = int(std::ranges::count_if(row, touching(stretch)));
            const auto next = std::ranges::find_if(row, touching(stretch));
            if (following == 1 && std::ranges::count_if(before, touching(*next)) == 1)
                next->neighbours = stretch.neighbours;
            else
                most = std::max(most, stretch.neighbours + following);
        }
    }
    return most;
}

// Throws out of the constructor, so no SeaMesh is left with only some of its tiles.
void RequireOfMesh(dtStatus status) {
    if (dtStatusFailed(status))
        throw std::invalid_argument("The coasts of the sea are too ragged for a navigation mesh");
}

}  // namespace

SeaMesh::SeaMesh(const SeaChart& chart) : _chart(chart) {
    // Rounds up, so 120 cells take 3 tiles. The cells beyond the chart's edge count as land.
    const int columns = (chart.Width() + TileCells - 1) / TileCells,
              rows = (chart.Height() + TileCells - 1) / TileCells;
    const float tileSize = TileCells * chart.CellSize();
    // Origin, tile size and number of tiles must agree with those of the tile cache, which builds
    // into this mesh. With 32-bit references Detour wants at least 10 bits of salt: at most 21 *
    // 21 = 441 tiles take 9 bits and 4096 polygons 12, which leaves 11.
    const dtNavMeshParams mesh{.orig = {chart.OriginX(), 0, chart.OriginZ()},
                               .tileWidth = tileSize,
                               .tileHeight = tileSize,
                               .maxTiles = columns * rows,
                               .maxPolys = 4096};
    const dtTileCacheParams tiles{.orig = {chart.OriginX(), 0, chart.OriginZ()},
                                  .cs = chart.CellSize(),
                                  .ch = 1,
                                  .width = TileCells,
                                  .height = TileCells,
                                  .walkableHeight = 1,
                                  .walkableClimb = 1,
                                  .maxSimplificationError = 0.9f,  // cells: smooths steps, keeps the thinnest land
                                  .maxTiles = columns * rows,
                                  .maxObstacles = MostObstacles};
    RequireOfMesh(_mesh.init(&mesh));
    RequireOfMesh(_tiles.init(&tiles, &tileMemory, &tileCompressor, &tileProcess));
    // The query keeps a pointer to _mesh, so the mesh must stay where it is.
    RequireOfMesh(_query.init(&_mesh, 2048));
    for (int z = 0; z < rows; ++z)
        for (int x = 0; x < columns; ++x) AddTile(x, z);
    // The search widens until it covers the whole chart, so it finds nothing only if no tile has a
    // polygon.
    if (!NearestWater({})) throw std::invalid_argument("The sea has no water");
}

void SeaMesh::AddTile(int tileX, int tileZ) {
    // Detour's order of directions: -x, +z, +x, -z. The index is also the number of the bit in
    // connections.
    constexpr int stepX[] = {-1, 0, 1, 0}, stepZ[] = {0, 1, 0, -1};
    TileGrid heights{}, areas{}, connections{};
    for (int cell = 0; cell < TileCells * TileCells; ++cell) {
        // Cell 120 of tile 1, 0 is column 20 of row 2, and so the chart's cell 70, 2.
        const int x = tileX * TileCells + cell % TileCells, z = tileZ * TileCells + cell / TileCells;
        if (!_chart.IsWater(x, z)) continue;
        areas[cell] = DT_TILECACHE_WALKABLE_AREA;
        for (int direction = 0; direction < 4; ++direction) {
            const int nextX = x + stepX[direction], nextZ = z + stepZ[direction];
            // Must come before the division below: -1 / 50 is 0, so a cell beyond the low edge
            // would pass for one of tile 0.
            if (!_chart.IsWater(nextX, nextZ)) continue;
            // The low four bits lead to cells of this tile, the high four to other tiles.
            const bool inTile = nextX / TileCells == tileX && nextZ / TileCells == tileZ;
            // From x = 49 to x = 50 leads out of tile 0 in direction 2 and sets bit 6; from x = 48
            // to x = 49 sets bit 2.
            connections[cell] |= 1 << (inTile ? direction : direction + 4);
        }
    }
    RequireOfMesh(MostNeighboursOfARegion(areas) <= MostRegionNeighbours ? DT_SUCCESS : DT_FAILURE);

    const float size = TileCells * _chart.CellSize();
    // With cells of 0.5 a tile is 25 units wide, so tile 1 of a sea that begins at -12 begins at
    // 13.
    const float left = _chart.OriginX() + float(tileX) * size, near = _chart.OriginZ() + float(tileZ) * size;
    dtTileCacheLayerHeader header{.magic = DT_TILECACHE_MAGIC,
                                  .version = DT_TILECACHE_VERSION,
                                  .tx = tileX,
                                  .ty = tileZ,
                                  .bmin = {left, 0, near},
                                  .bmax = {left + size, 1, near + size},
                                  .width = TileCells,
                                  .height = TileCells,
                                  .maxx = TileCells - 1,
                                  .maxy = TileCells - 1};
    unsigned char* layer = nullptr;
    int layerSize = 0;
    dtCompressedTileRef tile = 0;
    RequireOfMesh(dtBuildTileCacheLayer(&tileCompressor, &header, heights.data(), areas.data(), connections.data(),
                                        &layer, &layerSize));
    // The flag hands the layer over to the cache, which frees it with the tile; it must not be
    // freed here.
    RequireOfMesh(_tiles.addTile(layer, layerSize, DT_COMPRESSEDTILE_FREE_DATA, &tile));
    // Builds the tile at once, without a request or an update.
    RequireOfMesh(_tiles.buildNavMeshTile(tile, &_mesh));
}

std::optional<SeaMesh::Place> SeaMesh::NearestWithin(const PointValue& point, float extent) const {
    const float extents[] = {extent, 1, extent};
    // The sea lies at height 0, so the point's own height is dropped. Detour reads three floats
    // from &level.x, which needs x, y and z to lie one after the other.
    const PointValue level(point.x, 0, point.z);
    Place place;
    _query.findNearestPoly(&level.x, extents, &_filter, &place.polygon, &place.point.x);
    // The search takes every polygon whose box it touches, so the point may lie farther off.
    if (place.polygon && std::abs(place.point.x - point.x) <= extent && std::abs(place.point.z - point.z) <= extent)
        return place;
    return std::nullopt;
}

// Empty when the point is not finite or when obstacles have left no water.
std::optional<SeaMesh::Place> SeaMesh::NearestWater(const PointValue& point) const {
    if (!point.IsFinite()) return std::nullopt;
    const float width = float(_chart.Width()) * _chart.CellSize(), height = float(_chart.Height()) * _chart.CellSize();
    // A point outside starts from the nearest edge of the chart, which spares wide searches for
    // far points.
    const PointValue inside(std::clamp(point.x, _chart.OriginX(), _chart.OriginX() + width), 0,
                            std::clamp(point.z, _chart.OriginZ(), _chart.OriginZ() + height));
    // Starts with a small, cheap box and makes it four times as wide each time: 0.25, 1, 4, 16,
    // 64. For a sea 24 units wide, 64 is the last try.
    for (float extent = 0.25f;; extent *= 4) {
        const std::optional<Place> place = NearestWithin(inside, extent);
        if (place || extent >= std::max(width, height)) return place;
    }
}

bool SeaMesh::IsNearWater(const PointValue& point, float extent) const {
    // A sea begins at 4096 at most and has at most 1024 cells of 4 units, so none reaches beyond
    // 8192.
    constexpr float beyondAnySea = 16384;
    extent = std::min(extent, beyondAnySea);
    // Unlike NearestWater this counts the height, does not move the point to the chart and looks
    // just once. NaN in the point or the extent fails a comparison and gives false.
    return std::abs(point.y) <= extent && std::abs(point.x) < beyondAnySea && std::abs(point.z) < beyondAnySea &&
           NearestWithin(point, extent);
}

void SeaMesh::FindPath(const PointValue& start, const PointValue& end, NavigationPath& path) const {
    // Stays 0, which means no way, at each early return below.
    path.count = 0;
    const std::optional<Place> from = NearestWater(start), to = NearestWater(end);
    if (!from || !to) return;
    std::array<dtPolyRef, 512> polygons;
    int count = 0;
    _query.findPath(from->polygon, to->polygon, &from->point.x, &to->point.x, &_filter, polygons.data(), &count,
                    int(polygons.size()));
    // If the target is out of reach, findPath leads to the polygon nearest to it; if the way needs
    // more than 512 polygons, it is cut short. Neither ends at the wanted polygon, so neither
    // counts as a way.
    if (count == 0 || polygons[count - 1] != to->polygon) return;
    // Detour writes its corners as triples of floats straight into path.points, so a PointValue
    // must be exactly three floats.
    _query.findStraightPath(&from->point.x, &to->point.x, polygons.data(), count, &path.points[0].x, nullptr, nullptr,
                            &path.count, NavigationPath::_maxPathPoints);

    // Whoever comes near a corner steers for the next one. If he stood at both, he would stay there.
    constexpr float apart = 1;
    // Thins the corners in place; kept is the index of the last one that stays, and the start, the
    // first corner and the end do. With x at 0, 5, 5.3, 5.9 and 9 on one line, 5.3 and 5.9 are
    // dropped because both are measured from 5, and three corners remain.
    int kept = 1;
    for (int corner = 2; corner < path.count; ++corner) {
        const PointValue &point = path.points[corner], &last = path.points[kept];
        if (corner == path.count - 1 || std::abs(point.x - last.x) + std::abs(point.z - last.z) >= apart)
            path.points[++kept] = point;
    }
    // The minimum matters for a path of fewer than two corners, where kept + 1 would be too many.
    path.count = std::min(path.count, kept + 1);
}

std::optional<SeaMesh::Wall> SeaMesh::NearestWall(const PointValue& point, float radius) const {
    // The distance is measured from this place on the water, not from the point itself.
    const std::optional<Place> place = NearestWater(point);
    Wall wall;
    if (!place || dtStatusFailed(_query.findDistanceToWall(place->polygon, &place->point.x, radius, &_filter,
                                                           &wall.distance, &wall.point.x, &wall.normal.x)))
        return std::nullopt;
    // Without a wall in reach Detour reports the radius as the distance, so only a smaller one is
    // a hit.
    return wall.distance < radius ? std::optional(wall) : std::nullopt;
}

// Returns the number of corners, three for each triangle, and stops at the last whole triangle
// that fits. Each polygon is cut into a fan from its corner 0: five corners give 0 1 2, 0 2 3 and
// 0 3 4.
int SeaMesh::Triangles(std::span<PointValue> corners) const {
    std::size_t count = 0;
    for (int index = 0; index < _mesh.getMaxTiles(); ++index) {
        const dtMeshTile& tile = *_mesh.getTile(index);
        // A slot of the mesh without a tile has no header.
        if (!tile.header) continue;
        for (const dtPoly& polygon : std::span(tile.polys, std::size_t(tile.header->polyCount)))
            for (int last = 2; last < polygon.vertCount && count + 3 <= corners.size(); ++last)
                for (const int corner : {0, last - 1, last})
                    corners[count++] = PointValue::At(tile.verts + polygon.verts[corner] * 3);
    }
    return int(count);
}

// An obstacle that touches more tiles than it can remember would be missing from the rest.
bool SeaMesh::CanHoldObstacle(const PointValue& lowest, const PointValue& highest) const {
    const float size = TileCells * _chart.CellSize();
    const auto tilesAcross = [size](float low, float high, float origin) {
        // With tiles of 25 units from -12, an obstacle from 10 to 14 lies in tiles 0 and 1: 1 - 0
        // + 1 = 2. Staying in floats avoids a cast that huge values would overflow.
        return std::floor((high - origin) / size) - std::floor((low - origin) / size) + 1;
    };
    // NaN fails these comparisons, so such an obstacle is refused, as is one whose lowest corner
    // is not below its highest.
    return lowest.x <= highest.x && lowest.z <= highest.z && std::abs(lowest.x) < 1e6f && std::abs(lowest.z) < 1e6f &&
           tilesAcross(lowest.x, highest.x, _chart.OriginX()) * tilesAcross(lowest.z, highest.z, _chart.OriginZ()) <=
               DT_MAX_TOUCHED_TILES;
}

void SeaMesh::MakeRoomForRequest() {
    // With at most 64 tiles the list of tiles to build can hold them all, so only the 64 requests
    // count. With more, each request may add 8 different tiles, so 64 / 8 = 8 requests are the
    // limit.
    const bool allTilesFit = _tiles.getTileCount() <= CacheQueueLength;
    if (_requests == (allTilesFit ? CacheQueueLength : CacheQueueLength / DT_MAX_TOUCHED_TILES)) ApplyObstacles();
    ++_requests;
}

int SeaMesh::AddCylinder(const PointValue& centre, float radius) {
    if (!CanHoldObstacle({centre.x - radius, 0, centre.z - radius}, {centre.x + radius, 0, centre.z + radius}))
        return -1;
    MakeRoomForRequest();
    // Reaches from -1 to 1, through the sea at height 0, whatever the height of the centre.
    const float foot[] = {centre.x, -1, centre.z};
    dtObstacleRef id = 0;
    return dtStatusSucceed(_tiles.addObstacle(foot, radius, 2, &id)) ? int(id) : -1;
}

int SeaMesh::AddBox(const PointValue& lowest, const PointValue& highest) {
    if (!CanHoldObstacle(lowest, highest)) return -1;
    MakeRoomForRequest();
    // The heights of the corners are ignored here too.
    const float low[] = {lowest.x, -1, lowest.z}, high[] = {highest.x, 1, highest.z};
    dtObstacleRef id = 0;
    return dtStatusSucceed(_tiles.addBoxObstacle(low, high, &id)) ? int(id) : -1;
}

bool SeaMesh::RemoveObstacle(int id) {
    const dtTileCacheObstacle* const obstacle = _tiles.getObstacleByRef(dtObstacleRef(id));
    // An id that was never given out can match an unused slot, so the state has to be looked at as
    // well.
    if (!obstacle || obstacle->state == DT_OBSTACLE_EMPTY) return false;
    MakeRoomForRequest();
    return dtStatusSucceed(_tiles.removeObstacle(dtObstacleRef(id)));
}

// Does nothing without requests. Otherwise it repeats until the cache has no request and no tile
// left; then the count starts anew.
void SeaMesh::ApplyObstacles() {
    // Each update builds one tile.
    for (bool upToDate = _requests == 0; !upToDate;) _tiles.update(0, &_mesh, &upToDate);
    _requests = 0;
}
