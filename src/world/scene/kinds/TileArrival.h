#pragma once

#include <cstdint>

class TileInfo;

/// Tells what has just come to its place on the map, before the player's eyes, from what he has come to see. The tile's
/// record goes on saying so at each later news, so this answers true only once for each placing.
class TileArrival {
public:
    bool IsNews(const TileInfo& tile);

private:
    std::uint64_t _areaObjId = 0;  ///< of the last one
    std::int64_t _updateTime = 0;
};
