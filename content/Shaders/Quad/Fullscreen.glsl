// Shows a picture on the whole screen.

#pragma pass Main depth=off cull=off
#include "Common/FullScreen.glsl"

#ifndef VERTEX
uniform sampler2D _MainTex;

void main() {
    result = vec4(texture(_MainTex, place).rgb, 1);
}
#endif
