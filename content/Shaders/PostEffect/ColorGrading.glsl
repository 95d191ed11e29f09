// Looks every colour up in the table of PostEffect/LutGenerator.

#pragma default _ExposureEV 1
#pragma keywords LOW_DETAIL
#pragma pass Main depth=off cull=off
#include "Common/FullScreen.glsl"
#include "Common/LogLut.glsl"

#ifndef VERTEX
uniform sampler2D _MainTex, _LogLut;
uniform vec3 _LogLut_Params;  // the size of a pixel of the table; the number of its last slice
uniform float _ExposureEV;    // a factor for linear light

void main() {
    vec3 color = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0).rgb;
    vec3 entry = ToLutPlace(color * sqrt(_ExposureEV)) * _LogLut_Params.z;
#ifdef LOW_DETAIL
    // One unfiltered read: the colour is moved as far as the nearest entry is.
    vec3 nearest = floor(entry + 0.5);
    vec3 graded = texelFetch(_LogLut, ivec2(nearest.r + nearest.b * (_LogLut_Params.z + 1.0), nearest.g), 0).rgb;
    result = vec4(graded + color * sqrt(_ExposureEV) - FromLutPlace(nearest / _LogLut_Params.z), 1);
#else
    float slice = floor(entry.b);
    vec2 at = (entry.rg + 0.5) * _LogLut_Params.xy + vec2(slice * _LogLut_Params.y, 0);
    vec3 below = texture(_LogLut, at).rgb, above = texture(_LogLut, at + vec2(_LogLut_Params.y, 0)).rgb;
    result = vec4(mix(below, above, entry.b - slice), 1);
#endif
}
#endif
