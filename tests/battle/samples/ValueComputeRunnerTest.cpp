/*
 * Checks that float computations come out bit for bit as recorded, that comparing a log with a
 * text reports the lines that differ, and that writing a file spares one that is already there.
 * LoggedBy runs a callback and hands back what it logged, so an empty string means that no
 * difference was reported.
 */
#include "battle/samples/ValueComputeRunner.h"

#include <gmock/gmock.h>

#include "battle/TestBattle.h"
#include "battle/samples/FileWriter.h"
#include "battle/samples/Reference.h"
#include "engine/TestFolder.h"

namespace GameLogic {
namespace {

TEST(ValueComputeRunnerTest, ThisMachineComputesWhatTheReferenceHolds) {
    const Engine::TestFolder folder;
    std::filesystem::create_directories(folder.path);
    ValueComputeRunner runner(1);
    LoggedBy([&] {
        runner.TestComputation(100);
        runner.WriteLogToFile(folder.path);
    });
    ASSERT_EQ(runner.Log().size(), 3400u);
    // The integer is the bit pattern of the float: 0.03333334 is 0x3D088889, or 1023969417, and 1
    // is 0x3F800000, or 1065353216. A deviation in the last bit shows here even where the decimals
    // would hide it.
    EXPECT_EQ(runner.Log()[201], "Test Time Frame 1:0.03333334 / 1023969417");
    EXPECT_EQ(runner.Log()[300], "Test Division 1/0:F: 1, I: 1065353216");

    const std::string written = Tavrin::ReadFile(folder.path / "ValueComputeRunner_1.txt");
    EXPECT_EQ(LoggedBy([&] { runner.CompareWithValue(ReferenceFor(written, "ComputeResult.txt")); }), "");
}

TEST(ValueComputeRunnerTest, TellsEachLineThatDiffersWhateverEndsIt) {
    ValueComputeRunner runner(1);
    runner.OnLogEvent("a", "1\n\n2");
    runner.OnLogEvent("b", "3");
    // The three forms of line end count alike, and the surplus line "more" is not reported.
    EXPECT_EQ(LoggedBy([&] { runner.CompareWithValue("a:1\r\n\r2\nb:3\nmore"); }), "");
    // The given text stands left and the log right. The text ends before b:3, so that line is
    // compared with nothing.
    EXPECT_THAT(LoggedBy([&] { runner.CompareWithValue("a:1\n\n7\n"); }),
                testing::MatchesRegex("[^\n]*compare Fail 7 :: 2\n[^\n]*compare Fail  :: b:3\n"));
}

TEST(FileWriterTest, NeverWritesOverAFile) {
    for (const auto& [name, second] : {std::pair("log.txt", R"(log_[0-9]{18}\.txt)"), {"log", "log_[0-9]{18}"}}) {
        const Engine::TestFolder folder;
        // The folder has a dot in its name, so the extension must be sought in the file name: for
        // "log", a search through the whole path would split it at logs.txt.
        const std::filesystem::path logs = folder.path / "logs.txt";
        std::filesystem::create_directories(logs);
        LoggedBy([&] {
            FileWriter::WriteFile(logs / name, std::vector<std::string>{"one", "two"});
            FileWriter::WriteFile(logs / name, {});
        });
        EXPECT_EQ(Tavrin::ReadFile(logs / name), "one\ntwo\n");
        // With the first file gone, the iterator below meets the one from the second write.
        std::filesystem::remove(logs / name);
        ASSERT_FALSE(std::filesystem::is_empty(logs));
        EXPECT_THAT(std::filesystem::directory_iterator(logs)->path().filename().string(),
                    testing::MatchesRegex(second));
    }
    EXPECT_THAT(LoggedBy([] { FileWriter::WriteFile("/nowhere/log.txt", {}); }), testing::HasSubstr("Cannot write"));
}

}  // namespace
}  // namespace GameLogic
