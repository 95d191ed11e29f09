#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"

namespace Engine {
class Template;
}

namespace GridMap {

/// A piece of fixed scenery.
struct MapObject {
    std::string name;  ///< of its template
    Engine::Vector3 position;
    Engine::Quaternion rotation;
    Engine::Vector3 scale{1, 1, 1};
};

/// A place that is reserved for something that the server puts there.
struct DynamicMapObject {
    std::string name;
    int gridIndex = 0;  ///< of its lowest corner
    std::uint8_t length = 0;
};

/// What never changes on a map. Its files end in ".map" and hold one thing a line:
///
///     like WorldMap/Kingdom                  all that another map has, and then more
///     size 1200 1200
///     Unwalkable 40 60 5 4                   a GridType at x, z with width and height; the first to claim a cell wins
///     UltraResource 25 25 3 3 every 100 80   the same again and again, towards the far edges
///     Unwalkable 9 44 5 4 as Island Reef     seen as scenery in the middle, by turns; `every` comes before `as`
///     template Scenery/Reef
///     scenery Reef 42.5 62 90 1.5            a template's name at x, z, with its turn in degrees and its scale;
///                                            `every` may follow
class MapData : public Engine::Asset {
public:
    /// Of the kingdoms' map, without the templates of its scenery. Those come with "WorldMap/Scenery".
    static constexpr const char* KingdomPath = "WorldMap/Kingdom";

    int rowCount = 0;     ///< cells along x
    int columnCount = 0;  ///< cells along z
    std::vector<MapObject> staticMapObject;
    std::vector<DynamicMapObject> dynamicMapObject;  ///< named after their GridType
    std::vector<std::shared_ptr<Engine::Template>> templates;
    std::vector<std::uint8_t> grid;  ///< a GridType or 0 at x + z × rowCount

    /// The last of that name, as the list was at the first call; null without one.
    std::shared_ptr<Engine::Template> GetTemplate(const std::string& templateName) const;

private:
    mutable std::map<std::string, std::shared_ptr<Engine::Template>> _templateDic;
};

}  // namespace GridMap
