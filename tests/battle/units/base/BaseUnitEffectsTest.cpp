/*
 * Drives battle effects on a unit in a small test battle and checks which ones it holds, in which
 * order, and what its view hears. Each test loads a few table rows first, then attaches ids or
 * uses a skill, and steps the battle where time matters. Effects lead to others through TriggerID,
 * so the order of the held ids shows how triggers were followed. The expected frames rest on steps
 * of a tenth of a second.
 */
#include "battle/TestBattle.h"
#include "battle/units/base/RecordingView.h"
#include "battle/units/base/Weapon.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/WeaponSettings.h"

namespace GameLogic {
namespace {

using testing::HasSubstr;
using Ids = std::vector<int>;

class BuffedBuoy : public Buoy {
public:
    std::vector<int> tickedAt;

private:
    void HandleBuffEffect(const TableManager::BattleEffectSetting&, int ticks) override {
        // Notes the current step once per tick, so two ticks within one step would show as the
        // same number twice.
        tickedAt.insert(tickedAt.end(), ticks, updates);
    }
};

class UnitEffects : public testing::Test, public TestBattle {
protected:
    UnitEffects() { unit->SetVisibleUnit(&view); }
    // The battle belongs to a base class and outlives the members here, so the unit must let go of
    // the view before the view is destroyed.
    ~UnitEffects() override { unit->SetVisibleUnit(nullptr); }

    /// Types: 1 a state, 2 a change, 5 interval damage, 6 removal, 7, 8, 10 and 11 triggers, 12 a buff.
    void LoadEffects(std::initializer_list<std::string_view> rows) {
        tables.Load<TableManager::BattleEffectSettings>("BattleEffectID|Type|CheckType|TriggerID|Duration|Target",
                                                        rows);
    }
    void Attach(const Ids& ids) {
        for (const int id : ids) unit->AttatchBattleEffect(id);
    }
    static Ids EffectsOf(const IUnit& holder) {
        Ids ids;
        for (const auto& effect : holder.Effects()) ids.push_back(effect->data->BattleEffectID);
        return ids;
    }

    RecordingView view;
    const Handle<BuffedBuoy> unit = Add<BuffedBuoy>(Info(CampType::Attacker, UnitType::Destroyer));
};

TEST_F(UnitEffects, EndWhenTheRunningSubtractionReachesZero) {
    LoadEffects({"1|2|0|0|0|0", "2|2|0|0|0.5|0", "3|2|0|0|1|0", "4|2|0|0|-1|0"});
    // The repeated 2 and the 0 add nothing and are not announced.
    Attach({1, 2, 3, 4, 2, 0});
    EXPECT_EQ(view.Heard(), "TriggerEffect:1 TriggerEffect:2 TriggerEffect:3 TriggerEffect:4 ");

    std::string ends;
    for (int frame = 1; frame <= 20; ++frame) {
        Step();
        if (const std::string heard = view.Heard(); !heard.empty()) ends += std::to_string(frame) + "=" + heard;
    }
    // Half a second ends in frame 6, not 5: taking off a tenth five times leaves a tiny rest above
    // zero. For a whole second the rounding falls the other way, so it ends in frame 10. The
    // negative duration of 4 does not run out.
    EXPECT_EQ(ends, "1=EndEffect:1 6=EndEffect:2 10=EndEffect:3 ");
    EXPECT_EQ(EffectsOf(*unit), Ids{4});
    EXPECT_THAT(LoggedBy([&] { Attach({9}); }), HasSubstr("BattleEffect Not Found id : 9"));
}

TEST_F(UnitEffects, ARemovalTakesTheStatesOfItsKindSilently) {
    LoadEffects({"1|1|2|0|-1|0", "2|1|3|0|-1|0", "3|1|2|0|-1|0", "4|2|2|0|-1|0", "5|6|2|0|-1|0"});
    Attach({1, 2, 3, 4});
    view.Heard();
    Attach({5});
    // The removal has CheckType 2 and takes out states 1 and 3. State 2 is of another kind and 4
    // is a change, so both stay; 5 itself is not kept.
    EXPECT_EQ(EffectsOf(*unit), (Ids{2, 4}));
    EXPECT_EQ(view.Heard(), "TriggerEffect:5 ");
}

TEST_F(UnitEffects, AStateFiresItsTriggersDepthFirst) {
    LoadEffects({"1|7|2|11|-1|0", "2|7|2|12|-1|0", "3|7|3|13|-1|0", "10|1|2|0|-1|0", "11|1|3|0|-1|0", "12|2|0|0|-1|0",
                 "13|2|0|0|-1|0"});
    Attach({1, 2, 3, 10});
    // State 10 sets off trigger 1, which adds 11; that state's own trigger adds 13 before trigger
    // 2 gets its turn and adds 12.
    EXPECT_EQ(EffectsOf(*unit), (Ids{1, 2, 3, 10, 11, 13, 12}));
}

TEST_F(UnitEffects, TriggersThatLeadToEachOtherInACircleEnd) {
    // One trigger puts the state out at once, two answer it with longer ones. More of them would keep a battle busy for
    // good if each way round were tried.
    LoadEffects({"1|7|2|3|-1|0", "2|7|2|11|-1|0", "4|7|2|12|-1|0", "3|6|2|0|0|0", "10|1|2|0|1|0", "11|1|2|0|9|0",
                 "12|1|2|0|9|0"});
    Attach({1, 2, 4});
    // The second round shows that the guard against circles starts afresh; attaching 3 at the end
    // of a round takes 11 off again.
    for (int time = 0; time < 2; ++time) {
        const std::string log = LoggedBy([&] { Attach({10}); });
        EXPECT_THAT(log, HasSubstr("The triggers of BattleEffect 11 lead back to it"));
        // First and last occurrence are the same, so the line is logged exactly once.
        EXPECT_EQ(log.find("lead back"), log.rfind("lead back")) << log;
        EXPECT_EQ(EffectsOf(*unit), (Ids{1, 2, 4, 11}));
        Attach({3});
    }
}

TEST_F(UnitEffects, AStateMayComeBackWithinItsOwnTriggers) {
    LoadEffects({"1|7|2|20|-1|0", "2|7|3|4|-1|0", "3|7|3|10|-1|0", "4|6|2|0|0|0", "10|1|2|0|1|0", "20|1|3|0|-1|0"});
    Attach({1, 2, 3});
    EXPECT_EQ(LoggedBy([&] { Attach({10}); }), "");
    // 10 brings 20, whose triggers remove 10 and then add it anew. That puts 10 behind 20 in the
    // list, and as 20 is already held, there is no circle to report.
    EXPECT_EQ(EffectsOf(*unit), (Ids{1, 2, 3, 20, 10}));
}

TEST_F(UnitEffects, ADelayFiresAfterAllEndsOfItsPassAndMayRenewWhatEnded) {
    LoadEffects({"1|11|0|2|0|0", "2|2|0|0|0|0"});
    Attach({1, 2});
    view.Heard();
    Step();
    // Effect 1 leads to 2, which ends in the same step. Its new start is heard after both ends, so
    // it counts as a fresh effect and stays.
    EXPECT_EQ(view.Heard(), "EndEffect:1 EndEffect:2 TriggerEffect:2 ");
    EXPECT_EQ(EffectsOf(*unit), Ids{2});
}

TEST_F(UnitEffects, ABuffTicksAtOnceAndThenEachSecond) {
    LoadEffects({"1|12|14|0|2.5|0"});
    Attach({1});
    Step(40);
    EXPECT_EQ(unit->tickedAt, (std::vector{1, 11, 21}));
}

TEST_F(UnitEffects, IntervalDamageTakesTheWeaponOfItsSkillAndNeverEnds) {
    LoadEffects({"101|5|0|0|0.5|0"});
    tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID|SkillWeaponIndex", {"7|1|30"});
    tables.Load<TableManager::WeaponIndexSettings>("WeaponIndexID|BulletSpeed", {"30|20"});
    EXPECT_THAT(LoggedBy([&] { Attach({101}); }), HasSubstr("cant get weaponIndex!!!! BattleEffectID 101"));

    unit->UseBattleSkill(7, nullptr);
    // Stops the test here on a mismatch, as the next line reads the first element.
    ASSERT_EQ(EffectsOf(*unit), Ids{101});
    const IntervalEffect& effect = *unit->Effects()[0]->AsInterval();
    EXPECT_EQ(effect.WeaponSetting->Id, 30);
    std::vector<int> signals;
    for (int frame = 1; frame <= 14; ++frame) {
        Step();
        if (effect.timeup) signals.push_back(frame);
    }
    EXPECT_EQ(signals, (std::vector{6, 12}));
}

TEST_F(UnitEffects, ASkillGivesEachRowToWhomItNames) {
    LoadEffects({"101|2|0|0|-1|0", "102|2|0|0|-1|10", "103|2|0|0|-1|1", "104|2|0|0|-1|5"});
    tables.Load<TableManager::SkillSettings>("SkillID|BattleEffectID", {"7|1", "999911|1"});
    const auto target = Add(Info());
    unit->UseBattleSkill(8, target.Get());
    unit->UseBattleSkill(7, target.Get());
    // Targets 0 and 1 give the row to the user, 10 to the unit aimed at, and 5 to neither of them.
    // Skill 8 has no row and adds nothing.
    EXPECT_EQ(EffectsOf(*unit), (Ids{101, 103}));
    EXPECT_EQ(EffectsOf(*target), Ids{102});

    // Targets use their protection when they enter the field.
    EXPECT_EQ(EffectsOf(*Add<TargetBuoy>(Info())), (Ids{101, 103}));
    const auto waiting = Info();
    waiting->IsAppear = false;
    EXPECT_EQ(EffectsOf(*Make<TargetBuoy>(waiting)), Ids{});
}

TEST_F(UnitEffects, AnAttackFiresWhatTheTargetHoldsForItsKindAndThenTheWatchedStates) {
    // Rows 12, 14 and 15 are left out on purpose: firing one of them would log a missing id, so
    // the empty log below proves that just 11 and 13 were tried.
    LoadEffects({"1|10|5|11|-1|0", "2|10|4|12|-1|0", "3|1|2|13|-1|0", "4|8|2|14|-1|0", "5|1|3|15|-1|0", "11|2|0|0|-1|0",
                 "13|2|0|0|-1|0"});
    const auto target = Add(Info());
    target->AttatchBattleEffect(1);
    target->AttatchBattleEffect(2);
    Attach({3, 4, 5});
    EXPECT_EQ(LoggedBy([&] { unit->UseBattleSkill(target.Get()); }), "");
    EXPECT_EQ(EffectsOf(*unit), (Ids{3, 4, 5, 11, 13}));
}

}  // namespace
}  // namespace GameLogic
