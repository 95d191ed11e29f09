// The older bloom.

#pragma default _Intensity 0.6
#pragma pass Bright depth=off cull=off
#pragma pass Blur depth=off cull=off
#pragma pass Composite depth=off cull=off
#include "Common/Glow.glsl"

#ifndef VERTEX
uniform sampler2D ColorBuffer, BrightTex;
uniform vec4 Parameter;  // z is the threshold
uniform vec4 Curve, OffsetsA, OffsetsB;
uniform float _Intensity;

vec3 Around(sampler2D picture) {
    return 0.25 * (texture(picture, place + OffsetsA.xy) + texture(picture, place + OffsetsA.zw) +
                   texture(picture, place + OffsetsB.xy) + texture(picture, place + OffsetsB.zw)).rgb;
}

void main() {
#if defined(PASS_Bright)
    result = vec4(AboveThreshold(Around(ColorBuffer), Parameter.z, Curve.xyz), 1);
#elif defined(PASS_Blur)
    result = vec4(Around(BrightTex), 1);
#else
    result = vec4(WithGlow(texture(ColorBuffer, place).rgb, texture(BrightTex, place).rgb * _Intensity), 1);
#endif
}
#endif
