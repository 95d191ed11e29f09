/*
 * Lets weapons strike on the map and checks how long their effects are seen and whether the camera
 * shakes. Strike sends the same event the map would hear after a notice from the server, so nobody
 * has to own or fire a weapon. Strikes counts the effects below the controller, which is looked up
 * anew at each call because the scene is left and loaded again between visits.
 */
#include "world/scene/weapons/WorldMapWeaponDisplayController.h"

#include "events/catalogue/WorldMapEvents.h"
#include "protocol/messages/WorldMap.h"
#include "render/effects/EffectRoot.h"
#include "world/MapScreen.h"

namespace {

using CommonUtility::EventSystem::EventSystem;

class WeaponStrikes : public MapScreen {
protected:
    static constexpr int EmpCannon = 100001, DomeGenerator = 100002;

    void Strike(int weapon, std::uint64_t caster, const WorldMapPosition& tile) {
        Wire::MSG_GS2CL_AREA_OBJECT_SYNC_WEAPON_NOTIFY notice;
        notice.weaponId = weapon;
        notice.casterId = caster;
        notice.positionX = tile.x;
        notice.positionY = tile.y;
        EventSystem::Instance().SendEvent(WorldMapWeaponUseOnMapEvent::Allocate(WorldMapWeaponTarget(notice)), true);
    }
    /// The effects on the map.
    std::size_t Strikes() {
        return world.GetScenes()
            .FindFirst<WorldMapWeaponDisplayController>()
            ->GetObject()
            .GetAllInChildren<EffectRoot>()
            .size();
    }
};

TEST_F(WeaponStrikes, OnlyHeavyOnesOfThePlayerShakeHisCameraOnce) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    int shakes = 0;
    EventSystem::Instance().RegisterListener<WorldMapCameraShakeEvent>([&shakes] { ++shakes; });
    const std::uint64_t me = Get<PlayerSystem>().PlayerId().Value();
    const WorldMapPosition place(Home().k, Home().x + 3, Home().y);
    Strike(EmpCannon, me + 1, place);
    Strike(DomeGenerator, me, place);
    // As long as the 1 and 5 played below, so a shake from either of these strikes would have come
    // by now.
    PlayFor(6);
    EXPECT_EQ(shakes, 0);
    // Both conditions hold at last: the weapon is heavy and the caster is the player.
    Strike(EmpCannon, me, place);
    world.Skip(1, 0.05);
    EXPECT_EQ(shakes, 0) << "it has not hit yet";
    PlayFor(5);
    EXPECT_EQ(shakes, 1);
}

TEST_F(WeaponStrikes, AreSeenUntilTheyAreOverOnEachVisit) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    for (int visit = 0; visit < 2; ++visit) {
        // Counted first, so that effects which are there anyway do not matter.
        const std::size_t before = Strikes();
        Strike(EmpCannon, 1, {Home().k, Home().x + 3, Home().y});
        // Both strikes are sent, but the one 300 tiles away must not make an effect: the count
        // rises by one, not two.
        Strike(EmpCannon, 1, {Home().k, Home().x + 300, Home().y});  // out of sight
        PlayFor(0.5);
        EXPECT_EQ(Strikes(), before + 1);
        PlayFor(5);
        EXPECT_EQ(Strikes(), before);
        GoTo(SceneType::MainScene);
        GoTo(SceneType::WorldScene);
    }
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
