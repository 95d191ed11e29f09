/*
 * Loads a sprite in a routine and puts it into an image. SetIconPath keeps the path and marks it
 * dirty; an active object loads at once, an inactive one when OnEnabled finds the mark. Several
 * loads may overlap, and the path decides which of them may show its sprite.
 */
#include "ui/images/IconLoader.h"

#include "engine/script/Hotfix.h"
#include "resources/loading/LoadManager.h"

using Utility::Resource::LoadManager;

ENGINE_COMPONENT(IconLoader);

void IconLoader::SetIconPath(const std::string& path) {
    HOTFIX(SetIconPath, path);
    _path = path;
    _isDirty = true;
    if (GetObject().IsActive()) StartRoutine(LoadIcon());
}

void IconLoader::Clear() {
    HOTFIX(Clear);
    StopRoutines();  // or what is on its way would still appear
    _path = std::string();
    if (targetImage) targetImage->SetSprite(nullptr);
}

void IconLoader::OnEnabled() {
    HOTFIX(OnEnabled);
    if (_isDirty) StartRoutine(LoadIcon());
}

void IconLoader::OnStart() {
    HOTFIX(OnStart);
    if (!targetImage) targetImage = Get<Engine::Image>();
}

Engine::Routine IconLoader::LoadIcon() {
    HOTFIX_ROUTINE(LoadIcon);
    if (!targetImage) co_return;
    // A copy, since _path can change during the wait; comparing the two afterwards shows whether
    // this load is still wanted.
    const std::string path = _path;
    if (!path.empty()) {
        const auto request = LoadManager::Instance()->LoadResource<Engine::Sprite>(path);
        co_await request;
        if (_path.Get() != path) co_return;  // another one was asked for meanwhile
        if (const auto sprite = request->LoadedAsset(); sprite && targetImage) {
            targetImage->SetSprite(sprite);
            if (nativaSizeWhenLoaded) targetImage->SetNativeSize();
        }
    }
    // An empty path or a failed load gets here too, so enabling the object does not try it again.
    _isDirty = false;
}
