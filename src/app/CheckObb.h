#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>

#include "app/settings/StaticGameSetting.h"
#include "core/state/FiniteState.h"
#include "engine/template/Field.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

/// Opens the game in the very first scene. A part of the application's data may come in a file of its own, which the
/// device must have and the game must be allowed to read; the device's own downloader fetches it if need be.
class CheckObb : public Engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;
    void OnPause(bool paused) override;

private:
    struct DownloadProgressInfo {
        std::int64_t overallProgress = 0, overallTotal = 0;  ///< in bytes; the total is 0 while it is unknown
        std::int64_t timeRemaining = 0;                      ///< in milliseconds
    };

    void DoCheck();
    std::filesystem::path ExpansionFile() const;
    void TryReadObbAndLoadLevel1(const std::filesystem::path& file);
    void LoadLevel1();
    void FollowDownloader();
    void ShowProgress(std::string_view report);
    void ShowProgress(const DownloadProgressInfo& info);

    Engine::Field<Engine::SceneObject> root{this, "root"};  ///< shown during a download
    Engine::Field<Engine::Text> progress{this, "progress"};
    Engine::Field<Engine::Slider> progressSlider{this, "progressSlider"};
    Engine::Field<std::shared_ptr<Utility::StaticGameSetting>> staticGameSetting{this, "staticGameSetting"};

    bool _isDownloading = false;
    Utility::FiniteState<int> _state{0};  ///< of the downloader, by its own numbers
};
