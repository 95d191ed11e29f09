/*
 * Fires war weapons from one player's client at capitals and reads the outcome on both sides:
 * cool-down and antimatter for the one who fires, effects and resistance for the one who is hit.
 * Arm has to run before a strike can succeed, because the weapons are locked until then. Fire
 * settles both clients, so either can be read right after it. The last test feeds weapon lists by
 * hand to see which answers are taken over.
 */
#include "events/catalogue/WarWeaponEvents.h"
#include "research/talents/TalentEvents.h"
#include "tools/standin/rules/world/Buffs.h"
#include "world/fleets/TwoFleets.h"
#include "world/weapons/WeaponEvents.h"
#include "world/weapons/WorldWeaponSystem.h"

namespace Standin {
namespace {

using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class WorldWeaponSystemTest : public TwoFleets {
protected:
    // Harming is refused on a friend and Helping on an enemy.
    static constexpr int Harming = 100001, Helping = 100004, Antimatter = 35;

    static WorldWeaponSystem& Weapons() { return Get<WorldWeaponSystem>(); }

    void Arm() {
        // Brings Bob's capital within range, while Cid's stays out of it. The 100 antimatter pays
        // for five Harming strikes at 20 each.
        const Square near = Kingdom::Of(server).FreePlaceNear({230, 200, 2});
        Kingdom::Of(server).MoveCapital(Bob(), near.x, near.y, {});
        Command("pm weapondebug 1");
        Grant({{Antimatter, 100}});
    }
    EErrorCode Fire(int weaponId, const Target& target) {
        // Aims one tile to the right of the anchor, so the strike has to find the capital from
        // another of its tiles.
        Weapons().RequestUseWarWeapon(weaponId, target.place.x + 1, target.place.y);
        SettleBoth();
        return Refusal();
    }
};

TEST_F(WorldWeaponSystemTest, AStrikeCoolsDownLeavesAnEffectAndBuildsResistance) {
    Arm();
    const WorldWeaponSystem& victim = bob.Get<WorldWeaponSystem>();
    const auto& changes = Record<WarWeaponInfoChangedEvent>();
    const int antimatter = Get<PlayerSystem>().AntiMatter().Value();
    ASSERT_EQ(Fire(Harming, CapitalOf(Bob())), EErrorCode::eEC_Success);
    EXPECT_EQ(changes.size(), 1u);
    EXPECT_EQ(Get<PlayerSystem>().AntiMatter().Value(), antimatter - 20);
    // The tolerance allows for time that passes while both clients settle.
    EXPECT_NEAR(Weapons().GetWeaponInfo(Harming)->RemainingTime(), 600, 2);
    EXPECT_TRUE(Weapons().GetWeaponInfo(Helping)->CanUseNow());
    EXPECT_EQ(Fire(Harming, CapitalOf(Bob())), EErrorCode::eEC_Weapon_UnavaliableWeapon);
    ASSERT_THAT(victim.EffectListSelf()->WeaponEffects, SizeIs(1));
    EXPECT_THAT(MailsOf(Bob(), EMailType::eMailType_WarWeaponReport), SizeIs(1));
    // The cool-down must survive a new login, so it cannot live in the client alone.
    Reconnect();
    EXPECT_FALSE(Weapons().GetWeaponInfo(Harming)->CanUseNow());
    const auto askedAgain = Weapons().RequestSpecifiedTileWeaponEffects(Kingdom::Id, CapitalOf(Bob()).id);
    Settle();
    ASSERT_TRUE(askedAgain->IsDone());
    EXPECT_FLOAT_EQ(askedAgain->Info()->WeaponEffects.at(0).Value(), -0.2f);

    EXPECT_FLOAT_EQ(victim.ResistanceInfo().Percentage(), 0.1f);
    EXPECT_NEAR(victim.ResistanceInfo().RemainingTime(), 1200, 3);
    // 610 is just past the cool-down of 600 but only about halfway through the 1200 of the
    // resistance, so the effect is gone while the resistance still stands at 5.
    JumpBy(610);
    SettleBoth();
    EXPECT_EQ(victim.ResistanceInfo().CurrentValue(), 5);
    EXPECT_THAT(victim.EffectListSelf()->WeaponEffects, IsEmpty());
    EXPECT_TRUE(Weapons().GetWeaponInfo(Harming)->CanUseNow());
}

TEST_F(WorldWeaponSystemTest, ARefusedStrikeLeavesTheWeaponReady) {
    EXPECT_FALSE(Weapons().GetWeaponInfo(Harming)->CanUseNow());
    EXPECT_EQ(Fire(Harming, CapitalOf(Bob())), EErrorCode::eEC_Weapon_WeaponIsLocked);
    // Comes after the check for a locked weapon, because it unlocks them.
    Arm();
    EXPECT_EQ(Fire(Harming, CapitalOf(Cid())), EErrorCode::eEC_Weapon_TargetIsNotInRange);
    EXPECT_EQ(Fire(Harming, CapitalOf(Ann())), EErrorCode::eEC_Weapon_TargetIsNotEnemy);
    EXPECT_EQ(Fire(Helping, CapitalOf(Bob())), EErrorCode::eEC_Weapon_TargetIsNotFriend);
    // Comes last, because from here on a strike on Bob is refused for his immunity.
    StartBuff(Bob(), 5001, 100);
    EXPECT_EQ(Fire(Harming, CapitalOf(Bob())), EErrorCode::eEC_Weapon_TargetIsImmutable);
    EXPECT_THAT(NewHint(), HasSubstr("immune"));
    // None of the five refusals may have started a cool-down.
    EXPECT_TRUE(Weapons().GetWeaponInfo(Harming)->CanUseNow());
}

TEST_F(WorldWeaponSystemTest, AGameMasterEndsCoolDowns) {
    Arm();
    for (const char* const command : {"pm clearweaponcd 100004", "pm clearallweaponcd ok"}) {
        // The second round can only succeed if the first command really ended the cool-down.
        ASSERT_EQ(Fire(Helping, CapitalOf(Ann())), EErrorCode::eEC_Success);
        // Clearing the other weapon must leave this one cooling down.
        Command("pm clearweaponcd 100001");
        EXPECT_FALSE(Weapons().GetWeaponInfo(Helping)->CanUseNow());
        Command(command);
        EXPECT_TRUE(Weapons().GetWeaponInfo(Helping)->CanUseNow()) << command;
    }
}

TEST_F(WorldWeaponSystemTest, ATalentUnlocksItsWeaponAndARefusalChangesNothing) {
    // Changes the talents kept on the server. The client learns of it only through the
    // reconnection that follows.
    Ann().Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>().talentLevelId.push_back(701);
    Reconnect();
    EXPECT_TRUE(Weapons().GetWeaponInfo(Harming)->Unlocked());
    EXPECT_FALSE(Weapons().GetWeaponInfo(Helping)->Unlocked());
    EXPECT_FALSE(bob.Get<WorldWeaponSystem>().GetWeaponInfo(Harming)->Unlocked());

    Hear(*Parsed<Wire::MSG_GS2CL_WEAPON_LOAD_WEAPONS_RESPONSE>("nResult: 19 debugMode: true"));
    EXPECT_FALSE(Weapons().IsDebugMode());
    Hear(*Parsed<Wire::MSG_GS2CL_WEAPON_LOAD_WEAPONS_RESPONSE>(
        "nResult: 17 debugMode: true warWeaponList { weaponId: 99 }"));
    EXPECT_FALSE(Weapons().GetWeaponInfo(99)) << "it was refused";
    // Sets debug mode on the client alone, as a marker: a weapon list loaded from the server would
    // switch it off again.
    Hear(*Parsed<Wire::MSG_GS2CL_WEAPON_LOAD_WEAPONS_RESPONSE>("nResult: 1 debugMode: true"));
    AnnAsks<TalentLevelUpResponse>(101, 0);
    EXPECT_TRUE(Weapons().IsDebugMode()) << "that talent unlocks no weapon, so none are loaded";
    // Talent 701 unlocks a weapon, so the list is loaded anew and the marker disappears.
    AnnAsks<TalentLevelUpResponse>(701, 0);
    EXPECT_FALSE(Weapons().IsDebugMode());
}

}  // namespace
}  // namespace Standin
