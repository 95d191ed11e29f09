/*
 * Checks plain records that need no battle: the bounds of a region, the ordering of static unit
 * settings, and the equipment slots of a unit. The slots hold part ids, which are looked up
 * through a service; the fixture replaces that lookup with one that reads a part's properties from
 * the digits of its id.
 */
#include <gmock/gmock.h>

#include "battle/units/records/PartModule.h"
#include "battle/units/records/StageDataInfo.h"
#include "engine/LogLines.h"
#include "engine/TestWorld.h"

namespace GameLogic {
namespace {

using testing::HasSubstr;

TEST(Region, HoldsItsEdgeAtAnyHeight) {
    // Centre (10, -4) and full sizes 6 and 2 give x from 7 to 13 and z from -5 to -3, edges
    // included.
    const Region region{10, -4, 6, 2};
    EXPECT_TRUE(region.IsInRegion({13, 99, -5}));
    EXPECT_TRUE(region.IsInRegion({7, 0, -3}));
    EXPECT_FALSE(region.IsInRegion({13.01f, 0, -4}));
    EXPECT_FALSE(region.IsInRegion({10, -4, -2.99f}));
}

TEST(UnitStaticSetting, EqualOnesAreOneKey) {
    const UnitBattleInfo::UnitStaticSetting setting{3, CampType::Defender, 2, {1, 0, 1}, {}, "ship"};
    auto near = setting, renamed = setting;
    near.position.SetY(1e-6f);
    renamed.unitName = "boat";
    // A shift of a millionth is no difference to the ordering, so near falls together with setting
    // and two keys remain.
    EXPECT_EQ((Core::OrderedSet<UnitBattleInfo::UnitStaticSetting>{setting, near, renamed}).size(), 2u);
}

class EquippedParts : public testing::Test {
protected:
    EquippedParts() {
        // The digits of an id are the part's type, its ability and that ability's value.
        Engine::Service<MilitaryParts>().GetPart = [](int id) -> std::optional<MilitaryParts::Part> {
            // Ids below 100 play the part that cannot be found.
            if (id < 100) return {};
            return MilitaryParts::Part{id / 100, id / 10 % 10, float(id % 10)};
        };
        parts.AddPart(0, 112);
        parts.AddPart(1, 213);
        parts.AddPart(5, 224);
    }

    Engine::TestWorld world;
    Engine::LogLines logged{world.GetLog()};
    PartModule parts;
};

TEST_F(EquippedParts, FillReplaceAndEmptySlots) {
    // These are 213 and 224, the two ids that begin with 2.
    EXPECT_EQ(parts.GetPartAmount(PartType::Armor), 2);
    parts.AddPart(1, 335);
    // Id 0 empties the slot, while slot 6 below is out of range and is refused with a log line.
    parts.AddPart(0, 0);
    parts.AddPart(6, 111);
    EXPECT_THAT(logged.Text(), HasSubstr("AddPart fail slotId6 is large than PartCount"));
    EXPECT_EQ(parts.GetPart(0), nullptr);
    EXPECT_EQ(parts.GetPart(1)->PartType(), 3);
    EXPECT_EQ(parts.GetSlotIdx(224), 5);
    EXPECT_FALSE(parts.IsPartInUse(213));
    parts.RemovePart(5);
    EXPECT_EQ(parts.GetEquipPartList().size(), 1u);
}

TEST_F(EquippedParts, SumTheirAbilitiesAlsoWithACandidate) {
    EXPECT_EQ(parts.GetAttribute(), (PartModule::Attributes{{1, 5}, {2, 4}}));

    const auto replacing = parts.GetDifferAttribute(1, 237);
    // In slot 1 the candidate 237 takes the place of 213: ability 1 falls from 5 to 2 and ability
    // 3 rises from nothing to 7. Ability 2 stays at 4 and is not listed as changed.
    EXPECT_EQ(replacing.totals, (PartModule::Attributes{{1, 2}, {2, 4}, {3, 7}}));
    EXPECT_EQ(replacing.differRefValue, (std::vector{1, 3}));
    EXPECT_EQ(parts.GetDifferAttribute(2, 321).differRefValue, std::vector{2});
}

TEST_F(EquippedParts, ThatCannotBeFoundAreLoggedAndAddNothing) {
    parts.AddPart(0, 9);
    // The unknown 9 has pushed 112 out of slot 0, so ability 1 keeps just the 3 of part 213.
    EXPECT_EQ(parts.GetAttribute(), (PartModule::Attributes{{1, 3}, {2, 4}}));
    EXPECT_THAT(logged.Text(), HasSubstr("PartModule Get EquipPart UniqueId:9 From MilitarySystem fail!"));

    Engine::Service<MilitaryParts>() = {};
    EXPECT_EQ(parts.GetPart(1)->PartType(), -1);
    EXPECT_THAT(logged.Text(), HasSubstr("MilitarySystem is null!"));
}

}  // namespace
}  // namespace GameLogic
