/*
 * Holds the game back from its initial scene until the expansion file with its data has been dealt
 * with. The start and a return from a pause run DoCheck, which loads the scene, tests the file by
 * reading from it, or has the device's downloader started. While _isDownloading is set no new
 * check runs; OnFrame follows the downloader and shows its progress instead. A completed download
 * does not load the scene itself but asks for a restart of the activity.
 */
#include "app/CheckObb.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "app/scenes/SceneType.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceClasses.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(CheckObb);

namespace {

// States of the device's downloader.
constexpr int DownloadCompleted = 5;
constexpr int NeedsCellularPermission = 8;
constexpr int NeedsCellularPermissionAgain = 9;

constexpr std::int64_t RestartDelay = 1000;  // milliseconds

Engine::DeviceClasses& Activity() {
    return Engine::Service<Engine::DeviceClasses>();
}

void Log(const std::string& text) {
    Engine::Runtime::Current().GetLog().Write(Engine::LogLevel::Info, text);
}

/// Throws when the file cannot be read.
void ReadOneByte(const std::filesystem::path& file) {
    std::ifstream stream;
    // Set before open, so that a missing or forbidden file throws there.
    stream.exceptions(std::ios::failbit | std::ios::badbit);
    stream.open(file, std::ios::binary);
    // From here the end of the file must not throw: get() on an empty file sets failbit, and an
    // empty file still counts as readable.
    stream.exceptions(std::ios::badbit);
    stream.get();
}

}  // namespace

void CheckObb::OnStart() {
    HOTFIX(OnStart);
    if (!_isDownloading) DoCheck();
}

void CheckObb::OnPause(bool paused) {
    HOTFIX(OnPause, paused);
    Log(Core::Format("CheckObb pause: {0}", paused));
    // The way back from the permission request leads through here, so a file that could not be
    // read before is tried again. A running download is left alone.
    if (!paused && !_isDownloading) DoCheck();
}

void CheckObb::OnFrame() {
    HOTFIX(OnFrame);
    if (_isDownloading) FollowDownloader();
}

void CheckObb::DoCheck() {
    HOTFIX(DoCheck);
    root->SetActive(false);
    // Missing settings count as a game without an expansion file.
    if (!staticGameSetting.Get() || !staticGameSetting.Get()->BuildVersion().UseAPKExpansionFile()) {
        Log("CheckObb DoCheck not Use APKExpansionFile");
        LoadLevel1();
        return;
    }
    const std::filesystem::path file = ExpansionFile();
    // The overload with an error code does not throw. A failed lookup counts as a missing file and
    // goes on to the downloader.
    if (std::error_code error; std::filesystem::exists(file, error)) {
        Log("CheckObb mainPath(" + file.string() + ") exist !");
        TryReadObbAndLoadLevel1(file);
        return;
    }
    const int result = Activity().Call<int>("startDownloadServiceIfRequired");
    Log(Core::Format("OBB DoCheck startDownloadServiceIfRequired result: {0}", result));
    // A result of 0 means that no download was started, although the file was not found. It is
    // tried all the same, and the failed read leads to the permission request.
    _isDownloading = result != 0;
    if (_isDownloading)
        root->SetActive(true);
    else
        TryReadObbAndLoadLevel1(file);
}

std::filesystem::path CheckObb::ExpansionFile() const {
    HOTFIX(ExpansionFile);
    // Version code 120 and the id com.example.game give main.120.com.example.game.obb, so a file
    // of another version is not taken.
    return std::filesystem::path(Activity().Call<std::string>("getObbStorageDirectory")) /
           Core::Format("main.{0}.{1}.obb", Activity().Call<int>("getVersionCode"),
                        GetRuntime().Service<Engine::Device>().facts.applicationId);
}

void CheckObb::TryReadObbAndLoadLevel1(const std::filesystem::path& file) {
    HOTFIX(TryReadObbAndLoadLevel1, file);
    // A file that can be read falls through to LoadLevel1. So does one that cannot, if
    // requestReadObbPermission returns false, since then there is no return to wait for.
    try {
        ReadOneByte(file);
    } catch (const std::exception& error) {
        Log(Core::Format("CheckObb TryReadObbAndLoadLevel1 e: {0}", error.what()));
        // The player answers outside the game, which then comes back and checks again.
        if (Activity().Call<bool>("requestReadObbPermission")) return;
    }
    LoadLevel1();
}

void CheckObb::LoadLevel1() {
    HOTFIX(LoadLevel1);
    GetRuntime().GetScenes().Load(Core::EnumText(Utility::Scene::SceneType::InitialScene), Engine::LoadScene::Alone);
}

void CheckObb::FollowDownloader() {
    HOTFIX(FollowDownloader);
    const int state = Activity().Call<int>("getObbDownloadState");
    // This runs every frame, so Transit is called only on a change: for the states 4, 8, 8 it runs
    // at the first 8 and not at the second. That keeps the request for cellular download below
    // from being repeated each frame.
    if (state != _state.Current()) _state.Transit(state);
    Log(Core::Format("CheckObb state: {0}", state));
    _state.Tick();
    if (state == DownloadCompleted) {
        Activity().Call("restartActivity", RestartDelay);
        // Ends the polling. Otherwise the next frame would find the same state and ask for another
        // restart.
        _isDownloading = false;
    } else if ((state == NeedsCellularPermission || state == NeedsCellularPermissionAgain) && _state.Entering()) {
        Activity().Call("enableDownloadOverCellular");
    }
    ShowProgress(Activity().Call<std::string>("getObbDownloadProgressInfo"));
}

void CheckObb::ShowProgress(std::string_view report) {
    HOTFIX(ShowProgress, report);
    if (report.empty()) {
        progress->SetText("OBB downloading...");
        progressSlider->SetValue(1);
        return;
    }
    try {
        // A key that is absent gives 0. Broken text and values of the wrong type both throw and
        // leave the last progress on show.
        const auto json = nlohmann::json::parse(report);
        ShowProgress(DownloadProgressInfo{.overallProgress = json.value("overallProgress", std::int64_t(0)),
                                          .overallTotal = json.value("overallTotal", std::int64_t(0)),
                                          .timeRemaining = json.value("timeRemaining", std::int64_t(0))});
    } catch (const nlohmann::json::exception&) {
        // The next report comes in the next frame.
    }
}

void CheckObb::ShowProgress(const DownloadProgressInfo& info) {
    const std::string loaded = ORVUtility::ConvertIntToStringWithCommas(info.overallProgress);
    const std::string remaining = ORVUtility::SecondsToRemainingTimeString(info.timeRemaining / 1000);
    // Without a total there is nothing to divide by, so the slider is shown full and the text
    // leaves out the percentage.
    if (info.overallTotal == 0) {
        progress->SetText(Core::Format("OBB downloading... progress: {0}\n remaining time: {1}", loaded, remaining));
        progressSlider->SetValue(1);
        return;
    }
    // The fraction is cut off, not rounded: 2 of 3 bytes give 66%, while the slider gets about
    // 0.667.
    const int percent = int(float(info.overallProgress) / float(info.overallTotal) * 100);
    progress->SetText(Core::Format("OBB downloading... progress: {0}/{1}({2}%)\n remaining time: {3}", loaded,
                                   ORVUtility::ConvertIntToStringWithCommas(info.overallTotal), percent, remaining));
    progressSlider->SetValue(float(double(info.overallProgress) / double(info.overallTotal)));
}
