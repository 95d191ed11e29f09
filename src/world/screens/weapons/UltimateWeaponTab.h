#pragma once

#include "engine/object/Component.h"
#include "ui/lists/IContentFiller.h"

/// The tab of the ultimate weapons, of which there are none yet.
class UltimateWeaponTab : public Engine::Component, public IContentFiller {
public:
    void OnShow();
    void OnHide();

    int GetItemCount() override { return 0; }
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int, int, Engine::SceneObject*) override { return nullptr; }
};
