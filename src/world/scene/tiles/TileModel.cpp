/*
 * Borrows a model from the LoadManager by its path, hangs it on a transform and hands it back
 * before it takes another.
 */
#include "world/scene/tiles/TileModel.h"

#include "engine/object/Transform.h"
#include "resources/loading/LoadManager.h"

using Utility::Resource::LoadManager;

bool TileModel::Show(const std::string& path, Engine::Transform& place) {
    if (path != _path || !_object) {
        Clear();
        _object = LoadManager::Instance()->InstantiateFromPreloadTemplate(path);
        if (!_object) return false;
        // Stored only on success, so after a failure the path stays empty, as Clear left it.
        _path = path;
    }
    Engine::Transform& model = _object->GetTransform();
    model.SetParent(&place, Engine::Keep::LocalPlacement);
    model.SetLocalPosition({});
    model.SetLocalRotation({});
    _object->SetActive(true);
    return true;
}

void TileModel::Clear() {
    if (LoadManager* const loader = LoadManager::Instance(); loader && _object) loader->Recycle(_object.Get());
    _object = nullptr;
    _path.clear();
}
