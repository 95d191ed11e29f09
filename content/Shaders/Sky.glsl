// From the colour of the fog at the horizon, so that the sea fades into it, up to _ZenithColor. A view that the sea
// fills is spared the work: without a sea it shows the camera's background.

#pragma queue Background
#pragma default _ZenithColor 0.36 0.6 0.92 1
#pragma default _HazeHeight 0.075
#include "Common/Scene.glsl"

varying vec3 ray;
flat varying vec3 haze;

#ifdef VERTEX
// For a sky the placement leads from the view's square into the world.
bool EndsBelowSea(vec2 corner) {
    vec4 far = _ObjectToWorld * vec4(corner, 1, 1);
    return far.y * far.w < 0.0;
}

void main() {
    vec4 near = _ObjectToWorld * vec4(position.xy, -1, 1), middle = _ObjectToWorld * vec4(position.xy, 0, 1);
    ray = middle.xyz * near.w - near.xyz * middle.w;
    haze = ToScreen(_FogColor);
    bool isHidden = _Eye.y > 0.0 && EndsBelowSea(vec2(-1, 1)) && EndsBelowSea(vec2(1, 1)) && EndsBelowSea(vec2(-1, -1)) &&
                    EndsBelowSea(vec2(1, -1));
    gl_Position = vec4(isHidden ? vec2(0) : position.xy, 0, 1);
}
#else
uniform vec4 _ZenithColor;
uniform float _HazeHeight;  // the sine of the angle at which the haze has half given way
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 second;

void main() {
    float height = max(normalize(ray).y, 0.0) / _HazeHeight;
    result = vec4(mix(_ZenithColor.rgb, haze, 1.0 / (1.0 + height * height)), 1);
    second = vec4(0.5, 0.5, 1, 0);
}
#endif
