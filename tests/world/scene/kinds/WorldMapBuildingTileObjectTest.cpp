/*
 * Checks what the map shows of an alliance's building: the effects that news of it starts, its
 * model and material, the base beneath a facility, and the health bar on its label. The tests make
 * a notice with Building, send it through Hear, let time pass with Play, and then read the
 * effects, the model or the label. The notices share one id and one tile, so a later one changes
 * the same building until Remove(1) takes it away.
 */
#include "world/scene/kinds/WorldMapBuildingTileObject.h"

#include "engine/ui/Slider.h"
#include "engine/view/Renderer.h"
#include "protocol/messages/Alliance.h"
#include "render/grid/GridType.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/scene/kinds/TileScene.h"

namespace {

using MapNotices::Fort;
using MapNotices::Tower;
using MapNotices::Wonder;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int Warehouse = 100002, RadarStation = 100011;

class BuildingOnMap : public TileScene {
protected:
    static GuildBuildingTileInfo::Notice Building(int id, EWorldBuildingState state) {
        auto building = MapNotices::Building(1, 100, 100, id);
        building.guildName = "SALT";
        building.level = 1;
        building.state = state;
        building.restHp = 1000;
        // Of the base that its place is kept for.
        if (id == 0 || id == RadarStation) building.spaceType = int(GridMap::GridType::StrategicBase_2);
        return building;
    }
    /// The effects that begin with this news.
    std::vector<std::string> EffectsOf(const GuildBuildingTileInfo::Notice& notice, bool isAlone = true) {
        // Effects of earlier news that end by themselves run out first, so the answer holds what
        // this notice began. The half second afterwards is enough for a new effect to start but
        // not to end.
        Play(5);
        Hear(notice, isAlone);
        Play(0.5);
        return Effects();
    }
};

TEST_F(BuildingOnMap, WhatHappensBeforeThePlayersEyesHasAnEffect) {
    using enum EWorldBuildingState;
    EXPECT_THAT(EffectsOf(Building(Fort, eBUILDING)), ElementsAre("Founding"));
    Play(5);
    map.GetTileInfoAt(100, 100)->SetGuildTerritoryInfo(8, 2, true);
    Play(0.5);
    EXPECT_THAT(Effects(), IsEmpty()) << "it was founded once";
    Remove(1);
    Play(0.5);
    EXPECT_THAT(Effects(), ElementsAre("Ruin"));

    // A warehouse has its effect as soon as it is being built, where a fort is first founded.
    EXPECT_THAT(EffectsOf(Building(Warehouse, eBUILDING)), ElementsAre("Completed"));
    Remove(1);
    // The unfinished wonder arrives as part of a whole view, hence silently. The next notice comes
    // alone and changes its state, which is what brings the effects.
    EXPECT_THAT(EffectsOf(Building(Wonder, eBUILDING), false), IsEmpty());
    EXPECT_THAT(EffectsOf(Building(Wonder, eCOMPLETED)), ElementsAre("Shield", "Wonder"));
    Remove(1);

    EXPECT_THAT(EffectsOf(Building(RadarStation, eBUILDING), false), IsEmpty());
    EXPECT_THAT(EffectsOf(Building(RadarStation, eCOMPLETED)), ElementsAre("Completed"));
    // Id 0 in the place of the radar station means that the facility is gone and the bare base is
    // left, so the facility falls to ruin. Removing that base afterwards shows nothing.
    EXPECT_THAT(EffectsOf(Building(0, eCOMPLETED)), ElementsAre("Ruin"));
    Play(5);
    Remove(1);
    EXPECT_THAT(Effects(), IsEmpty()) << "a base is never destroyed";
}

TEST_F(BuildingOnMap, AModelThatHasShownAFinishedBuildingCanBeABlueprint) {
    using enum EWorldBuildingState;
    const auto lookOf = [this](EWorldBuildingState state) {
        const WorldMapObject* const shown = Hear(Building(Tower, state), false);
        Play(0.5);
        const Engine::SceneObject* const model = shown->CurrentObject();
        return std::pair(model, model->GetInChildren<Engine::Renderer>()->SharedMaterial());
    };
    const auto finished = lookOf(eCOMPLETED);
    // The model must be back in the pool before the next notice, or the second look could not get
    // the same object.
    Remove(1);
    Play(1);
    const auto begun = lookOf(eBUILDING);
    // Stops the test if the objects differ, because two materials would then say nothing about a
    // model that is used again.
    ASSERT_EQ(begun.first, finished.first) << "the pool lends it again";
    EXPECT_NE(begun.second, finished.second);
}

TEST_F(BuildingOnMap, AFacilityStandsOnItsBase) {
    using enum EWorldBuildingState;
    const WorldMapObject* const shown = Hear(Building(RadarStation, eCOMPLETED), false);
    Play(0.5);
    EXPECT_EQ(ModelOf(shown), "RadarStation1");
    const Engine::Transform* const base = shown->GetTransform().Find("StrategicBase1");
    ASSERT_NE(base, nullptr);
    // The facility is the current object and is raised to the slot of its base. When the base
    // itself becomes the current object, the height must be back at 0.
    const float height = shown->CurrentObject()->GetTransform().LocalPosition().y;
    EXPECT_GT(height, 0);
    EXPECT_EQ(height, base->Find("Slot_building")->LocalPosition().y);

    Hear(Building(0, eCOMPLETED));
    Play(0.5);
    EXPECT_EQ(ModelOf(shown), "StrategicBase1");
    EXPECT_EQ(shown->CurrentObject()->GetTransform().LocalPosition().y, 0);
    EXPECT_EQ(shown->GetTransform().Find("RadarStation1"), nullptr);
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(BuildingOnMap, TheBarFollowsTheFire) {
    auto tower = Building(Tower, EWorldBuildingState::eFIRING);
    // The tower starts whole and loses a fiftieth of its full health each second. After 1 + 9 = 10
    // seconds 1 - 10/50 = 0.8 is left, and the tolerance of 0.03 allows for 1.5 seconds. The fire
    // lasts 100 seconds but needs only 50 to finish the tower, hence the crumbling.
    tower.restHp = GuildBuildingTileInfo(tower).BuildingSetting->HP;
    tower.stateStartTimeOffset = MapNotices::Now();
    tower.stateDuration = 100;
    tower.hpSpeed = -float(tower.restHp) / 50;
    Hear(tower, false);
    Play(1);
    EXPECT_THAT(Effects(), ElementsAre("Blaze", "Crumbling")) << "it will burn down";
    const auto* const label = LabelOf<BuildingInfoInSceneUi>();
    EXPECT_TRUE(label->hpRoot->IsActive()) << "it was whole when the fire began";
    Play(9);
    EXPECT_NEAR(label->hpSlider->Value(), 0.8f, 0.03f);

    // A base that nobody holds has nothing to lose.
    Remove(1);
    Play(1);
    Hear(Building(0, EWorldBuildingState::eCOMPLETED), false);
    Play(0.5);
    EXPECT_FALSE(LabelOf<BuildingInfoInSceneUi>()->hpRoot->IsActive());
}

}  // namespace
