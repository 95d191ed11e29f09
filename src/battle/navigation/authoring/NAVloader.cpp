/*
 * On start, builds scene 0 from the assigned file, or nothing without one.
 */
#include "battle/navigation/authoring/NAVloader.h"

#include "battle/navigation/NAVMeshSystem.h"

ENGINE_COMPONENT(NAVloader);

void NAVloader::OnStart() {
    if (const auto& file = _targetNAVFile.Get()) NAVMeshSystem::BuildNAVFromMemoryData(SceneId, file->bytes);
}
