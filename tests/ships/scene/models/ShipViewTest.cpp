/*
 * Follows a ship's view from the models it is given to the objects in the scene. InitViewData
 * hands over the models; CreateView builds them below the place root and, unless told false, also
 * makes a copy of the unit that a cutscene can borrow. The tests read names, layers, materials and
 * detail levels back from the scene. The last two turn to the AvatarProcessor on the built body,
 * which handles part slots and merges objects into one mesh, so they too need CreateView first.
 */
#include "ships/scene/models/ShipView.h"

#include "engine/motion/Animator.h"
#include "engine/view/DetailGroup.h"
#include "engine/view/Layers.h"
#include "ships/scene/models/AvatarProcessor.h"
#include "ships/scene/models/ModelWorld.h"

namespace {

using Engine::SceneObject;
using testing::ElementsAre;

class ShipViewTest : public ModelWorld {
protected:
    // The view's fields are written by name and must be in place before CreateView is called. The
    // offset of 2 upwards shows again in the cutscene test.
    ShipViewTest() {
        unit.layer = 3;
        unit.Add<Engine::Animator>();
        WriteField(view, "_rootParent", Engine::ToValue(&unit.GetTransform()));
        WriteField(view, "_placeRoot", Engine::ToValue(&place.GetTransform()));
        WriteField(view, "_offset", Engine::ToValue(Engine::Vector3{0, 2, 0}));
        // The position in the dynamic list gives the slot name: Gun is d0, EmptyPart d1, the null
        // d2 and Tubes d3.
        view.InitViewData(TestModel("Hull"), {TestModel("Plates")},
                          {TestModel("Gun"), TestModel("EmptyPart"), nullptr, TestModel("Tubes")}, TestModel("Flag"));
    }

    /// The copies of the unit.
    std::vector<SceneObject*> Clones() {
        std::vector<SceneObject*> clones;
        for (const ShipView* other : world.GetScenes().FindAll<ShipView>())
            if (other != &view) clones.push_back(&other->GetObject());
        return clones;
    }
    static std::set<int> LayersBelow(const SceneObject& object) {
        std::set<int> layers;
        for (const auto* piece : object.GetAllInChildren<Engine::Transform>()) layers.insert(piece->GetObject().layer);
        return layers;
    }
    static std::vector<float> HeightsOf(const Engine::DetailGroup& group) {
        std::vector<float> heights;
        for (const auto& level : group.levels) heights.push_back(level->screenHeight);
        return heights;
    }

    SceneObject& field = SceneObject::Create("Field");
    SceneObject& unit = SceneObject::Create("Unit", &field);
    SceneObject& place = SceneObject::Create("Place", &unit);
    ShipView& view = unit.Add<ShipView>();
    const int invisible = world.Service<Engine::Layers>().Number("Invisible");
};

TEST_F(ShipViewTest, ShowsBodyOtherObjectAndWeaponsButNoStaticParts) {
    // Empty data must not wipe out what the constructor gave: the view below still shows the Hull
    // with its weapons.
    view.InitViewData(nullptr, {}, {}, nullptr);
    view.CreateView(false);
    view.pulse = SceneObject::Create("Pulse");
    // Creating again replaces the first view, so the place root keeps one child, and the pulse
    // goes too.
    view.CreateView(false);
    Settle();
    EXPECT_FALSE(view.pulse);
    EXPECT_THAT(Clones(), ElementsAre());
    EXPECT_EQ(place.GetTransform().ChildCount(), 1);
    EXPECT_THAT(ShownBelow(unit), ElementsAre("Flag", "Gun", "Hull", "Tubes"));
    EXPECT_EQ(view.GetPartSceneObject("d3")->Name(), "Tubes");
    EXPECT_FALSE(view.GetPartSceneObject("d1") || view.GetPartSceneObject("s0") ||
                 view.GetCloneViewPartSceneObject("d0"));
    std::vector<Engine::Transform*> slots;
    view.FindSlotTransforms(ShipView::FirePointSlotKey, slots);
    EXPECT_THAT(NamesOf(slots), ElementsAre("Slot_attack_gun", "Slot_attack_tubes", "Slot_attack_body"));
    // The Flag is the second renderer in each detail level of the hull, so it stays visible when
    // the level changes.
    for (const auto& level : place.GetInChildren<Engine::DetailGroup>()->levels)
        EXPECT_EQ(&level->renderers[1]->GetObject(), view.otherSceneObject.Get());

    view.Hide();
    EXPECT_THAT(LayersBelow(place), ElementsAre(invisible));
    view.Show();
    EXPECT_THAT(LayersBelow(place), ElementsAre(3));
    // One part is gone before the switch, and the rest must still change. Null gives the pieces
    // back their own materials.
    view.GetPartSceneObject("d0")->DestroyNow();
    view.SwitchMaterial(std::make_shared<Engine::Material>("Dived"));
    EXPECT_THAT(MaterialsBelow(unit), ElementsAre("Dived"));
    view.SwitchMaterial(nullptr);
    EXPECT_THAT(MaterialsBelow(unit), ElementsAre("Model", "Ship"));
    EXPECT_THAT(world.complaints, ElementsAre());
}

TEST_F(ShipViewTest, ACutsceneBorrowsTheCloneAndGivesItBack) {
    view.CreateView();
    ASSERT_EQ(Clones().size(), 1u);
    const SceneObject& clone = *Clones()[0];
    const auto state = [&] {
        return std::tuple(clone.Parent(), clone.GetTransform().Position(), clone.Get<Engine::Animator>()->IsEnabled());
    };
    // While it is not borrowed, the clone has no parent, stands far off and has its animator
    // switched off.
    const auto waiting = std::tuple<SceneObject*, Engine::Vector3, bool>(nullptr, ShipView::FAR_FROM_ORIGIN, false);
    EXPECT_EQ(state(), waiting);
    EXPECT_THAT(ShownBelow(clone), ElementsAre("Flag", "Gun", "Hull", "Tubes"));
    EXPECT_THAT(LayersBelow(clone), ElementsAre(invisible));
    using testing::FloatEq;
    EXPECT_THAT(HeightsOf(*clone.GetInChildren<Engine::DetailGroup>()),
                ElementsAre(FloatEq(1e-2f), FloatEq(1e-4f), FloatEq(1e-8f)));

    SceneObject& stage = SceneObject::Create("Stage");
    stage.layer = 6;
    stage.GetTransform().SetPosition({5, 0, 0});
    view.RedirectToOtherTransform(&stage.GetTransform());
    // The stage lies at (5, 0, 0) and the offset adds (0, 2, 0). The clone also takes the stage's
    // layer, 6, or it would stay on the invisible one.
    EXPECT_EQ(state(), std::tuple(&stage, Engine::Vector3{5, 2, 0}, true));
    EXPECT_THAT(LayersBelow(clone), ElementsAre(6));
    view.ResetToOrigin();
    EXPECT_EQ(state(), waiting);

    // From here on the clone is fetched anew, since `clone` and `state` refer to the one of the
    // first view. A second view must neither add a second clone nor double its meshes.
    view.CreateView();
    Settle();
    ASSERT_EQ(Clones().size(), 1u);
    EXPECT_EQ(Clones()[0]->GetAllInChildren<Engine::MeshRenderer>().size(),
              unit.GetAllInChildren<Engine::MeshRenderer>().size());
    EXPECT_TRUE(view.GetCloneViewPartSceneObject("d0")->GetTransform().IsBelow(Clones()[0]->GetTransform()));
    view.DestroyView();
    Settle();
    EXPECT_THAT(Clones(), ElementsAre());
    EXPECT_THAT(ShownBelow(unit), ElementsAre());
    // With the view destroyed there is no clone left to move, and the call must still return
    // normally.
    view.RedirectToOtherTransform(&stage.GetTransform());
}

TEST_F(ShipViewTest, TheProcessorRulesTheDetailOfBodyAndPartsAndMeasuresTheBody) {
    view.CreateView(false);
    auto& body = *place.GetInChildren<AvatarProcessor>();
    EXPECT_EQ(body.BoundRadius(), 1);
    body.UpdateBoundRadius();
    // The hull is a box of 2 by 3 by 6, whose diagonal is the root of 4 + 9 + 36, that is 7, and
    // half of it is 3.5. Until it is measured the radius is 1.
    EXPECT_FLOAT_EQ(body.BoundRadius(), 3.5f);
    body.SetLODState(true);
    body.SetMeshShowState(false);
    for (const auto* group : place.GetAllInChildren<Engine::DetailGroup>()) {
        EXPECT_THAT(HeightsOf(*group), ElementsAre(0.6f, 0.3f, 0.1f));
        EXPECT_FALSE(group->IsEnabled());
    }

    EXPECT_TRUE(body.GetPartSlotTransform("d0", "Slot_attack_gun"));
    // d0 is a dynamic slot, so the call for static parts gives null and adds no slots.
    // BuildCombineSlots adds them from the template alone; doing so twice brings one complaint
    // about the name.
    EXPECT_FALSE(body.ChangeStaticPart("d0", TestModel("Tubes")));
    EXPECT_FALSE(body.GetPartSlotTransform("d0", "Slot_attack_tubes"));
    body.BuildCombineSlots("d0", *TestModel("Tubes"));
    body.BuildCombineSlots("d0", *TestModel("Tubes"));
    EXPECT_TRUE(body.GetPartSlotTransform("d0", "Slot_attack_tubes"));
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("This Slot Name: Slot_attack_tubesis exist")));
}

TEST_F(ShipViewTest, ObjectsAreCombinedIntoOneMeshWithAPartForEachMaterial) {
    view.CreateView(false);
    std::vector<SceneObject*> flags;
    for (const float x : {0.f, 4.f, 8.f})
        flags.emplace_back(&TestModel("Flag")->Instantiate())->GetTransform().SetPosition({x, 0, 0});
    flags[1]->Get<Engine::Renderer>()->SetMaterial(std::make_shared<Engine::Material>("Other"));
    flags[2]->GetTransform().SetLocalScale({-2, 1, 1});

    auto& body = *place.GetInChildren<AvatarProcessor>();
    EXPECT_FALSE(body.CombineSceneObjects({}));
    const auto& combined = *body.CombineSceneObjects(flags)->GetInChildren<Engine::MeshRenderer>();
    Settle();
    Engine::Mesh mesh = *combined.mesh.Get();
    EXPECT_EQ(combined.shadowCasting.Get(), Engine::ShadowCasting::Off);
    EXPECT_EQ(combined.materials[1].Get()->name, "Other");
    EXPECT_EQ(mesh.triangles[0].size(), 2 * mesh.triangles[1].size());
    // The first flag begins at -0.5 and the third, doubled in width around 8, ends at 9, which
    // makes 9.5.
    EXPECT_NEAR(mesh.bounds.size.x, 9.5f, 1e-4);
    // Works on a copy, so the normals found from the triangles can be compared with the combined
    // ones. The third flag is mirrored by its scale of -2; if its triangles kept their winding,
    // the products would be about -1.
    mesh.FindNormals();
    for (std::size_t i = 0; i < mesh.normals.size(); ++i)
        EXPECT_GT(Dot(mesh.normals[i], combined.mesh.Get()->normals[i]), 0.99f);
}

}  // namespace
