/*
 * Turns videos stored as text assets in bundles into plain files under the data folder, and tells
 * which file to play for a given path. SaveAllVideoToLocal starts one routine, which loads the
 * settings asset and then copies its entries one after another through SaveVideoToLocal. The
 * stored settings remember the bundle hash of each copy, so unchanged videos are skipped.
 * GetVideoFilePath relies on the settings asset that this routine keeps.
 */
#include "resources/media/VideoLoadManager.h"

#include "app/settings/LoadConfigSaveData.h"
#include "core/log/Debug.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/TextAsset.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/StoredSettings.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"

namespace Utility::Resource {

ENGINE_COMPONENT(VideoLoadManager);

namespace {

std::string AssetPath(std::string_view fileName) {
    return std::string(VideoFileSetting::VideoFolder).append("/").append(fileName);
}

// SaveVideoToLocal writes to this path and GetVideoFilePath hands it out, so both have to build it
// here. A fileName of "intro" with the extension ".mp4" gives Video/intro.mp4 under the data
// folder.
std::filesystem::path LocalFile(const VideoFileSetting::FileSetting& file) {
    return Engine::Service<Engine::Folders>().data / "Video" / file.FileNameWithExtension();
}

}  // namespace

void VideoLoadManager::SaveAllVideoToLocal() {
    if (!_isInitialized && _saving.IsDone()) _saving = StartRoutine(DoSaveAllVideoToLocal());
}

Engine::Routine VideoLoadManager::DoSaveAllVideoToLocal() {
    const auto request =
        LoadManager::Instance()->LoadResource<VideoFileSetting>(AssetPath(VideoFileSetting::FileWithExtension));
    co_await request;
    if (const auto setting = request->LoadedAsset()) {
        _videoFileSetting = setting;
        if (LoadConfigSaveData::ActiveConfigData().UseAssetBundle())
            for (const auto& file : setting->list) co_await SaveVideoToLocal(file.Get());
    }
    // Set even when the settings asset did not load or a copy failed, so another try needs
    // Initialize first.
    _isInitialized = true;
}

Engine::Routine VideoLoadManager::SaveVideoToLocal(const VideoFileSetting::FileSetting& file) {
    const std::string name = file.FileNameWithExtension();
    const std::string path = AssetPath(file.fileName.Get() + ".bytes");
    const auto bundle =
        AssetBundleManager::Instance()->GetAssetBundleInfo(PatchManager::Instance()->GetAssetBundleName(path));
    // The name must not lead out of the folder.
    if (!bundle || Engine::FileNameOf(name) != name) {
        CommonUtility::Debug::LogErrorFormat("video no bundle? name: {0}", name);
        co_return;
    }
    const std::filesystem::path target = LocalFile(file);
    const std::string version = bundle->Hash.Text();
    auto& storedVersions = Engine::Service<Engine::StoredSettings>();
    // A matching hash is not enough, since the file itself may have been deleted while the stored
    // setting stayed.
    if (std::filesystem::exists(target) && storedVersions.Text(name) == version) co_return;

    const auto request = LoadManager::Instance()->LoadResource<Engine::TextAsset>(path);
    co_await request;
    if (const auto video = request->LoadedAsset())
        GetRuntime().Guard("copying a video", [&] {
            // The hash is stored after the file is in place. If the replacement throws, the old
            // entry stays and the next run copies the video again.
            Engine::ReplaceFile(target, video->bytes);
            storedVersions.Set(name, version);
        });
}

std::string VideoLoadManager::GetVideoFilePath(std::string_view fileFullPath) const {
    if (!_videoFileSetting) return {};
    for (const auto& file : _videoFileSetting->list) {
        if (file->fullPath.Get() != fileFullPath) continue;
        return LoadConfigSaveData::ActiveConfigData().UseAssetBundle()
                   ? LocalFile(file.Get()).string()
                   : (Engine::Service<Engine::Folders>().content / fileFullPath).string();
    }
    return {};
}

}  // namespace Utility::Resource
