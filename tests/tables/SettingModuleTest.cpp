#include "tables/SettingModule.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/TestWorld.h"
#include "tables/Rijndael.h"

namespace Tavrin::Modules {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Utility::Security::Rijndael;

/// Answers with a file whose only column bears the loader's name.
LoadSettingFuncDelegate Loader(const std::string& name) {
    return [name](const std::string&, const TextCallback& invoke) { invoke(name + "\n\n"); };
}

std::vector<std::string> Answers(const std::string& path = "Some.bytes", bool useCache = false) {
    std::vector<std::string> answers;
    SettingModule::Get(
        path, [&](Table::TableFile& file) { answers.push_back(file.Headers()[0].HeaderName); }, useCache);
    return answers;
}

TEST(SettingModule, AsksAllLoadersOrTheOneInPlaceOfOthers) {
    const CustomLoadSetting first(Loader("first"));
    {
        const CustomLoadSetting only(Loader("only"), CustomLoadSetting::Place::InsteadOfOthers);
        const CustomLoadSetting late(Loader("late"));
        EXPECT_THAT(Answers(), ElementsAre("only"));
    }
    const CustomLoadSetting second(Loader("second"));
    EXPECT_THAT(Answers(), ElementsAre("first", "second"));
}

TEST(SettingModule, KeepsAFileOnRequest) {
    const CustomLoadSetting first(Loader("first"));
    EXPECT_THAT(Answers("Kept.bytes", true), ElementsAre("first"));
    const CustomLoadSetting other(Loader("other"), CustomLoadSetting::Place::InsteadOfOthers);
    EXPECT_THAT(Answers("Kept.bytes", true), ElementsAre("first"));
    EXPECT_THAT(Answers("Kept.bytes"), ElementsAre("other"));
}

TEST(SettingModule, NamesTheFileThatIsNoTable) {
    Engine::TestWorld world;
    const CustomLoadSetting loader([](const std::string&, const TextCallback& invoke) { invoke("one line"); });
    EXPECT_THAT(Answers(), ElementsAre());
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Some.bytes")));
}

TEST(SettingModule, ReadsTheWorkingDirectoryWithoutALoader) {
    const auto before = std::filesystem::current_path();
    const auto root = std::filesystem::path(testing::TempDir()) / "SettingModuleTest";
    std::filesystem::create_directories(root / "Assets/PublicAssets/TableSetting");
    std::filesystem::current_path(root);
    std::ofstream("Assets/PublicAssets/TableSetting/Some.bytes") << "plain\n\n";
    EXPECT_THAT(Answers(), ElementsAre("plain"));
    SettingModule::SettingBytesFilter = [](std::string bytes) { return "filtered " + bytes; };
    EXPECT_THAT(Answers(), ElementsAre("filtered plain"));
    SettingModule::SettingBytesFilter = nullptr;
    EXPECT_THROW(Answers("Missing.bytes"), std::system_error);
    std::filesystem::current_path(before);
    std::filesystem::remove_all(root);
}

TEST(Rijndael, GivesBackTheTextOfAFile) {
    for (const std::string text : {"ID\tName", "exactly 16 bytes", "艦隊"}) {
        const std::string bytes = Rijndael::EncryptStringToBytes(text);
        EXPECT_EQ(bytes.size() % 16, 0u);
        EXPECT_EQ(Rijndael::DecryptStringFromBytes(bytes), text);
        EXPECT_EQ(Rijndael::DecryptStringFromBytes(Rijndael::EncryptStringToBytes("\xEF\xBB\xBF" + text)), text);
    }
    EXPECT_THROW(Rijndael::DecryptStringFromBytes(""), std::invalid_argument);
    EXPECT_THROW(Rijndael::DecryptStringFromBytes("not encrypted"), std::runtime_error);
    EXPECT_THROW(Rijndael::EncryptStringToBytes(""), std::invalid_argument);
}

}  // namespace
}  // namespace Tavrin::Modules
