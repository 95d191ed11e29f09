#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include "ui/text/UITextHandler.h"
#include "world/WorldTypes.h"

/// How a click on a place gets there; a service of the runtime. The world map fills it in.
struct WorldPlaceActions {
    /// The size is that of what stands there, in tiles.
    std::function<void(const WorldMapPosition& position, std::int32_t size)> moveCameraToWorldScenePosition;
};

/// Shows a place on the world map by its coordinates. A click leads there.
class LocationTextUI : public Engine::Component {
public:
    Engine::Field<UITextHandler> LocationText{this, "LocationText"};
    Engine::Field<bool> EnableClick{this, "EnableClick"};

    void Init(const WorldMapPosition& position, std::int32_t size);
    void Init(std::int32_t x, std::int32_t y, std::int32_t size) { Init({0, x, y}, size); }
    void Init(std::int32_t k, std::int32_t x, std::int32_t y, std::int32_t size) { Init({k, x, y}, size); }
    /// Two numbers are x and y, three begin with the kingdom; others are ignored.
    void Init(std::span<const std::int32_t> position, std::int32_t size);

    void OnClick();

private:
    WorldMapPosition _pos;
    std::int32_t _size = 1;
};
