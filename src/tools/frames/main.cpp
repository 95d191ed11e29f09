// Draws the sprites that show models: the world map's ships from all sides, and portraits of the power towers.

#include <iostream>

#include "core/program/CommandLine.h"
#include "core/program/RequireWritable.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/render/Light.h"
#include "engine/render/Picture.h"
#include "engine/template/Template.h"
#include "engine/template/Value.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"
#include "opengl/Offscreen.h"

namespace {

using namespace Engine;

// A picture is rendered at 128 * 4 = 512 pixels a side and then reduced. Sample counts have to
// divide that: 4 gives frames of 128 pixels, and the portraits' 2 gives 256.
constexpr int Frames = 24, Side = 128, Samples = 4;
/// Portraits have more pixels, of fewer samples each.
constexpr int PortraitSamples = 2;
/// The first heading, and how the map's camera looks: what a SpriteShipController assumes.
constexpr float BaseHeading = -45, CameraTurn = 45, CameraTilt = 45;

// The name becomes the file's name below ShipFrames. A larger width takes in more of the sea, so
// the same hull would come out smaller in its frame.
struct Ship {
    const char *name, *model;
    float width;  ///< of a frame, in the model's units
};
constexpr Ship Ships[] = {
    {"Submarine", "Models/Ships/Submarine.model", 9},
    {"Destroyer", "Models/Ships/Destroyer.model", 9},
    {"AircraftCarrier", "Models/Ships/AircraftCarrier.model", 14},
    {"BattleShip", "Models/Ships/Battleship.model", 12.5f},
    {"Scout", "Models/Harbour.model#Scout", 6.5f},
    {"Cargo", "Models/Harbour.model#Freighter", 9},
};

// Each name serves twice in main: it selects the model after the '#' and ends the icon's file
// name.
constexpr const char* Towers[] = {"TowerOfWar1",    "TowerOfWar2",    "TowerOfCalm1",   "TowerOfCalm2",
                                  "TowerOfPlenty1", "TowerOfPlenty2", "TowerOfWonder1", "TowerOfWonder2"};

/// Each pixel is the mean of a square of samples, of which the empty ones lend no colour.
Texture Smoothed(const Texture& large, int samples) {
    // The source has to be square, since the height is taken to be the same.
    const int side = large.width / samples;
    Texture small(side, side);
    for (int pixel = 0; pixel < side * side; ++pixel) {
        Color sum = Color::Clear();
        for (int sample = 0; sample < samples * samples; ++sample) {
            // With 4 samples and a side of 128, pixel 130 is column 2 of row 1, so its square
            // starts at (8, 4). Sample 5 lies one further each way, at (9, 5).
            const int x = pixel % side * samples + sample % samples, y = pixel / side * samples + sample / samples;
            const Pixel seen = large.pixels[std::size_t(y * large.width + x)];
            // Any sample that is not empty counts as 1 in alpha, however faint it is, which makes
            // sum.a the number of filled samples.
            if (seen.a > 0) sum = sum + Color{float(seen.r), float(seen.g), float(seen.b), 255} * (1.f / 255);
        }
        // Colour is divided by the filled samples and alpha by the whole square: 4 filled ones of
        // 16 keep their full colour at alpha 0.25. The lower bound of 1 avoids dividing by zero
        // where the square is empty.
        Color mean = sum * (1 / std::max(sum.a, 1.f));
        mean.a = sum.a / float(samples * samples);
        small.pixels.push_back(ToPixel(mean));
    }
    return small;
}

/// What lies under water is pressed flat against the waterline, where the hull hides it.
void Float(const SceneObject& ship) {
    for (MeshRenderer* renderer : ship.GetAllInChildren<MeshRenderer>()) {
        // The renderer gets a mesh of its own first, since changing the shared one would also
        // alter the loaded model.
        renderer->mesh = std::make_shared<Mesh>(*renderer->mesh.Get());
        // The waterline is height 0 in the mesh's own coordinates: a vertex at -1.5 moves up to 0,
        // and one at 2 stays.
        for (Vector3& vertex : renderer->mesh.Get()->vertices) vertex.y = std::max(vertex.y, 0.f);
    }
}

// Holds the one light, camera and target that the pictures share. StripOf and PortraitOf each set
// the view's size, aspect and place anew, so they can be called in any order, and each removes its
// model before it returns so that the next picture does not show it.
class Studio {
public:
    explicit Studio(Runtime& runtime) : _graphics(runtime.Service<Graphics>()) {
        _graphics.settings.ambient = {
            AmbientLight::Mode::ThreeColors, {0.5f, 0.58f, 0.72f}, {0.58f, 0.62f, 0.7f}, {0.46f, 0.43f, 0.38f}};
        Light& sun = SceneObject::Create("Sun").Add<Light>();
        sun.color = Color{1, 0.93f, 0.8f};
        sun.intensity = 1.2f;
        // Given relative to the camera's turn, so the light falls from the same side of the
        // picture if CameraTurn changes.
        sun.GetTransform().SetEulerAngles({45, CameraTurn + 50, 0});

        // Take calls Render itself for each picture, so the camera need not take part in frames.
        _camera.SetEnabled(false);
        _camera.flat = true;
        _camera.clearMode = ClearMode::Color;
        // Clear pixels are how Smoothed tells empty samples from the model, so the background must
        // keep alpha 0.
        _camera.backgroundColor = Color::Clear();
        _camera.targetTexture = std::make_shared<RenderTexture>(Side * Samples, Side * Samples, 24);
    }

    Texture StripOf(const Template& model, float width) {
        // The sprites lie flat on the sea, so a frame shows a square of it: the map's camera shortens that again.
        const float shortening = std::sin(CameraTilt * RadiansPerDegree);
        // For a width of 9 this is 4.5 * 0.707 = 3.18, and the aspect of 1.41 brings the
        // horizontal half back to 4.5. The view is thus wider than high on a square target, which
        // stretches the picture upwards.
        _camera.flatSize = width / 2 * shortening;
        _camera.SetAspect(1 / shortening);
        LookAt({}, CameraTilt);
        SceneObject& ship = model.Instantiate();
        Float(ship);
        Texture strip(Side * Frames, Side);
        for (int frame = 0; frame < Frames; ++frame) {
            // Steps of 15 degrees: frame 0 heads -45, frame 1 heads -30 and frame 23 heads 300. A
            // further one would repeat frame 0.
            ship.GetTransform().SetEulerAngles({0, BaseHeading + 360.f * float(frame) / Frames, 0});
            // Frames stand side by side from the left: frame 23 starts at pixel 2944 and ends at
            // the strip's edge, 3072.
            Paste(Take(Samples), strip, frame * Side, 0);
        }
        // Removed at once, because the next picture is taken without a frame of the loop in
        // between.
        ship.DestroyNow();
        return strip;
    }

    /// From a little above.
    Texture PortraitOf(const Template& tower) {
        constexpr float Width = 5.2f, MiddleHeight = 2.1f, Tilt = 22;
        _camera.flatSize = Width / 2;
        // Undoes the stretched aspect that a strip leaves behind.
        _camera.SetAspect(1);
        LookAt({0, MiddleHeight, 0}, Tilt);
        SceneObject& model = tower.Instantiate();
        const Texture portrait = Take(PortraitSamples);
        model.DestroyNow();
        return portrait;
    }

private:
    void LookAt(const Vector3& point, float tilt) {
        constexpr float Distance = 30;
        Transform& place = _camera.GetTransform();
        // The turn has to come before the position, which is worked out from the new forward
        // direction. In a flat view the distance does not change the size; it only keeps the
        // camera clear of the model.
        place.SetEulerAngles({tilt, CameraTurn, 0});
        place.SetPosition(point - place.Forward() * Distance);
    }
    Texture Take(int samples) {
        Texture large(Side * Samples, Side * Samples);
        // The order matters: the pixels can be read back only after the graphics have drawn into
        // the target.
        _camera.Render();
        _graphics.Run(RenderTargets{{_camera.targetTexture.Get()}});
        _graphics.ReadPixels(0, 0, large);
        return Smoothed(large, samples);
    }

    Graphics& _graphics;
    Camera& _camera = SceneObject::Create("Camera").Add<Camera>();
};

}  // namespace

int main(int count, char** words) {
    std::filesystem::path folder;
    Core::CommandLine line("Draws the sprites that show models: the world map's ships and the power towers.",
                           "Run it after a change of these models. It needs no display.");
    line.Add("[folder]", &folder, "where they go, in place of the content");
    return line.Run(count, words, [&] {
        Runtime runtime(Clock::Mode::Stepped);
        // The default folder comes from a service, so it can be filled in only once the runtime
        // exists.
        if (folder.empty()) folder = runtime.Service<Folders>().content;
        // Checked before the drawing starts, so an unusable folder ends the run early.
        Core::RequireWritable(folder);
        DrawOffscreen(runtime);
        const auto write = [&folder](const std::string& path, const Texture& picture) {
            const auto file = folder / (path + ".png");
            ReplaceFile(file, EncodePng(picture));
            std::cout << file.string() << '\n';
        };
        Studio studio(runtime);
        for (const Ship& ship : Ships)
            write(std::string("ShipFrames/") + ship.name, studio.StripOf(*AssetAt<Template>(ship.model), ship.width));
        // A std::string for each name, since two plain character pointers could not be joined with
        // '+' below.
        for (const std::string tower : Towers)
            write("Assets/PublicAssets/Icons/PowerTower/ui_icon_" + tower,
                  studio.PortraitOf(*AssetAt<Template>("Models/Port/PowerTowers.model#" + tower)));
        return 0;
    });
}
