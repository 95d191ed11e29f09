/*
 * Collects the toggles under the same parent once, in OnStart, and later switches them together.
 * Toggles added after that are not reached.
 */
#include "ui/toggles/ALLToggle.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ALLToggle);

void ALLToggle::OnStart() {
    HOTFIX(OnStart);
    const Engine::Transform* const parent = GetTransform().Parent();
    // Without a parent the list stays empty and both handlers do nothing.
    if (!parent) return;
    for (const Engine::Transform* const sibling : parent->Children())
        if (auto* const toggle = sibling->Get<Engine::Toggle>(); toggle && sibling->GetObject().Name() != "ALL")
            _toggles.emplace_back(toggle);
}

void ALLToggle::OnChangeEnable() {
    HOTFIX(OnChangeEnable);
    SetAll(true);
}

void ALLToggle::OnChangeDisable() {
    HOTFIX(OnChangeDisable);
    SetAll(false);
}

void ALLToggle::SetAll(bool on) {
    HOTFIX(SetAll, on);
    for (Engine::Toggle* const toggle : _toggles)
        if (toggle) toggle->SetOn(on);
}
