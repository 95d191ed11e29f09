/*
 * Checks how abilities become text, from the page of the profile down to a single row. The page
 * tests open a profile, switch to its ability tab and compare the groups or figures it holds;
 * equipment is added to the page directly or by way of fitted parts. The tests of
 * AbilityContentSet need no window: they load small tables and compare the rows that result.
 */
#include "engine/ui/Toggle.h"
#include "player/ProfileClient.h"
#include "player/screens/abilities/PlayerAbilityListUI.h"
#include "ships/ShipEquipment.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/TestTables.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tables/ships/SkillSettings.h"
#include "views/abilities/AbilityListItem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using Format = AbilityContent::ContentFormat;

class AbilityPageTest : public ProfileClient {
protected:
    static PlayerAbilityListUI& PageOf(Engine::SceneObject& profile) {
        // The list is reached through the second toggle of the profile, so this must be pressed
        // before the list is looked up.
        profile.GetAllInChildren<Engine::Toggle>()[1]->Press();
        return *profile.GetInChildren<PlayerAbilityListUI>();
    }
    static std::vector<int> Sizes(const PlayerAbilityListUI& page) {
        std::vector<int> sizes;
        for (const AbilityDetail& group : page.Details()) sizes.push_back(group.GetCount());
        return sizes;
    }
};

TEST_F(AbilityPageTest, AnotherPlayerHasOnlyHisRecordsAndTheFirstGroupIsOpen) {
    auto& page = PageOf(OpenOwnProfile());
    EXPECT_THAT(Sizes(page), ElementsAre(11, 7, 15, 56, 6, 6, 15, 3, 6));
    int power = 0;
    // The second group splits up the total power. Its values are texts with thousands separators,
    // which std::stoi would stop at, so the loop works on copies without commas.
    for (std::string value : page.Details()[1].AbilityValueList) {
        std::erase(value, ',');
        power += std::stoi(value);
    }
    EXPECT_EQ(power, Me().TotalPower().Value());
    // Opening the second group adds its 7 rows to the 11 of the first, which was open from the
    // start. The other player's page again begins with only the first group open.
    Tap(page.GetObject().GetAllInChildren<PlayerAbilityDetailUI>()[1]->GetObject(), "ExpandObj");
    EXPECT_EQ(page.GetObject().GetAllInChildren<PlayerAbilityDetailItemUI>().size(), 11u + 7);

    PageOf(OpenProfileOf(StrangerName()));
    EXPECT_THAT(Sizes(page), ElementsAre(11, 6));
    EXPECT_EQ(page.GetObject().GetAllInChildren<PlayerAbilityDetailItemUI>().size(), 11u);
}

TEST_F(AbilityPageTest, WholeFiguresCutThePartsShareAndMayLeaveOutAllShips) {
    constexpr int Accuracy = 3, Battleship = 4;
    auto& page = PageOf(OpenOwnProfile());
    Me().AddAttribute(Accuracy * 100, 10);
    page.AddEquipmentAbility(Battleship, Accuracy, -1.5f);
    // The share of the parts is cut towards zero before it is added: -1.5 becomes -1, and 10 - 1
    // gives 9. Cutting the sum of 8.5 would give 8.
    EXPECT_EQ(page.ShipAbilityIntString(Accuracy, Battleship, true), "9");
    EXPECT_EQ(page.ShipAbilityIntString(Accuracy, Battleship, false), "-1");
}

// Without a row of its own in the table of attributes, a ship type's rate would be cut to a whole 0.
TEST_F(AbilityPageTest, TheRatesOfEachShipTypeAreShownAsPercentages) {
    constexpr int DamageReduction = 6, Damage = 12, CriticalDamage = 14, Penetration = 15;
    auto& page = PageOf(OpenOwnProfile());
    for (int shipType = 1; shipType <= 4; ++shipType) {
        for (const int rate : {DamageReduction, Damage, CriticalDamage, Penetration}) {
            // Shares are kept by ship type and attribute together; if types shared one sum, the
            // second would already show 25%.
            page.AddEquipmentAbility(shipType, rate, 0.125f);
            EXPECT_EQ(page.ShipAbilityString(rate, shipType, false), "12.5%") << rate << " of " << shipType;
        }
    }
}

TEST_F(AbilityPageTest, OnlyFivePartsMakeASetAndTheWeakestDecides) {
    constexpr int Submarine = 1;
    auto& page = PageOf(OpenOwnProfile());
    const auto& bonus = *TableManager::AbilitySettings::Get(390011);  // of the set of level 1
    ShipEquipment equipment;
    // Slot n takes part 11 + n. The part must be given to the player before its level can be set.
    const auto fit = [&](int slot, int level) {
        Command("pm addpart " + std::to_string(11 + slot));
        Get<MilitarySystem>().GetPart(11 + slot)->SetLevel(level);
        equipment.AddPart(EShipType(Submarine), slot, 11 + slot);
    };
    /// Beyond what the parts give by themselves.
    const auto setBonus = [&] {
        // The page works out the equipment anew, then the values of this type that the single
        // parts bring are taken away. What remains is the bonus of the set, with small rounding
        // errors, hence EXPECT_NEAR.
        page.InitEquipmentAbility(equipment);
        float sum = page.GetEquipmentAbility(Submarine, bonus.Type);
        std::vector<int> ids;
        for (const auto& part : Get<MilitarySystem>().Parts()) part->GetAbilityList(ids);
        for (const int id : ids)
            if (const auto* const own = TableManager::AbilitySettings::Get(id); own && own->Type == bonus.Type)
                sum -= own->ValueQuality1;
        return sum;
    };
    for (int slot = 0; slot < 4; ++slot) fit(slot, 2);
    EXPECT_NEAR(setBonus(), 0, 1e-5);
    // Now there are five parts, but the weakest has level 0, so there is still no bonus.
    fit(4, 0);
    EXPECT_NEAR(setBonus(), 0, 1e-5);
    // This is the part of the fifth slot. Raising it to 1 completes the set at level 1, although
    // the other four have level 2.
    Get<MilitarySystem>().GetPart(15)->SetLevel(1);
    EXPECT_NEAR(setBonus(), bonus.ValueQuality1, 1e-5);
}

TEST_F(AbilityPageTest, ARowShowsOnlyTheValuesThatItHas) {
    // One row is used for all contents in turn, so each call must also hide the texts that the
    // former one showed.
    auto& row = *Make("AbilityRow").GetInChildren<AbilityListItem>();
    const auto seen = [&] {
        std::string texts;
        for (const auto* const text : row.GetObject().GetAllInChildren<Engine::Text>()) texts += text->GetText() + "|";
        return texts;
    };
    row.SetContent({"Speed", 0.125f, 0.25f, Format::Percent});
    EXPECT_EQ(seen(), "Speed|12.5 %|25 %|");
    row.SetContent({"Room", 1500, 0, Format::Comma});
    EXPECT_EQ(seen(), "Room|1,500|");
    row.SetContent({"Unlocks", Format::OnlyInfo});
    EXPECT_EQ(seen(), "Unlocks|");
    row.SetContent({"A long story", Format::Description});
    EXPECT_EQ(seen(), "A long story|");
    // An empty first value reads as 0 here instead of being left out, and the second is too large
    // for 32 bits.
    row.SetPowerValue({}, 5'000'000'001);
    EXPECT_EQ(seen(), "Power|0|5,000,000,001|");
}

TEST(AbilityContentSetTest, TheNextLevelComesOnTopAndAnUnknownAttributeEndsTheRows) {
    using namespace TableManager;
    Engine::TestWorld world;
    TestTables tables;
    tables.Load<AttributeTypeSettings>("AttributeTypeID|Name|Type|DisplayType", {"100|Store|3|1", "204|Speed|2|2"});
    // The attribute is Type * 100 + TargetType: ability 2 leads to 204, "Speed", and ability 3 to
    // 900, which has no row above.
    tables.Load<AbilitySettings>("AbilityID|Type|TargetType|ValueQuality1", {"1|1|0|0.5", "2|2|4|0.25", "3|9|0|1"});
    const auto ability = [](int id) { return AbilitySettings::Get(id); };
    Core::OrderedMap<int, float> values;
    values[100] = 2;
    AbilityContentSet set;
    set.AddAbility(values);
    // The next level is the present value plus the new abilities: 2 + 0.5 + 0.5 = 3, shown as 300
    // beside 200. Speed has no present value and begins at 0. Attribute 900 ends the rows with a
    // complaint, but those before it stay.
    set.AddAbility(values, std::vector{ability(2), ability(1), ability(1), ability(3)});
    EXPECT_THAT(set.ContentList, ElementsAre(AbilityContent("Store", 200, 0, Format::Comma, true),
                                             AbilityContent("Store", 200, 300, Format::Comma, true),
                                             AbilityContent("Speed", 0, 0.25f, Format::Percent, true)));
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("attribute Id: 900")));
}

TEST(AbilityContentSetTest, ASkillShowsTheFirstFigureOfItsEffect) {
    using namespace TableManager;
    TestTables tables;
    // The skill's effect 1 finds row 101 and effect 2 finds row 201. The first figure that is not
    // zero counts: 0.25 in Value2 goes before the duration, which is shown only when both values
    // are 0. Effect 3 has no row, which leaves the bare text.
    tables.Load<BattleEffectSettings>("BattleEffectID|Value1|Value2|Duration", {"101|0|0.25|5", "201|0|0|5"});
    for (const auto& [effect, value, format] :
         {std::tuple(1, 0.25f, Format::Percent), {2, 5, Format::Comma}, {3, 0, Format::OnlyInfo}}) {
        SkillSetting skill;
        skill.Info = "Skill";
        skill.BattleEffectID = effect;
        AbilityContentSet set;
        set.AddSkillContent(nullptr, &skill);
        EXPECT_EQ(set[0], AbilityContent("Skill", 0, value, format));
    }
}

}  // namespace
}  // namespace Standin
