// Light that runs to the right over a widget: one gleam for each length of the area of _MainTex, which moves them.
#pragma queue Transparent
#pragma pass Main blend=premultiplied depth=test cull=off
#include "InterfaceParts.glsl"

#ifndef VERTEX
uniform vec4 _MainTex_ST;

void main() {
    float behind = fract(_MainTex_ST.z - place.x * _MainTex_ST.x);
    result = tint * exp(-6.0 * behind) * smoothstep(0.0, 0.04, behind);
}
#endif
