/*
 * Checks how the setting factories turn an info and the table rows into the setting of a unit, and
 * how damage changes a ship's info. The server and client factories read the same tables, but the
 * client also fills in what is needed for showing, such as template paths and effects, and is
 * stricter about missing rows. CreateSetting writes back into the info as well: weapon and speed
 * are read from there afterwards. Several tests therefore look at both the returned setting and
 * the info passed in.
 */
#include "battle/units/Skirmish.h"
#include "battle/units/settings/AuraInfo.h"
#include "battle/units/settings/BattleBuildingSetting.h"
#include "battle/units/settings/BattleViewSources.h"
#include "battle/units/settings/SettingErrors.h"
#include "battle/units/settings/ShipKindSettings.h"
#include "battle/units/settings/StageUnitSettings.h"
#include "engine/TestWorld.h"

namespace GameLogic {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct UnitSettings : testing::Test, Skirmish {
    // The constants are given to the base because they must be there when the battle is built. The
    // two ranges differ, so a test can tell which of them was taken.
    UnitSettings()
        : Skirmish({{"DestroyerMultiAttackDamageRate_2", "0.2"},
                    {"DestroyerMultiAttackDamageRate_4", "0.4"},
                    {"DestroyerMultiAttackToUnitCount_1", "1"},
                    {"DestroyerMultiAttackToUnitCount_2", "2"},
                    {"DestroyerMultiAttackRange", "6"},
                    {"PVEDestroyerMultiAttackRange", "9"}}) {}

    // Creates the setting and casts it to the kind the test expects.
    template <class Setting>
    Handle<Setting> From(ISettingFactory& factory, const Handle<IUnitInfo>& info) {
        return As<Setting>(factory.CreateSetting(*info));
    }

    ServerSettingFactory server;
    ClientSettingFactory client;
};

// The shield's share of a hit is 0.5, or 0.25 at the low bound, and the rest goes to the ships.
// What is left is cut to a whole number, and a ship stands for every 10 hit points begun, so 65
// make 7 ships.
TEST_F(UnitSettings, AHitIsSharedBetweenShieldAndShips) {
    module.Context().shipConstants.DamageResultToBT_1 = 0.5f;
    module.Context().shipConstants.LBDamageResultToBT_1 = 0.25f;
    struct Case {
        const char* name;
        double hp, shield;
        int damage;
        bool ignoreShield, isLowBound;
        double hpAfter, shieldAfter;
        int ships;
    };
    for (const Case& c : {
             // Half of 41 is 20.5. The shield loses all of that, while the ships lose only 20, so
             // 80 remain and not 79.5.
             Case{"the shield takes its share", 100, 50, 41, false, false, 80, 29.5, 8},
             Case{"a smaller one at the low bound", 100, 50, 40, false, true, 70, 40, 7},
             Case{"a broken shield takes only what it had", 100, 5, 40, false, false, 65, 0, 7},
             Case{"past the shield", 100, 50, 40, true, false, 60, 50, 6},
             Case{"one point keeps a ship", 100, 0, 99, false, false, 1, 0, 1},
             Case{"never below 0", 100, 0, 2147483647, false, false, 0, 0, 0},
             Case{"a fraction is cut", 50.75, 0, 10, false, false, 40, 0, 4},
             Case{"no upper limit", 100, 0, -15, false, false, 115, 0, 12},
             Case{"through 32 bits", 5e9, 0, 1, false, false, 2147483647, 0, 214748365},
         }) {
        const auto info = Fleet(Dreadnought, CampType::Attacker);
        info->NowHp = c.hp;
        info->NowShield = c.shield;
        info->CauseDamage(c.damage, c.ignoreShield, c.isLowBound);
        EXPECT_EQ(std::tuple(info->NowHp, info->NowShield, info->FleetSize),
                  std::tuple(c.hpAfter, c.shieldAfter, c.ships))
            << c.name;
    }
}

TEST_F(UnitSettings, AStageGivesShipsOtherSpeedsAndRanges) {
    const auto info = Fleet(Escort, CampType::Defender);
    const auto plain = From<DestroyerSetting>(server, info);
    EXPECT_EQ(std::tuple(plain->Type, plain->ShipResources, plain->Cooldown, plain->AttackRange, plain->TemplatePath),
              std::tuple(UnitType::Destroyer, 10003, 2.0f, 20.0f, ""));

    // With IsPVE the speeds and ranges come from ShipPVESettings, and a ship without a row there
    // is an error rather than a fall back to the plain values.
    client.IsPVE = true;
    EXPECT_THROW(client.CreateSetting(*info), SettingError);
    tables.Load<TableManager::ShipPVESettings>("Ship2ID|Speed|BodySize|Cooldown|SearchRange|WarnRange|AttackRange",
                                               {"201|7|0.5|1500|11|12|13"});
    const auto staged = From<DestroyerSetting>(client, info);
    // The table gives the cooldown in thousandths, so 1500 becomes 1.5 seconds. The new speed
    // reaches the info too, not only the setting.
    EXPECT_THAT((std::array{staged->Speed, staged->BodySize, staged->Cooldown, staged->SearchRange, staged->WarnRange,
                            staged->AttackRange, info->ShipBattleAbility->BattleSpeed}),
                ElementsAre(7, 0.5f, 1.5f, 11, 12, 13, 7));
    EXPECT_EQ(staged->TemplatePath, "escort");
}

TEST_F(UnitSettings, EachKindOfShipGetsItsWeapons) {
    const auto rocketeer = Fleet(Dreadnought, CampType::Attacker);
    rocketeer->UseWeaponId = Rockets;
    server.CreateSetting(*rocketeer);
    // The value is the next float above 1.5 and EXPECT_EQ compares exactly, so a change in the
    // order of the arithmetic can break this.
    EXPECT_EQ(rocketeer->WeaponSetting->DelayFireTime, 1.5000001f);

    const auto tug = Fleet(Tug, CampType::Attacker), unarmed = Fleet(Sub, CampType::Attacker);
    // Weapon 0 depends on the kind of ship: a tug falls back to 90020 and a submarine goes
    // unarmed, while a carrier without a weapon is refused, as the test of missing rows shows.
    tug->UseWeaponId = unarmed->UseWeaponId = 0;
    server.CreateSetting(*tug);
    server.CreateSetting(*unarmed);
    EXPECT_EQ(tug->WeaponSetting->Id, 90020);
    EXPECT_FALSE(unarmed->WeaponSetting);

    const auto carrierInfo = Fleet(Carrier, CampType::Attacker);
    const auto carrier = From<AirCraftCarrierSetting>(server, carrierInfo);
    // A carrier's weapon belongs to its planes, so the info itself stays unarmed. The weapon also
    // decides the number of planes, 2 or 4.
    EXPECT_FALSE(carrierInfo->WeaponSetting);
    EXPECT_TRUE(carrier->shipApronOffset.Equals({1.5f, 0, -2.25f}));
    EXPECT_EQ(carrier->AirplaneSetting->PlaneCount, 2);
    EXPECT_EQ(carrier->AirplaneSetting->WeaponSetting->Id, Planes);
    carrierInfo->UseWeaponId = Rockets;
    EXPECT_EQ(From<AirCraftCarrierSetting>(server, carrierInfo)->AirplaneSetting->PlaneCount, 4);
}

TEST_F(UnitSettings, ADestroyersPartDecidesItsSecondaryShots) {
    // SubShipType picks the constants: 22 gives the rate 0.2 and 2 targets, 24 gives 0.4 and 1.
    // For 25 there are none, so it keeps the weapon and the range with a rate of 0. Part 4 names
    // no weapon and part 0 has no row, so both leave everything at 0.
    tables.Load<TableManager::PartBaseSettings>("PartID|Type|SubWeaponIndex|SubShipType",
                                                {"1|1|3|22", "2|1|3|24", "3|1|3|25", "4|1|0|22"});
    struct Case {
        int part;
        float rate;
        int count;
        float range;
    };
    for (const Case& c :
         {Case{1, 0.2f, 2, 6}, Case{2, 0.4f, 1, 6}, Case{3, 0, 0, 6}, Case{4, 0, 0, 0}, Case{0, 0, 0, 0}}) {
        const auto info = Fleet(Escort, CampType::Attacker);
        info->PartModule->AddPart(c.part, 1);
        const auto setting = From<DestroyerSetting>(server, info);
        EXPECT_EQ(std::tuple(setting->multiAttackRate, setting->multiAttackCount, setting->multiAttackRanege),
                  std::tuple(c.rate, c.count, c.range))
            << c.part;
        EXPECT_EQ(bool(setting->subWeaponSetting), c.range > 0) << c.part;
    }
}

TEST_F(UnitSettings, ATowerCoolsDownInWholeSecondsAndInheritsNoWeapon) {
    EXPECT_EQ(From<BattleBuildingSetting>(client, Site(Fort, UnitType::BattleBuilding))->Cooldown, 1);
    EXPECT_EQ(From<BattleBuildingSetting>(client, Site(Turret, UnitType::AttackableBuilding))->WeaponSetting->Id, Gun);
    // The wall follows the armed turret on the same factory, so a weapon left over from the turret
    // would show up here.
    EXPECT_FALSE(From<BattleBuildingSetting>(client, Site(Wall, UnitType::WallUnit))->WeaponSetting);
}

TEST_F(UnitSettings, WhatTheTablesLackIsSaid) {
    const auto armed = [&](int ship, int weapon) {
        auto info = Fleet(ship, CampType::Attacker);
        info->UseWeaponId = weapon;
        return info;
    };
    // The same gap can read differently on each side, as weapon 77 does. The message must match in
    // full, so rewording one in a factory means changing it here.
    struct Case {
        ISettingFactory& factory;
        Handle<IUnitInfo> info;
        const char* message;
    };
    for (const Case& c : {
             Case{server, Fleet(402, CampType::Attacker), "Ship.bytes has no row 402"},
             Case{server, Info(CampType::Attacker, UnitType::Destroyer), "info is not ShipInfo !!!!"},
             Case{server, armed(Sub, 77), "if(weaponSetting == null) 77"},
             Case{client, armed(Sub, 77), "WeaponIndex ID : 77 no data"},
             Case{server, armed(Sub, Dud), "The projectiles of the weapon 4 have no speed"},
             Case{server, armed(Carrier, 0), "WeaponIndex.bytes has no row 0"},
             Case{client, Site(77, UnitType::WallUnit), "77cant read TowerSetting !!!!"},
             Case{server, Cast(77), "Skill.bytes has no row 77"},
         })
        LoggedBy([&] {
            EXPECT_THAT([&] { c.factory.CreateSetting(*c.info); }, testing::ThrowsMessage<SettingError>(c.message));
        });

    // The client throws for this tower, but the server only logs the same text and still returns a
    // setting that carries the id.
    EXPECT_THAT(
        LoggedBy([&] { EXPECT_EQ(From<BattleBuildingSetting>(server, Site(77, UnitType::WallUnit))->TowerID, 77); }),
        HasSubstr("77cant read TowerSetting !!!!"));
    for (const int type : {8, 13, 502, -1})
        EXPECT_FALSE(server.CreateSetting(*Info(CampType::Attacker, UnitType(type))));
}

TEST_F(UnitSettings, ACastLastsAsLongAsItsLongestEffect) {
    tables.Load<TableManager::BattleEffectSettings>(
        "BattleEffectID|Type|Duration|EffectResource|ShowDuration",
        {"101|1|2.5|0|0", "102|1|4|8|3", "103|1|1|9|5", "201|1|2.5|0|0", "202|1|-1|0|0", "203|1|4|0|0"});
    tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID|Target|Radius", {"1|1|3|5", "2|2|4|0", "3|3|7|0"});
    // The longest of 2.5, 4 and 1 counts. In skill 2 a single -1 wins over the 4 and makes the
    // cast endless, and skill 3, without any effects, lasts 0.
    EXPECT_EQ(From<EventUnitSetting>(server, Cast(1))->duration, 4);
    EXPECT_EQ(From<EventUnitSetting>(server, Cast(2))->duration, -1);
    EXPECT_EQ(From<EventUnitSetting>(server, Cast(3))->duration, 0);
    const auto shown = From<EventUnitSetting>(client, Cast(1));
    // Effect 101 has the resource 0 and is left out. The shown duration 3 is that of effect 102,
    // the longest one, and not the larger 5 of effect 103.
    EXPECT_THAT(shown->channelEffectId, ElementsAre(8, 9));
    EXPECT_EQ(shown->showDuration, 3);

    // An aura finds its skill through TableId. Target 3 gives Attacker, 4 gives Defender, and 7
    // leaves the camp open.
    const auto campOf = [&](int skill) {
        const auto aura = module.Context().Make<AuraInfo>();
        aura->TableId = skill;
        return From<AuraUnitSetting>(server, aura)->effectCamp;
    };
    EXPECT_THAT((std::array{campOf(1), campOf(2), campOf(3)}),
                ElementsAre(CampType::Attacker, CampType::Defender, std::nullopt));
}

TEST_F(UnitSettings, TheClientPreloadsEachTemplateOnceAndWaitsForAll) {
    Engine::TestWorld world;
    std::vector<std::string> asked;
    std::vector<std::function<void()>> pending;
    // Loading is only noted down here, so the test decides when each template is ready.
    world.Service<BattleViewSources>().PreloadTemplate = [&](const std::string& path, std::function<void()> onLoaded) {
        asked.push_back(path);
        pending.push_back(std::move(onLoaded));
    };
    for (const int ship : {Carrier, Tug, Carrier}) client.CreateSetting(*Fleet(ship, CampType::Attacker));

    const Engine::RoutineHandle preloading = world.StartRoutine(client.PreloadTemplates());
    // The first five come from the carrier and the tug, and the second carrier adds nothing. The
    // rest is asked for although no such setting was made. All requests go out in StartRoutine
    // itself, before any Step.
    EXPECT_THAT(asked, ElementsAre("bomb", "plane", "carrier", "shell", "tug", "sub", "dreadnought", "escort", "rocket",
                                   HasSubstr("/AttackableUnit."), HasSubstr("/TargetableUnit."),
                                   HasSubstr("/MainTargetUnit."), HasSubstr("/BattleBuilding.")));
    EXPECT_EQ(client.PreloadTemplatesList(), asked);

    client.CreateSetting(*Site(Wall, UnitType::WallUnit));  // too late for this run
    // The routine must go on waiting until the last of the 13 templates has reported, and it
    // notices that only in the Step after the loop. The wall's template is not among them.
    for (const auto& onLoaded : pending) {
        world.Step();
        EXPECT_TRUE(preloading.IsRunning());
        onLoaded();
    }
    world.Step();
    EXPECT_TRUE(preloading.IsDone());
    EXPECT_EQ(client.LoadedCount(), 13);
}

}  // namespace
}  // namespace GameLogic
