#include "base/model/PortClient.h"
#include "events/catalogue/ScheduleEvents.h"
#include "events/catalogue/TechEvents.h"
#include "items/UpgradePartNotify.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleAction.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/ManufactureSettings.h"
#include "tools/standin/rules/jobs/Jobs.h"

namespace Standin {
namespace {

using Localization::LocalizationManager;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class ScheduleTest : public PortClient {
protected:
    void SetUp() override { LogIn(); }

    template <class Event>
    void Note(const char* name) {
        Bus().RegisterListenerWithObject<Event>([this, name] { heard.push_back(name); }, &Schedules());
    }

    std::vector<std::string> heard;
};

TEST_F(ScheduleTest, AJobIsRemovedBeforeTheEventOfItsKindTellsThatItIsDue) {
    Bus().RegisterListenerWithObject<ScheduleListChangeEvent>(
        [this](const ScheduleListChangeEvent& event) { heard.emplace_back(Core::EnumName(event.Action)); },
        &Schedules());
    Note<UpgradePartNotify>("part");
    Note<NotifyTechRefresh>("tech");
    Note<NotifyShipDueScheduleEvent>("ships");
    Note<NotifyDueScheduleEvent>("other");
    for (const auto& [type, event] : {std::pair(EScheduleType::eUpgrade_Part, "part"),
                                      {EScheduleType::eResearch, "tech"},
                                      {EScheduleType::eHide_Army, "ships"},
                                      {EScheduleType::eCapitalBuff, "other"}}) {
        const auto job = AddJob(900, type);
        EXPECT_EQ(AddJob(900, type), job);
        Due(900);
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Add", "DataUpdate", "Remove", event));
    }
    Due(900);
    EXPECT_THAT(Complaints(), Contains(HasSubstr("not contain ID : 900")));
}

TEST_F(ScheduleTest, ANewJobTakesThePlaceThatWasFreedLast) {
    for (const int uid : {1, 2, 3}) AddJob(uid, EScheduleType::eTroop, {9, 5});
    Schedules().RemoveSchedule(2);
    Schedules().RemoveSchedule(1);
    AddJob(4, EScheduleType::eRally, {5, 9});
    AddJob(5, EScheduleType::eRally);
    EXPECT_EQ(Schedules().GetAllSchedule().front()->UId, 4);
    EXPECT_EQ(Schedules().TryGetScheduleByTypeAndState(EScheduleType::eRally, {5})->UId, 4);
    EXPECT_EQ(Schedules().TryGetScheduleByTypeAndState(EScheduleType::eTroop, {5}), nullptr);
    EXPECT_EQ(Schedules().TryGetScheduleByTypeAndState(EScheduleType::eTroop, {9, 5, 0}), nullptr);

    std::vector<ScheduleSystem::Schedule> marches;
    Schedules().GetTroopScheduleList(marches);
    EXPECT_EQ(marches.size(), 2u);
    EXPECT_THAT(Complaints(), Contains(HasSubstr("Troop or Rally Schedule Not State 5")));
}

TEST_F(ScheduleTest, EachConnectionLoadsTheJobsAnewAlsoWhenOneIsRefused) {
    AddJob(900, EScheduleType::eTroop, {1});
    const int id = StartJob(OnServer(), EScheduleType::eCapitalBuff, 600, {7})->uId;
    Reconnect();
    ASSERT_EQ(Schedules().GetAllSchedule().size(), 1u);
    Pass(100, 10);
    EXPECT_NEAR(Schedules().TryGetScheduleByUId(id)->RemainingTime(), 500, 2);

    Spoil<Wire::MSG_CL2GS_LOAD_SCHEDULES_REQUEST>(Fault::Refuse);
    Reconnect();
    EXPECT_EQ(Schedules().GetAllSchedule().size(), 1u);
}

TEST_F(ScheduleTest, ALineSaysWhatItsJobIs) {
    struct Case {
        EScheduleType type;
        std::vector<int> state;
        bool stateAmount;
        std::string name, status;
    };
    const auto level = [](int number, const char* name) { return LocalizationManager::LevelString(number, name); };
    for (const Case& c : {Case{EScheduleType::eCity_Building_Work,
                               {GateSpace},
                               false,
                               level(2, "{Building_10003}"),
                               "{MainUI_Building}"},
                          {EScheduleType::eCity_Building_Work_Remove,
                           {GateSpace},
                           false,
                           level(2, "{Building_10003}"),
                           "{Building_Demolish}"},
                          {EScheduleType::eResearch, {10010103}, false, level(3, "{Tech_100101}"), "{UI_Worker_Tech}"},
                          {EScheduleType::eHide_Army, {1500}, false, "{Shelter_HideBatton} 1,500", "{MainUI_Hiding}"},
                          {EScheduleType::eHide_Army, {1500}, true, "{Shelter_HideBatton}", "{MainUI_Hiding} 1,500"},
                          {EScheduleType::eGateAmmo, {}, false, "{UI_Gate_10031}", "{MainUI_Ammunition}"},
                          {EScheduleType::eProduce_Ship, {}, false, "{UI_Worker_Idle}", ""},
                          {EScheduleType::eCity_Building_Work, {}, false, "{UI_Worker_Idle}", ""},
                          {EScheduleType::ePowerTower_Building, {}, false, "{UI_Worker_Idle}", ""}}) {
        const NormalScheduleInfo line(AddJob(900, c.type, c.state), c.stateAmount);
        EXPECT_EQ(line.NameKey, c.name);
        EXPECT_EQ(line.StatusKey, c.status);
        EXPECT_EQ(line.IconIndex, BaseScheduleInfo::IconType::None);
    }
    EXPECT_THAT(Complaints(), Contains(HasSubstr("lacks its state")));
}

TEST_F(ScheduleTest, TheButtonIsFreeOnlyWithLessThanTheFreeTimeLeft) {
    const auto job = AddJob(900, EScheduleType::eResearch, {10010101});
    const NormalScheduleInfo line(job, false);
    const int left = int(job->RemainingTime());
    EXPECT_EQ(line.GetButtonType(left + 1), ScheduleButtonType::Free);
    EXPECT_EQ(line.GetButtonType(left), ScheduleButtonType::SpeedUp);
    job->GuildHelp = true;
    EXPECT_EQ(line.GetButtonType(left), ScheduleButtonType::Help);
    job->Truncation = left - 400;
    EXPECT_FLOAT_EQ(line.GetNoPolicyPercent(0.25, [](int) { return 0.25f; }), 0.4f);
    job->Type = EScheduleType::ePowerTower_Building;
    EXPECT_EQ(line.GetButtonType(9999), ScheduleButtonType::Help);
    job->Type = EScheduleType::eTroop;
    EXPECT_EQ(line.GetButtonType(9999), ScheduleButtonType::None);
}

TEST_F(ScheduleTest, TheFreeButtonFinishesTheBuildersJob) {
    BuildRequestResult result{};
    Port().SendConstructBuilding(FarmSpace, Farm, result);
    Settle();
    NormalScheduleInfo(Port().CurrentWorkingInfo().ScheduleInfo, false).OnButtonClick(300);
    Settle();
    EXPECT_EQ(Port().GetMaxBuildingLevel(Farm), 1);
}

TEST_F(ScheduleTest, RequirementsThatNameEachOtherLeadNowhere) {
    const Tavrin::Modules::CustomLoadSetting loader(
        [](const std::string&, const auto& invoke) {
            invoke("ConditionID\tType\tValue1\tValue2\n\n100010201\t2\t10003\t2\n100030201\t2\t10001\t2\n");
        },
        Tavrin::Modules::CustomLoadSetting::Place::InsteadOfOthers);
    TableManager::ManufactureConditionSettings::GetInstance().ReloadAll(nullptr);
    EXPECT_EQ(ScheduleAction::GetManufactureBuildingID(Port(), Headquarters), 0);
}

}  // namespace
}  // namespace Standin
