/*
 * Runs a building model's state controller through its states in simulated time and reads back
 * what is drawn. The fixture builds one model with a main and a sub state object, whose renderers
 * carry named materials, so that a look can be compared as a list of names. A test sets a state on
 * the controller, skips time and checks the names, the dissolve value and the smoke. Delays and
 * durations are set by hand, which makes the moments at which the tests look computable.
 */
#include <gmock/gmock.h>

#include "base/scene/buildings/BuildingStateController.h"
#include "base/scene/buildings/BuildingStateObject.h"
#include "engine/TestWorld.h"
#include "engine/view/MeshRenderer.h"

namespace {

using Engine::Material;
using Engine::SceneObject;
using testing::ElementsAre;

/// A main building of two renderers, with three slots and with one, a shed beside it, and smoke.
class BuildingStateTest : public testing::Test {
protected:
    // Runs after the member initialisers have made the objects, and before a state is set. The
    // times add up to a level-up of 2 s: 0.5 s of waiting, 1 s of dissolving and 0.5 s until the
    // smoke shows.
    BuildingStateTest() {
        main.emptyMaterial = shedStates.emptyMaterial = Named("empty", "CustomShader/XRay");
        main.buildingDelay = main.idleObjShowDelay = 0.5f;
        main.dissovleDuration = 1;
        main.idleObjs.Add() = &smoke;
        shedStates.objectType = BuildingStateObject::ObjectType::Sub;
    }

    static std::shared_ptr<Material> Named(const std::string& name, const char* shader) {
        const auto material = std::make_shared<Material>(shader);
        material->name = name;
        return material;
    }
    static Engine::Renderer& Drawn(SceneObject& parent, std::initializer_list<const char*> names,
                                   const char* shader = "CustomShader/DiffuseSpecEmissionMap") {
        auto& renderer = SceneObject::Create("Part", &parent).Add<Engine::MeshRenderer>();
        for (const char* name : names) renderer.materials.Add() = Named(name, shader);
        return renderer;
    }
    // An empty list means that nothing is drawn, because the renderers of this fixture have at
    // least one material each.
    static std::vector<std::string> Look(const Engine::Renderer& renderer) {
        std::vector<std::string> names;
        if (renderer.IsActiveAndEnabled())
            for (const auto& material : renderer.materials) names.push_back(material.Get()->name);
        return names;
    }
    float Dissolve() const { return walls.SharedMaterial()->Number("Dissolve"); }

    // Initialisation follows the order of declaration: the model must exist before the components
    // on it, and both state objects before the parts created under them. The references own
    // nothing; the world is declared first and so is destroyed last.
    Engine::TestWorld world;
    SceneObject& model = SceneObject::Create("Model");
    BuildingStateController& states = model.Add<BuildingStateController>();
    BuildingStateObject& main = SceneObject::Create("Main", &model).Add<BuildingStateObject>();
    BuildingStateObject& shedStates = SceneObject::Create("Sub", &model).Add<BuildingStateObject>();
    SceneObject& smoke = SceneObject::Create("Smoke", &main.GetObject());
    Engine::Renderer& walls = Drawn(main.GetObject(), {"brick", "glass", "tiles"});
    Engine::Renderer& flag = Drawn(main.GetObject(), {"cloth"}, "Unlit");
    Engine::Renderer& shed = Drawn(shedStates.GetObject(), {"wood"});
};

TEST_F(BuildingStateTest, EachStillStateHasItsLook) {
    using enum BuildingState;
    using Names = std::vector<std::string>;
    // The empty material has to fill all three slots of the walls, not just the first.
    const Names own{"brick", "glass", "tiles"}, empty(3, "empty");
    struct Case {
        BuildingState state;
        Names walls, shed;
        bool smokes;
    };
    // As a static renderer the flag keeps its cloth in all four states.
    main.staticRenderers.Add() = &flag;
    // The cases share one controller, so a state starts from the look that the last one left. Idle
    // comes last and shows that the replaced materials are given back.
    for (const Case& c : {Case{Building, empty, {}, false}, Case{Upgrading, empty, {"wood"}, false},
                          Case{Preview, empty, {}, false}, Case{Idle, own, {"wood"}, true}}) {
        SCOPED_TRACE(Core::EnumText(c.state));
        states.SetState(c.state);
        EXPECT_EQ(Look(walls), c.walls);
        EXPECT_EQ(Look(shed), c.shed);
        EXPECT_THAT(Look(flag), ElementsAre("cloth"));
        EXPECT_EQ(smoke.IsActive(), c.smokes);
    }
    EXPECT_THROW(states.SetState(BuildingState(6)), std::out_of_range);
}

TEST_F(BuildingStateTest, ALevelUpWaitsDissolvesAndBeginsToWork) {
    states.SetToLevelUp();
    world.Skip(0.4);
    EXPECT_THAT(Look(walls), ElementsAre());
    // Now at 1 s: 0.5 s of waiting and half of the 1 s dissolve, hence 0.5. The margin leaves room
    // for the length of a step.
    world.Skip(0.6);
    EXPECT_NEAR(Dissolve(), 0.5, 0.06);
    EXPECT_EQ(walls.SharedMaterial()->GetShader()->name, "CustomShader/DiffuseSpecEmissionMapBuild");
    EXPECT_THAT(Look(flag), ElementsAre()) << "it cannot dissolve";
    // At 1.7 s the dissolve, which ended at 1.5 s, has handed back the original materials, but the
    // smoke is not due until 2 s.
    world.Skip(0.7);
    EXPECT_THAT(Look(walls), ElementsAre("brick", "glass", "tiles"));
    EXPECT_THAT(Look(flag), ElementsAre("cloth"));
    EXPECT_FALSE(smoke.IsActive());
    world.Skip(0.5);
    EXPECT_TRUE(smoke.IsActive());
    EXPECT_FALSE(main.IsChanging());
}

TEST_F(BuildingStateTest, ADestroyedModelGoesOnceAndCanComeBack) {
    states.SetToDestroy();
    // Destruction has no delay before it: after 0.75 s of the 1 s dissolve the value has fallen
    // from 1 to 0.25.
    world.Skip(0.75);
    EXPECT_NEAR(Dissolve(), 0.25, 0.06);
    world.Skip(0.5);
    EXPECT_FALSE(model.IsActive());
    model.SetActive(true);
    // Longer than a whole dissolve, so a destruction that started again on activation would have
    // hidden the model by now.
    world.Skip(2);
    EXPECT_TRUE(model.IsActive()) << "the destruction was over";
}

TEST_F(BuildingStateTest, AStateThatWasCutShortOrSetUnseenIsShownOnTheReturn) {
    states.SetToLevelUp();
    world.Skip(1);
    // Cuts the level-up in the middle of its dissolve. On the return it starts over with the wait,
    // so the walls are hidden again and 2.3 s cover the full 2 s.
    model.SetActive(false);
    model.SetActive(true);
    EXPECT_THAT(Look(walls), ElementsAre());
    world.Skip(2.3);
    EXPECT_TRUE(smoke.IsActive());

    model.SetActive(false);
    states.SetToBuilding();
    model.SetActive(true);
    EXPECT_THAT(Look(walls), testing::Each("empty"));
}

TEST_F(BuildingStateTest, AStateWaitsForTheSubBuildingsAndCoversThem) {
    SceneObject& prototype = SceneObject::Create("Annex");
    Drawn(prototype, {"annex"});
    const auto setting = std::make_shared<BuildingObjectSetting>();
    setting->SubBuildings.Add()->template_ = std::make_shared<Engine::Template>(prototype);
    states.buildingObjectsSetting = setting;
    states.SetAnchors();
    states.SetToBuilding();
    // The state is set, but the annex has not been instantiated yet, so the walls keep their own
    // look.
    world.Skip(0.2);
    EXPECT_THAT(Look(walls), ElementsAre("brick", "glass", "tiles"));

    InstantiateManager::Instance()->SetShoudInstantiateNow(true);
    world.Skip(0.2);
    EXPECT_THAT(Look(walls), testing::Each("empty"));
    // The shed's own part and the annex. The annex arrived after the state was set and must still
    // be hidden, as sub-buildings are while building.
    const auto parts = shedStates.GetObject().GetAllInChildren<Engine::Renderer>();
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_FALSE(parts[1]->IsEnabled());
}

}  // namespace
