#include "engine/TestFolder.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "player/system/PlayerSystem.h"
#include "tools/robots/RobotScene.h"
#include "tools/robots/panel/DebugConsole.h"
#include "tools/robots/panel/RobotList.h"
#include "tools/standin/rules/player/Profile.h"

namespace {

using Engine::InputField;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class RobotPanel : public RobotScene {
protected:
    std::vector<std::string> Accounts() {
        std::vector<std::string> accounts;
        for (const auto& robot : Root().targets()) accounts.push_back(robot->account);
        return accounts;
    }
    // The counter gives each call within a test its own file name, so a later text does not
    // replace an earlier one.
    std::string FileWith(const std::string& text) {
        const auto path = world.Service<Engine::Folders>().data / std::to_string(++_files);
        Engine::ReplaceFile(path, text);
        return path;
    }

private:
    int _files = 0;
};

TEST(RobotConfig, TravelsAsJsonAndRefusesWhatIsNone) {
    RobotConfig config;
    config.SetAttackAlines(true);
    config.joinTargetGuild = "Tide \"9\"";
    config.intervalCreateTime = 0.5f;
    EXPECT_THAT(config.ToJson(), HasSubstr("\"_attackAliens\": true"));
    // The guild's name contains quotes, so this also fails if they are not escaped on the way out
    // and restored on the way in.
    EXPECT_EQ(RobotConfig::FromJson(config.ToJson()).ToJson(), config.ToJson());
    EXPECT_TRUE(RobotConfig::FromJson(R"({"unknown": {"a": 1}})").autoWriteLog);
    // These are no text, a wrong outer type, broken JSON, words for a number, and a number for a
    // switch.
    for (const char* text : {"", "[]", "{", R"({"totalCount": "ten"})", R"({"_autoChat": 1})"})
        EXPECT_THROW(RobotConfig::FromJson(text), std::invalid_argument) << text;
}

TEST_F(RobotPanel, AnImportSwitchesOffWhatItLacksAndKeepsThePanelsOwnValues) {
    Find<Engine::Toggle>("techToggle").SetOn(true);
    Find<InputField>("shipProduceTargetInput").SetText("301");
    EXPECT_TRUE(Settings().TechProcess());
    Settings().chatRate = 1.7f;
    // The ship target and check value are in the text, yet they stay 301 and 500 below, because an
    // import leaves them to the panel. The address and the chat switch are taken over.
    Settings().ImportData(R"({"ip": "here", "_autoChat": true, "shipProduceTargetID": 7, "shipCheckValue": 7})");
    EXPECT_FALSE(Settings().TechProcess());
    EXPECT_FALSE(Find<Engine::Toggle>("techToggle").IsOn());
    EXPECT_TRUE(Find<Engine::Toggle>("autoChatToggle").IsOn());
    EXPECT_EQ(Find<InputField>("ipInput").GetText(), "here");
    EXPECT_EQ(Find<InputField>("countInput").GetText(), "0");
    EXPECT_EQ(Settings().shipProduceTargetID, 301);
    EXPECT_EQ(Settings().shipCheckValue, 500);
    // The rate of 1.7 was set past the panel and is missing from the text, so the import puts it
    // back to 1.
    EXPECT_EQ(Settings().chatRate, 1);

    Find<InputField>("shipProduceTargetInput").SetText("");
    EXPECT_EQ(Find<InputField>("shipProduceTargetInput").GetText(), "0");
    Find<InputField>("jumpInput").SetText("");
    // An emptied jump makes the whole batch throw. The frame after it would reveal a robot that
    // had been queued all the same.
    EXPECT_THROW(Root().CreateALotRobot(), std::invalid_argument);
    world.Step();
    EXPECT_THAT(Accounts(), ElementsAre());
}

TEST_F(RobotPanel, ABatchComesOneAFrameAndLogsInAtItsPace) {
    for (const auto& [input, text] : {std::pair{"countInput", "3"},
                                      {"jumpInput", "2"},
                                      {"intervalInput", "4"},
                                      {"preIntervalCount", "0"}})  // counts as 1
        Find<InputField>(input).SetText(text);
    Find<Engine::Button>("createButton").Press();
    EXPECT_FALSE(Find<Engine::Button>("createButton").IsInteractable());
    // No time passes in this frame, so creating robots does not wait for the login interval.
    // Accounts grow by the jump: 1000, 1000 + 2 = 1002, and later 1000 + 2 * 2 = 1004.
    world.Step(0);
    EXPECT_THAT(Accounts(), ElementsAre("1000", "1002"));
    Pass(4.5);
    ASSERT_TRUE(world.PumpUntil([this] { return Robot(0).connected() && Robot(1).connected(); }));
    // With the 4.5 seconds above this makes at least 5.75, past the first interval of 4 but short
    // of the second at 8. So two robots are in and the third exists but still waits.
    Pass(1.25);
    EXPECT_THAT(Accounts(), ElementsAre("1000", "1002", "1004"));
    EXPECT_TRUE(Robot(1).connected());
    EXPECT_EQ(Robot(2).nowStateName(), "Initializing");
    EXPECT_EQ(Find<Engine::Text>("Online").GetText(), "2");
    EXPECT_EQ(Find<Engine::Text>("Wanted").GetText(), "3");

    auto& list = *world.GetScenes().FindFirst<RobotList>();
    // The filter looks at state and account and ignores case: "INITIAL" finds the one robot still
    // initializing, "100" is part of all three accounts, "02" only of 1002.
    for (const auto& [filter, count] : {std::pair{"INITIAL", 1}, {"100", 3}, {"02", 1}}) {
        Find<InputField>("filterText").SetText(filter);
        list.OnFilterClick();
        EXPECT_EQ(list.Count(), count) << filter;
    }

    Find<Engine::Button>("disconnectButton").Press();
    Pass(30);
    EXPECT_EQ(list.Count(), 0);
    EXPECT_EQ(RobotTasks::RunningCount(), 0);
    EXPECT_FALSE(OnServer().IsConnected());
    EXPECT_TRUE(Find<Engine::Button>("createButton").IsInteractable());
}

TEST_F(RobotPanel, CommandsReachEveryRobotAndLoadFiles) {
    LogIn(2);
    const std::int64_t gold = Get<PlayerSystem>(1).Gold().Value();
    // The second robot is looked at, since the first alone would not show that a command goes to
    // all.
    Command("PM addattr gold 5");
    EXPECT_EQ(Get<PlayerSystem>(1).Gold().Value(), gold + 5);

    Command("pm additem 27501 1");
    // Names go to the robots in the order of the lines, without the carriage return. Two robots
    // use up both names, so the next name is empty.
    Command("ReName " + FileWith("Anna\r\nBenno\n"));
    EXPECT_EQ(Get<PlayerSystem>(0).PlayerName().Value(), "Anna");
    EXPECT_EQ(Get<PlayerSystem>(1).PlayerName().Value(), "Benno");
    EXPECT_EQ(RobotBehavior::GetNextName(), "");

    // A place needs two coordinates; with one the command is reported as failed and nothing is
    // thrown.
    Command("focustarget 12");
    EXPECT_THAT(world.complaints, Contains(HasSubstr("SendPMCommand falil focustarget 12")));
    Command("ReChat no-such-file");
    EXPECT_THAT(world.complaints, Contains(HasSubstr("no-such-file")));

    // The new robots are added behind those already there, and the blank line counts as a robot
    // with an empty account.
    Command("Relogin " + FileWith("77\n\n78"));
    EXPECT_THAT(Accounts(), ElementsAre("1000", "1001", "77", "", "78"));
    EXPECT_FALSE(Robot(2).Manager() && Robot(2).Manager()->LoginParameter().isForDev);
}

TEST_F(RobotPanel, TheLogIsWrittenWhenItHasGrownAndAtTheEnd) {
    // Returning a text of its own for a missing file keeps that case apart from a log that exists
    // but is still empty.
    const auto written = [this] {
        for (const auto& file : std::filesystem::directory_iterator(world.Service<Engine::Folders>().data))
            if (file.path().extension() == ".log") return Engine::ReadFile(file.path());
        return std::string("no file");
    };
    // Filling up to 500 instead of writing 500 lines allows for anything logged while the scene
    // was loading.
    const DebugConsole& console = world.Service<DebugConsole>();
    while (console.Count() < 500) world.GetLog().Write(Engine::LogLevel::Info, "early");
    world.Skip(1.5);
    // Exactly 500 entries are not yet enough to write; the 501st is.
    EXPECT_EQ(written(), "");
    world.GetLog().Write(Engine::LogLevel::Info, "one more");
    world.Skip(1.5);
    EXPECT_THAT(written(), testing::EndsWith("500\tLog\tearly\n501\tLog\tone more\n"));
    world.GetLog().Write(Engine::LogLevel::Warning, "last");
    Root().GetObject().Destroy();
    world.Step();
    // Destroying the root writes out what is left, however little. The numbering has begun again
    // at 1 after the earlier write.
    EXPECT_THAT(written(), testing::EndsWith("\n1\tWarning\tlast\n"));
}

}  // namespace
