#include "jobs/screens/MainScheduleUI.h"

#include "app/scenes/SceneType.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/LogLines.h"
#include "engine/ObjectNamed.h"
#include "engine/script/ScriptEngine.h"
#include "engine/template/Operations.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "items/ItemWindowClient.h"
#include "jobs/screens/MainScheduleToggleUI.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/WorldMap.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/ships/Ships.h"
#include "ui/switches/SceneObjectSwitch.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class MainScheduleUITest : public ItemWindowClient {
protected:
    using State = MainScheduleToggleUI::State;
    using enum ShowScheduleType;

    void SetUp() override {
        ItemWindowClient::SetUp();
        hud = &Open(UIName::MainUI);
        const Engine::Value port{int(Utility::Scene::SceneType::MainScene)};
        Engine::Operations::Call(*hud, "ShowBySceneType", {&port, 1});
        bar = hud->GetInChildren<MainScheduleUI>();
        Show(Growing);
    }

    void Show(ShowScheduleType type) {
        world.Step(0);
        bar->ShowSchedule(int(type), false);
    }
    /// Titles and names, as they follow each other on the screen.
    std::vector<std::string> Rows() {
        world.Step(0);
        std::vector<std::string> rows;
        for (const auto* const text : bar->GetObject().GetAllInChildren<Engine::TextGraphic>())
            if (text->GetObject().Name() == "Title" || text->GetObject().Name() == "Name")
                rows.push_back(text->GetText());
        return rows;
    }
    const MainScheduleToggleUI& Toggle(ShowScheduleType type) const {
        return *hud->GetAllInChildren<MainScheduleToggleUI>(Engine::Inactive::Include)[std::size_t(type)];
    }
    /// "1/3" for each category, with a star at the open one; empty for those without lines.
    std::vector<std::string> Toggles() {
        world.Step(0);
        std::vector<std::string> texts;
        for (const ShowScheduleType type : {Growing, Military, Special, Troop}) {
            const Engine::SceneObject& toggle = Toggle(type).GetObject();
            const bool isOpen = Engine::ObjectNamed(toggle, "ShowObj").IsActive();
            texts.push_back(toggle.IsActive() ? Text(toggle, "HintText") + (isOpen ? "*" : "") : "");
        }
        return texts;
    }
    State Badge(ShowScheduleType type) const {
        return State(Find<SceneObjectSwitch>(Toggle(type), "ObjSwitch").State.Get());
    }

    Engine::SceneObject* hud = nullptr;
    MainScheduleUI* bar = nullptr;
};

TEST_F(MainScheduleUITest, ItListsWhatRunsAndWhatCouldRun) {
    EXPECT_THAT(Rows(), ElementsAre("Build", "Idle", "Shipyard", "Idle"));
    EXPECT_THAT(Toggles(), ElementsAre("0/2*", "", "", ""));
    EXPECT_EQ(Badge(Growing), State::AnyIdle);

    SetLevel(HeadquartersSpace, 2);
    SetLevel(LaboratorySpace, 1);
    AddJob(1, EScheduleType::eCity_Building_Work_Remove, {GateSpace});
    AddJob(2, EScheduleType::eHide_Army, {1500});
    AddJob(3, EScheduleType::eTroop, {9, 0});
    AddJob(4, EScheduleType::eCapitalBuff);
    EXPECT_THAT(Rows(), ElementsAre("Build", "Lv. 2 Gate", "Research", "Idle", "Shipyard", "Idle", "Idle"));
    EXPECT_THAT(Toggles(), ElementsAre("1/4*", "1/2", "0/1", "1/1"));
    Show(Military);
    EXPECT_THAT(Rows(), ElementsAre("Shelter", "Hidden ships 1,500", "Power towers", "Idle"));
}

TEST_F(MainScheduleUITest, ItFollowsShipsAndFleets) {
    constexpr int PlantSpace = 28;
    SetLevel(PlantSpace, 1);
    EXPECT_EQ(Toggles()[1], "");
    MoveShips(OnServer(), {{201, 13}}, EArmyState::eDead, EArmyState::eDamaged);
    Settle();
    EXPECT_EQ(Toggles()[1], "0/1") << "they can be repaired";

    const auto hearOfFleet = [this](auto notice, int ships) {
        notice.troop = std::make_shared<Wire::TroopInfo>();
        notice.troop->id = 9;
        notice.troop->member = std::make_shared<Wire::TroopMemberInfo>();
        notice.troop->member->fleet = {std::make_shared<Wire::ShipInfo>()};
        notice.troop->member->fleet[0]->nShipId = 201;
        notice.troop->member->fleet[0]->nCount = ships;
        Hear(notice);
        world.Step(0);
    };
    hearOfFleet(Wire::MSG_GS2CL_ADD_TROOP_NOTIFY(), 20);
    Show(Troop);
    EXPECT_EQ(Text(bar->GetObject(), "ShipCountText"), "x20");
    hearOfFleet(Wire::MSG_GS2CL_MODIFY_TROOP_NOTIFY(), 14);
    world.Step(0);
    EXPECT_EQ(Text(bar->GetObject(), "ShipCountText"), "x14");
}

TEST_F(MainScheduleUITest, TheOpenCategoryLastsAsLongAsItHasLines) {
    const auto place = [this] { return bar->GetTransform().AsRect()->AnchoredPosition().x; };
    Show(Troop);
    EXPECT_THAT(Toggles(), ElementsAre("0/2*", "", "", ""));
    AddJob(3, EScheduleType::eTroop, {9, 0});
    Show(Troop);
    EXPECT_THAT(Toggles(), ElementsAre("0/2", "", "", "1/1*"));
    Due(3);
    EXPECT_THAT(Toggles(), ElementsAre("0/2*", "", "", ""));
    EXPECT_EQ(place(), 0);

    Show(Hide);
    AddJob(3, EScheduleType::eTroop, {9, 0});
    EXPECT_THAT(Toggles(), ElementsAre("0/2", "", "", "1/1"));
    EXPECT_EQ(place(), -2 * bar->GetTransform().AsRect()->Width());
}

TEST_F(MainScheduleUITest, TheBadgeTellsWhatCanEndForFree) {
    SetLevel(LaboratorySpace, 1);
    const auto job = AddJob(1, EScheduleType::eResearch, {10010101});
    AddJob(2, EScheduleType::eCity_Building_Work, {GateSpace});
    const auto leave = [&](std::int64_t seconds) {
        job->Truncation += job->RemainingTime() - seconds;
        bar->Refresh();
    };
    const std::int64_t freeTime = Me().FreeSpeedUpTime().Value();
    leave(freeTime + 2);
    EXPECT_EQ(Badge(Growing), State::AnyIdle);
    world.Step(3);
    EXPECT_EQ(Badge(Growing), State::Free);
    leave(freeTime);
    EXPECT_EQ(Badge(Growing), State::Free);
}

TEST_F(MainScheduleUITest, ItIsBuiltOnceForAllChangesOfAFrame) {
    const Engine::LogLines log(world.GetLog());
    world.Service<Engine::ScriptEngine>().Run(R"(
        Replace("MainScheduleUI", "RefreshSchedule", function(original, self)
            print("the bar is built")
            return original(self)
        end))",
                                              "test");
    const auto count = [&log](std::string_view line) {
        int lines = 0;
        const std::string text = log.Text();
        for (std::size_t at = text.find(line); at != text.npos; at = text.find(line, at + 1)) ++lines;
        return lines;
    };
    for (int uid = 1; uid <= 3000; ++uid) {
        AddJob(uid, EScheduleType::eTroop);
        Wire::MSG_GS2CL_DUE_SCHEDULE_NOTIFY due;
        due.ScheduleUid = uid;
        if (uid > 1) Hear(due);
    }
    for (int frame = 0; frame < 10; ++frame) {
        world.Step();
        bar->Refresh();
    }
    EXPECT_LE(count("the bar is built"), 20);
    EXPECT_EQ(count("Schedule Not State") + count("lacks its state"), 1) << "of the one that is left";
}

TEST_F(MainScheduleUITest, AfterALostConnectionItWaitsForWhatTheJobsAreAbout) {
    constexpr int Stone = 28101, WarTower = 101;
    Own(Stone, 100);
    Get<PowerTowerSystem>().RequestProduceTower(WarTower);
    Settle();
    Show(Military);
    const std::vector<std::string> before = Rows();
    EXPECT_EQ(before.size(), 2u);
    server.Cut(OnServer());
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    EXPECT_TRUE(world.PumpUntil([&] {
        bar->ShowSchedule(int(Military), false);
        return Manager().IsGameConnected() && Manager().IsAllSystemReady();
    }));
    EXPECT_EQ(Rows(), before);
    EXPECT_THAT(world.complaints, testing::Not(testing::Contains(testing::HasSubstr("lacks its"))));
}

TEST_F(MainScheduleUITest, OnlyTheJobsInSightHaveRows) {
    for (int uid = 1; uid <= 3000; ++uid) AddJob(uid, EScheduleType::eTroop, {9, 0});
    Show(Troop);
    EXPECT_THAT(Rows(), testing::SizeIs(testing::Lt(20)));
    EXPECT_EQ(Toggles().back(), "3000/3000*");
}

TEST_F(MainScheduleUITest, AQuestForGoldThatIsDoneHasItsBadge) {
    std::vector<GoldenQuestInfo> offers;
    auto& government = Get<AchievementSystem>();
    government.GoldQuestGroup().GetSortedQuest(offers);
    government.RequestAcceptQuest(offers.at(1).questId);
    Settle();
    EXPECT_EQ(Badge(Special), State::Normal);
    for (const Deed deed : {Deed::DefeatAlien, Deed::ClearStage, Deed::TradeAtPort, Deed::HelpMember})
        ReportDeed(OnServer(), deed, 0, 20);
    Settle();
    EXPECT_EQ(Badge(Special), State::Finish);
}

// The notice once took the running jobs of the gate off the list.
TEST_F(MainScheduleUITest, ABurningGateStandsBesideItsJobs) {
    AddJob(1, EScheduleType::eGateHp);
    AddJob(2, EScheduleType::eGateAmmo);
    Show(Military);
    EXPECT_THAT(Rows(), ElementsAre("Port defence", "Gate", "Ammunition"));
    Wire::MSG_GS2CL_GATE_INFO_NOTIFY notice;
    notice.gateInfo = std::make_shared<Wire::GateInfo>();
    notice.gateInfo->state = EGateState::eBurning;
    Hear(notice);
    Show(Military);
    EXPECT_THAT(Rows(), ElementsAre("Port defence", "The gate is burning", "Gate", "Ammunition"));
}

}  // namespace
}  // namespace Standin
