/*
 * Checks the static Debug log: how a line is laid out, which packs hide it, and how it behaves
 * when formatting fails, when an argument logs, when threads compete and when no engine runs. In
 * the fixture a listener on the world's log collects the lines, and Lines hands them over and
 * empties the collection.
 */
#include "core/log/Debug.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/TestWorld.h"

namespace CommonUtility {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::MatchesRegex;
using Utility::Log::LogTagEx;

class DebugTest : public testing::Test {
protected:
    DebugTest() {
        world.GetLog().AddListener([this](Engine::LogLevel level, std::string_view text) {
            // The level goes in front as a digit, 0 for info, 1 for warning and 2 for error, so
            // the message 17 logged as a warning reads "117".
            lines.push_back(std::to_string(int(level)) + std::string(text));
        });
    }
    std::vector<std::string> Lines() { return std::exchange(lines, {}); }

    Engine::TestWorld world;
    std::vector<std::string> lines;
};

TEST_F(DebugTest, LinesBearTimeTagAndMessage) {
    Debug::Log("{full} steam");
    EXPECT_THAT(Lines(), ElementsAre(MatchesRegex(R"(0....-..-.. ..:..:..      Default        \{full\} steam)")));
    Debug::SetTimeVisible(false);
    Debug::LogWarning(17, LogTag::Network);
    // A tag among the arguments can still be printed by its place, so {2} gives UI here and {0}
    // gives Network below, where the surplus 5 is ignored.
    Debug::LogErrorFormat("{0} of {1}: {2}", 3, 4, LogTagEx::UI);
    Debug::LogFormat("{0}", LogTag::Network, 5);
    EXPECT_THAT(Lines(), ElementsAre("117", "23 of 4: UI", "0Network"));
    Debug::SetTagStringVisible(true);
    Debug::SetTagColor(std::make_shared<Debug::TagColors>(Debug::TagColors{{"UI", {255, 10, 0, 255}}}));
    // Null leaves the colours as they are: the UI line below is still coloured, with 255, 10, 0,
    // 255 written as FF0A00FF.
    Debug::SetTagColor(nullptr);
    Debug::Log("a", LogTagEx::UI);
    Debug::Log("b");
    EXPECT_THAT(Lines(), ElementsAre("0<color=#FF0A00FF>UI             a</color>", "0Default        b"));
}

TEST_F(DebugTest, PacksHideLinesBeforeTheirTextIsMade) {
    // Throws as soon as anybody asks for its text, so a hidden line that formatted its message
    // first would fail the test.
    struct Costly {
        std::string ToString() const { throw std::runtime_error("asked for its text"); }
    };
    const auto all = VisiblePack::All();
    const auto network = VisiblePack::All();
    Debug::SetTimeVisible(false);
    Debug::SetAllLogVisible(all);
    Debug::SetTagVisible({{"Network", network}});
    // The log shares the pack, so the change counts even after SetTagVisible.
    network->Info = false;
    Debug::Log(Costly(), LogTag::Network);
    Debug::LogFormat("{0}", Costly(), LogTag::Network);
    Debug::LogWarning("shown", LogTag::Network);
    // A line needs the consent of both packs; the one for Network still allows warnings.
    all->Warning = false;
    Debug::LogWarning("hidden for all", LogTag::Network);
    EXPECT_THAT(Lines(), ElementsAre("1shown"));
    // An empty map takes away the Network pack together with its Info flag, which was off.
    Debug::SetTagVisible({});
    Debug::Log("again", LogTag::Network);
    EXPECT_THAT(Lines(), ElementsAre("0again"));
}

TEST_F(DebugTest, ABadFormatReachesTheCallerAndLeavesTheLogWorking) {
    EXPECT_THROW(Debug::LogFormat(Core::RuntimeFormat{"{7}"}, 1), Core::FormatError);
    EXPECT_THAT(Lines(), IsEmpty());
    Debug::SetTimeVisible(false);
    Debug::Log("fine");
    EXPECT_THAT(Lines(), ElementsAre("0fine"));
}

TEST_F(DebugTest, AnArgumentMayLogWhileItIsWritten) {
    struct Talkative {
        std::string ToString() const {
            Debug::Log("inner");
            return "outer";
        }
    };
    Debug::SetTimeVisible(false);
    Debug::Log(Talkative());
    // The inner line is complete before the outer one, so the log must not hold a plain mutex
    // while it asks an argument for its text.
    EXPECT_THAT(Lines(), ElementsAre("0inner", "0outer"));
}

TEST_F(DebugTest, ThreadsLogWholeLinesWhileFiltersChange) {
    Debug::SetTimeVisible(false);
    const auto pack = VisiblePack::All();
    Debug::SetAllLogVisible(pack);
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([] {
            // Both halves print the same number, so a line mixed from two threads would show
            // unequal halves.
            for (int n = 0; n < 500; ++n) Debug::LogFormat("{0}-{0}", n, LogTag::Network);
        });
    for (int n = 0; n < 100; ++n) {
        pack->Info = n % 2 == 1;
        Debug::SetTagVisible({{"Network", VisiblePack::All()}});
    }
    // The vector has no lock of its own: it relies on the log calling listeners one at a time, and
    // is read only after all writers have ended.
    for (std::thread& thread : threads) thread.join();
    for (const std::string& line : lines)
        EXPECT_EQ(line.substr(1, line.find('-') - 1), line.substr(line.find('-') + 1));
}

TEST(DebugWithoutEngineTest, LinesGoToTheErrorStream) {
    testing::internal::CaptureStderr();
    Debug::LogError("no Ship.bytes", LogTag::System);
    Debug::LogWarningFormat("{0} rows", 3);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "[error] System: no Ship.bytes\n[warning] Default: 3 rows\n");
}

}  // namespace
}  // namespace CommonUtility
