/*
 * Checks how ships are shared out over rows, which ability values a captain's panel shows and how
 * the abilities of several captains add up. The sharing test registers its own rows with a group
 * and reads their amounts back. The other two instantiate a panel from a short template text, hand
 * it captains built by MakeCaptain and compare the texts left in the scene.
 */
#include <gmock/gmock.h>

#include "captains/Captain.h"
#include "engine/TestWorld.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Battles.h"
#include "tables/ContentTables.h"
#include "ui/TestWidget.h"
#include "world/screens/fleets/FleetCaptainAbilityUI.h"
#include "world/screens/fleets/FleetCaptainDetailIcon.h"
#include "world/screens/fleets/FleetCaptainInformationUI.h"
#include "world/screens/fleets/FleetRationGroup.h"

using testing::ElementsAreArray;

namespace {

/// A row of ships.
class Share final : public Engine::Tracked, public IRationObject {
public:
    explicit Share(int order) : _order(order) {}

    int Order() const override { return _order; }
    int Amount() const override { return _amount; }
    void SetAmount(int amount) override { _amount = amount; }
    void OnRationRemainChanged() override {}

private:
    int _order, _amount = 0;
};

class FleetWidgetsTest : public testing::Test {
protected:
    Engine::SceneObject& MakeLines(const std::string& lines) {
        return world.Service<Engine::Templates>().Read("Screen\n  " + lines, "test")->Instantiate();
    }

    // Declared before the world, so the tables are there when it is built and outlive it.
    TableManager::ContentTables tables;
    Engine::TestWorld world;
};

TEST_F(FleetWidgetsTest, ShipsAreSharedOutByOrderAndTakenBack) {
    struct Case {
        int ships;
        std::vector<int> orders, shares;
    };
    // Orders act as weights, not as limits: 5 ships over 1 and 1 give 3 and 2. A remainder goes to
    // the earlier row, so 10 over three equal orders give 4, 3 and 3.
    for (const auto& [ships, orders, expected] : {Case{10, {5, 3, 2}, {5, 3, 2}}, Case{10, {4, 4, 4}, {4, 3, 3}},
                                                  Case{5, {1, 1}, {3, 2}}, Case{7, {0, 0}, {0, 0}}}) {
        auto& group = MakeWidget<FleetRationGroup>();
        std::vector<std::unique_ptr<Share>> rows;
        // Each row has its own allocation, so its address stays the same while the vector grows.
        for (const int order : orders) group.Register(*rows.emplace_back(std::make_unique<Share>(order)));
        const auto amounts = [&rows] {
            std::vector<int> amounts;
            for (const auto& row : rows) amounts.push_back(row->Amount());
            return amounts;
        };
        group.SetMaxValue(ships);
        group.Distribute();
        EXPECT_THAT(amounts(), ElementsAreArray(expected));
        // Where nothing was handed out, as for two orders of 0, a second call has nothing to take
        // back.
        if (group.RemainValue() == ships) continue;
        group.Distribute();
        EXPECT_THAT(amounts(), testing::Each(0));
    }
}

std::shared_ptr<Captain> MakeCaptain(int id, int quality, int rank, int fifthSkill = 0) {
    return std::make_shared<Captain>(id, 1, 0, quality, rank, fifthSkill, 0, ECaptainOccupation::None);
}

TEST_F(FleetWidgetsTest, OnlySkillsOfTheFleetAreShownEachInItsSlot) {
    constexpr int Trader = 8;  // serves the port
    struct Case {
        std::shared_ptr<Captain> captain;
        std::vector<std::string> values;
    };
    auto& panel = *MakeLines("CaptainInformation").GetInChildren<FleetCaptainInformationUI>(Engine::Inactive::Include);
    for (const auto& [captain, values] : {Case{MakeCaptain(6, 2, 2, 3), {"5%", "5%", "", "", "5%"}},
                                          Case{MakeCaptain(2, 1, 4, Trader), {"3%", "3%", "3%", "3%", ""}},
                                          Case{MakeCaptain(1, 1, 4), {"", "", "", "", ""}}}) {
        panel.Init(captain, false);
        std::vector<std::string> shown;
        // A hidden slot is recorded too, so that the later values keep their positions in the
        // list.
        for (auto* const text : panel.GetObject().GetAllInChildren<Engine::TextGraphic>(Engine::Inactive::Include))
            if (text->GetObject().Name() == "AbilityValueTexts")
                shown.push_back(text->GetObject().IsActiveSelf() ? text->GetText() : "");
        EXPECT_EQ(shown, values) << captain->ID;
    }
}

TEST_F(FleetWidgetsTest, AbilitiesOfOneKindAddUpAtEachCaptainsQuality) {
    const char* const page = "CaptainEditor";
    auto& panel = *MakeLines(page).GetInChildren<FleetCaptainAbilityUI>(Engine::Inactive::Include);
    // Both raise the attack of submarines.
    panel.Refresh({MakeCaptain(2, 1, 1), nullptr, MakeCaptain(6, 2, 2)});
    std::vector<std::string> values;
    for (auto* const row : panel.GetObject().GetAllInChildren<FleetCaptainAbilityItemUI>(Engine::Inactive::Include))
        if (row->GetObject().IsActiveSelf()) values.push_back(Find<Engine::TextGraphic>(*row, "ValueText").GetText());
    // Captain 2 gives 3% at quality 1 and captain 6 gives 5% at quality 2, which makes 8%; the
    // other 5% is the second skill of captain 6. The null between them must not end the sum.
    EXPECT_THAT(values, testing::ElementsAre("0", testing::_, "8%", "5%"));
}

}  // namespace
