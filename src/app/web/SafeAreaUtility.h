#pragma once

#include "engine/maths/Geometry.h"

namespace Engine {
class RectTransform;
}

/// What notches and rounded corners leave free of the screen. While the game is made, it can be tried out with a phone
/// that has a notch.
class SafeAreaUtility {
public:
    /// In pixels.
    static Engine::Rect GetSafeArea(bool simulate);
    /// Its width and height as parts of the screen's; the depth is 1.
    static Engine::Vector3 GetLocalScale(bool simulate);
    /// Hangs the rectangle on the free area of its parent, which fills the screen.
    static void SetRectTransformSetting(Engine::RectTransform& rtf, bool simulate);
};
