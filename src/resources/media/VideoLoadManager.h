#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"
#include "resources/media/VideoFileSetting.h"

namespace Utility::Resource {

/// Copies the videos out of their bundles to files, from which the device can play them.
class VideoLoadManager : public Singleton<VideoLoadManager> {
public:
    /// The next call of SaveAllVideoToLocal looks at all videos again.
    void Initialize() { _isInitialized = false; }
    /// Copies the videos that are new or have changed. Does nothing while that runs or once it is done.
    void SaveAllVideoToLocal();
    bool IsInitialized() const { return _isInitialized; }

    /// The file to play for the path that the movie data names; empty when there is none.
    std::string GetVideoFilePath(std::string_view fileFullPath) const;

private:
    Engine::Routine DoSaveAllVideoToLocal();
    Engine::Routine SaveVideoToLocal(const VideoFileSetting::FileSetting& file);

    Engine::RoutineHandle _saving;
    std::shared_ptr<VideoFileSetting> _videoFileSetting;
    bool _isInitialized = false;
};

}  // namespace Utility::Resource
