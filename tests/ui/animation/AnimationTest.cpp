/*
 * Checks three helpers for moving pictures: a mount that loads character models, a texture that
 * changes frame by frame, and an animator state that sets parameters. Each runs in a small world
 * whose clock the tests move by hand, so loading and frame changes happen at known moments. The
 * mount's tests share a fixture that writes two model templates and counts finished loads.
 */
#include "engine/motion/Animator.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/view/MeshRenderer.h"
#include "resources/loading/LoadingWorld.h"
#include "ui/animation/AnimaRolePivot.h"
#include "ui/animation/AnimatedTexture.h"
#include "ui/animation/AnimatorState_SetParameter.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct CharacterMount : testing::Test {
    CharacterMount() {
        for (const char* const name : {"Admiral", "Cook"})
            world.Write(std::string("Roles/") + name + ".template", R"({"components": {"MeshRenderer": {}}})");
    }
    /// Loads a model and answers the names of what stands on the mount.
    std::vector<std::string> Load(const std::string& path) {
        // The callback counts successful loads only. Skipping a second gives the load time to
        // finish before the models are listed.
        pivot.Load(path, {&pivot, [this] { ++loaded; }});
        world.Skip(1);
        std::vector<std::string> names;
        for (const auto* const model : pivot.GetObject().GetAllInChildren<Engine::MeshRenderer>())
            names.push_back(model->GetObject().Name());
        return names;
    }

    // Declared before the mount, since members are made in this order and the mount's object needs
    // a world to be created in.
    Utility::Resource::LoadingWorld world;
    AnimaRolePivot& pivot = Engine::SceneObject::Create("pivot").Add<AnimaRolePivot>();
    int loaded = 0;
};

TEST_F(CharacterMount, OneModelTakesThePlaceOfTheOther) {
    EXPECT_THAT(Load("Roles/Admiral.template"), testing::SizeIs(1));
    const auto* const model = pivot.GetObject().GetInChildren<Engine::MeshRenderer>();
    EXPECT_THAT(Load("Roles/Admiral.template"), testing::SizeIs(1));
    // The same pointer means that the model was kept and not built again. The callback still runs
    // for it, which is why three loads are counted below.
    EXPECT_EQ(pivot.GetObject().GetInChildren<Engine::MeshRenderer>(), model) << "it is there already";
    EXPECT_THAT(Load("Roles/Cook.template"), testing::SizeIs(1));
    EXPECT_NE(pivot.GetObject().GetInChildren<Engine::MeshRenderer>(), model);
    EXPECT_EQ(loaded, 3);
    EXPECT_FALSE(pivot.IsEnabled());
}

TEST_F(CharacterMount, AMissingModelIsReportedAndMayBeAskedForAgain) {
    for (int time = 1; time <= 2; ++time) {
        // Cleared in each round, so the second complaint must come from the second attempt: a
        // failure is not remembered in silence.
        world.complaints.clear();
        EXPECT_THAT(Load("Roles/Ghost.template"), ElementsAre());
        EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("[AnimaRolePivot]Roles/Ghost.template not found")));
    }
    EXPECT_EQ(loaded, 0);
}

TEST_F(CharacterMount, OutOfFocusItTurnsGrey) {
    const auto material = std::make_shared<Engine::Material>("Skin");
    // Set before loading, because the procedure is applied to the model as it arrives and gives it
    // the material watched here.
    pivot.SetExtraProcedure({&pivot, [&](Engine::Renderer& mesh) { mesh.SetMaterial(material); }});
    Load("Roles/Admiral.template");
    pivot.SetFocus(false);
    EXPECT_EQ(material->GetColor("_Color"), (Engine::Color{0.5f, 0.5f, 0.5f, 1}));
    // Cleaning has to undo the grey, as the material lives on after the model has gone.
    pivot.Clean();
    EXPECT_EQ(material->GetColor("_Color"), Engine::Color::White()) << "others may share the material";
}

TEST(AnimatedTextureTest, ItShowsOneTextureAtATime) {
    Engine::TestWorld world;
    AnimatedTexture animation;
    // Ten frames a second, so a picture lasts 0.1 seconds.
    AnimatedTexture::TextureManagement textures{"_MainTex", 10, {}, std::make_shared<Engine::Material>("Water")};
    for (int i = 0; i < 4; ++i) textures._targetTextureFrames.push_back(std::make_shared<Engine::Texture>());
    EXPECT_TRUE(animation.Initialize(textures));
    std::vector<std::ptrdiff_t> shown;
    const auto run = [&](double frameSeconds) {
        world.Skip(frameSeconds, frameSeconds);
        animation.Update();
        const auto& frames = textures._targetTextureFrames;
        // Notes the index of the texture now on the material; 4, the end of the list, would mean
        // none of them.
        shown.push_back(std::ranges::find(frames, textures._targetMaterial->GetTexture("_MainTex")) - frames.begin());
    };
    // Each step is slightly longer than a picture lasts, so the index moves on by one and wraps
    // from 3 to 0. The 0.35 seconds that follow cover three pictures but still advance by only
    // one, from 0 to 1.
    for (int i = 0; i < 5; ++i) run(0.101);
    run(0.35);
    EXPECT_THAT(shown, ElementsAre(0, 1, 2, 3, 0, 1));
    animation.Release();
    // After the release even a whole second changes nothing: the material keeps the last picture.
    run(1);
    EXPECT_EQ(shown.back(), 1);
}

TEST(AnimatorStateTest, AStateSetsParametersWhileItLasts) {
    Engine::TestWorld world;
    auto& object = Engine::SceneObject::Create("door");
    auto& animator = object.Add<Engine::Animator>();
    auto& behaviour = object.Add<AnimatorState_SetParameter>();
    using Action = AnimatorState_SetParameter::InStateAction;
    // The actions below apply only in this state; in "Closed" the parameters keep their zeros.
    behaviour.state = "Open";
    const auto add = [&](const char* name, Action::StateAction what, Action::ValueType type) -> Action& {
        Action& action = *behaviour.inStateActions.Add();
        action.paramterName = name;
        action.stateAction = what;
        action.valueType = type;
        return action;
    };
    add("Speed", Action::StateAction::SetParameter, Action::ValueType::Float).floatValue = 2.5f;
    add("Step", Action::StateAction::SetParameter, Action::ValueType::Int).intValue = 3;
    // Has a value but no action, so "Idle" must stay 0 even in the state where "Step" becomes 3.
    add("Idle", Action::StateAction::None, Action::ValueType::Int).intValue = 3;
    animator.Play("Closed");
    world.Skip(0.2);
    EXPECT_EQ(animator.Integer("Step"), 0);
    animator.Play("Open");
    world.Skip(0.2);
    EXPECT_FLOAT_EQ(animator.Number("Speed"), 2.5f);
    EXPECT_EQ(animator.Integer("Step"), 3);
    EXPECT_EQ(animator.Integer("Idle"), 0);
}

}  // namespace
