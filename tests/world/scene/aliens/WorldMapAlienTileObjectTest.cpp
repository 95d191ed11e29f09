/*
 * Sends notices about aliens to a map scene and watches what tile, model and health label come of
 * them as time passes. The fixture builds the notices, Hear hands them to the map, Play lets
 * seconds go by, and ModelOf or LabelOf reads what is shown. The aliens share the id 1, so a later
 * notice changes the one on the map or, once that is gone, puts another in its place.
 */
#include "world/scene/aliens/WorldMapAlienTileObject.h"

#include "engine/ui/Slider.h"
#include "events/catalogue/WorldMapEvents.h"
#include "tables/world/AliensSettings.h"
#include "world/scene/aliens/MonsterControl.h"
#include "world/scene/kinds/TileScene.h"

namespace {

class AlienOnMap : public TileScene {
protected:
    static AlienTileInfo::Notice Alien(int hp, int secondsLeft = 3600) {
        auto alien = MapNotices::Alien(1, 100, 100, secondsLeft);
        alien.restHp = hp;
        return alien;
    }
    // The fight ends 8 seconds from now, and hp is what is left after it.
    static AlienTileInfo::Notice Fight(int hp, EAlienState state) {
        auto alien = Alien(hp);
        alien.alienState = state;
        alien.alienAnimationSec = MapNotices::Now() + 8;
        return alien;
    }
    static int MaxHp() { return AlienTileInfo(Alien(0)).Setting->MaxHP; }
};

TEST_F(AlienOnMap, OneWhoseTimeIsUpLeavesTheMapOnce) {
    int goodbyes = 0;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<WorldMapAlientTimeUpEvent>(
        [&](const WorldMapAlientTimeUpEvent& event) {
            ++goodbyes;
            EXPECT_EQ(event.AlientTileInfo.AreaObjId, 1u);
        });
    const WorldMapObject* const shown = Hear(Alien(MaxHp(), 5));
    Play(3);
    EXPECT_NE(ModelOf(shown), "");
    EXPECT_NE(map.GetTileInfoByAreaObjId(1), nullptr);
    // 3 + 4 seconds are more than the 5 it had.
    Play(4);
    EXPECT_EQ(map.GetTileInfoByAreaObjId(1), nullptr);
    EXPECT_EQ(ModelOf(shown), "");

    // The same object serves another alien in its place, which has time.
    EXPECT_EQ(Hear(Alien(MaxHp())), shown);
    Play(3);
    EXPECT_NE(map.GetTileInfoByAreaObjId(1), nullptr);
    EXPECT_EQ(goodbyes, 1);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(AlienOnMap, TheBarRunsDownWhileTheFightIsShown) {
    const int maxHp = MaxHp();
    Hear(Alien(maxHp));
    Play(0.5);
    const auto shownHp = [&] { return LabelOf<AlienInfoUi>()->hpSlider->Value(); };
    EXPECT_EQ(shownHp(), 1);
    Hear(Fight(maxHp / 2, EAlienState::eALIEN_BATTLE));
    Play(0.1);
    EXPECT_GE(shownHp(), 0.9f);
    Play(4);
    // At 4.1 of 8 seconds about half of the loss is shown: 1 - 0.5 * 4.1 / 8 = 0.74.
    EXPECT_NEAR(shownHp(), 0.75f, 0.07f);
    EXPECT_TRUE(LabelOf<AlienInfoUi>()->keepHp);
    Play(5);
    // The division maxHp / 2 drops a remainder, so this exact value needs an even maximum.
    EXPECT_EQ(shownHp(), 0.5f);
    EXPECT_FALSE(LabelOf<AlienInfoUi>()->keepHp);

    Hear(Fight(0, EAlienState::eALIEN_DEAD));
    Play(4);
    EXPECT_NE(LabelOf<AlienInfoUi>(), nullptr) << "there is some health left to see";
    Play(5);
    EXPECT_EQ(LabelOf<AlienInfoUi>(), nullptr);
}

TEST_F(AlienOnMap, AModelThatDiedForAnotherIsAliveAgain) {
    auto dead = Fight(0, EAlienState::eALIEN_DEAD);
    dead.combatUnit = std::make_shared<Wire::CombatUnit>();
    dead.combatUnit->army = std::make_shared<Wire::Army>();
    MapNotices::AddTo(dead.combatUnit->army->fleets, Wire::Fleet());
    const WorldMapObject* const shown = Hear(dead);
    const auto monster = [&] { return shown->CurrentObject()->GetInChildren<MonsterControl>(); };
    Play(0.3);
    const MonsterControl* const model = monster();
    ASSERT_NE(model, nullptr);
    EXPECT_THAT(model->cachedAnimator->GetCurrent().state.Text(), testing::EndsWith("_1"))
        << "the fight has just begun";
    Play(1.7);
    // With these, 14 seconds have passed: 8 of fight, and the rest for the death.
    Play(12);
    EXPECT_FALSE(model->IsEnabled()) << "it lies on the ground";

    Remove(1);
    Play(0.5);
    Hear(Alien(MaxHp()));
    Play(0.5);
    // What follows proves something only if the model that died is the one used again.
    ASSERT_EQ(monster(), model);
    EXPECT_TRUE(model->IsEnabled());
    const Engine::Vector3 before = model->NowMonsterPosition();
    Play(20);
    EXPECT_NE(model->NowMonsterPosition(), before);
}

}  // namespace
