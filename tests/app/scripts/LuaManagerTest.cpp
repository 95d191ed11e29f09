#include "app/scripts/LuaManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <openssl/evp.h>

#include "app/scripts/DESEncripter.h"
#include "app/scripts/ScriptSignature.h"
#include "engine/device/StoredSettings.h"
#include "resources/ContentServer.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* TimeFile = "Lua/LuaBuildTime.txt";
constexpr const char* ScriptFile = "Lua/LuaHotfix.txt";

/// The makers of scripts, with a key of their own.
class Maker {
public:
    std::string PublicKey() const {
        std::array<unsigned char, 32> key;
        std::size_t length = key.size();
        EVP_PKEY_get_raw_public_key(_key.get(), key.data(), &length);
        return Hex(key);
    }
    std::string Sign(const std::string& script) const {
        const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
        std::array<unsigned char, 64> signature;
        std::size_t length = signature.size();
        EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, _key.get());
        EVP_DigestSign(context.get(), signature.data(), &length, reinterpret_cast<const unsigned char*>(script.data()),
                       script.size());
        return "--signature " + Hex(signature) + "\n" + script;
    }

private:
    static std::string Hex(std::span<const unsigned char> bytes) {
        std::string text;
        for (const unsigned char byte : bytes)
            for (const int digit : {byte >> 4, byte & 15}) text += "0123456789abcdef"[digit];
        return text;
    }

    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> _key{EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"),
                                                                   &EVP_PKEY_free};
};

class LuaManagerTest : public testing::Test {
protected:
    LuaManagerTest() {
        world.Service<ScriptSignature>().publicKey = maker.PublicKey();
        world.GetLog().AddListener([this](Engine::LogLevel, std::string_view line) {
            if (const std::size_t at = line.find("ran "); at != line.npos) runs.emplace_back(line.substr(at + 4));
        });
        server.SetTrouble([this](const std::string& file, httplib::Response& response) {
            if (failures > 0 && failures-- > 0) {
                response.status = 500;
                return true;
            }
            const std::lock_guard guard(lock);
            const auto found = files.find(file);
            if (found != files.end()) response.set_content(found->second, "text/plain");
            return found != files.end();
        });
    }

    void Publish(const std::string& time, const std::string& script) {
        const std::lock_guard guard(lock);
        files = {{TimeFile, time}, {ScriptFile, DESEncripter().Encrypt(script)}};
    }
    void Finish(Engine::Routine routine) {
        const Engine::RoutineHandle running = world.StartRoutine(std::move(routine));
        EXPECT_TRUE(world.PumpUntil([&] { return running.IsDone(); }));
    }
    void Initialize() { Finish(scripts.Initialize(0.01f, 2)); }

    Engine::TestWorld world;
    const Maker maker;
    std::vector<std::string> runs;
    std::mutex lock;
    std::map<std::string, std::string> files;
    std::atomic<int> failures = 0;
    Utility::Resource::ContentServer server{world};
    LuaManager& scripts = *LuaManager::Instance();
};

TEST_F(LuaManagerTest, RunsEachScriptOnce) {
    Publish("monday", maker.Sign("print('ran one')"));
    Initialize();
    EXPECT_TRUE(scripts.IsInitialized());
    EXPECT_TRUE(scripts.IsLuaNeedUpdate());
    Initialize();
    EXPECT_FALSE(scripts.IsLuaNeedUpdate());
    EXPECT_THAT(runs, ElementsAre("one"));
}

TEST_F(LuaManagerTest, AScriptThatACheckHasFoundRunsAtTheNextStart) {
    Publish("monday", maker.Sign("print('ran one')"));
    Initialize();
    Publish("tuesday", maker.Sign("print('ran two')"));
    Finish(scripts.DoCheckLua(0.01f, 2));
    EXPECT_TRUE(scripts.IsLuaNeedUpdate());
    EXPECT_THAT(runs, ElementsAre("one"));
    Initialize();
    EXPECT_THAT(runs, ElementsAre("one", "two"));
}

TEST_F(LuaManagerTest, TellsOfANewerScriptUntilTheNextStartAndOfNoneWithoutAnAnswer) {
    const auto hasNewer = [this] {
        Finish(scripts.DoCheckLua(0.01f, 0));
        return scripts.IsLuaNeedUpdate();
    };
    Publish("monday", maker.Sign("print('ran one')"));
    Initialize();
    failures = 1;
    EXPECT_FALSE(hasNewer());
    EXPECT_FALSE(hasNewer());
    Publish("tuesday", maker.Sign("print('ran two')"));
    EXPECT_TRUE(hasNewer());
    EXPECT_TRUE(hasNewer());
    Initialize();
    EXPECT_FALSE(hasNewer());
}

TEST_F(LuaManagerTest, RunsNothingThatItsMakersHaveNotSigned) {
    const std::string script = "print('ran it')";
    const std::string genuine = maker.Sign(script);
    for (const std::string& text : {script, genuine + " ", Maker().Sign(script), std::string("--signature \n" + script),
                                    genuine.substr(0, genuine.find('\n')), std::string()}) {
        world.complaints.clear();
        scripts.OnLoadedLuaText(DESEncripter().Encrypt(text));
        EXPECT_THAT(runs, IsEmpty()) << text;
        EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("no valid signature")));
    }
    world.Service<ScriptSignature>().publicKey.clear();
    scripts.OnLoadedLuaText(DESEncripter().Encrypt(genuine));
    EXPECT_THAT(runs, IsEmpty());
}

TEST_F(LuaManagerTest, RunsNoneThatIsOlderThanTheLast) {
    for (const char* script : {"print('ran first')", "--version 8\nprint('ran 8')", "--version 10\nprint('ran 10')",
                               "--version 9\nprint('ran 9')", "print('ran first')", "--version 10\nprint('ran 10')"})
        scripts.OnLoadedLuaText(DESEncripter().Encrypt(maker.Sign(script)));
    EXPECT_THAT(runs, ElementsAre("first", "8", "10", "10"));
}

TEST_F(LuaManagerTest, TheMinuteOfItsMakingServesAsAVersion) {
    world.Service<Engine::StoredSettings>().Set("ScriptVersion", 20261229);  // as earlier releases have stored it
    for (const char* script : {"--version 20261228\nprint('ran old')", "--version 202612291530\nprint('ran new')",
                               "--version 202612291529\nprint('ran older')", "--version 1.2\nprint('ran unreadable')"})
        scripts.OnLoadedLuaText(DESEncripter().Encrypt(maker.Sign(script)));
    EXPECT_THAT(runs, ElementsAre("new"));
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("older than 20261229"), HasSubstr("older than 202612291530"),
                                              HasSubstr("is no number")));
}

TEST_F(LuaManagerTest, AScriptThatArrivedBrokenIsFetchedAgainAtTheNextStart) {
    Publish("monday", "<html>");
    Initialize();
    EXPECT_TRUE(scripts.IsInitialized());
    Publish("monday", maker.Sign("print('ran one')"));
    Initialize();
    Initialize();
    EXPECT_THAT(runs, ElementsAre("one"));
}

TEST_F(LuaManagerTest, TriesAgainAndGoesOnWithoutAnAnswer) {
    Publish("monday", maker.Sign("print('ran one') error('later')"));
    failures = 3;
    Initialize();
    EXPECT_EQ(server.Asked(TimeFile), 3);
    EXPECT_TRUE(scripts.IsInitialized());
    EXPECT_FALSE(scripts.IsLuaNeedUpdate());
    EXPECT_THAT(runs, IsEmpty());
    failures = 2;
    Initialize();
    EXPECT_THAT(runs, ElementsAre("one"));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("later")));
}

TEST(LuaManagerOfflineTest, WithoutBundlesNothingIsFetched) {
    Engine::TestWorld world;
    LuaManager& scripts = *LuaManager::Instance();
    const Engine::RoutineHandle start = world.StartRoutine(scripts.Initialize(1, 3));
    EXPECT_TRUE(start.IsDone());
    EXPECT_TRUE(scripts.IsInitialized());
    EXPECT_FALSE(scripts.IsLuaNeedUpdate());
}

}  // namespace
