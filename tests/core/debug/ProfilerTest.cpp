/*
 * Takes one Profiler through its life: found by Instance only once the component exists, silent
 * while logging is off, then writing a head and one line per frame between StartProfiling and
 * EndProfiling.
 */
#include "core/debug/Profiler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/DateTime.h"
#include "engine/TestWorld.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"

namespace Utility::Log {
namespace {

TEST(ProfilerTest, TheFramesOfABattleGoToAFileOfItsOwn) {
    Engine::TestWorld world;
    const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "profiler";
    std::filesystem::remove_all(folder);
    world.Service<Engine::Folders>().data = folder;
    EXPECT_FALSE(Profiler::Instance());
    Engine::SceneObject::Create("profiler").Add<Profiler>();
    world.Step();
    Profiler* const profiler = Profiler::Instance();
    ASSERT_TRUE(profiler);
    profiler->StartProfiling();
    EXPECT_FALSE(exists(folder)) << "logging is off";

    profiler->EnableProfiler(true);
    // The default file name holds the minute of the start, so the time is taken directly before
    // StartProfiling.
    const Core::DateTime now = Core::DateTime::Now();
    profiler->StartProfiling();
    world.Step();
    world.Step();
    profiler->EndProfiling();
    world.Step();
    const std::string text = Engine::ReadFile(folder / ("profiler_" + now.ToString("yyyyMd_Hm") + ".log"));
    EXPECT_THAT(text, testing::StartsWith("Frame\tClocks\t"));
    // The step after EndProfiling adds no line.
    EXPECT_EQ(std::ranges::count(text, '\n'), 3) << "a head and two frames";

    profiler->logfileName = "next.log";
    profiler->StartProfiling();
    profiler->EnableProfiler(false);
    world.Step();
    // The head was written at the start; the step after switching off adds nothing to it.
    EXPECT_EQ(std::ranges::count(Engine::ReadFile(folder / "next.log"), '\n'), 1) << "switched off during the battle";
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Utility::Log
