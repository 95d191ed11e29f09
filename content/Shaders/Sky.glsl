// From the colour of the fog at the horizon, so that the sea fades into it, up to _ZenithColor.

#pragma queue Background
#pragma default _ZenithColor 0.36 0.6 0.92 1
#pragma default _HazeHeight 0.075
#include "Common/Scene.glsl"

varying vec3 ray;
flat varying vec3 haze;

#ifdef VERTEX
void main() {
    // For a sky the placement leads from the view's square into the world.
    vec4 near = _ObjectToWorld * vec4(position.xy, -1, 1), middle = _ObjectToWorld * vec4(position.xy, 0, 1);
    ray = middle.xyz * near.w - near.xyz * middle.w;
    haze = ToScreen(_FogColor);
    gl_Position = vec4(position.xy, 0, 1);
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
