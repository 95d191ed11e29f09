/*
 * Checks the shipyard's 3D stage, its air and a painted ship shadow on objects read from JSON,
 * without a client or a server. The stage and the environment setting overwrite the render
 * settings of the world as soon as they are instantiated and give them back when they are
 * destroyed. A test therefore writes its own values first, then makes the object, and calls
 * DestroyNow before it looks at what was restored.
 */
#include "ships/screens/shipyard/ShipyardManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/render/Mesh.h"
#include "engine/view/MeshRenderer.h"
#include "render/environment/EnvironmentWorld.h"
#include "ships/screens/details/ShipPreviewShadow.h"
#include "ships/screens/shipyard/ShipyardEnvironmentSetting.h"

namespace {

struct ShipyardStageTest : testing::Test {
    Engine::SceneObject& Make(std::string_view json) { return world.Read(json)->Instantiate(); }
    /// From x = 2 to x = 6, 2 high and 2 wide.
    Engine::SceneObject& MakeHull() {
        Engine::SceneObject& hull = Make(R"({"position": [4, 0, 0], "components": {"MeshRenderer": {}}})");
        const auto mesh = std::make_shared<Engine::Mesh>();
        mesh->vertices = {{-2, -1, -1}, {2, 1, 1}};
        mesh->FitBounds();
        hull.Get<Engine::MeshRenderer>()->mesh = mesh;
        // Each hull gets a material of its own; with a shared one, marking one hull would mark the
        // other too.
        hull.Get<Engine::Renderer>()->SetMaterial(std::make_shared<Engine::Material>("Hull"));
        return hull;
    }

    EnvironmentWorld world;
    // Refers into world and so has to be declared after it, since members are initialised in the
    // order of their declaration.
    Engine::RenderSettings& settings = world.settings;
};

TEST_F(ShipyardStageTest, FitsItselfToTheShipAndRestoresTheShadows) {
    settings.shadows.distance = 70;
    Engine::SceneObject& stage = Make(R"({"components": {"ShipyardManager":
        {"cell_grid": "@Grid", "fakeshadow_plane": "@Shade", "shipyardWorldScaleFactor": 2}},
        "children": [{"name": "Grid", "components": {"MeshRenderer": {}}}, {"name": "Shade"}]})");
    auto& manager = *stage.Get<ShipyardManager>();
    const auto grid = std::make_shared<Engine::Material>("Grid");
    stage.GetInChildren<Engine::Renderer>()->SetMaterial(grid);
    EXPECT_EQ(settings.shadows.distance, 3.5f);
    EXPECT_EQ(stage.GetTransform().LocalScale(), Engine::Vector3(2, 2, 2));

    // The box also holds the world's origin.
    Engine::SceneObject& empty = Engine::SceneObject::Create("Turret");
    Engine::SceneObject& hull = MakeHull();
    const auto paint = std::make_shared<Engine::Texture>(1, 1), bumps = std::make_shared<Engine::Texture>(1, 1);
    hull.Get<Engine::Renderer>()->SharedMaterial()->Set("_MainTex", paint);
    hull.Get<Engine::Renderer>()->SharedMaterial()->Set("_BumpMap", bumps);
    manager.InitializeShipAndProps(hull, {}, {&empty}, {}, {});
    EXPECT_EQ(paint->anisoLevel, 8);
    EXPECT_EQ(bumps->anisoLevel, 8);
    // The box reaches from 0 to 6 in x and from -1 to 1 in y and z. Its half sizes are 3, 1 and 1,
    // and the radius is their length, sqrt(9 + 1 + 1). Without the origin x would start at 2 and
    // give sqrt(6).
    EXPECT_FLOAT_EQ(manager.ShipRadius(), std::sqrt(11.0f));
    EXPECT_FLOAT_EQ(grid->Number("_RadiusRange"), std::sqrt(11.0f));
    EXPECT_FLOAT_EQ(stage.GetTransform().Find("Shade")->LocalScale().x, std::sqrt(11.0f) / 9);
    // An object without a renderer spans nothing, so the grid's range drops to 0 and does not keep
    // the ship's radius.
    manager.CalculateRadiusOrSetGridRange({&empty}, true);
    EXPECT_EQ(grid->Number("_RadiusRange"), 0);

    stage.DestroyNow();
    EXPECT_EQ(settings.shadows.distance, 70);
}

TEST_F(ShipyardStageTest, OnlyTheChosenPiecesShine) {
    auto& manager = *Make(R"({"components": {"ShipyardManager": {}}})").Get<ShipyardManager>();
    Engine::SceneObject &hull = MakeHull(), &turret = MakeHull();
    const auto shines = [](const Engine::SceneObject& piece) {
        return piece.Get<Engine::Renderer>()->SharedMaterial()->Number("_IsFocus");
    };
    manager.HighLightShipPart({&hull, &turret}, {&hull}, Engine::Color::White());
    // The second call has to put out the hull that the first one lit, so it needs the whole list
    // as well as the chosen piece.
    manager.HighLightShipPart({&hull, &turret}, {&turret}, Engine::Color::White());
    EXPECT_EQ(shines(hull), 0);
    EXPECT_EQ(shines(turret), 1);
}

TEST_F(ShipyardStageTest, TheAirFromBeforeComesBack) {
    settings.fog = {.on = true, .density = 0.3f};
    settings.ambient.sky = Engine::Color::Black();
    Engine::SceneObject& stage = Make(R"({"components": {"ShipyardEnvironmentSetting": {"_SkyColor": "#ffffff"}}})");
    EXPECT_FALSE(settings.fog.on);
    EXPECT_EQ(settings.ambient.sky, Engine::Color::White());
    stage.DestroyNow();
    EXPECT_TRUE(settings.fog.on);
    EXPECT_EQ(settings.fog.density, 0.3f);
    EXPECT_EQ(settings.ambient.sky, Engine::Color::Black());
}

TEST_F(ShipyardStageTest, APaintedShadowFitsTheTypeOfTheShip) {
    using enum GameLogic::UnitType;
    auto& shadow =
        *Make(R"({"components": {"ShipPreviewShadow": {"_shadow": "@Shade"}}, "children": [{"name": "Shade"}]})")
             .Get<ShipPreviewShadow>();
    // One shadow goes through the types in turn, so a size has to be set outright and not
    // multiplied onto the last: the carrier's 1.5 by 4 must leave no trace in the destroyer's 0.5
    // by 2.
    for (const auto& [type, size] :
         {std::pair(AircraftCarrier, Engine::Vector3(1.5f, 4, 0)), std::pair(Destroyer, Engine::Vector3(0.5f, 2, 0)),
          std::pair(Battleship, Engine::Vector3(0.5f, 3, 0)), std::pair(Cannon, Engine::Vector3(0.5f, 3, 0)),
          std::pair(Submarine, Engine::Vector3(0.5f, 2, 0))}) {
        shadow.Resize(type);
        EXPECT_EQ(shadow.GetTransform().Find("Shade")->LocalScale(), size) << Core::EnumName(type);
    }
}

}  // namespace
