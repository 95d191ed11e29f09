/*
 * When its own rectangle is resized, sets the target's size from that of _source, on the axes
 * switched on.
 */
#include "ui/images/UISizeGear.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UISizeGear);

void UISizeGear::OnCreated() {
    HOTFIX(OnCreated);
    GetTransform().AsRect()->onResized.Add(this, &UISizeGear::UpdateSize);
}

void UISizeGear::UpdateSize() {
    HOTFIX(UpdateSize);
    if (!_source) _source = GetTransform().AsRect();
    if (!target) return;
    const Engine::Vector2 source = _source->SizeDelta();
    Engine::Vector2 size = target->SizeDelta();
    // With minimums of 100 for the target and 50 for the source, a source of 80 gives 130 and one
    // of 40 gives 100.
    if (gearWidth) size.x = targetMinWidth + std::max(source.x - sourceMinWidth, 0.0f);
    if (gearHeight) size.y = targetMinHeight + std::max(source.y - sourceMinHeight, 0.0f);
    target->SetSizeDelta(size);
}
