/*
 * Tests how a ship model is put together from a hull and its parts, how one kind of part is
 * swapped, and how a part fades in. The builder on the object "Place" loads asynchronously and
 * reports each kind through its own callback; the callbacks write names into heard, which is
 * compared after Settle(). The tests also cover requests that are overtaken or cancelled, the
 * exchange of materials, and the creator component that builds on a flag.
 */
#include "ships/scene/models/AvatarProcessorInterface.h"

#include "battle/BattleTypes.h"
#include "ships/scene/models/AvatarCreator.h"
#include "ships/scene/models/AvatarProcessor.h"
#include "ships/scene/models/ModelWorld.h"
#include "ships/scene/models/ShipDisplayProcess.h"
#include "ships/screens/shipyard/ShipyardObjectInfo.h"

namespace {

using testing::ElementsAre;

class AvatarProcessorInterfaceTest : public ModelWorld {
protected:
    AvatarProcessorInterfaceTest() { builder.useHighPoly = false; }

    AvatarProcessorInterface::PartsCallback Noting() {
        return {&builder, [this](auto parts) { heard.push_back(NamesOf(parts)); }};
    }
    AvatarProcessorInterface::BuildOptions NotingAll() {
        return {.onCreateShipDone = {&builder, [this](auto& model) { heard.push_back({model.Name()}); }},
                .onCreateWeaponDone = Noting(),
                .onCreateArmorDone = Noting(),
                .onCreateOtherDone = Noting(),
                .onCreateEngineDone = Noting(),
                .onInitDone = {&builder, [this](auto&) { heard.push_back({"done"}); }}};
    }
    void Build(const AvatarProcessorInterface::BuildOptions& options) {
        builder.InitAvatarData(UnitType::Destroyer, TestLevel, normal, options);
        Settle();
    }
    AvatarProcessor& Body() { return *place.GetInChildren<AvatarProcessor>(); }

    Engine::SceneObject& place = Engine::SceneObject::Create("Place");
    // Members are initialised in the order of their declaration, so place has to stand before the
    // builder that is added to it.
    AvatarProcessorInterface& builder = place.Add<AvatarProcessorInterface>();
    std::vector<Names> heard;
    // The callbacks in their required order: hull, weapons, armor, other pieces, engine, and
    // "done" last.
    const std::vector<Names> whole{{"Hull"}, {"Gun", "Tubes"}, {"Plates"}, {"Tower"}, {"Screws"}, {"done"}};
};

TEST_F(AvatarProcessorInterfaceTest, BuildsKindByKindOnItsLayerAndSwapsOneKind) {
    place.layer = 7;
    builder.blackMaterial = std::make_shared<Engine::Material>("Black");
    // No model exists yet, so this change has nothing to act on. Its callback stays silent, or
    // heard would not equal whole below.
    builder.ChangeAvatarData(GameLogic::PartType::Armor, 0, 0, Noting());
    auto options = NotingAll();
    options.setBlack = true;
    Build(options);
    EXPECT_EQ(std::exchange(heard, {}), whole);
    EXPECT_FALSE(Body().FindPartSceneObject("w1"));
    EXPECT_EQ(Body().FindPartSceneObject("w2")->Parent()->Name(), "LODModel");

    builder.ChangeAvatarData(GameLogic::PartType::Weapon, 121, 3, Noting());
    builder.ChangeAvatarData(GameLogic::PartType::Armor, 0, 0, Noting());
    builder.ChangeAvatarData(GameLogic::PartType::Engine, 999, 1, Noting());
    builder.ChangeAvatarData(GameLogic::PartType::Support, 21, 1, Noting());
    Settle();
    // Each change answers once, in the order asked. Part 121 puts an empty piece in the gun's
    // place, 0 brings back the default plates, and the unknown 999 removes the screws. Support
    // gives an empty list and leaves the tower standing.
    EXPECT_EQ(heard, (std::vector<Names>{{"EmptyPart", "Tubes"}, {"Plates"}, {}, {}}));
    EXPECT_THAT(ShownBelow(place), ElementsAre("Flag", "Hull", "Plates", "Tower", "Tubes"));
    EXPECT_THAT(MaterialsBelow(place), ElementsAre("Black"));
    // The place's layer reaches the swapped pieces too; objects with a ShipyardObjectInfo are the
    // exception and stay on layer 0.
    for (const Engine::Transform* piece : place.GetAllInChildren<Engine::Transform>())
        EXPECT_EQ(piece->GetObject().layer, piece->Get<ShipyardObjectInfo>() ? 0 : 7);
}

TEST_F(AvatarProcessorInterfaceTest, OnlyTheLatestRequestOfALivingPlaceCounts) {
    Build({});
    // The first must be loaded, the second is at hand.
    builder.InitAvatarData(UnitType::Destroyer, 1, normal, NotingAll());
    Build(NotingAll());
    EXPECT_EQ(std::exchange(heard, {}), whole);
    // The overtaken request left neither callbacks nor a second model, and the model from the
    // first Build() is gone.
    EXPECT_EQ(place.GetTransform().ChildCount(), 1);

    builder.InitAvatarData(UnitType::Destroyer, 2, normal, NotingAll());
    builder.DestroyAvatar();
    Settle();
    EXPECT_EQ(place.GetTransform().ChildCount(), 0);
    builder.InitAvatarData(UnitType::Destroyer, 8, normal, NotingAll());
    Settle();
    EXPECT_THAT(world.complaints, testing::Contains("There's No Avatar Data! type:Destroyer,level:8"));

    world.complaints.clear();
    builder.InitAvatarData(UnitType::Destroyer, 3, normal, NotingAll());
    place.Destroy();
    Settle();
    // heard was last emptied before the cancelled request, so this covers three cases: a model
    // destroyed while loading, a level without data, and a place destroyed while loading.
    EXPECT_THAT(heard, ElementsAre());
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST_F(AvatarProcessorInterfaceTest, ACallbackMayAskForAnotherModel) {
    Build({});
    auto options = NotingAll();
    options.onCreateShipDone = {
        &builder, [this](auto& model) {
            heard.push_back({model.Name()});
            // Asks for the same data while the build is still going through its callbacks. The
            // order and number of the calls must not change.
            Resources().GetSeparateAvatarData(UnitType::Destroyer, TestLevel, {&builder, [](auto&&...) {}});
        }};
    Build(options);
    EXPECT_EQ(heard, whole);
}

TEST_F(AvatarProcessorInterfaceTest, TheLevelsMaterialsReplaceThoseOfTheirNames) {
    const auto paintFlag = [](Engine::SceneObject& model) {
        model.GetTransform().Find("Flag")->Get<Engine::Renderer>()->SetMaterial(
            Engine::AssetAt<Engine::Material>("btHull"));
    };
    // paintFlag runs at the end of the build, so the flag shows whether a material set that late
    // is still exchanged for the level's own.
    Build({.onInitDone = {&builder, paintFlag}, .changeToHighMaterial = true});
    const auto materialOf = [&](const char* path) {
        return Body().GetTransform().Find(path)->Get<Engine::Renderer>()->SharedMaterial();
    };
    EXPECT_EQ(materialOf("Flag")->Number("_LightFactor"), 1.2f);
    EXPECT_EQ(materialOf("LODModel/Gun/LODModel/LOD0")->Number("_LightFactor"), 1.f);
    EXPECT_EQ(materialOf("LODModel/LOD2")->GetShader()->name, "CustomShader/EnvEmissionGlass");

    // A weak pointer does not keep the material alive, so its expiry proves that destroying the
    // model released the last owner.
    const std::weak_ptr<Engine::Material> copy = materialOf("Flag");
    builder.DestroyAvatar();
    Settle();
    EXPECT_TRUE(copy.expired());
}

TEST_F(AvatarProcessorInterfaceTest, TheDevelopersCreatorBuildsAndSwapsWhenToldTo) {
    auto& creator = place.Add<AvatarCreator>();
    creator.useHighPoly = true;
    SetField(creator, "bakeAllPart", Engine::Value(true));
    // useHighPoly was set to true just before, but setting bakeAllPart has turned it off again.
    EXPECT_EQ(std::pair(creator.shipType.Get(), creator.useHighPoly.Get()), std::pair(UnitType::Battleship, false));
    creator.shipType = UnitType::Destroyer;
    creator.shipLevel = TestLevel;
    creator.refreshShip = true;
    Settle();
    EXPECT_THAT(ShownBelow(place), ElementsAre("Flag", "Hull"));
    creator.weaponPartID = 121;
    creator.updateShip = true;
    Settle();
    // The new part id takes effect through updateShip, which also brings the other kinds. As in
    // the swap above, weapon 121 shows the tubes without the gun.
    EXPECT_THAT(ShownBelow(place), ElementsAre("Flag", "Hull", "Plates", "Screws", "Tower", "Tubes"));
}

TEST_F(AvatarProcessorInterfaceTest, APartFadesInForTwoSecondsWhileItsEffectsWait) {
    Build({});
    Engine::SceneObject& part = *Body().FindPartSceneObject("a0");
    const Engine::SceneObject& effect = TestModel("Flag")->Instantiate(&part);
    const Engine::Renderer& piece = *part.GetInChildren<Engine::Renderer>();
    const auto look = [&] {
        return std::pair(int(std::lround(piece.SharedMaterial()->Number("Dissolve") * 100)),
                         piece.shadowCasting.Get() == Engine::ShadowCasting::On);
    };
    const auto wait = [&](int tenths) {
        while (tenths-- > 0) world.Step(0.1);
    };
    auto& process = part.Add<ShipDisplayProcess>();
    int finished = 0;
    process.ShowDisplay({&process, [&] { ++finished; }});
    EXPECT_EQ(look(), std::pair(0, false));
    EXPECT_EQ(piece.SharedMaterial()->Number("_EdgeAroundPower"), 3.62f);
    // The fade works on a copy of the material: the shared asset has not gained the property.
    EXPECT_FALSE(Engine::AssetAt<Engine::Material>("Materials/Ship")->Has("_EdgeAroundPower"));
    wait(10);
    EXPECT_EQ(look(), std::pair(50, false));
    wait(3);
    // 1.3 of 2 seconds give 65 percent. The shadow comes on between 50 and 65 percent, well before
    // the end.
    EXPECT_EQ(look(), std::pair(65, true));
    wait(20);
    EXPECT_EQ(std::tuple(look(), finished, effect.IsActive()), std::tuple(std::pair(100, true), 1, false));
    process.PlayCachedParticle();
    EXPECT_TRUE(effect.IsActive());

    process.ShowDisplay({&process, [&] { ++finished; }});
    builder.StopAllAnimation();
    // Stopping jumps to the finished look at once but drops the callback, so finished is still 1
    // after three more seconds.
    EXPECT_EQ(look(), std::pair(100, true));
    wait(30);
    EXPECT_EQ(finished, 1);
}

}  // namespace
