/*
 * Checks how a close-up is chosen, staged and cleared away in a small skirmish with a made-up rig.
 * The module decides whether an attack deserves one and hands out the places, while the player
 * builds the rig, lends it the ships' models and swaps the cameras. A close-up needs its data,
 * then a choice, then a source for its name before it can play. When it is over, the models
 * return, the battle's camera is back and the caller hears of it once.
 */
#include <gtest/gtest.h>

#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CutscenePlayer.h"
#include "battle/scene/camera/CutsceneQueueData.h"
#include "battle/scene/views/ViewedSkirmish.h"
#include "engine/assets/Assets.h"
#include "engine/motion/SequencePlayer.h"
#include "engine/template/Template.h"
#include "engine/view/Cameras.h"
#include "render/post/RenderSystem.h"
#include "services/time/TimeManager.h"
#include "ships/scene/models/IAvatarView.h"
#include "tables/world/StorySettings.h"

namespace {

using namespace GameLogic;
using testing::ElementsAre;
using testing::IsEmpty;

// Has no model that could be lent, which makes it the plain case for the test of copies.
struct PlainView : BaseVisibleUnit {};
ENGINE_COMPONENT(PlainView);

// Notes the name of the place it was sent to instead of moving anything. An empty place means that
// it was never sent anywhere.
struct LentModel : Engine::Component, IAvatarView {
    void RedirectToOtherTransform(Engine::Transform* newTarget) override { place = newTarget->GetObject().Name(); }
    void ResetToOrigin() override { place = "origin"; }
    std::string place;
};
ENGINE_COMPONENT(LentModel);

struct CutsceneTest : ViewedSkirmish {
    CutsceneTest() {
        // At most two close-ups, with a wait of 3 seconds before the next. The last test counts on
        // both numbers.
        TableManager::LoadParameters(
            tables, {{"MaxCutscenePlayTimes", "2"}, {"CutscenePlayCooldown_1", "3"}, {"CutscenePlayCooldown_2", "3"}});
        // Ship 301 leads to the path "lost", for which no data is added below, so it can never be
        // chosen.
        tables.Load<TableManager::CutsceneIndexSettings>("CutsceneIndexID|CutsceneResources|ShipID|PartID",
                                                         {"1|1|201|0", "2|2|401|0", "3|3|101|0", "4|9|301|0"});
        tables.Load<TableManager::CutsceneResourcesSettings>("ID|Path", {"1|duel", "2|salvo", "3|dive", "9|lost"});
        // The sequence lasts 3 seconds, and the times skipped in the tests are measured against
        // that. Besides the two targets there are two places under Defender and one under
        // Attacker.
        Write("Rig.template", R"({"name": "Rig", "children": [
            {"name": "Director", "components": {"SequencePlayer": {"duration": 3}, "Camera": {}}},
            {"name": "ActiveTarget"}, {"name": "PassiveTarget"},
            {"name": "Defender", "children": [{"name": "Defender_1"}, {"name": "Defender_2"}]},
            {"name": "Attacker", "children": [{"name": "Attacker_1"}]}]})");
        rig = Service<Engine::Assets>().LoadNow<Engine::Template>("Rig.template");
        battleCamera.GetObject().tag = Engine::Camera::MainTag;
        for (const char* const name : {"duel", "salvo", "dive"})
            director.AddCutsceneData(name, std::make_shared<CutsceneQueueData>());
        StepEngine(3);
    }

    // Each ship gets an id of its own, because an attack names its target by id as well as by
    // handle.
    Handle<BaseShip> Warship(int kind, CampType camp) {
        Handle<BaseShip> ship = Ship<BaseShip>(kind, camp);
        ship->UnitInfo()->Id = ++_lastId;
        Show<PlainView>(*ship).GetObject().Add<LentModel>();
        return ship;
    }
    // Works only for ships made by Warship, as others lack the view or the model that is asked
    // here.
    static std::string PlaceOf(const BaseShip& ship) {
        return dynamic_cast<PlainView&>(*ship.VisibleUnit()).Get<LentModel>()->place;
    }
    static BattleField::CutsceneBattleData Attack(const Handle<BaseShip>& active, const Handle<BaseShip>& passive) {
        return {Handle<IAttackableUnit>(active.Get()), Handle<ITargetableUnit>(passive.Get()), passive->UnitInfo()->Id};
    }
    /// Plays the chosen close-up to its end.
    void PlayThrough(const std::string& name) {
        // The source has to be there before playing, and an attack must have been chosen earlier.
        // Four seconds outlast the sequence, and FinishCutscene then ends the state in which
        // IsCutscene is true.
        director.AddCutsceneSource(name, rig);
        EXPECT_TRUE(director.PlayBattleCutscene({&director, [this] { ++ends; }}));
        Skip(4, 0.1);
        director.FinishCutscene();
    }

    std::shared_ptr<Engine::Template> rig;
    Engine::Camera& battleCamera = Engine::SceneObject::Create("Battle camera").Add<Engine::Camera>();
    BattleField::BattleCameraModule& director =
        Engine::SceneObject::Create("Module").Add<BattleField::BattleCameraModule>();
    CutscenePlayer& player = Engine::SceneObject::Create("Player").Add<CutscenePlayer>();
    int ends = 0;

private:
    int _lastId = 0;
};

TEST_F(CutsceneTest, TheUnitsTakeTheirPlacesUntilItIsOver) {
    const auto active = Warship(Escort, CampType::Attacker), passive = Warship(Escort, CampType::Defender),
               friendly = Warship(Sub, CampType::Attacker), enemy = Warship(Sub, CampType::Defender);
    const auto at = [](const auto&... ships) { return std::vector{PlaceOf(*ships)...}; };
    // The active ship is in this list too, yet it stands on its own target place and uses up none
    // of those for bystanders. The passive one is known from the attack alone.
    director.Init({Handle<IUnit>(friendly.Get()), Handle<IUnit>(active.Get()), Handle<IUnit>(enemy.Get())});
    director.SavePlayCutsceneData(Attack(active, passive));
    director.AddCutsceneSource("duel", rig);
    // Whoever is called goes on in the same frame, so the camera of the rig must be gone before
    // the call and not a frame later.
    const auto finish = [this] {
        ++ends;
        EXPECT_THAT(GetScenes().FindAll<Engine::Camera>(), ElementsAre(&battleCamera)) << "in this very frame";
    };
    ASSERT_TRUE(director.PlayBattleCutscene({&director, finish}));

    EXPECT_THAT(at(active, passive, friendly, enemy),
                ElementsAre("ActiveTarget", "PassiveTarget", "Defender_1", "Attacker_1"));
    EXPECT_FALSE(battleCamera.GetObject().IsActive());
    // The end is due between 3.4 and 3.7 seconds, a little after the 3 seconds of the sequence.
    Skip(3.4, 0.1);
    EXPECT_EQ(ends, 0);
    Skip(0.3, 0.1);
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(at(active, passive, friendly, enemy), ElementsAre("origin", "origin", "origin", "origin"));
    EXPECT_EQ(RenderSystem::GetTargetCamera(), &battleCamera);
    EXPECT_TRUE(battleCamera.GetObject().IsActive());
    // Leaves room for a second call, which must not come.
    Skip(10, 0.1);
    EXPECT_EQ(ends, 1);
}

// Whoever asked would go on twice: with the answer, and once more with the call.
TEST_F(CutsceneTest, WhatCannotPlayIsToldByTheAnswerAlone) {
    const auto active = Warship(Escort, CampType::Attacker), passive = Warship(Escort, CampType::Defender);
    director.SavePlayCutsceneData(Attack(active, passive));
    // The attack is saved, but no source was added for "duel", so there is no rig to build.
    EXPECT_FALSE(director.PlayBattleCutscene({&director, [this] { ++ends; }}));
    Skip(5, 0.1);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(battleCamera.GetObject().IsActive());
}

TEST_F(CutsceneTest, WhatHasNoCameraLeavesTheBattlesOn) {
    // The director of this rig has no camera. If the battle's camera were switched off for it,
    // nothing would be left to show the scene.
    Write("Blind.template",
          R"({"children": [{"name": "Director", "components": {"SequencePlayer": {"duration": 1}}}]})");
    player.AddCutsceneSource("blind", Service<Engine::Assets>().LoadNow<Engine::Template>("Blind.template"));
    player.Init("blind", {&player, [this] { ++ends; }});
    EXPECT_TRUE(battleCamera.GetObject().IsActive());
    Skip(2, 0.1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(RenderSystem::GetTargetCamera(), &battleCamera);
}

TEST_F(CutsceneTest, ACloseUpIsChosenRarelyAndOnlyOnce) {
    const auto escort = Warship(Escort, CampType::Attacker), battleship = Warship(Dreadnought, CampType::Attacker),
               submarine = Warship(Sub, CampType::Attacker), carrier = Warship(Carrier, CampType::Attacker),
               target = Warship(Escort, CampType::Defender);
    // This is more than a question: a yes also begins the close-up, as IsCutscene shows right
    // after it. A unit that should be refused is therefore asked before one that should be
    // accepted.
    const auto isChosen = [&](const auto& active) {
        return director.CheckCutsceneCondition(Attack(active, target)) != nullptr;
    };
    Skip(1, 0.1);
    EXPECT_FALSE(isChosen(carrier)) << "its data is not there";
    ASSERT_TRUE(isChosen(escort));
    EXPECT_TRUE(director.IsCutscene());
    PlayThrough("duel");
    EXPECT_FALSE(director.IsCutscene());
    // Playing took 4 seconds, more than the wait of 3, so a refusal here shows that the wait
    // counts from the end of a close-up and not from its start.
    EXPECT_FALSE(isChosen(battleship)) << "it is too early";
    Skip(3, 0.1);
    EXPECT_FALSE(isChosen(escort)) << "it has played";
    ASSERT_TRUE(isChosen(battleship));
    PlayThrough("salvo");
    // Now the wait is over and the submarine's data is there, so only the limit of two can refuse
    // it.
    Skip(4, 0.1);
    EXPECT_FALSE(isChosen(submarine)) << "two are enough";
    EXPECT_EQ(ends, 2);
}

TEST_F(CutsceneTest, AUnitWithoutAModelToLendIsCopied) {
    const auto building = Make(Site(Depot, UnitType::TargetableBuilding));
    // The building gets a view without a LentModel, so there is nothing to redirect and a copy has
    // to stand in its place.
    Show<PlainView>(*building);
    player.AddCutsceneSource("duel", rig);
    player.Init("duel", {});
    player.SwitchBattleUnit("duel", "PassiveTarget", *building, CampType::Attacker);
    // The sequence sits on the director, whose parent is the root of the rig, so the place is
    // looked up in the rig that is playing.
    const auto* const playing = GetScenes().FindFirst<Engine::SequencePlayer>();
    ASSERT_TRUE(playing);
    const Engine::Ref<Engine::SceneObject> place = playing->GetTransform().Parent()->Find("PassiveTarget")->GetObject();
    EXPECT_EQ(place->GetTransform().ChildCount(), 1);
    // The copy hangs below the place and goes with it. The reference turns false once the rig is
    // destroyed, which is looked at after one more step.
    player.Stop("duel");
    StepEngine();
    EXPECT_FALSE(place);
    EXPECT_TRUE(battleCamera.GetObject().IsActive());
}

}  // namespace
