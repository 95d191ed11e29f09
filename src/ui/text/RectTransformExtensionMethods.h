#pragma once

#include "engine/ui/RectTransform.h"

/// The size of a rectangle whose anchors meet; otherwise how much larger it is than the distance between them.
struct RectTransformExtensionMethods {
    static float Width(const Engine::RectTransform& trans) { return trans.SizeDelta().x; }
    static float Height(const Engine::RectTransform& trans) { return trans.SizeDelta().y; }
};
