#include "ui/loading/LoadingMask.h"

#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Template.h"

namespace Utility {

ENGINE_COMPONENT(LoadingMask);

void LoadingMask::Open() {
    const auto window = Engine::Service<Engine::Assets>().LoadNow<Engine::Template>("UISceneTemplates/LoadingMask");
    if (window) window->Instantiate();
}

bool& LoadingMask::lockShow() {
    struct Lock {
        bool isLocked = false;
    };
    return Engine::Service<Lock>().isLocked;
}

void LoadingMask::OnCreated() {
    if (!LoadingMaskManager::Instance()->SetLoadinMask(*this)) GetObject().Destroy();
}

void LoadingMask::Show(bool withPicture) {
    if (lockShow()) {
        HideAll();
        return;
    }
    _root->SetActive(true);
    _mask->SetActive(true);
    _image->SetActive(withPicture);
}

void LoadingMask::HideAll() {
    _root->SetActive(false);
}

}  // namespace Utility
