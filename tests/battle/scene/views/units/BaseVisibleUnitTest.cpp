/*
 * Checks what all views of units share: following the unit's transform, being stepped by the
 * common update list, letting go of the unit when recycled and passing on camera events. Changes
 * to a unit are first noted by the view's binder and reach the scene object with the next engine
 * step. Logic events, in contrast, are answered at once.
 */
#include "battle/scene/views/units/BaseVisibleUnit.h"

#include <gtest/gtest.h>

#include "battle/scene/views/ViewedSkirmish.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "tables/player/TutorialSettings.h"

namespace {

using BattleField::Utility::Vector3;
using GameLogic::CampType;
using testing::ElementsAre;

struct VisibleUnits : ViewedSkirmish {
    GameLogic::Handle<GameLogic::IUnit> escort = Make(Fleet(Escort, CampType::Attacker, {3, 0, 4}));
};

/// Writes its name whenever it is stepped.
class Ticker : public BaseVisibleUnit {
public:
    void OnUnitCreate() override {
        BaseVisibleUnit::OnUnitCreate();
        // Registers the view in the list shared by all views; the order of creation is thereby the
        // order of registration.
        updateUse().RegisterUpdate(*this);
    }
    void OnUpdate(float) override {
        // Logged before the callback, so a view whose callback throws still shows up as stepped.
        log->push_back(name);
        if (onUpdate) onUpdate();
    }
    void OnLateUpdate(float) override { log->push_back("late " + name); }

    std::vector<std::string>* log = nullptr;
    std::string name;
    std::function<void()> onUpdate;
};

ENGINE_COMPONENT(Ticker);

TEST_F(VisibleUnits, TheObjectFollowsItsUnitOnceAFrame) {
    auto& view = Show<BaseVisibleUnit>(*escort);
    const Engine::Transform& place = view.GetTransform();
    EXPECT_EQ(place.Position(), Engine::Vector3(3, 0, 4));

    escort->Transform().SetPosition({5, 0, 4});
    escort->Transform().SetPosition({6, 0, 4});
    // Two moves are pending and the object hasn't stirred; one step then takes it straight to the
    // last place.
    EXPECT_EQ(place.Position().x, 3);
    StepEngine();
    EXPECT_EQ(place.Position().x, 6);
    EXPECT_FALSE(view.isTransformDirty());

    // From here on a move is still noted, so the transform stays dirty, but it is not applied.
    view.DisableTransformUpdate();
    escort->Transform().SetPosition({8, 0, 4});
    StepEngine();
    EXPECT_EQ(place.Position().x, 6);
    EXPECT_TRUE(view.isTransformDirty());
}

TEST_F(VisibleUnits, NewsBelowTheToleranceMoveNothing) {
    TransformBinder binder;
    binder.SetTransform(Engine::SceneObject::Create("Buoy").GetTransform());
    // The limit for places lies between 0.000009, which is dropped, and 0.00002, which counts as a
    // move.
    binder.SetPosition({0.000009f, 0, 0});
    binder.SetRotation({0, 0.0005f, 0, 1});
    EXPECT_FALSE(binder.dirty);
    binder.SetPosition({0.00002f, 0, 0});
    EXPECT_TRUE(binder.dirty);
}

TEST_F(VisibleUnits, ViewsAreSteppedTheNewestFirstWhateverOneOfThemDoes) {
    std::vector<std::string> log;
    std::vector<Ticker*> views;
    for (const char* const name : {"a", "b", "c", "d"}) {
        auto& view = *views.emplace_back(&Show<Ticker>(*escort));
        view.log = &log;
        view.name = name;
    }
    // d removes itself and c removes b before its turn, so the first frame steps d, c and a. The
    // exception from a ends as a complaint and doesn't cost it its late update. In the second
    // frame c removes b once more, which must do no harm.
    views[3]->onUpdate = [&] { BaseVisibleUnit::updateUse().UnRegisterUpdate(*views[3]); };
    views[2]->onUpdate = [&] { BaseVisibleUnit::updateUse().UnRegisterUpdate(*views[1]); };
    views[0]->onUpdate = [] { throw std::runtime_error("leak"); };
    StepEngine();
    EXPECT_THAT(std::exchange(log, {}), ElementsAre("d", "c", "a", "late c", "late a"));
    EXPECT_THAT(std::exchange(complaints, {}), ElementsAre(testing::HasSubstr("leak")));
    views[0]->onUpdate = {};
    StepEngine();
    EXPECT_THAT(log, ElementsAre("c", "a", "late c", "late a"));
}

TEST_F(VisibleUnits, AViewThatIsGivenBackLetsGoOfItsUnit) {
    std::vector<std::string> log;
    auto& view = Show<Ticker>(*escort);
    view.log = &log;
    const int useCount = escort->UseCount(), binding = view.Binding();
    view.RecycleSceneObject(0, 0);
    EXPECT_EQ(escort->UseCount(), useCount - 1);
    EXPECT_EQ(escort->VisibleUnit(), nullptr);
    // The index outlives the binding and can still be asked for.
    EXPECT_EQ(view.UnitIndex(), escort->Index());
    StepEngine();
    EXPECT_THAT(log, testing::IsEmpty());

    auto& next = Show<Ticker>(*escort);
    // Show has bound this view already, so this is its second binding, whose number must differ
    // from that of the view given back.
    Bind(*escort, next);
    EXPECT_NE(next.Binding(), binding);
}

TEST_F(VisibleUnits, TheCameraShakesWithinTheStepAndLooksAtAUnitInTheNextFrame) {
    LoadEffects({"7|1|1|0|1.5|2|0|1"});
    std::vector<float> heard;
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    bus.RegisterListener<ShakeCameraEvent>([&](ShakeCameraEvent& event) { heard = {event.strength, event.duration}; });
    bus.RegisterListener<CameraFocusEvent>([&](CameraFocusEvent& event) {
        heard = {event.target.x, event.target.y, event.target.z, float(event.ignoreInput)};
    });
    auto& view = Show<BaseVisibleUnit>(*Make(Fleet(Escort, CampType::Attacker, {10, 0, 20})));
    view.Unit()->OnLogicEvent(GameLogic::LogicEventType::ShakeCamera, GameLogic::BoxingInt{7});
    // No engine step has run since the event: the shake is heard within the call, with the 1.5 and
    // 2 of row 7.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre(1.5f, 2));
    view.Unit()->OnLogicEvent(GameLogic::LogicEventType::ShakeCamera, GameLogic::BoxingInt{8});
    EXPECT_THAT(std::exchange(complaints, {}), ElementsAre(testing::HasSubstr("No battle effect 8")));

    StartRoutine(view.Execute({}));
    StepEngine();
    // For a unit at (10, 0, 20) the camera is sent to (2, 10, 11), that is 8 back in x, 10 up and
    // 9 back in z, without ignoring input.
    EXPECT_THAT(heard, ElementsAre(2, 10, 11, 0));
}

}  // namespace
