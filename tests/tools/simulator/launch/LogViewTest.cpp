/*
 * Sends log records over the event system and reads what the log window shows of them. Reports may
 * come while the window is closed; OnLogWindowShow opens it or closes it again, and the rows need
 * a few steps to appear. Rows are read by their place on the screen, so the tests see the order a
 * user would see.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/samples/SimulatorLogEvent.h"
#include "engine/ObjectNamed.h"
#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "events/bus/EventSystemEntry.h"
#include "tools/simulator/launch/SimulatorContentFilter.h"

namespace SimulateEditor {
namespace {

using namespace GameLogic::Simulator;

class LogView : public testing::Test {
protected:
    // The event system is set up before the first record is sent. The window is already there by
    // then, because members are built before this body runs.
    LogView() {
        EventSystemEntry::Instance()->Initialize();
        world.Step();
    }
    // Changes the record it is given and then sends it with the name of its type, so a record used
    // again loses its former entries.
    void Report(int frame, EventType type, const std::shared_ptr<EventLog>& record, LogList entries) {
        record->type = type;
        record->logList = std::move(entries);
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
            SimulatorLogEvent::Allocate(frame, Core::EnumText(type), record), true);
    }
    void Play() {
        // A quarter of a second in five steps, for the window to open, fill or scroll.
        for (int frame = 0; frame < 5; ++frame) world.Step(0.05);
    }
    /// From top to bottom, each as the texts that are seen.
    std::vector<std::string> SeenRows() {
        std::vector<std::pair<float, std::string>> rows;
        for (auto* const row : log.GetObject().GetAllInChildren<SimulatorLogView>()) {
            std::string texts;
            for (auto* const text : row->GetObject().GetAllInChildren<Engine::Text>())
                texts += (texts.empty() ? "" : "|") + text->GetText();
            // The height grows upwards, so it is negated to let the ascending sort put the top row
            // first.
            rows.emplace_back(-row->GetObject().GetTransform().Position().y, texts);
        }
        std::ranges::sort(rows);
        std::vector<std::string> seen;
        for (auto& [place, texts] : rows) seen.push_back(std::move(texts));
        return seen;
    }

    Engine::TestWorld world;
    SimulatorContentFilter& log =
        *Engine::AssetAt<Engine::Template>("Editors/SimulatorWindow")->Instantiate().Get<SimulatorContentFilter>();
};

TEST_F(LogView, ShowsEachKindOfRecordInItsOwnWay) {
    const auto attack = std::make_shared<AttackEventLog>();
    attack->isCritical = attack->isLowbound = true;
    Report(7, EventType::Attack, attack,
           {{"ActiveID", "1"},
            {"ActivePosition", "here"},
            {"PassiveID", "2"},
            {"PassiveName", "Tug"},
            {"PassivePosition", "there"},
            {"Damage", "30"},
            {"AHP", "50"},
            {"AFleet", "5"},
            {"DHP", "40"},
            {"DFleet", "4"},
            {"Other", "x"}});
    // A move leaves no row, as the expected list goes from frame 7 to frame 9.
    Report(8, EventType::Move, std::make_shared<NormalEventLog>(), {{"ActiveID", "1"}});
    Report(9, EventType::Dead, std::make_shared<NormalEventLog>(), {{"ActiveID", "2"}, {"ActivePosition", "there"}});
    // The window must have kept what it needs at the time of the report: the row still has its
    // entries and the C for critical after this.
    attack->logList.clear();  // the battle is over and uses its records again
    attack->isCritical = false;
    log.OnLogWindowShow();
    Play();
    // A missing name leaves "1:" with nothing behind it, and the entry "Other", which the window
    // does not know, is left out.
    EXPECT_THAT(SeenRows(),
                testing::ElementsAre("7|Attack|1:|here|H:50F:5|2:Tug|there|H:40F:4|30|CL", "9|Dead|2:|there|"));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(LogView, FollowsTheNewestRecordsOnceThereAreMoreThanSix) {
    const auto report = [this](int frame) {
        Report(frame, EventType::Dead, std::make_shared<NormalEventLog>(), {{"ActiveID", "1"}});
    };
    // Six records fit without scrolling, so the first is still on top. The seventh moves the view
    // to the end.
    for (int frame = 1; frame <= 6; ++frame) report(frame);
    log.OnLogWindowShow();
    Play();
    EXPECT_THAT(SeenRows().front(), testing::StartsWith("1|"));
    report(7);
    Play();
    EXPECT_THAT(SeenRows().back(), testing::StartsWith("7|"));
    // This call closes the window. Records go on arriving and must be there when it opens again.
    log.OnLogWindowShow();
    for (int frame = 8; frame <= 500; ++frame) report(frame);
    Play();
    EXPECT_THAT(SeenRows(), testing::IsEmpty());
    log.OnLogWindowShow();
    Play();
    EXPECT_THAT(SeenRows().back(), testing::StartsWith("500|"));
    // There are rows for the visible part and not for each of the 500 records.
    EXPECT_LT(SeenRows().size(), 20u);
}

}  // namespace
}  // namespace SimulateEditor
