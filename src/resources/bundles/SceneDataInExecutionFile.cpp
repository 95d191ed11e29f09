#include "resources/bundles/SceneDataInExecutionFile.h"

#include <filesystem>

#include "core/log/Debug.h"
#include "engine/template/AssetFields.h"

namespace Utility::Resource {

ENGINE_ASSET(SceneDataInExecutionFile);

std::string SceneDataInExecutionFile::ObjectField::Filename() const {
    return std::filesystem::path(Path()).stem().string();
}

void SceneDataInExecutionFile::Initialize() {
    _filenameMap.clear();
    for (const auto& scene : sceneNames) _filenameMap[scene->Filename()] = &scene.Get();
    if (_filenameMap.size() < sceneNames.Size())
        CommonUtility::Debug::LogWarningFormat("Maybe has duplicated filename on {0}", name);
}

}  // namespace Utility::Resource
