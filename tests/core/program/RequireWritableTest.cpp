/*
 * Checks that Core::RequireOwn makes missing folders, closes them to everybody but their owner and
 * throws for a folder or link that belongs to another user.
 */
#include "core/program/RequireWritable.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/TestFolder.h"

namespace {

namespace fs = std::filesystem;

TEST(RequireOwnTest, OnlyItsOwnerCanLookIntoIt) {
    const Engine::TestFolder folder;
    // Two are missing, one of them along with its parent and one written with a final slash. Of
    // the two that exist, only "bowsprit" is narrowed.
    const fs::path fresh = folder.path / "share/second", old = folder.path / "bowsprit", named = folder.path / "named",
                   slashed = folder.path / "third/";
    for (const fs::path& existing : {old, named}) fs::create_directories(existing);
    for (const fs::path& each : {fresh, old, named, slashed}) Core::RequireOwn(each);
    for (const fs::path& own : {fresh, old, slashed})
        EXPECT_EQ(fs::status(own).permissions(), fs::perms::owner_all) << own;
    EXPECT_EQ(fs::status(named).permissions(), fs::status(folder.path).permissions()) << "others may have uses for it";
}

TEST(RequireOwnTest, SomebodyElsesIsRefused) {
    const Engine::TestFolder folder;
    const fs::path own = folder.path / "own", link = folder.path / "link";
    fs::path others = fs::temp_directory_path();
    fs::create_directories(own);
    // Only root may give files away. Other users test with the system's temporary folder, which
    // normally is not theirs.
    if (geteuid() == 0) {
        others = folder.path / "others";
        fs::create_directories(others);
        ASSERT_EQ(chown(others.c_str(), 1, 1), 0);
        fs::create_directory_symlink(own, link);
        // lchown changes the link and not the folder it leads to.
        ASSERT_EQ(lchown(link.c_str(), 1, 1), 0);
        EXPECT_THROW(Core::RequireOwn(link), std::runtime_error);
        // A final slash makes the system follow the link to the caller's own folder, which must
        // not hide who owns the link.
        EXPECT_THROW(Core::RequireOwn(link / ""), std::runtime_error);
    }
    EXPECT_THROW(Core::RequireOwn(others), std::runtime_error);
}

}  // namespace
