#include "resources/loading/ObjectFieldSaveAsString.h"

#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "engine/assets/AssetNames.h"

namespace Utility {

void ObjectFieldSaveAsStringBase::SetPath(std::string path) {
    if (path != Path()) _load = MemoryManagement::Counted(new Loading(std::move(path), _load->request));
}

std::string ObjectFieldSaveAsStringBase::Filename() const {
    return std::string(Engine::FileNameOf(Engine::WithoutExtension(Path())));
}

void ObjectFieldSaveAsStringBase::Unload() {
    _load->asset.reset();
    _load->isLoaded = _load->isLoading = false;
}

std::shared_ptr<Engine::Asset> ObjectFieldSaveAsStringBase::LoadedObject(const std::type_info& type) const {
    if (!IsLoaded())
        CommonUtility::Debug::LogWarningFormat("call load first !!! {0} [{1}]", Path(), Core::SimpleName(type));
    return _load->asset;
}

bool ObjectFieldSaveAsStringBase::Loading::IsDone() const {
    // Whoever waits wants the asset, so the question starts the load.
    if (!isLoaded && !isLoading) const_cast<Loading*>(this)->Start();
    return isLoaded;
}

void ObjectFieldSaveAsStringBase::Loading::Start() {
    if (isLoading || (isLoaded && asset)) return;
    isLoaded = false;
    isLoading = true;
    if (path.empty())
        Finish(nullptr);
    else
        request(MemoryManagement::Counted(this));
}

void ObjectFieldSaveAsStringBase::Loading::Finish(std::shared_ptr<Engine::Asset> loaded) {
    asset = std::move(loaded);
    isLoaded = true;
    isLoading = false;
}

}  // namespace Utility
