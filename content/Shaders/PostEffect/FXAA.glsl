// Finds edges by the brightness at the four corners of a pixel, and blurs along them.

#pragma default _QualitySettings 0.75 0.166 0.0833 0
#pragma default _ConsoleSettings 0.5 8 0.125 0.05
#pragma keywords LOW_DETAIL
#pragma pass Main depth=off cull=off
#include "Common/FullScreen.glsl"

#ifndef VERTEX
uniform sampler2D _MainTex;
uniform vec4 _MainTex_TexelSize;
uniform vec4 _QualitySettings;  // how much single pixels are smoothed; the least contrast of one, relative and absolute
uniform vec4 _ConsoleSettings;  // the reach of the blur; its sharpness; the least contrast of an edge, as above

vec3 At(vec2 texels) {
    return texture(_MainTex, place + texels * _MainTex_TexelSize.xy).rgb;
}

float Brightness(vec3 color) {
    return dot(color, vec3(0.3, 0.59, 0.11));
}

#ifdef LOW_DETAIL
vec3 Neighbour(ivec2 offset) {
    return texelFetch(_MainTex, clamp(ivec2(gl_FragCoord.xy) + offset, ivec2(0), ivec2(_MainTex_TexelSize.zw) - 1), 0).rgb;
}

// Without filtered reads, which are dear in software: a pixel at a step of an edge takes after its neighbours along it.
void main() {
    vec3 own = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb;
    vec3 left = Neighbour(ivec2(-1, 0)), right = Neighbour(ivec2(1, 0));
    vec3 below = Neighbour(ivec2(0, -1)), above = Neighbour(ivec2(0, 1));
    float across = abs(Brightness(right - left)) + 0.002, upwards = abs(Brightness(above - below)) + 0.002;
    vec3 along = 0.5 * mix(left + right, below + above, across / (across + upwards));
    result = vec4(mix(own, along, 0.55 * min((across + upwards) / _ConsoleSettings.z, 1.0)), 1);
}
#else
void main() {
    vec3 own = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb;
    vec3 lowLeft = At(vec2(-0.5, -0.5)), lowRight = At(vec2(0.5, -0.5));
    vec3 highLeft = At(vec2(-0.5, 0.5)), highRight = At(vec2(0.5, 0.5));
    vec4 corners = vec4(Brightness(lowLeft), Brightness(lowRight), Brightness(highLeft), Brightness(highRight));
    float middle = Brightness(own);
    float least = min(middle, min(min(corners.x, corners.y), min(corners.z, corners.w)));
    float most = max(middle, max(max(corners.x, corners.y), max(corners.z, corners.w)));

    vec2 along = vec2(corners.z + corners.w - corners.x - corners.y, corners.x + corners.z - corners.y - corners.w);
    along = normalize(along + 0.0001);
    vec3 edge = 0.5 * (At(along * _ConsoleSettings.x) + At(-along * _ConsoleSettings.x));
    // Nearly upright and nearly level edges have long steps. Going far along them may leave the edge, though.
    vec2 far = 2.0 * clamp(along / (min(abs(along.x), abs(along.y)) * _ConsoleSettings.y + 0.0001), -2.0, 2.0);
    vec3 longEdge = 0.5 * edge + 0.25 * (At(far) + At(-far));
    if (Brightness(longEdge) >= least && Brightness(longEdge) <= most) edge = longEdge;

    float contrast = most - least;
    float alone = abs(dot(corners, vec4(0.25)) - middle) / (contrast + 0.0001);
    alone *= step(max(most * _QualitySettings.y, _QualitySettings.z), contrast);
    edge = mix(edge, 0.25 * (lowLeft + lowRight + highLeft + highRight), 0.5 * alone * alone * _QualitySettings.x);
    result = vec4(contrast < max(most * _ConsoleSettings.z, _ConsoleSettings.w) ? own : edge, 1);
}
#endif
#endif
