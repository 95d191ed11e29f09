/*
 * Indexes the built-in scenes by file name and warns when names collide.
 */
#include "resources/bundles/SceneDataInExecutionFile.h"

#include "core/log/Debug.h"
#include "core/singleton/LocalConfig.h"
#include "engine/template/AssetFields.h"

LOCAL_CONFIG(Utility::Resource::SceneDataInExecutionFile);

namespace Utility::Resource {

ENGINE_ASSET(SceneDataInExecutionFile);

void SceneDataInExecutionFile::Initialize() {
    _filenameMap.clear();
    // The map points into `sceneNames`, so after a change to that list this must run again.
    for (const ObjectField& scene : sceneNames.Get()) _filenameMap[scene.Filename()] = &scene;
    if (_filenameMap.size() < sceneNames->size())
        CommonUtility::Debug::LogWarningFormat("Maybe has duplicated filename on {0}", name);
}

}  // namespace Utility::Resource
