#pragma once

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/DetourTileCache.h>

#include <optional>
#include <span>

#include "battle/navigation/NavigationPath.h"
#include "battle/navigation/SeaChart.h"

/// The water of one battle as polygons at height 0, with the obstacles that stand in it. Points that are not finite
/// find nothing. Only NAVMeshSystem uses it.
class SeaMesh {
public:
    struct Place {
        dtPolyRef polygon = 0;
        PointValue point;
    };
    struct Wall {
        float distance = 0;
        PointValue point, normal;
    };

    /// Throws std::invalid_argument for a sea without water, or with coasts too ragged for polygons.
    explicit SeaMesh(const SeaChart& chart);

    const SeaChart& Chart() const { return _chart; }
    dtNavMesh& Polygons() { return _mesh; }
    dtNavMeshQuery& Query() { return _query; }

    /// However far away it is.
    std::optional<Place> NearestWater(const PointValue& point) const;
    /// Whether there is water within `extent` of the point along each axis.
    bool IsNearWater(const PointValue& point, float extent) const;
    /// Between the nearest water of both; empty when that is not connected.
    void FindPath(const PointValue& start, const PointValue& end, NavigationPath& path) const;
    std::optional<Wall> NearestWall(const PointValue& point, float radius) const;
    /// Writes whole triangles while there is room, and answers the number of points.
    int Triangles(std::span<PointValue> corners) const;

    // An obstacle stands in the water at any height, from the next ApplyObstacles on. Its id is -1 when it is refused.
    int AddCylinder(const PointValue& centre, float radius);
    int AddBox(const PointValue& lowest, const PointValue& highest);
    bool RemoveObstacle(int id);
    void ApplyObstacles();

private:
    void AddTile(int tileX, int tileZ);
    std::optional<Place> NearestWithin(const PointValue& point, float extent) const;
    bool CanHoldObstacle(const PointValue& lowest, const PointValue& highest) const;
    void MakeRoomForRequest();

    SeaChart _chart;
    dtNavMesh _mesh;
    dtTileCache _tiles;
    dtNavMeshQuery _query;
    dtQueryFilter _filter;
    int _requests = 0;  ///< obstacles that wait to be added or removed
};
