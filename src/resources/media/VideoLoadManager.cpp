#include "resources/media/VideoLoadManager.h"

namespace Utility::Resource {

void VideoLoadManager::SaveAllVideoToLocal() {}

std::string VideoLoadManager::GetVideoFilePath(std::string_view) const {
    return {};
}

}  // namespace Utility::Resource
