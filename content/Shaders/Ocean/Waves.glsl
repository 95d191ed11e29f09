// Sums waves into a tile: their slopes along x and z, and their height. See OceanWaveRenderer.

#pragma pass Main depth=off cull=off
#include "Common/FullScreen.glsl"

#ifndef VERTEX
uniform sampler2D _Waves;  // a pixel for each: crests across the tile along x and z, height, phase
uniform float _TileSize;
uniform float _Period, _Progress;  // the seconds after which all repeats, and the part of them that is over

const float Turn = 6.283185, Gravity = 2.5;  // a toy sea rolls slowly

void main() {
    vec3 sum = vec3(0);
    for (int i = 0; i < textureSize(_Waves, 0).x; ++i) {
        vec4 wave = texelFetch(_Waves, ivec2(i, 0), 0);
        vec2 way = wave.xy * (Turn / _TileSize);
        float swings = round(sqrt(Gravity * length(way)) * _Period / Turn);
        float angle = Turn * fract(dot(wave.xy, place) + wave.w - swings * _Progress);
        sum += wave.z * vec3(way * cos(angle), sin(angle));
    }
    result = vec4(sum, 1);
}
#endif
