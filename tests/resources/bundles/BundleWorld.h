/*
 * Holds the shared set-up of the bundle tests, from the served content to the waiting. Serve comes
 * first, since it creates the server and writes the quality table; Start then waits for the
 * manifest, and the overload that takes bundles does both. Get and Finish pump the world until a
 * request or a routine is over. The server is declared after the world that it uses, so it is
 * destroyed before it.
 */
#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/device/StoredSettings.h"
#include "resources/ContentServer.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "services/settings/GameConfig.h"

namespace Utility::Resource {

/// An application that fetches its bundles from a server of the test.
class BundleWorld : public testing::Test {
protected:
    /// Before anything else.
    void Serve(const std::vector<ContentBundle>& bundles) {
        server.emplace(world, bundles);
        nlohmann::json levels = nlohmann::json::array();
        // The highest level is included, so that each level SetQuality can store has an entry.
        for (int level = 0; level <= int(GameConfig::QuilityLevelMax); ++level)
            levels.push_back({{"_quilityLevel", level}});
        world.folder.Write("content/Config/QualitySettingDB.asset",
                           nlohmann::json{{"_qualitySettingList", levels}}.dump());
    }
    /// Makes the catalogue ready.
    void Start() {
        PatchManager::Instance()->SetServerTypeReady(true);
        Manager().Initialize();
        ASSERT_TRUE(world.PumpUntil([&] { return Manager().IsManifestDownloaded(); }));
        world.complaints.clear();  // about templates that are not there
    }
    void Start(const std::vector<ContentBundle>& bundles) {
        Serve(bundles);
        Start();
    }
    void SetQuality(GameConfig::QuilityLevel level) {
        // Stored before Initialize, which has to find the new level.
        world.Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey, std::int32_t(level));
        GameConfig::Initialize();
    }
    static AssetBundleManager& Manager() { return *AssetBundleManager::Instance(); }
    // The name must be in the manifest, because the result is dereferenced unchecked.
    static AssetBundleInfo& Info(const std::string& name) { return *Manager().GetAssetBundleInfo(name); }

    /// The request once it is over.
    std::shared_ptr<AssetBundleRequest> Get(const std::string& name) {
        const auto request = Manager().GetAssetBundle(name);
        // A request that failed is over as well, so the caller still has to look at the result.
        EXPECT_TRUE(world.PumpUntil([&] { return !request->KeepWaiting(); })) << name;
        return request;
    }
    void Finish(Engine::Routine routine) {
        const Engine::RoutineHandle handle = world.StartRoutine(std::move(routine));
        EXPECT_TRUE(world.PumpUntil([&] { return handle.IsDone(); }));
    }

    Engine::TestWorld world;
    std::optional<ContentServer> server;
};

}  // namespace Utility::Resource
