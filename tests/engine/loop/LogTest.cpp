/*
 * Checks what a log passes on to the terminal, a listener and its file: control characters are
 * replaced, further lines of a text are indented, and what a full disk refuses is written later.
 */
#include "engine/loop/Log.h"

#include <gtest/gtest.h>

#include "engine/FullDisk.h"
#include "engine/TestFolder.h"
#include "engine/device/Files.h"
#include "engine/loop/LogFile.h"

namespace Engine {
namespace {

TEST(LogTest, NobodyCanSteerTheTerminalThatShowsIt) {
    struct Case {
        const char *written, *shown;
    };
    // A tab stays, while other control characters become U+FFFD. C2 9B is one encoded character
    // and gives one mark; C3 1B gives two, as 1B cannot continue a character. One literal is split
    // after \x9b because the hex escape would swallow the digits behind it.
    for (const Case& c : {Case{"Ahoy, 舰队 🚢\tof Åse!", "Ahoy, 舰队 🚢\tof Åse!"},
                          Case{"a\x1b]0;title\a", "a\uFFFD]0;title\uFFFD"}, Case{"50%\r\x7f", "50%\uFFFD\uFFFD"},
                          Case{"\xc2\x9b"
                               "31m",
                               "\uFFFD31m"},
                          Case{"\x9b\x33", "\uFFFD3"}, Case{"\xc0\x9b overlong", "\uFFFD overlong"},
                          Case{"\xc3\x1b[2J", "\uFFFD\uFFFD[2J"}, Case{"gpj.\u202eexe\u2067", "gpj.\uFFFDexe\uFFFD"}}) {
        Log log;
        log.SetEcho(true);
        std::string heard;
        log.AddListener([&heard](LogLevel, std::string_view text) { heard = text; });
        testing::internal::CaptureStderr();
        log.Write(LogLevel::Warning, c.written);
        EXPECT_EQ(testing::internal::GetCapturedStderr(), "[warning] " + std::string(c.shown) + "\n");
        EXPECT_EQ(heard, c.shown);
    }
}

TEST(LogTest, NoTextLooksLikeALineOfTheLog) {
    Log log;
    testing::internal::CaptureStderr();
    log.Write(LogLevel::Info, "Tern: Ahoy\n[error] The ship sinks");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "[info] Tern: Ahoy\n    [error] The ship sinks\n");
}

TEST(LogTest, ItsFileKeepsWhatAFullDiskRefuses) {
    const TestFolder folder;
    const auto path = folder.Write("log", "of the run before");
    LogFile file(path);
    {
        const FullDisk full(20);
        for (const char* const line : {"one", "two", "three"}) file.Write(LogLevel::Info, line);
        // The first line takes 11 bytes, so 9 bytes of the second fit into the 20. The next write
        // with room on the disk brings the missing rest first.
        EXPECT_EQ(ReadFile(path), "[info] one\n[info] tw");
    }
    file.Write(LogLevel::Info, "four");
    EXPECT_EQ(ReadFile(path), "[info] one\n[info] two\n[info] three\n[info] four\n");
}

}  // namespace
}  // namespace Engine
