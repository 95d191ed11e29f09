/*
 * Types lines into the developers' console and reads what its lists then show. A sent line leaves
 * the input field for the system that takes commands, and the answer comes back as a message at
 * the top of the list. The answer comes later than the call, so the tests let time pass between
 * sending and reading. Picking an entry from the past lines or from the commands writes it into
 * the input field.
 */
#include "tools/console/commands/PmCmdUi.h"

#include "app/commands/PmCmdEvent.h"
#include "engine/ui/InputField.h"
#include "services/input/PmAddMessageEvent.h"
#include "ships/ShipSystem.h"
#include "tools/console/ConsoleClient.h"
#include "tools/console/commands/PmCmdType.h"
#include "tools/console/commands/PmHistoryFiller.h"
#include "ui/buttons/IndexRecordButton.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

class PmCmdUiTest : public ConsoleClient {
protected:
    void SetUp() override {
        ConsoleClient::SetUp();
        console = Open(UIName::PMUI).Get<PmCmdUi>();
    }

    Engine::InputField& Input() { return Find<Engine::InputField>(console->GetObject(), "input"); }
    Engine::SceneObject& Part(std::string_view name) { return Engine::ObjectNamed(console->GetObject(), name); }
    // Waits for the answer as well. A test that needs the moment before the answer has to call
    // SendCmd itself.
    void SendLine(const std::string& line) {
        Input().SetText(line);
        console->SendCmd();
        Settle();
    }
    std::vector<std::string> Messages() {
        // Gives the list time to take in the latest messages before its texts are read.
        world.Skip(0.2);
        return Lines(Part("msgFiller"));
    }
    std::vector<std::string> Past() {
        // Expects the history to be closed: the first toggle opens it for reading and the second
        // puts it back as it was.
        console->ToggleHistoryList();
        world.Skip(0.2);
        const std::vector<std::string> lines = Lines(Part("historyFiller"));
        console->ToggleHistoryList();
        return lines;
    }

    Engine::Ref<PmCmdUi> console;
};

TEST_F(PmCmdUiTest, SendsALineAndShowsWhatComesBack) {
    SendLine("pm addattr gold 500");
    // The newest message stands first, so the answer is above the call that caused it.
    EXPECT_THAT(Messages(), ElementsAre(EndsWith("] Result: 1, echo: addattr gold 500, callback: addattr gold 500 "),
                                        EndsWith("] Call [ pm addattr gold 500 ]")));
    EXPECT_EQ(Input().GetText(), "");
    SendLine("");
    Bus().SendEvent(PmAddMessageEvent::Allocate("three ships"));
    Bus().SendEvent(PmCmdEvent::Allocate("OK", "partcraftcheck", 1));
    Settle();
    // The first line left two messages, the call and its result, and the two events add one each.
    // The empty line adds nothing, or there would be more than four.
    EXPECT_EQ(Messages().size(), 4u);
    EXPECT_THAT(Messages()[0], EndsWith("] Result: 1, echo: OK, callback: partcraftcheck "));
    EXPECT_THAT(Messages()[1], EndsWith("] three ships"));
}

TEST_F(PmCmdUiTest, ShowsThatTheServerRefuses) {
    SendLine("pm partcraftcheck");
    EXPECT_THAT(Messages()[0], testing::HasSubstr("] Result: 2, "));
}

TEST_F(PmCmdUiTest, AnAnswerThatComesLateWaitsInTheList) {
    Input().SetText("pm addattr gold 500");
    console->SendCmd();
    // The window goes away before Settle lets the answer in. The message must be kept until the
    // console opens again, where it is the first in the list.
    console->DestroyUI();
    Settle();
    EXPECT_FALSE(IsShown(UIName::PMUI));
    Open(UIName::PMUI);
    EXPECT_THAT(Messages().at(0), testing::HasSubstr("] Result: 1, "));
}

TEST_F(PmCmdUiTest, KeepsTheLineWhileNobodyTakesCommands) {
    // With no system to take the command, the line has to stay in the field so that it isn't lost,
    // and no call is written to the messages.
    Manager().Detach(SubsystemType::PmSystem);
    SendLine("pm addattr gold 500");
    EXPECT_EQ(Input().GetText(), "pm addattr gold 500");
    EXPECT_TRUE(Messages().empty());
}

TEST_F(PmCmdUiTest, KeepsTheLastTwentyLinesAsTheyWereTyped) {
    // Numbers 0 to 20 make 21 lines, and the repeated last one makes 22. The history holds 20, so
    // "Unknown 0" and "Unknown 1" drop out, while the repeated line keeps both its places.
    for (int line = 0; line <= 20; ++line) SendLine("Unknown " + std::to_string(line));
    SendLine("Unknown 20");
    const auto& history = *Part("historyFiller").Get<PmHistoryFiller>();
    EXPECT_EQ(const_cast<PmHistoryFiller&>(history).GetItemCount(), 20);
    const std::vector<std::string> past = Past();
    EXPECT_THAT(std::vector(past.begin(), past.begin() + 3), ElementsAre("Unknown 20", "Unknown 20", "Unknown 19"));

    console->ToggleHistoryList();
    // Entries count from the newest at 0, so 19 is the oldest one left, "Unknown 2". Picking it
    // also closes the list.
    Part("historyFiller").Get<PmHistoryFiller>()->OnListBtnClick(19);
    EXPECT_EQ(Input().GetText(), "Unknown 2");
    EXPECT_FALSE(Part("historyFiller").IsActive());
}

TEST_F(PmCmdUiTest, FillsTheLineFromTheListOfCommands) {
    console->ToggleCmdList();
    world.Skip(0.2);
    auto buttons = Part("cmdFiller").GetAllInChildren<IndexRecordButton>();
    // Looks for the button by the index it carries, since the order of the children need not be
    // the order of the commands.
    const auto second = std::ranges::find(buttons, 1, [](auto* button) { return button->index.Get(); });
    ASSERT_NE(second, buttons.end());
    // Text is put in first to show that the pick replaces it and doesn't add to it.
    Input().SetText("something else");
    (*second)->OnClick();
    EXPECT_EQ(Input().GetText(), "pm delitem");
    EXPECT_FALSE(Part("cmdFiller").IsActive());
    EXPECT_TRUE(Messages().empty()) << "it only fills the line";
}

TEST_F(PmCmdUiTest, SlidesBetweenTwoPlaces) {
    const auto& panel = *Part("bgRect").GetTransform().AsRect();
    const float open = panel.AnchoredPosition().x;
    EXPECT_GT(open, 0);
    // The argument is the state wanted, not a flip: asking twice for closed leaves the panel where
    // it is. The closed place mirrors the open one, x against -x.
    for (const auto& [isOpen, place] :
         {std::pair(true, open), std::pair(false, -open), std::pair(false, -open), std::pair(true, open)}) {
        console->TogglePmUi(isOpen);
        EXPECT_EQ(panel.AnchoredPosition().x, place);
    }
}

}  // namespace
}  // namespace Standin
