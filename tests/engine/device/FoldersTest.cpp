/*
 * Checks the order in which Folders picks the data folder: a named one, the shared data folder,
 * the HOME variable and at last the home folder of the user's account.
 */
#include "engine/device/Folders.h"

#include <gtest/gtest.h>
#include <pwd.h>
#include <unistd.h>

#include "engine/EnvironmentVariable.h"

namespace Engine {
namespace {

TEST(Folders, DataLiesWithTheUser) {
    const passwd* const user = getpwuid(geteuid());
    ASSERT_TRUE(user);
    const std::string known = std::string(user->pw_dir) + "/.local/share/bowsprit";
    struct Case {
        const char *named, *shared, *home;
        std::string expected;
    };
    // An empty name counts like none, and a relative shared folder is passed over in favour of
    // HOME.
    for (const Case& c :
         {Case{"/named", "/shared", "/home/ann", "/named"}, Case{"", "/shared", "/home/ann", "/shared/bowsprit"},
          Case{nullptr, "shared", "/home/ann", "/home/ann/.local/share/bowsprit"},
          Case{nullptr, nullptr, nullptr, known}}) {
        const EnvironmentVariable named("BOWSPRIT_DATA", c.named), shared("XDG_DATA_HOME", c.shared),
            home("HOME", c.home);
        EXPECT_EQ(Folders().data, c.expected);
    }
}

}  // namespace
}  // namespace Engine
