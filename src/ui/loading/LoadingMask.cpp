/*
 * Switches a screen mask on and off, with or without its picture. On creation it offers itself to
 * LoadingMaskManager and destroys its object if that has a mask already.
 */
#include "ui/loading/LoadingMask.h"

#include "engine/loop/Runtime.h"

namespace Utility {

ENGINE_COMPONENT(LoadingMask);

LoadingMask::LoadingMask() {
    sortingLayer = UISortingLayer::LoadingView;
    dontDestroy = true;
}

bool& LoadingMask::lockShow() {
    struct Lock {
        bool isLocked = false;
    };
    return Engine::Service<Lock>().isLocked;
}

void LoadingMask::OnCreated() {
    UIRootHandler::OnCreated();
    if (!LoadingMaskManager::Instance()->SetLoadinMask(*this)) GetObject().Destroy();
}

void LoadingMask::Show(bool withPicture) {
    // Under the lock, a call to show also hides a mask that is already on the screen.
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
