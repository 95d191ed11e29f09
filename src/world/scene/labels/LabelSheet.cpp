/*
 * Hands its canvas to ScenePin::ShowWithWindows each time it is enabled.
 */
#include "world/scene/labels/LabelSheet.h"

#include "base/scene/buildings/ScenePin.h"
#include "engine/ui/Canvas.h"

ENGINE_COMPONENT(LabelSheet);

void LabelSheet::OnEnabled() {
    if (auto* const canvas = Get<Engine::Canvas>()) ScenePin::ShowWithWindows(*canvas);
}
