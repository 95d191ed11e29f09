/*
 * Ties a key of the EffectManager to its parameter and to the EffectRoot that plays it, which
 * SetEffectRoot must supply before Play or Recycle can reach it.
 */
#include "render/effects/EffectProxy.h"

#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"
#include "render/effects/EffectRoot.h"

namespace Utility::Effect {

MemoryManagement::Counted<EffectProxy> EffectProxy::Allocate(int key, const PlayEffectParameter& parameter) {
    auto proxy = RefCountedObject::Allocate();
    proxy->_key = key;
    proxy->_parameter = parameter;
    return proxy;
}

void EffectProxy::OnRelease() {
    // A proxy that nobody counts any more must not keep a callback, an instance or a wait.
    if (UseCount() == 0) {
        _parameter.callback = nullptr;
        _effectRoot = nullptr;
        waiting = {};
    }
    RefCountedObject::OnRelease();
}

void EffectProxy::SetEffectRoot(EffectRoot& root) {
    HOTFIX(SetEffectRoot, root);
    _effectRoot = root;
}

void EffectProxy::Play() {
    HOTFIX(Play);
    if (_effectRoot && _effectRoot->IsActiveAndEnabled()) _effectRoot->Play(_key, _parameter);
}

float EffectProxy::Recycle(bool immediately) {
    HOTFIX(Recycle, immediately);
    // Emptied first, so a second call finds no instance and answers -1.
    EffectRoot* const root = std::exchange(_effectRoot, nullptr);
    if (!root) return -1;
    if (EffectManager* const manager = EffectManager::Instance()) manager->UnRegisterUpdate(*root);
    return root->Recycle(immediately);
}

}  // namespace Utility::Effect
