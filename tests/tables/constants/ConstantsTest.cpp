/*
 * Checks the two classes that turn parameter tables into named constants. The typed tests run once
 * for the game constants and once for the battle constants, and they cover reading, reloading,
 * errors and first use from several threads. A kept object is handed out by SingleSetting until a
 * reload replaces it, while a constructor that takes ConstantsBy::KeyName reads the rows by their
 * names. The tests at the end cover single parameters and values that depend on the ships.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>
#include <thread>

#include "engine/TestWorld.h"
#include "tables/TestConstants.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {
namespace {

using testing::Each;
using testing::HasSubstr;

// Tells the typed tests which classes to use, how many constants there are and which ones serve as
// samples. Count has to be changed along with the list of constants.
struct GameConstants {
    using Settings = ParameterSettings;
    using Constants = ParameterSettingRemap;
    static constexpr std::size_t Count = 370;
    static constexpr std::string_view WholeNumber = "MaxItemCount", Fraction = "TravelSpeed_2";
};
struct BattleConstants {
    using Settings = BattleParameterSettings;
    using Constants = BattleParameterSettingRemap;
    static constexpr std::size_t Count = 96;
    static constexpr std::string_view WholeNumber = "MaxActionPoint_1", Fraction = "PVE_SubmarineBaseDetect";
};

template <class Tables>
class ConstantsTest : public testing::Test {
protected:
    using Settings = typename Tables::Settings;
    using Constants = typename Tables::Constants;

    /// All values by name.
    static std::map<std::string_view, double> Values(const Constants& constants) {
        std::map<std::string_view, double> values;
        // The header holds a pointer to the member of each constant in a variant, since the
        // members differ in type. Turning all of them into double lets one map hold them for
        // comparison.
        for (const auto& constant : Constants::Header())
            values[constant.name] = std::visit([&](auto field) { return double(constants.*field); }, constant.field);
        return values;
    }
    void Load(const ConstantValues& values) {
        // The text of the file is stored under the name the table asks for, and the reload then
        // reads it from there. Nothing is built from the rows here, so a test can still make the
        // first call to SingleSetting itself.
        const std::string file = ConstantsFile<Settings, Constants>(values);
        tables.files[Settings::GetInstance().FileName()] = file;
        Settings::GetInstance().ReloadAll(nullptr);
    }

    Engine::TestWorld world;
    TestTables tables;
};
using AllConstants = testing::Types<GameConstants, BattleConstants>;
TYPED_TEST_SUITE(ConstantsTest, AllConstants);

TYPED_TEST(ConstantsTest, EachComesFromItsOwnRow) {
    using Constants = typename TypeParam::Constants;
    std::map<std::string_view, std::string> texts;
    std::map<std::string_view, double> expected;
    std::set<int> rowIds;
    for (const auto& constant : Constants::Header()) {
        // Every constant gets the number of its own row as its value, so one that reads a wrong
        // row shows the number of that row.
        texts[constant.name] = std::to_string(constant.rowId);
        expected[constant.name] = constant.rowId;
        rowIds.insert(constant.rowId);
    }
    // Map and set drop duplicates, so reaching Count proves that no name and no row is used twice.
    EXPECT_EQ(expected.size(), TypeParam::Count);
    EXPECT_EQ(rowIds.size(), TypeParam::Count);
    this->Load({texts.begin(), texts.end()});
    EXPECT_EQ(this->Values(TypeParam::Settings::SingleSetting()), expected);
    EXPECT_EQ(this->Values(Constants(ConstantsBy::KeyName)), expected);
}

TYPED_TEST(ConstantsTest, AReloadMakesNewOnes) {
    using Settings = typename TypeParam::Settings;
    this->Load({{TypeParam::Fraction, "0.25"}});
    const auto& old = Settings::SingleSetting();
    EXPECT_EQ(&Settings::SingleSetting(), &old);

    std::string& file = this->tables.files[Settings::GetInstance().FileName()];
    // The file is held by reference, so the next reload reads the changed text. The new value
    // begins with a blank, which the reader has to accept.
    file.replace(file.find("0.25"), 4, " 4.5");
    // While the reload is still running, callers get the old object.
    Settings::GetInstance().ReloadAll([&] { EXPECT_EQ(&Settings::SingleSetting(), &old); });
    EXPECT_EQ(this->Values(Settings::SingleSetting())[TypeParam::Fraction], 4.5);
    // The old object outlives the reload with its old values, so a reference taken earlier can
    // still be read but does not follow the table.
    EXPECT_EQ(this->Values(old)[TypeParam::Fraction], 0.25);
}

TYPED_TEST(ConstantsTest, AnErrorNamesTheConstantUntilItIsMended) {
    using Settings = typename TypeParam::Settings;
    // Returns the text of the exception, or an empty text when the constants could be built.
    const auto complaint = [] {
        try {
            Settings::SingleSetting();
        } catch (const std::exception& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    EXPECT_THAT(complaint(), HasSubstr("the row is missing")) << "before the first load";
    this->Load({{TypeParam::WholeNumber, "2.5"}});
    EXPECT_THAT(complaint(), HasSubstr(std::string(TypeParam::WholeNumber)));
    // Each also holds for an empty list, so this line checks the wording of the complaints and not
    // that there are any.
    EXPECT_THAT(this->world.complaints, Each(HasSubstr("Parameter.xlsx happened error !!!")));
    // The failure belongs to the loaded rows: after a reload with a whole number the constants are
    // built as usual.
    this->Load({{TypeParam::WholeNumber, "2"}});
    EXPECT_EQ(complaint(), "");
}

TYPED_TEST(ConstantsTest, ManyThreadsMayAskFirst) {
    this->Load({});
    std::vector<std::thread> threads;
    // The vector has its full size before the first thread starts. Each thread writes to its own
    // element through a reference, which growing the vector would break.
    std::vector<const void*> seen(8);
    for (const void*& constants : seen)
        threads.emplace_back([&constants] { constants = &TypeParam::Settings::SingleSetting(); });
    // The results may be read once all threads are joined. Equal addresses then show that the
    // threads share one object.
    for (std::thread& thread : threads) thread.join();
    EXPECT_THAT(seen, Each(seen[0]));
}

class ParameterTest : public testing::Test {
protected:
    TestTables tables;
};

TEST_F(ParameterTest, ByNameTheLastOfSeveralRowsCounts) {
    // Row 901 overrides 900 because it comes later. Row 902 is ignored because upper and lower
    // case matter. A constant without a row of its name becomes 0 here and raises no error.
    tables.Load<ParameterSettings>("ParameterID|KeyName|Value1",
                                   {"147|other|5", "900|MaxItemCount|6", "901|MaxItemCount|7", "902|maxitemcount|8"});
    const ParameterSettingRemap constants(ConstantsBy::KeyName);
    EXPECT_EQ(constants.MaxItemCount, 7);
    EXPECT_EQ(constants.MaxUseChestCount, 0);
}

TEST_F(ParameterTest, TheTotalPowerNeedsMoreThan32Bits) {
    // Nine trillion is far beyond a signed 32-bit number, which ends at 2147483647.
    LoadParameters(tables, {{"SystemMaxTotalPower", "9000000000000"}});
    EXPECT_EQ(ParameterSettings::SingleSetting().SystemMaxTotalPower, 9'000'000'000'000);
}

// What was asked for before the ships were loaded once stayed 0 for ever.
TEST_F(ParameterTest, KnowsTheGreatestRangeOnceShipsAreLoaded) {
    LoadParameters(tables);
    const ParameterSettingRemap& constants = ParameterSettings::SingleSetting();
    // The 0 must not be kept, since the same object is asked again after the ships are loaded.
    EXPECT_EQ(constants.MaxCooldown(), 0);
    tables.Load<ShipSettings>("ShipID|Cooldown|AttackRange", {"101|900|2.5", "102|1200|1.5"});
    // Each maximum is taken on its own: the cooldown comes from ship 102 and the range from ship
    // 101.
    EXPECT_EQ(constants.MaxCooldown(), 1200);
    EXPECT_EQ(constants.MaxAttackRange(), 2.5f);
    tables.Load<ShipSettings>("ShipID|Cooldown|AttackRange", {"103|5000|9"});
    // Once found among loaded ships, the value stays with this object, so the 5000 of the later
    // table is not seen.
    EXPECT_EQ(constants.MaxCooldown(), 1200) << "constants never change";
}

}  // namespace
}  // namespace TableManager
