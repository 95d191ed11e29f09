/*
 * Stages scenery in the studio and writes what it sees as PNG files. Chapters are a table of names
 * and member functions, through which a caller picks what to draw; a single template can be drawn
 * as well. Nearly everything passes through one of two paths: a show is set up, left to grow and
 * taken once, while an effect is taken nine times and pasted into one strip. All of them share one
 * studio, so each path clears the stage first and leaves the screen at its usual size.
 */
#include "tools/pictures/Album.h"

#include <iostream>

#include "engine/assets/AssetNames.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TrailRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/object/Transform.h"
#include "engine/render/Picture.h"
#include "engine/view/Camera.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/PostEffect.h"

using Core::EnumText;

namespace {

constexpr int PictureWidth = 1280, PictureHeight = 720;
constexpr const char* PortShow = "Assets/PublicAssets/Show/Port.prefab";
constexpr const char* BattleShow = "Assets/PublicAssets/Show/Battle.prefab";
// Bare names, because each serves both as the picture's name and as part of the template's path.
constexpr std::array WorldShows{"World", "WorldFar", "WorldBuild"};
constexpr const char* FleetShow = "Assets/PublicAssets/Show/Fleet.prefab";
constexpr std::string_view EffectFolder = "Assets/PublicAssets/Effects/";
constexpr std::string_view BattleEffectFolder = "Assets/PublicAssets/Effects/Battle/";
constexpr std::string_view WorldEffectFolder = "Assets/PublicAssets/Effects/World/";
constexpr const char* EffectBearer = "Models/Ships/Destroyer.model";

std::string PictureNameOf(std::string_view path) {
    return std::string(Engine::WithoutExtension(Engine::FileNameOf(path)));
}

}  // namespace

// The table is static, so the span stays valid for good. It may point to private methods because
// it is made inside the class; callers invoke them on an album of their own.
std::span<const Album::Chapter> Album::Chapters() {
    static constexpr Chapter chapters[] = {
        {"shows", "the port, the battle and the world map", &Album::WriteShows},
        {"levels", "port and battle at every level of quality", &Album::WriteLevels},
        {"scenes", "the light and the water of every kind of scene", &Album::WriteSceneTypes},
        {"passes", "each full-screen pass alone", &Album::WritePasses},
        {"ships", "a sheet of all ships", &Album::WriteShips},
        {"effects", "a strip over time for each effect", &Album::WriteEffects}};
    return chapters;
}

Album::Album(Engine::Runtime& runtime, std::filesystem::path folder, GameConfig::QuilityLevel level)
    : _runtime(runtime), _studio(runtime, PictureWidth, PictureHeight), _folder(std::move(folder)), _level(level) {}

void Album::WriteShows() {
    WriteShow("Port", PortShow, EnvionmentSceneType::MainScene, _level);
    WriteShow("Battle", BattleShow, EnvionmentSceneType::PVP, _level);
    for (const std::string name : WorldShows)
        WriteShow(name, "Assets/PublicAssets/Show/" + name + ".prefab", EnvionmentSceneType::BigMap, _level);
}

void Album::WriteLevels() {
    using enum GameConfig::QuilityLevel;
    // Here the level comes from the loop and not from the album, and it goes into the name so that
    // the pictures do not overwrite each other.
    for (const auto level : {Fastest, Fast, Simple, Good, Beautiful}) {
        WriteShow("Port-" + EnumText(level), PortShow, EnvionmentSceneType::MainScene, level);
        WriteShow("Battle-" + EnumText(level), BattleShow, EnvionmentSceneType::PVP, level);
    }
}

void Album::WriteSceneTypes() {
    using enum EnvionmentSceneType;
    // These three kinds of scene are shown with the port, the four below with the battle, so that
    // only light and water differ within a group.
    for (const auto scene : {MainScene, BigMap, BigMapUI})
        WriteShow("Scene-" + EnumText(scene), PortShow, scene, _level);
    for (const auto scene : {PVE, PVP, PVPNebwie, Shipyard})
        WriteShow("Scene-" + EnumText(scene), BattleShow, scene, _level);
}

// Shows the same port once per pass. The stage is set up only for the first picture, and the
// others reuse it, switching passes in between.
void Album::WritePasses() {
    const std::vector<PostEffect*> passes = GlobalEnvironment::Instance()->GetPostEffectList();
    std::vector<bool> wereOn;
    // UseOnlyPass overwrites these switches, so they are noted by index and put back at the end.
    // Otherwise later chapters would be drawn with only the last pass.
    for (const PostEffect* const pass : passes) wereOn.push_back(pass->IsActiveAndEnabled());
    _studio.UseOnlyPass(PostEffectType::NullType);
    WriteShow("Pass-None", PortShow, EnvionmentSceneType::MainScene, _level);
    for (PostEffect* const pass : passes) {
        _studio.UseOnlyPass(pass->GetPostEffectType());
        Write("Pass-" + pass->GetObject().Name(), _studio.Take());
    }
    for (std::size_t i = 0; i < passes.size(); ++i) passes[i]->SetEnabled(wereOn[i]);
}

void Album::WriteShips() {
    WriteShow("Ships", FleetShow, EnvionmentSceneType::Shipyard, _level);
}

void Album::WriteEffects() {
    // The test on the path's start also takes in the folders below, such as those for battle and
    // world effects.
    for (const std::string& path : _runtime.Service<Engine::Assets>().Files())
        if (path.starts_with(EffectFolder) && path.ends_with(".prefab")) WriteStrip(path);
}

void Album::WriteTemplate(const std::string& path) {
    if (path.starts_with(EffectFolder)) return WriteStrip(path);
    _studio.Clear();
    _studio.Open(EnvionmentSceneType::MainScene, _level);
    // Adding a template that brings a camera already looks through it. Only without one is the
    // studio's own camera fitted around the stage.
    if (!_studio.Add(path).GetInChildren<Engine::Camera>()) _studio.Frame(_studio.StageBounds());
    _studio.Wait(1);
    Write(PictureNameOf(path), _studio.Take());
}

// The order matters: the scene is opened on an empty stage, and the template is added after it, so
// its growing time does not include the loading of the water.
void Album::WriteShow(const std::string& name, const std::string& path, EnvionmentSceneType scene,
                      GameConfig::QuilityLevel level) {
    constexpr double GrowingSeconds = 4;
    _studio.Clear();
    _studio.Open(scene, level);
    _studio.Add(path);
    _studio.Wait(GrowingSeconds);
    Write(name, _studio.Take());
}

void Album::WriteStrip(const std::string& path) {
    // One pause before each of the nine tiles, short at first because effects change fastest at
    // the start. They add up to 2.27 seconds, and each picture taken adds a frame.
    static constexpr double Pauses[] = {0.03, 0.07, 0.1, 0.12, 0.15, 0.2, 0.3, 0.5, 0.8};
    constexpr Engine::Vector3 Heading{0, 90, 0};
    constexpr int Columns = 3, Width = PictureWidth / Columns, Height = PictureHeight / Columns;
    _studio.Clear();
    _studio.Open(EnvionmentSceneType::PVP, _level);
    // Tiles are 426 by 240, so this draws at 852 by 480 and each is halved later.
    _studio.Resize(2 * Width, 2 * Height);                              // for smooth edges
    const float size = path.starts_with(WorldEffectFolder) ? 0.3f : 1;  // for a tile, or a ship
    // The box is the same for all effects of a kind, so their sizes can be compared between
    // strips.
    _studio.Frame({Engine::Vector3{0, 2.5f, 0} * size, Engine::Vector3{8, 6, 8} * size}, {0.3f, 0.4f, -0.85f});
    Engine::SceneObject& effect = _studio.Add(path);
    const auto* const particles = effect.GetInChildren<Engine::ParticleSystem>();
    effect.GetTransform().SetLocalEulerAngles(Heading);
    if (effect.GetInChildren<Engine::TrailRenderer>()) {
        effect.GetTransform().SetLocalPosition({-6, 0.3f, 0});
        // Twelve units at an even speed in 2.5 seconds, about as long as the strip lasts, so the
        // trail is seen along its whole way.
        MoveLocallyTo(effect.GetTransform(), {6, 0.3f, 0}, 2.5f).With(Engine::Ease::Linear);
    } else if (particles && particles->loops && path.starts_with(BattleEffectFolder)) {
        // The ship is a second object on the stage with the same heading as the effect, and the
        // next Clear removes both.
        _studio.Add(EffectBearer).GetTransform().SetLocalEulerAngles(Heading);
    }
    Engine::Texture strip(PictureWidth, PictureHeight);
    strip.pixels.resize(PictureWidth * PictureHeight);
    for (int index = 0; index < Columns * Columns; ++index) {
        _studio.Wait(Pauses[index]);
        // Columns start at 0, 427 and 854, which leaves a line of one pixel between tiles and ends
        // exactly at 1280. Rows start at 480, 240 and 0, the first tiles at the highest.
        Paste(Resize(_studio.Take(), Width, Height), strip, index % Columns * (Width + 1),
              PictureHeight - (index / Columns + 1) * Height);
    }
    // Nothing else sets the size again, so without this the next show would come out as small as
    // the tiles were drawn.
    _studio.Resize(PictureWidth, PictureHeight);
    Write("Effect-" + PictureNameOf(path), strip);
}

void Album::Write(const std::string& name, const Engine::Texture& picture) const {
    const std::filesystem::path file = _folder / (name + ".png");
    Engine::ReplaceFile(file, EncodePng(picture, Engine::PngColors::WithoutAlpha));
    // Flushes each time, so that the path appears as soon as its file is written.
    std::cout << file.string() << std::endl;
}
