#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "engine/TestServer.h"
#include "engine/TestWorld.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleManifest.h"
#include "engine/device/Device.h"

namespace Utility::Resource {

/// A bundle as a test names it.
struct ContentBundle {
    /// Of the file: "ui/main.assetbundle", with ".hd" or ".sd" behind it for a member of a pair.
    std::string name;
    /// By path: {"Assets/PublicAssets/Config/Port.txt", "the port"}. Without any it holds a text with its name.
    std::vector<std::pair<std::string, std::string>> files = {};
    std::vector<std::string> dependencies = {};  ///< other bundles, by the names of their files
    std::string group = "game";
    /// What its AssetBundleSetting says: {{"keepInAllScenes", true}}.
    nlohmann::json setting = nlohmann::json::object();
};

/// A content server for the length of a test, and an application that fetches its content from there:
///
///     Engine::TestWorld world;
///     ContentServer server{world, {{"config.assetbundle", {{"Assets/PublicAssets/Config/Port.txt", "the port"}}}}};
///
/// Make it before anything reads the settings of the application.
class ContentServer {
public:
    explicit ContentServer(Engine::TestWorld& world, const std::vector<ContentBundle>& bundles = {})
        : _prefix("/content/" + NameOf(world.Service<Engine::Device>().facts.platform) + "/Public/" +
                  world.Service<Engine::Device>().facts.applicationVersion + "/"),
          _server([this](httplib::Server& http) {
              http.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
                  Answer(request.path, response);
              });
          }) {
        Publish(bundles);
        SetUp(world);
    }

    /// A new build of the whole content.
    void Publish(const std::vector<ContentBundle>& bundles) {
        using Json = nlohmann::json;
        ++_build;
        std::map<std::string, std::string> files;
        std::map<std::string, Engine::BundleManifest> manifests;
        std::set<std::string> paths, settingNames;
        Json list = Json::array(), settings = Json::array(), pairs = Json::array();
        for (ContentBundle bundle : bundles) {
            if (bundle.files.empty()) bundle.files = {{"Assets/" + bundle.name + ".txt", bundle.name}};
            const Engine::PackedBundle packed = Engine::PackBundle(bundle.name, bundle.files, bundle.dependencies);
            manifests[bundle.group].Add(bundle.name, {packed.hash, bundle.dependencies});
            list.push_back({{"name", bundle.name},
                            {"totalSize", packed.bytes.size()},
                            {"crc", packed.checksum},
                            {"group", bundle.group}});
            const std::string name = bundle.name.substr(0, bundle.name.find(".assetbundle"));
            if (settingNames.insert(name).second) {
                settings.push_back(bundle.setting);
                settings.back()["name"] = name;
                settings.back()["hasVariant"] = !bundle.name.ends_with(".assetbundle");
            }
            // Scenes are looked up by their path as it is, everything else in lower case.
            for (const auto& file : bundle.files)
                for (const std::string& path : {Engine::LowerCase(file.first), file.first})
                    if (paths.insert(path).second)
                        pairs.push_back({{"assetPath", path}, {"assetBundleName", bundle.name}});
            files[bundle.group + "/" + bundle.name] = packed.bytes;
        }
        Json groups = Json::array();
        for (const auto& [group, manifest] : manifests) {
            groups.push_back(group);
            files[group + "/" + group] = Pack(group, {{"AssetBundleManifest.manifest", manifest.ToJson()}});
        }
        const std::string folder = "Assets/PublicAssets/Config/";
        const Json fileList{{"_buildDate", BuildDate()}, {"_versionID", _build}, {"datas", list}, {"groups", groups}};
        files["firstbundle.assetbundle"] =
            Pack("firstbundle.assetbundle",
                 {{folder + "FirstBundle/AssetBundleFileDataList.asset", fileList.dump()},
                  {folder + "FirstBundle/AssetBundleSettings.asset", Json{{"list", settings}}.dump()},
                  {folder + "FirstBundle/AssetPathToAssetBundleData.asset", Json{{"assetBundlePairs", pairs}}.dump()},
                  {folder + "FirstBundle/QualityFilterData.asset", "{}"}});
        files["buildtime.assetbundle"] =
            Pack("buildtime.assetbundle",
                 {{folder + "AssetBundleBuildTimeData.asset", Json{{"_buildDate", BuildDate()}}.dump()}});
        const std::lock_guard guard(_lock);
        _files = std::move(files);
    }
    std::string BuildDate() const { return "build " + std::to_string(_build); }

    /// The address of a file: "firstbundle.assetbundle", "game/game" (a manifest), "game/ui/main.assetbundle".
    std::string Url(const std::string& file = {}) const { return _server.Url(_prefix + file); }

    /// How often the file was asked for.
    int Asked(const std::string& file) const {
        const std::lock_guard guard(_lock);
        const auto found = _asked.find(file);
        return found == _asked.end() ? 0 : found->second;
    }

    /// Answers in place of the server wherever it says true. Runs on the server's threads.
    using Trouble = std::function<bool(const std::string& file, httplib::Response& response)>;
    void SetTrouble(Trouble trouble) {
        const std::lock_guard guard(_lock);
        _trouble = std::make_shared<const Trouble>(std::move(trouble));
    }

private:
    static std::string Pack(const std::string& name, const std::vector<std::pair<std::string, std::string>>& files) {
        return Engine::PackBundle(name, files).bytes;
    }

    void Answer(const std::string& path, httplib::Response& response) {
        const std::string file = path.starts_with(_prefix) ? path.substr(_prefix.size()) : path;
        std::unique_lock guard(_lock);
        ++_asked[file];
        const auto trouble = _trouble;
        guard.unlock();  // trouble may take its time
        if (*trouble && (*trouble)(file, response)) return;
        guard.lock();
        const auto found = _files.find(file);
        if (found == _files.end())
            response.status = 404;
        else
            response.set_content(found->second, "application/octet-stream");
    }

    /// The application's own content, with settings that lead here.
    void SetUp(Engine::TestWorld& world) {
        namespace fs = std::filesystem;
        const nlohmann::json config{
            {"_name", "test"}, {"_categories", {0, 2}}, {"_prefixUrl", "content"}, {"_updateFromServer", true}};
        const nlohmann::json configs = nlohmann::json::array({config});
        const nlohmann::json loading{
            {"_androidConfigList", configs}, {"_iosConfigList", configs}, {"_windowsConfigList", configs}};
        const nlohmann::json server{{"serverName", "test"}, {"serverType", 0}, {"baseUrl", _server.Url("/")}};
        const nlohmann::json setting{
            {"_serverDataList", nlohmann::json::array({server})},
            {"_buildVersion", {{"_serverType", 0}}},
            {"_patchManagerSetting", {{"_retryCount", 2}, {"_retryInterval", 0.1}}},
            {"_assetBundleManagerSetting",
             {{"_maxDownloadingTask", 2}, {"_bundleWorkerCount", 2}, {"_retryCount", 5}, {"_retryInterval", 0.1}}}};
        world.folder.Write("content/Config/LoadConfigSaveData.asset", loading.dump());
        world.folder.Write("content/Config/StaticGameSetting.asset", setting.dump());

        fs::path& content = world.Service<Engine::Folders>().content;
        const fs::path own = world.folder.path / "content";
        for (const fs::path& folder : {fs::path(), fs::path("Config")})
            for (const auto& entry : fs::directory_iterator(content / folder))
                if (const fs::path link = own / folder / entry.path().filename(); !fs::exists(link))
                    fs::create_symlink(entry.path(), link);
        content = own;
    }

    std::string _prefix;
    int _build = 0;
    mutable std::mutex _lock;  ///< of what the server's thread uses
    std::map<std::string, std::string> _files;
    std::map<std::string, int> _asked;
    std::shared_ptr<const Trouble> _trouble = std::make_shared<const Trouble>();
    Engine::TestServer _server;
};

}  // namespace Utility::Resource
