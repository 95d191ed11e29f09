// What opaque things write into the second colour target, `layout(location = 1)`: the x and y of their normal as the
// camera sees it, and their distance as a part of the far plane's, in two bytes.

#include "Common/Scene.glsl"

// For the vertices: to be passed on to PackDepthNormal.
vec3 DepthNormalOf(vec3 world, vec3 facing) {
    return vec3((mat3(_WorldToCamera) * facing).xy * 0.5 + 0.5, -(_WorldToCamera * vec4(world, 1)).z / _CameraRange.y);
}

vec4 PackDepthNormal(vec3 depthNormal) {
    float steps = depthNormal.z * 255.0;
    return vec4(depthNormal.xy, floor(steps) / 255.0, fract(steps));
}

// In the camera's space, where z points backwards.
vec3 UnpackNormal(vec4 bytes) {
    vec2 across = bytes.xy * 2.0 - 1.0;
    return vec3(across, sqrt(max(1.0 - dot(across, across), 0.0)));
}

float UnpackDepth(vec4 bytes) {
    return bytes.z + bytes.w / 255.0;
}
