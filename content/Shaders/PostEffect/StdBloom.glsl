// The standard bloom: down a pyramid of pictures and up again.

#pragma pass Prefilter depth=off cull=off
#pragma pass FirstDown depth=off cull=off
#pragma pass Down depth=off cull=off
#pragma pass Up depth=off cull=off
#pragma pass Combine depth=off cull=off
#include "Common/Glow.glsl"

#ifndef VERTEX
uniform sampler2D _MainTex, _BaseTex, _BloomTex;
uniform vec4 _MainTex_TexelSize, _BloomTex_TexelSize, _Curve;
uniform float _Threshold, _PrefilterOffs, _SampleScale;
uniform vec4 _Bloom_Settings;  // y is the intensity

vec3 Around(float texels) {
    vec4 apart = _MainTex_TexelSize.xyxy * vec4(1, 1, -1, -1) * texels;
    return 0.25 * (texture(_MainTex, place + apart.xy) + texture(_MainTex, place + apart.zy) +
                   texture(_MainTex, place + apart.xw) + texture(_MainTex, place + apart.zw)).rgb;
}

void main() {
#if defined(PASS_Prefilter)
    vec3 color = texture(_MainTex, place + _MainTex_TexelSize.xy * _PrefilterOffs).rgb;
    color = AboveThreshold(color, _Threshold, _Curve.xyz);
#elif defined(PASS_FirstDown) || defined(PASS_Down)
    vec3 color = Around(1.0);
#elif defined(PASS_Up)
    vec3 color = mix(texture(_BaseTex, place).rgb, Around(_SampleScale * 0.75), 0.6);
#else
#ifdef LOW_DETAIL
    vec3 glow = texelFetch(_BloomTex, ivec2(place * _BloomTex_TexelSize.zw), 0).rgb;
#else
    vec3 glow = texture(_BloomTex, place).rgb;
#endif
    vec3 color = WithGlow(texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb, glow * _Bloom_Settings.y);
#endif
    result = vec4(color, 1);
}
#endif
