/*
 * Checks how rules written as text and the facts of a device choose a quality level. A test sets
 * fields of the device's facts, passes rule text to Filter, which reads it into a new
 * QualityFilterData, and compares the level that comes back. The facts belong to the world of a
 * single test and keep their values between calls of Filter, so a test sets the ones it depends on
 * before it asks.
 */
#include "services/settings/QualityFilterData.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/device/Device.h"
#include "engine/template/AssetFields.h"

namespace {

using enum GameConfig::QuilityLevel;

class QualityFilterDataTest : public testing::Test {
protected:
    GameConfig::QuilityLevel Filter(const std::string& rules) {
        QualityFilterData filter;
        Engine::ReadFields(filter, "{" + rules + "}");
        return filter.FilterQuality();
    }

    // Must stay above facts, which refers into a service of this world.
    Engine::TestWorld world;
    Engine::SystemFacts& facts = world.Service<Engine::Device>().facts;
};

TEST_F(QualityFilterDataTest, TheWeakestPartDecides) {
    facts.processorFrequency = 2000;
    facts.processorCount = 8;
    facts.memory = 4096;
    facts.graphicsMemory = 1024;
    facts.shaderLevel = 45;
    struct Case {
        const char* rules;
        GameConfig::QuilityLevel expected;
    };
    // A matchLevel of 2 comes back as Simple and 3 as Good. In the second case both lists match,
    // with 3 and 2, and the lower level wins. The limits include their own value,
    // memorySizeGreaterThan too: 4096 of memory meets 4096. A required shader level of 46 is not
    // met by 45, so no rule matches and Beautiful remains.
    for (const Case& c : {
             Case{"", Beautiful},
             Case{R"("cpuFilterOrder": [{"platform": 11, "processorFrequencyAtLeast": 2000, "matchLevel": 3}],
                     "ramFilterOrder": [{"platform": 11, "memorySizeGreaterThan": 4096, "matchLevel": 2}])",
                  Simple},
             Case{R"("cpuFilterOrder": [{"platform": 11, "processorCountAtLeast": 8, "matchLevel": 2}],
                     "ramFilterOrder": [{"platform": 11, "matchLevel": 3}])",
                  Simple},
             // The first rule that matches decides; those of other platforms don't.
             Case{R"("gpuRamFilterOrder": [{"platform": 8, "matchLevel": 1},
                                           {"platform": 11, "graphicMemorySize": 1025, "matchLevel": 1},
                                           {"platform": 11, "graphicMemorySize": 1024, "matchLevel": 3},
                                           {"platform": 11, "matchLevel": 1}])",
                  Good},
             Case{R"("gpuSupportFilterOrder": [{"shaderLevelAtLeast": 45, "matchLevel": 2}])", Simple},
             Case{R"("gpuSupportFilterOrder": [{"shaderLevelAtLeast": 46, "matchLevel": 2}])", Beautiful},
         })
        EXPECT_EQ(Filter(c.rules), c.expected) << c.rules;
}

TEST_F(QualityFilterDataTest, SpecialCasesOverruleTheRest) {
    facts.instancing = false;
    facts.processorCount = 4;
    facts.graphicsVendor = "Maker";
    facts.graphicsName = "Chip 7";
    EXPECT_EQ(Filter(""), Fast);
    const std::string special = R"("specialCases": [{"platform": 11, "processorCountEqual": 4, "graphicsDeviceVendor":
        "Maker", "graphicsDeviceName": "Chip 7", "matchLevel": 3}])";
    // Without instancing the result would be Fast, but a matching special case replaces it, here
    // even with a higher level.
    EXPECT_EQ(Filter(special), Good);
    // Names are compared with regard to case, so the special case no longer matches and the
    // missing instancing counts again.
    facts.graphicsName = "chip 7";
    EXPECT_EQ(Filter(special), Fast);
}

TEST_F(QualityFilterDataTest, KnowsGraphicsChipsByFamilyAndNumber) {
    struct Case {
        const char *device, *code;
        int atLeast;
        bool matches;
    };
    // After the prefix come the letters of the family and then the number. "Pro G76" passes for G
    // and 72, "Pro G52" fails by its number and "Pro T880" by its letter, although 880 is larger.
    // A number too large for an int is no match, even if the rule asks for 1 only.
    for (const Case& c : {
             Case{"Pro 540", "", 530, true},
             Case{"Pro 506", "", 530, false},
             Case{"Pro 540", "G", 530, false},
             Case{"Pro G76", "G", 72, true},
             Case{"Pro G52", "G", 72, false},
             Case{"Pro T880", "G", 72, false},
             Case{"Pro X7G80", "G", 72, false},  // its number is 7
             Case{"Pro G76", "", 72, false},
             Case{"Pro ", "", 0, false},
             Case{"Pro 99999999999", "", 1, false},
         }) {
        facts.graphicsName = c.device;
        const std::string rule = R"("gpuFilterOrder": [{"platform": 11, "graphicsDeviceVendor": "Bowsprit",
            "modelPrefix": "Pro ", "level": 2, "modelCode": ")" +
                                 std::string(c.code) + R"(", "modelDigitAtLeast": )" + std::to_string(c.atLeast) + "}]";
        EXPECT_EQ(Filter(rule), c.matches ? Simple : Beautiful) << c.device << " " << c.code;
    }
}

}  // namespace
