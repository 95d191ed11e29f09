/*
 * Checks how attribute and ability values are turned into display text, and how rough numbers get
 * the text of their range. An ability leads to its attribute through an id made of type times 100
 * plus target type, and that attribute supplies the name and the percent style. The tests compare
 * the texts and count the complaints, so they also fix which lookups fail silently. Missing rows
 * are looked for again after a later load.
 */
#include "tables/items/AbilitySettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/items/AttributeTypeSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::IsEmpty;

class AbilitySettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(AbilitySettingsTest, AttributesShowTheirValues) {
    struct Case {
        int displayType;
        float value;
        bool signal;
        const char* text;
    };
    // Display type 2 multiplies by 100 and adds the percent sign, with at most six significant
    // digits, as in 33.3333. The signal flag puts a plus before zero and positive values; a
    // negative value just keeps its minus. This plain form groups no thousands, so 2000 stays
    // 2000.
    for (const auto& [displayType, value, signal, text] :
         {Case{2, 0.15f, true, "+15%"}, Case{2, 1.0f / 3, true, "+33.3333%"}, Case{2, -0.05f, true, "-5%"},
          Case{2, 0.123456f, false, "12.3456%"}, Case{2, 0, true, "+0%"}, Case{1, 1.5f, true, "+1.5"},
          Case{1, 0, true, "+0"}, Case{0, 2000, false, "2000"}})
        EXPECT_EQ(AttributeTypeSetting::GetValueString(displayType, value, signal), text);

    tables.Load<AttributeTypeSettings>("AttributeTypeID|Name|DisplayType", {"1|{Speed}|2"});
    EXPECT_EQ(AttributeTypeSettings::Get(1)->AttributeValueString(0.5f), "{Speed}+50%");
    EXPECT_EQ(AttributeTypeSettings::Get(1)->ValueString(0.5f), "50%");
}

TEST_F(AbilitySettingsTest, AbilitiesShowTheirValuesByType) {
    tables.Load<AttributeTypeSettings>("AttributeTypeID|Name|DisplayType", {"1203|{Speed}|2", "1303|{Load}|1"});
    struct Case {
        int type;
        float value;
        bool signal;
        const char* text;
    };
    // With target type 3, type 12 leads to attribute 1203 and is shown in percent. Type 51 is
    // multiplied by 100 and cut to a whole number without a percent sign. 0.53f lies slightly
    // below 0.53, so doing that product in double precision would give 52. Other types are cut
    // towards zero and get thousands separators, even 99, which has no attribute.
    for (const auto& [type, value, signal, text] :
         {Case{51, 0.2f, true, "+20"}, Case{51, 0.1234f, true, "+12"}, Case{51, 0.53f, false, "53"},
          Case{12, 0.075f, true, "+7.5%"}, Case{12, 0.125f, false, "12.5%"}, Case{12, -0.5f, true, "-50%"},
          Case{13, 25000, true, "+25,000"}, Case{13, -3.7f, true, "-3"}, Case{13, 0, true, "+0"},
          Case{13, 0, false, "0"}, Case{99, 1234567, false, "1,234,567"}})
        EXPECT_EQ(AbilitySetting::GetValueStringByType(type, value, 3, signal), text) << type;

    tables.Load<AbilitySettings>("AbilityID|Type|TargetType|ValueQuality1|ValueQuality5", {"1|12|3|0.1|0.5"});
    const AbilitySetting& ability = *AbilitySettings::Get(1);
    EXPECT_EQ(ability.AbilityValueString(5), "{Speed}+50%");
    EXPECT_EQ(ability.ValueString(1, false), "10%");
    // Without a quality given, the value of quality 1 is taken.
    EXPECT_EQ(ability.GetAbilityData().value, 0.1f);
    EXPECT_EQ(AbilitySetting::GetAbilityValueString(13, 7, 3), "{Load}+7");
    EXPECT_EQ(AbilitySetting::GetValueString(1, 0.25f), "25%");
    // Nothing may have complained up to here, so the two complaints counted below belong to the
    // unknown ability 2 and to quality 6.
    EXPECT_THAT(world.complaints, IsEmpty());
    EXPECT_EQ(AbilitySetting::GetValueString(2, 0.25f), "");
    EXPECT_EQ(ability.ValueString(6, false), "");
    EXPECT_EQ(world.complaints.size(), 2u);
}

TEST_F(AbilitySettingsTest, AnAbilityFindsItsAttributeOnceThatIsThere) {
    tables.Load<AbilitySettings>("AbilityID|Type|TargetType", {"1|12|3"});
    const AbilitySetting& ability = *AbilitySettings::Get(1);
    EXPECT_EQ(ability.AbilityValueString(1), "");
    EXPECT_THAT(world.complaints, ElementsAre(EndsWith("ability Type: 1203 is not is AttributeType.xlsx !!")));
    // The ability row stays as it was, so its name can only come from a fresh lookup of 1203.
    tables.Load<AttributeTypeSettings>("AttributeTypeID|Name", {"1203|{Speed}"});
    EXPECT_EQ(ability.Name(), "{Speed}");
}

TEST_F(AbilitySettingsTest, RoughNumbersHaveATextForTheirRange) {
    EXPECT_THAT(ApproximateSettings::ToApproximate(100, 5), testing::StartsWith("[100]")) << "asked too early";
    // The number divided by 1000 gives the group, so 100001 belongs to 100 and 99999 to 99. Both
    // bounds count as inside, which is why 20 fits two ranges and the earlier row decides.
    tables.Load<ApproximateSettings>("No|Min|Max|Text", {"100001|10|20|few", "100002|20|90|many", "99999|0|90|other"});
    EXPECT_EQ(ApproximateSettings::ToApproximate(100, 10), "few");
    EXPECT_EQ(ApproximateSettings::ToApproximate(100, 20), "few") << "the first range wins";
    EXPECT_EQ(ApproximateSettings::ToApproximate(100, 90), "many");
    EXPECT_EQ(ApproximateSettings::ToApproximate(99, 5), "other");
    // Neither range of group 100 holds 5, so the fallback text names the group in front and the
    // value at the end.
    EXPECT_THAT(ApproximateSettings::ToApproximate(100, 5), EndsWith(": 5"));
    EXPECT_THAT(ApproximateSettings::ToApproximate(7, 10), testing::StartsWith("[7]"));
}

}  // namespace
}  // namespace TableManager
