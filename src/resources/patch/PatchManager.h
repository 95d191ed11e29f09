#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "app/settings/PatchSetting.h"
#include "core/singleton/Singleton.h"
#include "core/types/EnumNames.h"
#include "engine/loop/Routine.h"
#include "engine/object/Callback.h"
#include "events/properties/SubscribableField.h"
#include "resources/patch/ContentCatalogue.h"

class PatchView;
class QualityFilterData;
enum class UIName : int;

namespace Engine {
class Bundle;
}  // namespace Engine

namespace Utility::Resource {

class AssetBundleRequest;

enum class PatchStatus { None = 0, FirstBundle = 1, Idle = 2, PatchingAll = 3, PatchAllFailed = 4 };
enum class PatchErrorCode { HashInValid = 0, BundleNull = 1 };

/// What CheckForceUpdateApp finds.
enum class AppUpdate { None = 0, Offered = 1, Forced = 2 };

/// Brings the content up to date. At every start it fetches the first bundle, in which the content catalogue lies;
/// everybody who looks for an asset waits for IsFirstBundleDownloaded. Later it downloads the bundles that the device
/// lacks.
class PatchManager : public Singleton<PatchManager> {
public:
    static constexpr std::string_view FirstBundleName = "firstbundle.assetbundle";
    static constexpr std::string_view BuildTimeBundleName = "buildtime.assetbundle";

    /// Opens the loading view; for the application's start. The first bundle is fetched without it.
    void Initialize();

    // The first bundle.
    /// Fetches the first bundle anew, or waits for the fetch under way. Ends with a catalogue, however long that takes.
    Engine::Routine UpdateFirstBundle();
    /// Fetches the first bundle unless there is a catalogue.
    Engine::Routine ForceUpdateFirstBundle();
    /// There is a catalogue, or no bundles are used.
    bool IsFirstBundleDownloaded() const { return _isFirstBundleDownloaded; }

    // The shaders.
    Engine::Routine InitBundleShaderCollection();
    bool IsShaderCollectionWarmEnd() const { return _isShaderCollectionWarmEnd; }

    // The download of all bundles that the device lacks.
    using OnFinished = Engine::Callback<void()>;
    using OnError = Engine::Callback<void(PatchErrorCode)>;
    using OnProgress = Engine::Callback<void(float)>;
    /// False when a download is under way.
    bool StartDownloadAllBundles(OnFinished onFinished, OnError onError, OnProgress onProgress = {});
    /// From 0 to 1.
    float Percentage() const { return _percentage; }
    std::uint64_t CurrentDownloadedSize() const { return _currentDownloadedSize; }  ///< in bytes
    std::uint64_t TotalDownloadSize() const { return _totalDownloadSize; }          ///< in bytes

    PatchStatus CurrentStatus() const { return _currentStatus; }

    /// Whether there is a newer application than the installed one.
    static AppUpdate CheckForceUpdateApp(std::string_view lastVersion, std::string_view forceVersion);

    // The patch setting of the build's environment.
    Engine::Routine DoCheckPatchSetting();
    bool IsPatchingConfig() const { return _isPatchingConfig; }
    /// As it was fetched last; null before.
    const std::shared_ptr<Utility::PatchSetting>& PatchSetting() const { return _patchSetting; }

    /// The environment of the servers is fixed.
    bool IsServerTypeReady() const { return _isServerTypeReady; }
    void SetServerTypeReady(bool ready) { _isServerTypeReady = ready; }

    // The loading view. What it covers waits until there is one.
    /// Called by the view when it is created.
    void SetPatchView(PatchView& view);
    /// Covers a scene change.
    Engine::Routine ShowPatchView(Scene::SceneType from, Scene::SceneType to, Scene::SceneBundle bundle);
    /// Uncovers it. The view stays over the login scene until the player goes on.
    Engine::Routine HidePatchView(Scene::SceneType from, Scene::SceneType to, Scene::SceneBundle bundle);
    void HidePatchViewDirectly();
    // Open and close a window behind the view.
    void PatchShow(UIName name, Engine::DataPtr initData = nullptr);
    void PatchHide(UIName name, Engine::DataPtr initData = nullptr);
    /// Runs the routine behind the view.
    Engine::Routine TaskPatchView(Engine::Routine routine);

    // The content catalogue.
    void FetchAssetPathToAssetBundleData(const AssetPathToAssetBundleData& data);
    void FetchAssetBundleSizeData(std::shared_ptr<const AssetBundleFileDataList> list);
    void FetchAssetBundleSettingData(std::shared_ptr<const AssetBundleSettings> settings);
    void FetchQualityFilterData(std::shared_ptr<const QualityFilterData> filter);

    /// The file name of the bundle that holds the asset; empty when there is none. Paths of scenes are told apart by
    /// case.
    std::string GetAssetBundleName(std::string_view assetPath, bool isScene = false) const;
    // 0 for an unknown bundle.
    std::int64_t GetAssetBundleSize(std::string_view bundleName) const;
    std::uint32_t GetAssetBundleCrc(std::string_view bundleName) const;
    /// Null for an unknown bundle. Good until the next catalogue.
    const AssetBundleSetting* GetAssetBundleSetting(std::string_view bundleName) const;
    std::set<std::string> GetAllBundleGroup() const;
    /// Of the bundles whose assets are all loaded and held from the entry into this scene.
    std::vector<const AssetBundleSetting*> GetPreloadAllAssetBundleSetting(Scene::SceneType scene) const;
    /// The next bundle to keep in all scenes that is not loaded yet, those with variants apart; null when there is
    /// none.
    const AssetBundleSetting* GetNeedLoadingBundle() const;
    /// Null before the first catalogue.
    const std::shared_ptr<const QualityFilterData>& GetQualityFilterData() const { return _qualityFilterData; }
    const CommonUtility::EventSystem::SubscribableField<std::string>& AssetBundleBuildDate() const {
        return _assetBundleBuildDate;
    }
    const CommonUtility::EventSystem::SubscribableField<int>& AssetBundleVersion() const { return _assetBundleVersion; }

protected:
    void OnAwake() override { StartRoutine(UpdateFirstBundle()); }

private:
    Engine::Routine DoDownloadFirstBundle();
    Engine::Routine FetchFirstBundle(std::string url);
    bool ReadFirstBundle(Engine::Bundle& bundle);

    Engine::Routine DoDownloadAllAssetBundles();
    void ProgressUpdate();
    void OnBundleGroupFinished();
    void ErrorOccur(PatchErrorCode error);

    Engine::Routine UntilThereIsAView();
    Engine::Routine DoPatchShow(UIName name, Engine::DataPtr initData);
    Engine::Routine DoPatchHide(UIName name);

    bool _isInitialized = false;
    bool _isServerTypeReady = false;
    PatchStatus _currentStatus = PatchStatus::None;
    Engine::Ref<PatchView> _patchView;

    Engine::RoutineHandle _firstBundleDownload;
    bool _isFirstBundleDownloaded = false;
    bool _isShaderCollectionWarmEnd = false;

    bool _isDownloading = false;  ///< all bundles
    std::vector<std::shared_ptr<AssetBundleRequest>> _downloadingBundleRequests;
    OnFinished _onPatchFinishedCallback;
    OnError _onPatchErrorCallback;
    OnProgress _onProgressChangedCallback;
    float _percentage = 0;
    std::uint64_t _currentDownloadedSize = 0, _totalDownloadSize = 0;

    bool _isPatchingConfig = false;
    std::shared_ptr<Utility::PatchSetting> _patchSetting;

    ContentCatalogue _catalogue;
    std::shared_ptr<const QualityFilterData> _qualityFilterData;
    CommonUtility::EventSystem::SubscribableField<std::string> _assetBundleBuildDate;
    CommonUtility::EventSystem::SubscribableField<int> _assetBundleVersion;
};

}  // namespace Utility::Resource
