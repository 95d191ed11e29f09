#include "engine/loop/Log.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

TEST(LogTest, NobodyCanSteerTheTerminalThatShowsIt) {
    struct Case {
        const char *written, *shown;
    };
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

}  // namespace
}  // namespace Engine
