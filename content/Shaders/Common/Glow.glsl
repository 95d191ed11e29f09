// What both blooms share. Their targets may have bytes only, so they hold colours as the screen does.

#include "Common/FullScreen.glsl"
#include "Common/Scene.glsl"

// The part of a colour that lies above a threshold in linear light, with a soft knee.
vec3 AboveThreshold(vec3 color, float threshold, vec3 curve) {
    vec3 light = ToLinear(color);
    float brightness = max(light.r, max(light.g, light.b));
    float knee = clamp(brightness - curve.x, 0.0, curve.y);
    return color * sqrt(max(curve.z * knee * knee, brightness - threshold) / max(brightness, 0.0001));
}

// Comes ever closer to white, and is never cut off.
vec3 WithGlow(vec3 color, vec3 glow) {
    return color + min(glow, 1.0) * (1.0 - color);
}
