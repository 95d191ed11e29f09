/*
 * Works out each frame what the bar and its text show, from the scene manager's status and the
 * counters of patching, preloading and the game's systems. ShowProgress picks the source: real
 * figures while a login change loads, a partly invented motion while a scene initialises. When
 * loading or initialising may end before the bar is full, _fillUpText is set, and
 * StartCloseProcess calls FillUp until it is.
 */
#include <cmath>

#include "app/CommonNames.h"
#include "app/loading/PatchView.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManager.h"
#include "core/types/Format.h"
#include "engine/device/Random.h"
#include "engine/script/Hotfix.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/bundles/PreLoadBundleAllAssetManager.h"
#include "resources/patch/PatchManager.h"
#include "services/localisation/LanguageSwitcher.h"

// How far the work behind the loading view is.

using Utility::Resource::AssetBundleManager;
using Utility::Resource::PatchManager;
using Utility::Resource::PatchStatus;
using Utility::Resource::PreLoadBundleAllAssetManager;

namespace {

constexpr std::string_view Initializing = "{Main_Initializing} ... ";
constexpr std::string_view Downloading = "{Main_Downloading} ... ";
constexpr std::string_view Preloading = "{Main_Downloading2} ... ";
constexpr std::string_view Synchronising = "{Main_Sync} ... ";

// Rounds up, so that 0.301 shows as 31 and progress that has just begun does not read 0.
int PercentUp(float fraction) {
    constexpr float noise = 0.001f;  // 0.3f * 100 lies a little above 30
    return int(std::ceil(fraction * 100 - noise));
}

bool IsDone(float progress) {
    return std::abs(progress - 1) < 0.000001f;
}

// Rounded to the nearest, because a percentage stored as a fraction may come back slightly too
// small; cutting it off would lose a step.
int ShownPercent(const Engine::Slider& slider) {
    return int(std::nearbyint(slider.Value() * 100));
}

/// A step of the bar's own motion, in percent.
int SmallStep() {
    return Engine::Service<Engine::Random>().Between(1, 4);
}

}  // namespace

void PatchView::ShowProgress() {
    HOTFIX(ShowProgress);
    using enum SceneType;
    const SceneManager* const scenes = SceneManager::Instance();
    if (!scenes) return;
    const bool isLoading = scenes->SceneLoadingStatus() == SceneManager::Status::LoadingTargetScene;
    const bool isInitializing = scenes->SceneLoadingStatus() == SceneManager::Status::InitTargetScene;
    // True for the changes from the initial or login scene to the login or main scene. For these
    // the bar keeps its last state in phases that no branch below handles.
    const bool isLogin = (_from == InitialScene || _from == LoginScene) && (_to == LoginScene || _to == MainScene);
    if (isLogin && isLoading) {
        ShowLoadingProgress();
    } else if (isInitializing && (!isLogin || _to == MainScene)) {
        ShowInitProgress();
    } else if (!isLogin) {
        ShowBar(true);
        ResetBarOnce();
        // No real figure exists here, so the bar only creeps to its target, say 65, and rests
        // there until the initialisation starts.
        if (ShownPercent(*slider) < _tempTargetPercentage) ShowLine(Initializing, float(Creep(0)) / 100);
    }
}

void PatchView::ShowLoadingProgress() {
    HOTFIX(ShowLoadingProgress);
    const PatchManager& patches = *PatchManager::Instance();
    const AssetBundleManager& bundles = *AssetBundleManager::Instance();
    const PreLoadBundleAllAssetManager& assets = *PreLoadBundleAllAssetManager::Instance();
    if (patches.CurrentStatus() == PatchStatus::PatchingAll) {
        // Nothing left to download, which includes a total of 0: the bar stays as it is.
        if (patches.CurrentDownloadedSize() == patches.TotalDownloadSize()) return;
        ShowBar(true);
        slider->SetValue(patches.Percentage());
        const std::string line =
            Core::Format("{0}{1:#,0} KB / {2:#,0} KB ({3} %)", Downloading, patches.CurrentDownloadedSize() >> 10,
                         patches.TotalDownloadSize() >> 10, PercentUp(patches.Percentage()));
        if (auto* const text = tipText->Get<LanguageSwitcher>()) text->SetStringKey(line);
    } else if (_from == SceneType::InitialScene && (bundles.IsPreloading() || assets.IsPreloading())) {
        if (_to != SceneType::LoginScene) return;
        // The two counts are added and taken directly as percent: 30 bundles and 25 assets give
        // 55. The cap keeps larger sums at a full bar.
        const int loaded = std::min(bundles.CurrentPreloadedCount() + assets.CurrentPreloadedCount(), 100);
        ShowBar(true);
        ShowLine(Preloading, float(loaded) / 100);
        // Preloading may end at any count, so the closing process is told to fill up the rest.
        if (_fillUpText.empty()) _fillUpText = Preloading;
    } else if (_from == SceneType::LoginScene && _to == SceneType::MainScene) {
        const SystemManager& systems = *SystemManager::Instance();
        // Without systems the bar is hidden, which also keeps the division below from a total of
        // 0.
        ShowBar(systems.TotalSystemCount() > 0);
        if (systems.TotalSystemCount() > 0)
            ShowLine(Synchronising, float(systems.ReadySystemCount()) / float(systems.TotalSystemCount()));
    }
}

void PatchView::ShowInitProgress() {
    HOTFIX(ShowInitProgress);
    // Hidden while the first film plays, so that the bar does not lie over it.
    ShowBar(!(videoPlayer->IsPlaying() && videoPlayer->clip.Get() == firstLoginVideo.Get()));
    ResetBarOnce();
    const float progress = SceneManager::Instance()->InitScenePercentage();
    if (!IsDone(progress))
        ShowLine(Initializing, float(Creep(progress)) / 100);
    else if (_fillUpText.empty())
        _fillUpText = Initializing;
}

void PatchView::ShowBar(bool visible) {
    HOTFIX(ShowBar, visible);
    slider->GetObject().SetActive(visible);
    tipText->SetActive(visible);
}

void PatchView::ShowLine(std::string_view text, float progress) {
    HOTFIX(ShowLine, text, progress);
    slider->SetValue(progress);
    if (auto* const line = tipText->Get<LanguageSwitcher>())
        line->SetStringKey(Core::Format("{0}({1} %)", text, PercentUp(progress)));
}

void PatchView::ResetBarOnce() {
    HOTFIX(ResetBarOnce);
    // Only the first call after StartBeginProcess empties the bar; later ones must not undo its
    // growth.
    if (std::exchange(_initSceneResetFirst, false)) slider->SetValue(0);
}

// With a target of 65, a bar at 63 and a step of 3 gives 65, not 66. From there the real progress
// adds up to a quarter of the bar: 0.5 gives 65 + 13 = 78, and 1 gives 90. The result never
// exceeds 100.
int PatchView::Creep(float progress) const {
    HOTFIX(Creep, progress);
    const int shown = ShownPercent(*slider);
    if (shown < _tempTargetPercentage) return std::min(_tempTargetPercentage, shown + SmallStep());
    return std::min(_tempTargetPercentage + int(std::ceil(progress * 100 * 0.25f)), 100);
}

// Serves as the condition of a wait, so each check also moves the bar by a small step. From 98
// percent a step of 3 is cut to 100, which ends the wait.
bool PatchView::FillUp() {
    HOTFIX(FillUp);
    ShowBar(true);
    ShowLine(_fillUpText, std::min(slider->Value() + float(SmallStep()) / 100, 1.0f));
    return PercentUp(slider->Value()) >= 100;
}
