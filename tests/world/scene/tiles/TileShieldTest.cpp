/*
 * Checks which one shield a tile wears when several weapon effects lie on it, and when the shown
 * effect is kept, replaced or removed. The fixture joins a tile, an effect player and a world that
 * knows a single effect path, so whatever comes into sight was started by the shield. ShowEffects
 * turns bare table ids into effect infos, hands them to the shield and lets a little time pass;
 * Seen then reads the result back from the world. Within a test the same shield goes on from step
 * to step, so the order of the calls counts.
 */
#include "world/scene/tiles/TileShield.h"

#include <gmock/gmock.h>

#include "protocol/messages/WorldMap.h"
#include "render/effects/EffectPlayer.h"
#include "render/effects/EffectWorld.h"
#include "tables/ContentTables.h"
#include "world/map/MapNotices.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/weapons/WeaponEffectClientInfo.h"

namespace {

// Rows of the table, by their targets.
constexpr int OnFields = 1, OnBuildings = 2, OnWonders = 3, OnPorts = 4;

class TileShieldTest : public testing::Test {
protected:
    // The tile takes its data from a capital put on the map at 100, 100. The effect needs both
    // halves: a path the world knows, and an entry in the player's list that leads from the id
    // "shield" to that path.
    TileShieldTest() {
        map.SetViewPort(100, 100);
        object.SetPositionData(*map.SetCapitalInfoToMapData(MapNotices::Capital(5, 100, 100), true, 1), true);
        world.Define("Test/Shield", EffectWorld::Stream, 0);
        player.effectDatas.Add()->_id = "shield";
        player.effectDatas[0]->_path = "Test/Shield";
    }

    bool ShowEffects(std::initializer_list<int> ids) {
        std::vector<WeaponEffectClientInfo> effects;
        for (const int id : ids) {
            Wire::WeaponEffectInfo info;
            info.effectId = id;
            effects.emplace_back(info);
        }
        const bool isShown = shield.ShowWeaponEffects(effects, object);
        // Time has to pass before Seen is asked, so that the effects in sight match the call.
        world.Skip(0.2);
        return isShown;
    }
    /// The ids of the effects in sight.
    std::vector<std::uint64_t> Seen() {
        std::vector<std::uint64_t> ids;
        for (const EffectRoot* const effect : world.Shown()) ids.push_back(std::uint64_t(effect->GetId()));
        return ids;
    }

    TableManager::ContentTables tables;
    EffectWorld world;
    // Members are built in the order they are declared: player is added to the object that object
    // refers to, so it has to stay below it.
    MapInfo map{KingdomLength, 40};
    WorldMapObject& object = Engine::SceneObject::Create("tile").Add<WorldMapObject>();
    EffectPlayer& player = object.GetObject().Add<EffectPlayer>();
    TileShield shield;
};

TEST_F(TileShieldTest, TheWeaponEffectWithTheFirstTargetInOrderCounts) {
    struct Case {
        std::initializer_list<int> effects;
        SheildType shield;
    };
    // Ports win even when listed last, then wonders, then buildings; fields alone give no shield.
    // The cases share one shield, so each also checks the change from the case before: the fourth
    // must take away what the third has put up.
    for (const Case& c : {Case{{OnBuildings, OnWonders, OnPorts}, SheildType::WeaponEffect1},
                          Case{{OnBuildings, OnWonders}, SheildType::WeaponEffect2},
                          Case{{OnFields, OnBuildings}, SheildType::WeaponEffect3}, Case{{OnFields}, SheildType::None},
                          Case{{}, SheildType::None}}) {
        EXPECT_EQ(ShowEffects(c.effects), c.shield != SheildType::None);
        EXPECT_EQ(shield.Type(), c.shield);
        EXPECT_EQ(Seen().size(), c.shield == SheildType::None ? 0u : 1u) << "one shield takes the other's place";
    }
}

TEST_F(TileShieldTest, TheSameShieldStaysAndAnotherReplacesIt) {
    ASSERT_TRUE(ShowEffects({OnPorts}));
    const auto before = Seen();
    ASSERT_TRUE(ShowEffects({OnPorts}));
    // Equal ids mean that the running effect was left alone and not started again.
    EXPECT_EQ(Seen(), before);

    // Another type with the same effect id "shield": the type alone is enough to have the old
    // effect replaced by a new one.
    shield.Show(SheildType::Protect, player, "shield");
    world.Skip(0.2);
    EXPECT_EQ(Seen().size(), 1u);
    EXPECT_NE(Seen(), before);
    shield.Clear();
    world.Skip(0.2);
    EXPECT_TRUE(Seen().empty());
    EXPECT_EQ(shield.Type(), SheildType::None);
}

}  // namespace
