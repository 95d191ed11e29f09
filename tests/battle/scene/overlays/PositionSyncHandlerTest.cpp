#include "battle/scene/overlays/PositionSyncHandler.h"

#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/IUpdateEntry.h"
#include "battle/scene/views/ViewedSkirmish.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/effects/EffectManager.h"
#include "render/effects/EffectRoot.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

/// The battle scene, as far as the overlay knows it.
struct UpdateEntry : Engine::Component, BattleField::IUpdateEntry {
    // The returned id is the key for removal, so a callback registered here can be taken out again
    // by its owner.
    std::uint64_t AddUpdateFunc(UpdateFunc update) override { return updates.Add(std::move(update)); }
    void RemoveUpdateFunc(std::uint64_t id) override { updates.Remove(id); }
    Engine::CallbackList<float> updates;
};
ENGINE_COMPONENT(UpdateEntry);

class OverlayTest : public ViewedSkirmish {
protected:
    OverlayTest() {
        Write("Bar.template", R"({"name": "Bar", "components": {"HPValueContent": {"scaleTarget": "@"}}})");
        Write("OwnBar.template", R"({"name": "OwnBar", "components": {"HPValueContent": {"scaleTarget": "@"}}})");
        Write("Gauge.template", R"({"name": "Gauge", "components": {"LifeTermContent": {}}})");
        Write("Sign.template", R"({"name": "Sign", "components": {
            "BaseBuildingInfoUIContent": {"effectPlayer": "@"},
            "EffectPlayer": {"effectDatas": [{"_path": "Warning", "_target": "@", "_duration": -1}]}
        }})");
        Write("Assets/PublicAssets/Effects/EffectInfos.asset", R"({"effectInfos": [{"effectPath": "Warning"}]})");
        Write("Assets/PublicAssets/Effects/Warning.prefab", R"({"name": "Warning", "components": {"EffectRoot": {}}})");
        auto& sheet = SceneObject::Create("Sheet");
        entry = &sheet.Add<UpdateEntry>();
        // The handler's fields are filled in before the world's first step, so that templates,
        // targets and the update entry are in place when its first frame runs.
        auto& handler = sheet.Add<PositionSyncHandler>();
        handler.usedTemplate = Utility::ObjectFieldSaveAsString<HPValueContent>("Bar.template");
        handler.usedMineTemplate = Utility::ObjectFieldSaveAsString<HPValueContent>("OwnBar.template");
        handler.usedLifeTermTemplate = Utility::ObjectFieldSaveAsString<LifeTermContent>("Gauge.template");
        handler.usedBuildingTemplate = Utility::ObjectFieldSaveAsString<BaseBuildingInfoUIContent>("Sign.template");
        handler.placeTarget = sheet.GetTransform();
        handler.faceTransform = sheet.GetTransform();
        handler.updateEntry = entry;
        LoadingWorld::Step();
    }
    static void Tell(Utility::MemoryManagement::Counted<CommonUtility::EventSystem::IEvent> event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), true);
    }
    static SceneObject& Place(const std::string& name, const Vector3& position) {
        SceneObject& object = SceneObject::Create(name);
        object.GetTransform().SetPosition(position);
        return object;
    }
    // The 2 is the height above the object: a ship at (3, 0, 9) gets its bar at (3, 2, 9).
    void AskForBar(SceneObject& object) { Tell(AddPositionSyncEvent::Allocate(object, *info, 0, 2, 0.4f, false)); }
    void Update(float seconds = 0.1f) { entry->updates.Raise(seconds); }
    /// The names of the units that have a bar in sight.
    std::vector<std::string> Bars() {
        std::vector<std::string> names;
        // A bar can exist without being in sight, so being found is not enough. Those at a z of
        // -5000 or less are left out. A bar carries the name of its unit.
        for (const HPValueContent* const bar : GetScenes().FindAll<HPValueContent>())
            if (bar->GetTransform().Position().z > -5000) names.push_back(bar->GetObject().Name());
        return names;
    }

    const GameLogic::Handle<GameLogic::BaseBuildingInfo> info = Site(Depot, GameLogic::UnitType::TargetableBuilding);
    UpdateEntry* entry;
};

TEST_F(OverlayTest, AWidgetFollowsItsObjectAndEndsWithIt) {
    SceneObject &fort = Place("Fort", {1, 0, 0}), &keep = Place("Keep", {2, 0, 0}), &ship = Place("Ship", {3, 0, 0});
    for (SceneObject* const object : {&fort, &keep, &ship}) AskForBar(*object);
    // Keep's request is withdrawn while the template is still loading. Only Fort and Ship may
    // appear later, so a pending request must be cancelled too.
    Tell(RemovePositionSyncEvent::Allocate(&keep));
    EXPECT_THAT(Bars(), IsEmpty()) << "the template is on its way";
    EXPECT_GE(StepsUntil([this] { return Bars().size() == 2; }), 0);
    EXPECT_THAT(Bars(), ElementsAre("Fort", "Ship"));

    ship.GetTransform().SetPosition({3, 0, 9});
    Update();
    EXPECT_EQ(GetScenes().FindAll<HPValueContent>()[1]->GetTransform().Position(), Vector3(3, 2, 9));

    // The news of an object that is gone concerns nobody else.
    const auto news = RemovePositionSyncEvent::Allocate(&ship);
    ship.DestroyNow();
    Tell(news);
    EXPECT_THAT(Bars(), ElementsAre("Fort"));
    AskForBar(keep);
    // No removal event is sent this time: the next update has to notice that the object is gone.
    keep.DestroyNow();
    Update();
    EXPECT_THAT(Bars(), ElementsAre("Fort"));
    // A null object clears all bars, and not just one.
    Tell(RemovePositionSyncEvent::Allocate(nullptr));
    EXPECT_THAT(Bars(), IsEmpty());
    // Only the fixture's own handle is left, so the widgets have released the info they showed.
    EXPECT_EQ(info->UseCount(), 1);
}

TEST_F(OverlayTest, WhatIsHiddenStaysHidden) {
    AskForBar(Place("Fort", {}));
    EXPECT_GE(StepsUntil([this] { return Bars().size() == 1; }), 0);
    Tell(BattleUISwitch::Allocate(false));
    // A bar requested while the interface is off must stay out of sight, and so must the older one
    // after an update. Switching on shows both at once, without another update.
    AskForBar(Place("Ship", {}));
    Update();
    EXPECT_THAT(Bars(), IsEmpty());
    Tell(BattleUISwitch::Allocate(true));
    EXPECT_THAT(Bars(), ElementsAre("Fort", "Ship"));
}

TEST_F(OverlayTest, ATowerWarnsOnceThatItsAmmunitionRunsLow) {
    Utility::Effect::EffectManager::Instance();
    const auto countWarnings = [this] {
        // Ten rounds of update and step give the warning time to load and to appear. The number of
        // effect roots then tells how many warnings exist.
        for (int frame = 0; frame < 10; ++frame, LoadingWorld::Step()) Update();
        return GetScenes().FindAll<EffectRoot>().size();
    };
    Tell(BattleBuildingInfoSync::Allocate(Place("Fort", {}), info));
    EXPECT_EQ(countWarnings(), 0);
    // The first drop to 0 raises the warning. Refilling to 9 and dropping again leave the count at
    // 1, so neither adds another.
    for (const int ammunition : {0, 9, 0}) {
        info->selfAmmoCount = ammunition;
        EXPECT_EQ(countWarnings(), 1);
    }
}

}  // namespace
