/*
 * Finds the part of the screen that is free, in pixels, and turns it into parts of the screen for
 * scaling and anchoring. GetSafeArea feeds the other two methods. It returns the device's own
 * area, or, when simulation is asked for in the editor, a fixed phone shape stretched to the
 * current screen size.
 */
#include "app/web/SafeAreaUtility.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"

using Engine::Device;
using Engine::Rect;
using Engine::Vector2;

namespace {

/// As parts of the screen.
constexpr Rect PortraitPhone{{0, 0.04187192f}, {1, 0.9039409f}};
// A 1000 x 500 screen gets an area that starts near (54, 28) and measures about 892 x 472.
constexpr Rect LandscapePhone{{0.054187194f, 0.056f}, {0.89162564f, 0.944f}};

Vector2 ScreenSize() {
    const Engine::Screen& screen = Engine::Service<Device>().screen;
    return {float(screen.width), float(screen.height)};
}

/// Pixels as parts of the screen.
Vector2 ToParts(Vector2 pixels) {
    return {pixels.x / ScreenSize().x, pixels.y / ScreenSize().y};
}

bool IsInEditor() {
    const Engine::Platform platform = Engine::Service<Device>().facts.platform;
    return platform == Engine::Platform::MacEditor || platform == Engine::Platform::WindowsEditor;
}

}  // namespace

Rect SafeAreaUtility::GetSafeArea(bool simulate) {
    HOTFIX_STATIC(SafeAreaUtility, GetSafeArea, simulate);
    if (!simulate || !IsInEditor()) return Engine::Service<Device>().screen.safeArea;
    const Vector2 screen = ScreenSize();
    const Rect& phone = screen.x < screen.y ? PortraitPhone : LandscapePhone;
    return {phone.min * screen, phone.size * screen};
}

Engine::Vector3 SafeAreaUtility::GetLocalScale(bool simulate) {
    HOTFIX_STATIC(SafeAreaUtility, GetLocalScale, simulate);
    const Vector2 scale = ToParts(GetSafeArea(simulate).size);
    return {scale.x, scale.y, 1};
}

void SafeAreaUtility::SetRectTransformSetting(Engine::RectTransform& rtf, bool simulate) {
    HOTFIX_STATIC(SafeAreaUtility, SetRectTransformSetting, rtf, simulate);
    const Rect area = GetSafeArea(simulate);
    // Anchors are parts of the parent, not pixels, so both corners are divided by the screen size.
    rtf.SetAnchors(ToParts(area.min), ToParts(area.Max()));
}
