// Ambient occlusion: a point grows darker, the more of what lies around it rises above its surface.

#pragma default _Radius 0.9
#pragma default _Intensity 1.5
#pragma default _ShadeColor 0.35 0.42 0.6 1
#pragma pass Occlusion depth=off cull=off
#pragma pass Across depth=off cull=off
#pragma pass Upwards depth=off cull=off
#pragma pass Combine depth=off cull=off
#include "Common/Blur.glsl"
#include "Common/DepthNormal.glsl"
#include "Common/FullScreen.glsl"

#ifndef VERTEX
uniform sampler2D _MainTex, _OcclusionTexture, _CameraDepthNormalsTexture;
uniform vec4 _MainTex_TexelSize, _ShadeColor;
uniform float _Radius;  // in world units
uniform float _Intensity;

const int Samples = 12;
const float GoldenAngle = 2.39996;

// The two bytes of a distance cannot be blended.
vec4 BytesAt(vec2 at) {
    ivec2 size = textureSize(_CameraDepthNormalsTexture, 0);
    return texelFetch(_CameraDepthNormalsTexture, clamp(ivec2(at * vec2(size)), ivec2(0), size - 1), 0);
}

vec2 Lens() {
    return vec2(_Projection[0][0], _Projection[1][1]);
}

// In the camera's space.
vec3 PointAt(vec2 at) {
    return vec3((at * 2.0 - 1.0) / Lens(), -1) * (UnpackDepth(BytesAt(at)) * _CameraRange.y);
}

float Occlusion() {
    vec3 point = PointAt(place), facing = UnpackNormal(BytesAt(place));
    vec2 reach = 0.5 * Lens() * _Radius / max(-point.z, _Radius);
    float angle = dot(mod(floor(gl_FragCoord.xy), 3.0), vec2(3, 1)) * (6.2832 / 9.0), sum = 0.0;
    for (int i = 0; i < Samples; ++i) {
        angle += GoldenAngle;
        vec3 way = PointAt(place + vec2(cos(angle), sin(angle)) * reach * (float(i + 1) / float(Samples))) - point;
        float far = length(way);
        sum += max(dot(way, facing) + 0.002 * point.z, 0.0) / (far + 0.05) * smoothstep(2.5 * _Radius, _Radius, far);
    }
    return min(sum * _Intensity / float(Samples), 1.0);
}

void main() {
#if defined(PASS_Occlusion)
    result = vec4(Occlusion());
#elif defined(PASS_Across)
    result = Blurred(_MainTex, place, vec2(0.6 * _MainTex_TexelSize.x, 0));
#elif defined(PASS_Upwards)
    result = Blurred(_MainTex, place, vec2(0, 0.8 * _MainTex_TexelSize.y));
#else
    result = texture(_MainTex, place) * mix(vec4(1), _ShadeColor, texture(_OcclusionTexture, place).r);
#endif
}
#endif
