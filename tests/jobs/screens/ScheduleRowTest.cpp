// The widgets that follow one timed job.

#include "engine/ObjectNamed.h"
#include "engine/ui/Image.h"
#include "items/ItemWindowClient.h"
#include "jobs/lines/BaseScheduleInfo.h"
#include "jobs/screens/MainScheduleItemUI.h"
#include "jobs/screens/ScheduleUI.h"
#include "research/tech/TechSystem.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {
namespace {

/// A line that shows what a test sets.
struct TestLine : BaseScheduleInfo {
    int TroopIconIndex() const override { return troopIcon; }
    bool IsShowShip() const override { return troopIcon != -1; }
    int GetShipCount() const override { return troopIcon == -1 ? 0 : 1200; }
    float GetPercent() const override { return 0.75f; }
    float GetNoPolicyPercent(float bonus, const AttributeReader&) const override { return 0.75f - bonus; }
    ScheduleButtonType GetButtonType(int) const override { return button; }
    void OnBarClick() override { ++taps; }
    void OnButtonClick(int vipFreeTime) override { freeTime = vipFreeTime; }

    int troopIcon = -1;
    ScheduleButtonType button = ScheduleButtonType::None;
    int taps = 0, freeTime = -1;
};

class ScheduleRowTest : public ItemWindowClient {
protected:
    static constexpr const char* FoodIcon = "Assets/PublicAssets/Icons/Item/ui_icon_Food.png";

    void SetUp() override {
        ItemWindowClient::SetUp();
        row = Make("ScheduleRow").GetInChildren<MainScheduleItemUI>();
    }

    bool IsSeen(std::string_view name) const { return Engine::ObjectNamed(row->GetObject(), name).IsActive(); }
    const Engine::Image& Image(std::string_view name) const { return Find<Engine::Image>(*row, name); }

    MainScheduleItemUI* row = nullptr;
};

TEST_F(ScheduleRowTest, ItTurnsFromATroopToABuildingAndBack) {
    const auto troop = std::make_shared<TestLine>();
    troop->troopIcon = 2;
    row->Init(troop, false);
    EXPECT_TRUE(IsSeen("ShipIcon") && !IsSeen("Icon") && IsSeen("ShipCountText"));
    EXPECT_EQ(Text(row->GetObject(), "ShipCountText"), "x1,200");
    row->Init(std::make_shared<TestLine>(), false);
    EXPECT_TRUE(!IsSeen("ShipIcon") && IsSeen("Icon") && !IsSeen("ShipCountText"));
    row->Init(troop, false);
    row->Get<Engine::Button>()->Press();
    EXPECT_EQ(troop->taps, 1);
}

// An icon that came late once took the place of the next line's.
TEST_F(ScheduleRowTest, OnlyTheIconOfTheLineThatIsShownCounts) {
    const auto food = std::make_shared<TestLine>();
    food->IconIndex = BaseScheduleInfo::IconType::None;
    food->IconPath = FoodIcon;
    const auto idle = std::make_shared<TestLine>();
    row->Init(idle, false);
    const auto idleIcon = Image("Icon").GetSprite();
    row->Init(food, false);
    EXPECT_EQ(Image("Icon").GetSprite(), idleIcon);
    row->Init(idle, false);
    world.Step(0.1);
    world.Step(0.1);
    EXPECT_EQ(Image("Icon").GetSprite(), idleIcon);
    row->Init(food, false);
    world.Step(0.1);
    world.Step(0.1);
    EXPECT_NE(Image("Icon").GetSprite(), idleIcon);
}

TEST_F(ScheduleRowTest, ItPulsesWhileTheJobCanEndForFree) {
    const auto line = std::make_shared<TestLine>();
    const float usual = Image("Background").GetColor().a;
    row->Init(line, false);
    EXPECT_FALSE(IsSeen("ButtonSwitch"));
    line->button = ScheduleButtonType::Free;
    world.Step(0.5);
    world.Step(0.5);
    EXPECT_TRUE(IsSeen("finish"));
    EXPECT_GT(Image("Background").GetColor().a, usual);
    Tap(row->GetObject(), "ButtonSwitch");
    EXPECT_EQ(line->freeTime, Me().FreeSpeedUpTime().Value());
    line->button = ScheduleButtonType::SpeedUp;
    world.Step(0.5);
    EXPECT_TRUE(IsSeen("speedUp") && !IsSeen("finish"));
    EXPECT_EQ(Image("Background").GetColor().a, usual);
}

TEST_F(ScheduleRowTest, ThePolicysShareStandsOut) {
    row->Init(std::make_shared<TestLine>(), false);
    EXPECT_EQ(Image("Bar").FillAmount(), 0.75f);
    EXPECT_EQ(Image("PolicyBar").FillAmount(), 0);
    Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE bureau;
    bureau.worksPolicy = int(WorkingPolicy::Research);
    bureau.workerCount = 50;  // 0.5 % each
    Hear(bureau);
    row->Init(std::make_shared<TestLine>(), true);
    EXPECT_FLOAT_EQ(Image("Bar").FillAmount(), 0.5f);
    EXPECT_EQ(Image("PolicyBar").FillAmount(), 0.75f);
}

class ScheduleUITest : public ItemWindowClient {
protected:
    void SetUp() override {
        ItemWindowClient::SetUp();
        panel = Make("JobPanel").GetInChildren<ScheduleUI>();
        SetLevel(HeadquartersSpace, 4);
        SetLevel(LaboratorySpace, 3);
        Get<TechSystem>().UpgradeTech(100101);
        Settle();
        research = Schedules().TryGetScheduleByType(EScheduleType::eResearch);
        ASSERT_TRUE(research);
        panel->Init(research);
    }

    /// The buttons in sight.
    std::string Buttons() const {
        std::string names;
        for (const auto* const button : panel->GetObject().GetAllInChildren<Engine::Button>())
            names += button->GetObject().Name();
        return names;
    }

    ScheduleUI* panel = nullptr;
    ScheduleSystem::Schedule research;
};

TEST_F(ScheduleUITest, OneButtonEndsTheJobSooner) {
    const std::int64_t freeTime = Me().FreeSpeedUpTime().Value();
    const auto leave = [&](std::int64_t seconds) {
        research->Truncation += research->RemainingTime() - seconds;
        panel->Refresh();
    };
    leave(freeTime + 1);
    EXPECT_EQ(Buttons(), "SpeedUpButton");
    research->GuildHelp = true;
    panel->Refresh();
    EXPECT_EQ(Buttons(), "HelpButton");
    leave(freeTime);
    EXPECT_EQ(Buttons(), "FreeButton");
    Tap(panel->GetObject(), "FreeButton");
    EXPECT_FALSE(Schedules().TryGetScheduleByType(EScheduleType::eResearch));
    panel->Init(AddJob(1, EScheduleType::eGateHp));
    EXPECT_EQ(Buttons(), "SpeedUpButton");
    panel->OnClickCancel();
    Settle();
    EXPECT_EQ(Question(), "");
}

TEST_F(ScheduleUITest, OnlyTheJobThatHeWasAskedAboutIsCancelled) {
    const auto ask = [this] {
        panel->OnClickCancel();
        Settle();
        EXPECT_EQ(Question(), "You get back only a part of the materials.");
    };
    ask();
    panel->ClearSchedule();
    Settle();
    EXPECT_EQ(Question(), "");
    EXPECT_TRUE(FindJob(OnServer(), research->UId));

    panel->Init(research);
    ask();
    Jump(3600);
    Get<TechSystem>().UpgradeTech(100101);
    Settle();
    ASSERT_TRUE(FindJob(OnServer(), EScheduleType::eResearch));
    Agree();
    ASSERT_TRUE(FindJob(OnServer(), EScheduleType::eResearch));

    panel->Init(Schedules().TryGetScheduleByType(EScheduleType::eResearch));
    ask();
    Agree();
    EXPECT_FALSE(FindJob(OnServer(), EScheduleType::eResearch));
}

}  // namespace
}  // namespace Standin
