/*
 * Checks the messages for missing graphics by starting a process with one environment variable
 * spoilt. The process prints the reason to stderr, where the death test looks for the expected
 * words.
 */
#include "opengl/Offscreen.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Engine {
namespace {

[[noreturn]] void TryToDrawWith(const char* variable, const char* value) {
    setenv(variable, value, 1);
    try {
        Runtime runtime;
        DrawOffscreen(runtime);
    } catch (const NoGraphics& reason) {
        std::fputs(reason.what(), stderr);
    }
    // The exit code is 0 even when drawing succeeds, so only the text on stderr decides the test.
    _exit(0);
}

TEST(OffscreenTest, SaysWhatTheMachineLacks) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // a new process, which has loaded no driver yet
    EXPECT_EXIT(TryToDrawWith("__EGL_VENDOR_LIBRARY_FILENAMES", "none"), testing::ExitedWithCode(0), "libegl-mesa0");
    EXPECT_EXIT(TryToDrawWith("LIBGL_DRIVERS_PATH", "none"), testing::ExitedWithCode(0), "libgl1-mesa-dri");
    EXPECT_EXIT(TryToDrawWith("MESA_GL_VERSION_OVERRIDE", "2.1"), testing::ExitedWithCode(0), "no OpenGL 3.3");
}

}  // namespace
}  // namespace Engine
