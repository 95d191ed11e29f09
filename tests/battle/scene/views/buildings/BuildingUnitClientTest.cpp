/*
 * Puts views on four kinds of buildings and checks what those views tell the rest of the game:
 * events on the bus, plugins found by name, effect lists, muzzle slots and layers. The fixture
 * turns bus events into short strings in one list, so a test acts on a unit, lets the engine step
 * and compares what was said. Showing a building is itself announced, so tests that care about a
 * later event empty the list first.
 */
#include "battle/scene/views/buildings/BuildingUnitClient.h"

#include <gtest/gtest.h>

#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/views/ViewedSkirmish.h"
#include "battle/scene/views/buildings/AttackableUnitClient.h"
#include "battle/scene/views/buildings/MainTargetUnitClient.h"
#include "battle/scene/views/buildings/TargetableUnitClient.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/effects/EffectPlayer.h"
#include "render/grid/SlotProcessor.h"
#include "tables/world/EffectResourcesSettings.h"
#include "tutorial/hooks/PluginManager.h"

namespace {

using namespace GameLogic;
using testing::ElementsAre;
using testing::IsEmpty;

// All listeners write to the same list, so a comparison covers the order of the events as well as
// their content.
struct BuildingViews : ViewedSkirmish {
    BuildingViews() {
        auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
        // A scale of 2, 100 health points and a bar that is not hidden when full become "bar x2 of
        // 100".
        bus.RegisterListener<AddPositionSyncEvent>([this](AddPositionSyncEvent& event) {
            news.push_back(Core::Format("bar x{0} of {1}{2}", event.scaleSize, event.maxHpValue,
                                        event.hideOnFull ? ", hidden" : ""));
        });
        bus.RegisterListener<RemovePositionSyncEvent>([this] { news.push_back("no bar"); });
        bus.RegisterListener<BattleBuildingInfoSync>([this] { news.push_back("info"); });
        bus.RegisterListener<AddTacticsPointEffectEvnet>([this] { news.push_back("points"); });
    }
    /// After the next frame but one, in which the bus delivers what was said in the next.
    std::vector<std::string> TakeNews() {
        StepEngine(2);
        // The exchange leaves an empty list behind, so a call returns only what was said since the
        // call before it.
        return std::exchange(news, {});
    }

    std::vector<std::string> news;
};

TEST_F(BuildingViews, EachKindAnnouncesItself) {
    struct Case {
        Handle<IUnit> unit;
        std::function<void(IUnit&)> show;
        std::vector<std::string> news;
    };
    // The whole list is built before the loop starts, so all four units exist by then, but none
    // has a view. What is said during a pass therefore comes from showing that one building.
    for (const Case& c : {
             Case{Make(Site(Depot, UnitType::TargetableBuilding)),
                  Show<TargetableUnitClient>,
                  {"bar x1 of 100, hidden"}},
             Case{Make(Site(Keep, UnitType::MainTarget)), Show<MainTargetUnitClient>, {"bar x2 of 100"}},
             Case{Make(Site(Fort, UnitType::BattleBuilding)),
                  Show<BattleBuildingUnitClient>,
                  {"bar x1 of 100, hidden", "info"}},
             Case{Make(Site(Turret, UnitType::AttackableBuilding)), Show<AttackableUnitClient>, {"info"}},
         }) {
        c.show(*c.unit);
        EXPECT_EQ(TakeNews(), c.news);
    }
}

TEST_F(BuildingViews, TheTutorialKnowsThemByTheirNumbers) {
    const auto& plugins = Service<Utility::Newbie::PluginManager>();
    // The number is padded to at least three digits: 7 becomes 007, while 1234 is not cut.
    for (const auto& [serial, name] : {std::pair(7, "Building_007"), std::pair(1234, "Building_1234")}) {
        auto info = Site(Depot, UnitType::TargetableBuilding);
        // The number has to be in the info before the unit is made and shown, since the plugin is
        // looked up right after that, without a frame in between.
        info->SerialIdx = serial;
        auto& view = Show<TargetableUnitClient>(*Make(info));
        EXPECT_THAT(plugins.FindPlugins(name), ElementsAre(&view));
        // Recycling must also take the view out of the register, or a search by name would still
        // find a view that shows nothing.
        view.RecycleSceneObject(0, 0);
        EXPECT_THAT(plugins.FindPlugins(name), IsEmpty());
    }
}

TEST_F(BuildingViews, AFallenBuildingStaysUntilItsEndWasShownAndOthersGoAtOnce) {
    // The columns `dies` and `isDispose` are what is done to the unit, `explodes` and `stays` what
    // must follow. The explosion depends on the way of destroying, so a living building that is
    // taken away explodes too, but only a dead one keeps its view afterwards.
    struct Case {
        const char* name;
        bool dies, isDispose, explodes, stays;
    };
    for (const Case& c : {Case{"falls", true, false, true, true}, Case{"is taken away", false, false, true, false},
                          Case{"ends with the battle", false, true, false, false}}) {
        const auto unit = Make(Site(Depot, UnitType::TargetableBuilding));
        // A Ref and not a plain reference, because the view ends during the test and the Ref then
        // turns false.
        const Engine::Ref<TargetableUnitClient> view = Show<TargetableUnitClient>(*unit);
        std::string explosion;
        view->onDeadEvent.Add({&*view, [&](const std::string& name) { explosion = name; }});
        // Drops the bar that was announced on showing, so that "no bar" is the only news below.
        TakeNews();
        // Death has to be set before the unit is destroyed, because the view decides at that point
        // whether it stays.
        unit->SetIsDead(c.dies);
        unit->Destroy(c.isDispose);
        EXPECT_THAT(TakeNews(), ElementsAre("no bar")) << c.name;
        EXPECT_EQ(explosion, c.explodes ? "BuildingExplosion" : "") << c.name;
        EXPECT_EQ(bool(view), c.stays) << c.name;
        // The unit lets go of its view in all three cases, also where the view itself stays on to
        // show the end.
        EXPECT_EQ(unit->VisibleUnit(), nullptr) << c.name;
        // Reports the end of the show by hand for the one view that is still there. One more frame
        // must then remove it, which brings all three cases to the same end.
        if (view) view->OnPlayFinish();
        StepEngine();
        EXPECT_FALSE(view) << c.name;
    }
}

TEST_F(BuildingViews, EffectsAreListedOnceUntilTheyEnd) {
    // Effect 1 names only resource 11, effect 2 names 11 and 12, and effect 3 has no row at all.
    tables.Load<TableManager::BattleEffectSettings>("BattleEffectID|EffectResource|EffectResource2",
                                                    {"1|11|0", "2|11|12"});
    const auto info = Site(Depot, UnitType::TargetableBuilding);
    const auto unit = Make(info);
    Show<TargetableUnitClient>(*unit);
    const auto tell = [&](LogicEventType type, int effect) { unit->OnLogicEvent(type, BoxingInt{effect}); };
    // Effect 1 lists 11. The first 2 adds only 12, as 11 is already there, the second 2 adds
    // nothing, and 3 is passed over because the table does not know it.
    for (const int effect : {1, 2, 2, 3}) tell(LogicEventType::TriggerEffect, effect);
    EXPECT_THAT(info->effectIds, ElementsAre(11));
    EXPECT_THAT(info->continuousEffectIds, ElementsAre(12));
    // The lists do not count how many effects use a resource: ending effect 2 takes 11 away
    // although effect 1 named it too and has not ended.
    tell(LogicEventType::EndEffect, 2);
    EXPECT_THAT(info->effectIds, IsEmpty());
    EXPECT_THAT(info->continuousEffectIds, IsEmpty());
}

TEST_F(BuildingViews, AllButTheMainTargetShowThePointsThatTheyYield) {
    const auto newsOf = [this](BuildingUnitClient& view) {
        // The player is put on by hand before the event is sent, as these views have no model that
        // could bring one.
        view.usedEffectPlayer = view.GetObject().Add<EffectPlayer>();
        // Drops the news of the showing, so that the returned list holds only the answer to the
        // event.
        TakeNews();
        view.Unit()->OnLogicEvent(LogicEventType::TriggerExtendEvent, BoxingInt{0});
        return TakeNews();
    };
    EXPECT_THAT(newsOf(Show<TargetableUnitClient>(*Make(Site(Depot, UnitType::TargetableBuilding)))),
                ElementsAre("points"));
    EXPECT_THAT(newsOf(Show<MainTargetUnitClient>(*Make(Site(Keep, UnitType::MainTarget)))), IsEmpty());
}

TEST_F(BuildingViews, ShotsLeaveFromTheSlotsByTurns) {
    const auto unit = Make(Site(Fort, UnitType::BattleBuilding));
    auto& view = Show<BattleBuildingUnitClient>(*unit);
    // Without a model there are no slots, so the view falls back on its own transform and
    // complains. The complaint is taken out of the list here because it is expected.
    EXPECT_EQ(view.GetNextFireTransform({}), &view.GetTransform());
    EXPECT_THAT(std::exchange(complaints, {}), ElementsAre(testing::HasSubstr("Slot物件")));

    Engine::SceneObject& model = Engine::SceneObject::Create("Model", &view.GetObject());
    // "Slot_flag" stands between the attack slots to show that slots with another key are left out
    // of the turns.
    for (const char* const name : {"Slot_attack", "Slot_flag", "Slot_attack2", "Slot_attack3"})
        Engine::SceneObject::Create(name, &model);
    model.Add<SlotProcessor>();
    // The second binding must start the turns afresh. The first round ends on Slot_attack2, so a
    // turn that was merely continued would begin with Slot_attack3.
    for (int binding = 0; binding < 2; ++binding) {
        Bind(*unit, view);
        std::vector<std::string> points;
        for (int shot = 0; shot < 4; ++shot) points.push_back(view.GetNextFireTransform({})->GetObject().Name());
        // The turn moves on before a slot is taken, so four shots at three slots use the indexes
        // 1, 2, 0 and 1.
        EXPECT_THAT(points, ElementsAre("Slot_attack2", "Slot_attack3", "Slot_attack", "Slot_attack2"));
    }
}

TEST_F(BuildingViews, AnUntouchableTowerHidesDuringCloseUps) {
    auto& view = Show<AttackableUnitClient>(*Make(Site(Turret, UnitType::AttackableBuilding)));
    const Engine::SceneObject& model = Engine::SceneObject::Create("Model", &view.GetObject());
    for (const bool isPlaying : {true, false}) {
        // No frame passes before the check, so the layer has to change while the event is being
        // sent.
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(PlayCutsceneEvent::Allocate(isPlaying), true);
        EXPECT_EQ(model.layer != 0, isPlaying);
    }
    // The view is recycled in the middle of a close-up, so recycling itself must put the model
    // back on layer 0.
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(PlayCutsceneEvent::Allocate(true), true);
    view.RecycleSceneObject(0, 0);
    EXPECT_EQ(model.layer, 0) << "the next tower is hidden for good";
}

}  // namespace
