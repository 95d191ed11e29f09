/*
 * Sets up a copy of the game content in the test world's own folder and adds one small destroyer
 * made of boxes. The constructor copies first and writes the extra files after, so that a test
 * finds real and made-up ships side by side. The remaining methods let frames pass and turn
 * templates, transforms and renderers into names, which tests then compare.
 */
#pragma once

#include <filesystem>
#include <set>

#include "battle/UnitType.h"
#include "engine/view/MeshRenderer.h"
#include "resources/loading/LoadingWorld.h"
#include "ships/scene/models/AvatarResourceManager.h"

/// Has the game's own ships. A destroyer of level 9 is the test's, whose parts have telling names.
class ModelWorld : public testing::Test {
protected:
    using UnitType = GameLogic::UnitType;
    using Names = std::vector<std::string>;
    // Must agree with the name Destroyer9.asset that the constructor writes.
    static constexpr int TestLevel = 9;

    ModelWorld() {
        // The source path is relative to the working directory, so the tests must be started where
        // `content` lies.
        const std::filesystem::path content = std::filesystem::absolute("content"), own = world.folder.path / "content";
        for (const char* path : {"Models", "Materials", "MaterialBaker.template", "ShipFrames",
                                 "Assets/PublicAssets/Models/Part", "Assets/PublicAssets/Prefabs"}) {
            // Copying fails if the folder above the target does not exist, as with
            // Assets/PublicAssets/Models/Part.
            std::filesystem::create_directories((own / path).parent_path());
            std::filesystem::copy(content / path, own / path, std::filesystem::copy_options::recursive);
        }
        world.Write("Test.model", R"(
import Models/Ships/Roles
model Hull from Body
box 2 3 6 steel
slot attack_body
model Block from Part
box 1 1 1 steel
model Gun from Block
slot attack_gun
model Tubes from Block
slot attack_tubes
model Plates from Block
pieces +ShipyardObjectInfo isDissovable=true
model Tower from Block
model Screws from Block
model EmptyPart
model Flag
box 1 1 1 red
)");
        world.Write("btHull.mat", R"({"shader": "Plain"})");
        // The order of EquipTemplates is the order in which dynamic parts are answered; the
        // EmptyPart of part 21 keeps Tubes in third place. Only BaseShip is given and no
        // BaseShip_high, so `normal` has to ask for the plain model.
        world.Write("Assets/PublicAssets/Prefabs/Ships/Destroyer9.asset", R"({
            "BaseShip": "Test.model#Hull", "OtherGO": "Test.model#Flag",
            "usedMaterials": [null, "btHull", "Materials/Glossy/Ship"],
            "allEquips": [
                {"partID": 21, "EquipTemplates": ["Test.model#Gun", "Test.model#EmptyPart", "Test.model#Tubes"]},
                {"partID": 121, "EquipTemplates": ["Test.model#EmptyPart", "Test.model#Tubes"]},
                {"partID": 22, "EquipTemplates": ["Test.model#Plates"]},
                {"partID": 23, "EquipTemplates": ["Test.model#Tower"]},
                {"partID": 24, "EquipTemplates": ["Test.model#Screws"]}]})");
        normal.useHighPoly = false;
    }

    void Settle() {
        for (int frame = 0; frame < 5; ++frame) world.Step();
    }
    static AvatarResourceManager& Resources() { return *AvatarResourceManager::Instance(); }
    static ModelTemplate TestModel(const std::string& name) {
        return Engine::AssetAt<Engine::Template>("Test.model#" + name);
    }
    static Names NamesOf(const ModelTemplates& templates) {
        Names names;
        for (const ModelTemplate& one : templates) names.push_back(one->name);
        return names;
    }
    static Names NamesOf(std::span<Engine::Transform* const> places) {
        Names names;
        // A null place is kept as "-" so that the others stay at their index.
        for (const Engine::Transform* place : places) names.push_back(place ? place->GetObject().Name() : "-");
        return names;
    }
    /// The models that are drawn below the object, by the names of their meshes.
    static std::set<std::string> ShownBelow(const Engine::SceneObject& object) {
        // A set sorts the names and drops repeats, so expectations list each mesh once, in
        // alphabetical order.
        std::set<std::string> names;
        for (const auto* renderer : object.GetAllInChildren<Engine::MeshRenderer>())
            names.insert(renderer->mesh.Get()->name);
        return names;
    }
    static std::set<std::string> MaterialsBelow(const Engine::SceneObject& object) {
        std::set<std::string> names;
        for (const auto* renderer : object.GetAllInChildren<Engine::Renderer>())
            names.insert(renderer->SharedMaterial()->name);
        return names;
    }

    Utility::Resource::LoadingWorld world;
    AvatarConfig normal;
};
