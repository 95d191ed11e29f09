#pragma once

#include <memory>

#include "engine/maths/Geometry.h"

namespace Engine {

class Material;

struct Fog {
    enum class Mode { Linear, Exponential, ExponentialSquared };

    bool on = false;
    Color color = Color::White();
    Mode mode = Mode::ExponentialSquared;
    float density = 0.01f;       ///< of the exponential modes
    float start = 0, end = 300;  ///< of the linear mode, in world units from the camera
};

/// The light that comes from everywhere.
struct AmbientLight {
    enum class Mode { Sky, ThreeColors, OneColor };

    Mode mode = Mode::Sky;
    Color sky = Color::White(), equator = Color::White(), ground = Color::White();  ///< one colour is that of the sky
    Color average = Color::White();  ///< over all directions, as surfaces and shaders see it
};

struct Shadows {
    enum class Kind { None, Hard, HardAndSoft };
    enum class MaskMode { Baked, BakedFarAway };
    enum class Resolution { Low, Medium, High, VeryHigh };

    Kind kind = Kind::HardAndSoft;
    MaskMode maskMode = MaskMode::Baked;
    Resolution resolution = Resolution::Medium;
    float distance = 150;  ///< in world units from the camera
    int cascades = 1;
    float nearPlaneOffset = 3;
};

/// How the whole scene is drawn: its sky, air and light, and what the device can afford.
struct RenderSettings {
    std::shared_ptr<Material> sky;
    Fog fog;
    AmbientLight ambient;
    float reflectionIntensity = 1;

    Shadows shadows;
    float detailBias = 1;          ///< above 1, models keep their finer levels of detail for longer
    int shaderDetail = 1 << 30;    ///< shaders above this level are replaced by simpler ones
    int skippedTextureLevels = 0;  ///< 1 halves the size of all textures
    int framesPerRefresh = 0;      ///< how many refreshes of the screen a frame waits for; 0 for none
    /// Mirrored views turn the faces of all triangles round.
    bool facesAreInverted = false;
};

}  // namespace Engine
