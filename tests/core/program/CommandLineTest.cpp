/*
 * Checks how Core::CommandLine sorts words into bound variables, reports errors and prints help.
 * The fixture binds its own members, whose first values serve as the defaults, and Run plays the
 * part of main. Three exit statuses tell the outcomes apart: 7 from the program itself, 2 for an
 * error and 0 for help.
 */
#include "core/program/CommandLine.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <unistd.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::internal::CaptureStderr;
using testing::internal::CaptureStdout;
using testing::internal::GetCapturedStderr;
using testing::internal::GetCapturedStdout;

class CommandLineTest : public testing::Test {
protected:
    CommandLineTest() {
        // The braces give the allowed range, so 10000 is refused.
        line.Add("--port number", &port, "where it listens", {0, 9999});
        // An optional without a value shows no default in the help.
        line.Add("--seed number", &seed, "of the chance");
        line.Add("--quiet", &isQuiet, "prints less");
        // Square brackets mark what may be left out, angle brackets what must be given, and the
        // dots take any number of words.
        line.Add("--log [name]", &log, "writes a file");
        line.Add("<scene>", &scene, "what to show");
        line.Add("[field]...", &fields, "what to set");
    }

    /// Answers the exit status; the program itself has 7.
    int Run(std::vector<std::string> words) {
        // Messages and help use only the last part of this path, "viewer".
        words.insert(words.begin(), "build/viewer");
        std::vector<char*> pointers;
        // The pointers lead into words, which must not grow or move from here until Run returns.
        for (std::string& word : words) pointers.push_back(word.data());
        return line.Run(int(pointers.size()), pointers.data(), [this] {
            // Stands for a failure inside the program, which must come out as one line and status
            // 2 and not as an exception.
            if (scene == "broken") throw std::runtime_error("The scene is broken");
            return 7;
        });
    }

    Core::CommandLine line{"Shows a scene.", "It needs a display."};
    int port = 70;
    std::optional<int> seed;
    bool isQuiet = false;
    std::string log = "old", scene;
    std::vector<std::string> fields;
};

TEST_F(CommandLineTest, PutsEachWordWhereItBelongs) {
    // Options may stand between the other words. The final --log has no name after it, so log
    // keeps "old".
    EXPECT_EQ(Run({"--port", "80", "Sea", "a=1", "--quiet", "b=2", "--seed", "3", "--log"}), 7);
    EXPECT_EQ(port, 80);
    EXPECT_EQ(seed, 3);
    EXPECT_TRUE(isQuiet);
    EXPECT_EQ(log, "old");
    EXPECT_EQ(scene, "Sea");
    EXPECT_THAT(fields, ElementsAre("a=1", "b=2"));
}

TEST_F(CommandLineTest, TellsInOneLineWhatIsWrong) {
    struct Case {
        std::vector<std::string> words;
        const char* complaint;
    };
    for (const Case& wrong :
         {Case{{"Sea", "--prot", "80"}, "no option --prot"},
          Case{{"Sea", "--port", "10000"}, "from 0 to 9999, not \"10000\""},
          Case{{"Sea", "--port", "many"}, "not \"many\""}, Case{{"Sea", "--port"}, "--port number lacks"},
          Case{{"--quiet"}, "<scene> is missing"}, Case{{"broken"}, "viewer: The scene is broken"}}) {
        CaptureStderr();
        EXPECT_EQ(Run(wrong.words), 2);
        const std::string said = GetCapturedStderr();
        EXPECT_THAT(said, HasSubstr(wrong.complaint));
        // One line break means that the complaint comes without the usage text.
        EXPECT_EQ(std::ranges::count(said, '\n'), 1) << said;
    }
}

TEST_F(CommandLineTest, WhatCannotBeWrittenIsNoSuccess) {
    // Text still waiting in the buffer would otherwise go to the full device.
    std::fflush(stdout);
    // Every write to /dev/full fails for lack of space, while before keeps the real output for
    // later.
    const int before = dup(STDOUT_FILENO), full = open("/dev/full", O_WRONLY);
    dup2(full, STDOUT_FILENO);
    CaptureStderr();
    const int status = Run({"--help"});
    const std::string said = GetCapturedStderr();
    // Restored before the expectations, so that a failure can be printed.
    dup2(before, STDOUT_FILENO);
    for (const int file : {before, full}) close(file);
    // The failed write leaves an error mark on stdout that would outlast this test.
    std::clearerr(stdout);
    EXPECT_EQ(status, 2);
    EXPECT_EQ(said, "viewer: its output could not be written\n");
}

TEST_F(CommandLineTest, HelpNamesEveryOptionWithItsDefaultAndRunsNothing) {
    CaptureStdout();
    // The scene "broken" would throw if the program ran, so status 0 shows that help comes first
    // even as the last word.
    EXPECT_EQ(Run({"broken", "--help"}), 0);
    EXPECT_EQ(GetCapturedStdout(), R"(Shows a scene.
Usage: viewer [--port number] [--seed number] [--quiet] [--log [name]] <scene> [field]...

  --port number  where it listens (70)
  --seed number  of the chance
  --quiet        prints less
  --log [name]   writes a file (old)
  <scene>        what to show
  [field]...     what to set

It needs a display.
)");
}

}  // namespace
