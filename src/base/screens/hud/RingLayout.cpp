/*
 * Places the shown children anew in each late frame, so one that is switched on or off moves the
 * others without further notice.
 */
#include "base/screens/hud/RingLayout.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/ui/RectTransform.h"

ENGINE_COMPONENT(RingLayout);

void RingLayout::OnLateFrame() {
    const auto isShown = [](const Engine::Transform* child) { return child->GetObject().IsActiveSelf(); };
    const auto children = GetTransform().Children();
    const float radius = GetTransform().AsRect()->Width() / 2;
    const float turn = step * std::numbers::pi_v<float> / 180;
    // Starts half the spread to the left of straight down: three children at 32 degrees stand at
    // -32, 0 and 32.
    float angle = -turn * float(std::ranges::count_if(children, isShown) - 1) / 2;
    for (Engine::Transform* const child : children) {
        if (!isShown(child)) continue;
        child->AsRect()->SetAnchoredPosition({radius * std::sin(angle), -radius * std::cos(angle)});
        angle += turn;
    }
}
