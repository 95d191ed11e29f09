/*
 * Checks bundles of assets from packing to use: opening them from memory or a file, loading and
 * unloading their assets, fetching them from a server or a local path, and keeping them in the
 * cache on the device. The fixture packs one small bundle that most tests open, serve or store.
 * Its checksum decides whether the bytes are accepted, while name and hash together identify the
 * copy in the cache. Fetches go on while the world runs, so tests wait for them with Finish before
 * they look at the result.
 */
#include "engine/assets/Bundle.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestServer.h"
#include "engine/TestWorld.h"
#include "engine/assets/Archive.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleManifest.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/TextAsset.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

using Files = std::vector<std::pair<std::string, std::string>>;

class BundleTest : public testing::Test {
protected:
    // Hands the same fetch back so that calls can be chained, even when waiting failed and the
    // test is already marked as failed.
    std::shared_ptr<BundleFetch> Finish(std::shared_ptr<BundleFetch> fetch) {
        EXPECT_TRUE(world.PumpUntil([&] { return fetch->IsDone(); }));
        return fetch;
    }
    // A null bundle and a missing asset both give "nothing", so a failed fetch shows up as a
    // difference in text and not as a crash.
    std::string TextIn(const std::shared_ptr<Bundle>& bundle, std::string_view name) {
        const auto asset = bundle ? bundle->LoadNow<TextAsset>(name) : nullptr;
        return asset ? asset->bytes : "nothing";
    }

    TestWorld world;
    Bundles& bundles = world.Service<Bundles>();
    BundleCache& cache = world.Service<BundleCache>();
    // In alphabetical order, because tests compare files[1] with the second asset that the bundle
    // lists.
    const Files files{{"Assets/Config/Port.txt", "port"}, {"Assets/Config/Sea.txt", std::string(100'000, '~')}};
    // Must be declared after files, since members are initialised in the order of their
    // declaration.
    const PackedBundle packed = PackBundle("config.assetbundle", files, {"fonts.assetbundle"});
};

TEST_F(BundleTest, OpensFromMemoryAndFileAndNamesItsAssets) {
    for (const auto& bundle : {bundles.OpenMemory(packed.bytes, packed.checksum),
                               bundles.OpenFile(world.folder.Write("a.bundle", packed.bytes), packed.checksum)}) {
        EXPECT_EQ(bundle->Name(), "config.assetbundle");
        EXPECT_EQ(bundle->Hash(), packed.hash);
        EXPECT_THAT(bundle->Dependencies(), ElementsAre("fonts.assetbundle"));
        EXPECT_THAT(bundle->AssetNames(), ElementsAre("assets/config/port.txt", "assets/config/sea.txt"));
        // An asset answers to its whole path or its bare file name, in upper or lower case, with
        // or without the extension.
        for (const char* name : {"assets/config/port.txt", "Assets/Config/Port", "Port", "port.txt"})
            EXPECT_EQ(TextIn(bundle, name), "port") << name;
        const auto all = bundle->LoadAll<TextAsset>();
        const auto one = bundle->Load<TextAsset>("Sea");
        world.Step();
        ASSERT_THAT(all.Get(), SizeIs(2));
        // The same object, not an equal copy: loading everything and loading by name share what is
        // loaded.
        EXPECT_EQ(all.Get()[1], one.Get());
        EXPECT_EQ(one.Get()->bytes, files[1].second);
    }
}

TEST_F(BundleTest, BringsScenes) {
    const Files scene{{"Assets/Scenes/Dock.template", R"({"name": "crane"})"}};
    const auto bundle = bundles.OpenMemory(PackBundle("scenes.assetbundle", scene).bytes);
    // The bundle itself is not asked for anything. That it is open is enough for the scene to be
    // found by the bare name of its template.
    world.GetScenes().Load("Dock", LoadScene::Beside);
    world.Step();
    EXPECT_TRUE(world.GetScenes().FindObject("crane"));
}

TEST_F(BundleTest, UnloadingKeepsTheAssetsOrEmptiesThem) {
    for (const LoadedAssets loaded : {LoadedAssets::Keep, LoadedAssets::Unload}) {
        const auto bundle = bundles.OpenMemory(packed.bytes);
        const auto port = bundle->LoadNow<TextAsset>("Port");
        // Still under way when the bundle is unloaded. In both modes it has to end, without an
        // asset, or whoever awaits it would wait forever.
        const auto late = bundle->Load<TextAsset>("Port");
        bundle->Unload(loaded);
        // The test still holds the asset, so the object stays; Unload only takes its content away.
        EXPECT_EQ(port->bytes, loaded == LoadedAssets::Keep ? "port" : "");
        EXPECT_THAT(bundles.Loaded(), IsEmpty());
        world.Step();
        EXPECT_TRUE(late.IsDone());
        EXPECT_FALSE(late.Get());
    }
}

TEST_F(BundleTest, ArchivesFromOutsideAreNotBelieved) {
    std::string wrongSize = packed.bytes;
    // The uncompressed size of the last entry of the directory, which is the manifest: 24 bytes into the entry.
    const std::size_t entry = wrongSize.rfind("PK\x01\x02");
    // Four bytes of 0x7F claim 2,139,062,143 bytes, far more than the archive could hold.
    for (std::size_t i = 0; i < 4; ++i) wrongSize[entry + 24 + i] = '\x7F';
    std::string damaged = packed.bytes;
    // The search skips the eight characters of the file name to reach the content. Flipping the
    // lowest bit of the second letter turns "port" into "pnrt".
    damaged[damaged.find("port", damaged.find("Port.txt") + 8) + 1] ^= 1;
    const std::string manifest = R"({"name": "x", "hash": "short", "dependencies": []})";

    for (const auto& [what, bytes] :
         std::map<std::string, std::string>{{"nothing", ""},
                                            {"a page", "<html>Please log in</html>"},
                                            {"half a bundle", packed.bytes.substr(0, packed.bytes.size() / 2)},
                                            {"a size that cannot be true", wrongSize},
                                            {"a path that leads out", Archive::Pack(Files{{"../../escape.txt", "x"}})},
                                            {"no manifest", Archive::Pack(files)},
                                            {"a wrong manifest", Archive::Pack(Files{{"bundle.json", manifest}})}})
        EXPECT_THROW(bundles.OpenMemory(bytes), std::exception) << what;
    // With a checksum the damage is noticed on opening. Without one the bundle opens, and only
    // reading the damaged entry fails, which gives the single complaint below.
    EXPECT_THROW(bundles.OpenMemory(damaged, packed.checksum), std::exception);
    EXPECT_EQ(TextIn(bundles.OpenMemory(damaged), "Port"), "nothing");
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Port.txt")));
}

TEST_F(BundleTest, AManifestFollowsDependenciesThroughRings) {
    BundleManifest manifest;
    manifest.Add("ui", {packed.hash, {"fonts", "icons"}});
    manifest.Add("fonts", {{}, {"shaders"}});
    manifest.Add("shaders", {{}, {"fonts", "ui"}});
    const auto bundle =
        bundles.OpenMemory(PackBundle("group", Files{{"AssetBundleManifest.manifest", manifest.ToJson()}}).bytes);
    const auto read = bundle->LoadNow<BundleManifest>("AssetBundleManifest");
    ASSERT_TRUE(read);
    EXPECT_THAT(read->Names(), ElementsAre("ui", "fonts", "shaders"));
    EXPECT_EQ(read->HashOf("ui"), packed.hash);
    // Direct dependencies come first, then shaders, which is reached through fonts. Shaders leads
    // back to fonts and ui, but nothing is listed twice and ui is not its own dependency. Icons is
    // listed although it was never added.
    EXPECT_THAT(read->DependenciesOf("ui"), ElementsAre("fonts", "icons", "shaders"));
    EXPECT_THAT(read->DependenciesOf("unknown"), IsEmpty());
}

TEST_F(BundleTest, ADownloadIsKeptOnlyWhenItsChecksumFits) {
    int asked = 0;
    // A hundred bytes short, yet sent as a complete answer, so only the checksum can tell. The
    // handler refers to this variable, and a later change alters what is served.
    std::string served = packed.bytes.substr(0, packed.bytes.size() - 100);
    // Declared after the variables its handlers refer to, so that it is stopped before they are
    // destroyed.
    const TestServer server([&](httplib::Server& http) {
        http.Get("/config", [&](const httplib::Request&, httplib::Response& response) {
            ++asked;
            response.set_content(served, "application/octet-stream");
        });
        http.Get("/cut",
                 [&](const httplib::Request&, httplib::Response& response) { AnswerCutOff(response, packed.bytes); });
    });
    const auto fetch = [&](const std::string& path) {
        return Finish(bundles.FetchCached({server.Url(path), packed.checksum}, "config.assetbundle", packed.hash));
    };
    // Three different failures: a complete answer with the wrong bytes, a connection that ends
    // halfway, and a path without a handler, which the server answers with 404. None of them may
    // leave a copy in the cache.
    EXPECT_EQ(fetch("/config")->Result(), FetchResult::BadContent);
    EXPECT_EQ(fetch("/cut")->Result(), FetchResult::NetworkError);
    EXPECT_EQ(fetch("/missing")->Result(), FetchResult::HttpError);
    EXPECT_FALSE(cache.Holds("config.assetbundle", packed.hash));

    served = packed.bytes;
    asked = 0;
    const auto bundle = fetch("/config")->Get();
    EXPECT_EQ(TextIn(bundle, "Port"), "port");
    EXPECT_TRUE(cache.Holds("config.assetbundle", packed.hash));
    EXPECT_EQ(TextIn(fetch("/config")->Get(), "Port"), "port");
    EXPECT_EQ(asked, 1) << "the second time it comes from the cache";

    // A copy that was damaged on the device is replaced.
    ReplaceFile(cache.Find("config.assetbundle", packed.hash).front(), "damaged");
    // The name and hash still match, so only a check of the stored bytes can send the fetch back
    // to the server.
    EXPECT_EQ(TextIn(fetch("/config")->Get(), "Port"), "port");
    EXPECT_EQ(asked, 2);
    EXPECT_TRUE(TextIn(bundle, "Sea") == files[1].second) << "a loaded bundle does not mind what happens to its file";

    EXPECT_EQ(TextIn(Finish(bundles.Fetch({server.Url("/config")}))->Get(), "Port"), "port");
    EXPECT_EQ(asked, 3) << "an uncached fetch always asks the server";
}

TEST_F(BundleTest, WhatTheDiskCannotKeepIsUsedFromMemory) {
    const TestServer server([&](httplib::Server& http) {
        http.Get("/config", [&](const httplib::Request&, httplib::Response& response) {
            response.set_content(packed.bytes, "application/octet-stream");
        });
    });
    // Puts a plain file where the cache needs a folder, so that storing the download must fail.
    ReplaceFile(cache.NewFile("config.assetbundle", packed.hash).parent_path(), "in the way");
    const auto fetch = bundles.FetchCached({server.Url("/config"), packed.checksum}, "config.assetbundle", packed.hash);
    EXPECT_EQ(TextIn(Finish(fetch)->Get(), "Port"), "port");
    EXPECT_FALSE(cache.Holds("config.assetbundle", packed.hash));
}

TEST_F(BundleTest, ALocalFileServesAsASource) {
    const std::string file = world.folder.Write("shipped.bundle", packed.bytes).string();
    EXPECT_EQ(
        TextIn(Finish(bundles.FetchCached({file, packed.checksum}, "config.assetbundle", packed.hash))->Get(), "Port"),
        "port");
    // A missing local file counts as bad content, not as a network or HTTP error.
    EXPECT_EQ(Finish(bundles.Fetch({file + ".missing"}))->Result(), FetchResult::BadContent);
    const auto cancelled = bundles.Fetch({file});
    // Cancelled before the world has made a step, so the fetch has no chance to finish first.
    cancelled->Cancel();
    world.Step();
    EXPECT_EQ(cancelled->Result(), FetchResult::Cancelled);
    EXPECT_FALSE(cancelled->Get());
}

TEST_F(BundleTest, TheCacheSearchesItsFoldersInOrder) {
    // Writing an empty file is just a way to make the folder exist, since a missing one is refused
    // with null.
    const auto standard = world.folder.Write("Standard/x", "").parent_path(),
               high = world.folder.Write("High/x", "").parent_path();
    EXPECT_EQ(cache.AddFolder(world.folder.path / "missing"), nullptr);
    // Both references are used again after further calls to the cache, so adding or reordering
    // folders must not move them in memory.
    const BundleCache::Folder& first = *cache.AddFolder(standard);
    const BundleCache::Folder& second = *cache.AddFolder(high);
    EXPECT_EQ(cache.AddFolder(high), &second);
    // Both folders get the same entry. Which of them Find names first then shows the order of the
    // search.
    for (const auto* folder : {&first, &second}) {
        cache.SetWritingFolder(*folder);
        ReplaceFile(cache.NewFile("a", packed.hash), packed.bytes);
    }
    const auto isIn = [&](const std::filesystem::path& folder) {
        return cache.Find("a", packed.hash).front().string().starts_with(folder.string());
    };
    EXPECT_TRUE(isIn(standard));
    cache.MoveToFront(second);
    EXPECT_TRUE(isIn(high));
}

TEST_F(BundleTest, TheCacheForgetsByVersionNameAndAge) {
    const Hash128 other = Hash128::Of("other");
    const auto store = [&](std::string_view name, const Hash128& hash) {
        ReplaceFile(cache.NewFile(name, hash), packed.bytes);
        // Records the time of use by which RemoveUnused later decides. It has to be the path just
        // written, so NewFile must answer the same for the same name and hash.
        cache.NoteUse(cache.NewFile(name, hash));
    };
    // One character for each entry: "a" with the packed hash and with the other, then "b"
    // likewise. "x-xx" means that only the second entry of "a" is gone.
    const auto held = [&] {
        std::string names;
        for (const char* name : {"a", "b"})
            for (const Hash128& hash : {packed.hash, other}) names += cache.Holds(name, hash) ? "x" : "-";
        return names;
    };
    for (const char* name : {"a", "b"})
        for (const Hash128& hash : {packed.hash, other}) store(name, hash);
    cache.Remove("a", other);
    EXPECT_EQ(held(), "x-xx");
    cache.RemoveAll("b");
    EXPECT_EQ(held(), "x---");
    world.GetClock().Advance(std::chrono::hours(24));
    store("b", other);
    // The limit is in seconds. The entry left of "a" has been unused for 24 hours and goes; that
    // of "b" was stored after the clock moved and stays.
    cache.RemoveUnused(3600);
    EXPECT_EQ(held(), "---x");
}

TEST_F(BundleTest, TheCacheRemovesNothingThatCameWithTheApplication) {
    world.Service<Folders>().content = world.folder.path;
    const auto shipped = world.folder.Write("Shipped/Android/x", "").parent_path();
    // The empty part adds a trailing slash, so a folder written that way must also be recognised
    // as lying inside the content folder.
    cache.SetWritingFolder(*cache.AddFolder(shipped / ""));
    const auto file = cache.NewFile("a", packed.hash);
    ReplaceFile(file, "damaged");
    // Each of the calls from here on has a reason to delete the file: its bytes are damaged, it is
    // removed by version and by name, and it is a day old.
    Finish(bundles.FetchCached({"missing"}, "a", packed.hash));
    cache.Remove("a", packed.hash);
    cache.RemoveAll("a");
    world.GetClock().Advance(std::chrono::hours(24));
    cache.RemoveUnused(0);
    EXPECT_TRUE(std::filesystem::exists(file));
}

TEST_F(BundleTest, NamesNeverLeadOutOfTheCache) {
    const std::string cacheFolder = cache.WritingFolder().path.string() + "/";
    // Collects the files to show that no two names share one. "a/b" and "a%2Fb" would, if slashes
    // were escaped but percent signs were not.
    std::set<std::filesystem::path> files;
    for (const char* name :
         {"", ".", "..", "../..", "/etc/passwd", "a/../../b", "a/b", "a%2Fb", "..\\b", "ui/x.assetbundle.hd"}) {
        const std::filesystem::path file = cache.NewFile(name, packed.hash);
        // A path that normalising leaves unchanged has no "." or ".." parts in it.
        EXPECT_EQ(file.lexically_normal(), file) << name;
        // Whatever the name holds, the file lies exactly two levels below the cache folder, so a
        // slash in a name must not add a level.
        EXPECT_EQ(file.parent_path().parent_path().string() + "/", cacheFolder) << name;
        EXPECT_TRUE(files.insert(file).second) << name;
    }
}

}  // namespace
}  // namespace Engine
