#pragma once

#include <functional>

/// What the level of the graphics changes in the scenes; a service of the runtime. The rendering fills it in.
struct SceneQuality {
    /// Opens the ocean of the current scene again, if there is one.
    std::function<void()> reloadNowOcean;
    std::function<void(bool active)> setBuildingEffectsActive;
    enum class Effects { Low, High };
    std::function<void(Effects quality)> setBuildingEffectsQuality;
};
