// Draws the table of the colour grading: red runs to the right within a slice, green upwards, blue from slice to slice.

#pragma pass Main depth=off cull=off
#include "Common/FullScreen.glsl"
#include "Common/LogLut.glsl"
#include "Common/Scene.glsl"

#ifndef VERTEX
uniform vec4 _LutParams;  // the side of a slice; half a pixel across and upwards; the side over the side less one
uniform vec4 _NeutralTonemapperParams1, _NeutralTonemapperParams2;
uniform float _HueShift, _Saturation, _Contrast;
uniform vec3 _Balance, _Lift, _InvGamma, _Gain, _Slope, _Power, _Offset;
uniform vec3 _ChannelMixerRed, _ChannelMixerGreen, _ChannelMixerBlue;
uniform sampler2D _Curves;
uniform vec4 _Curves_TexelSize;

const float MiddleGrey = 0.46;  // on the screen
const mat3 ToCones = mat3(0.390405, 0.0708416, 0.0231082,
                          0.549941, 0.963172, 0.128021,
                          0.00892632, 0.00135775, 0.936245);

float Luminance(vec3 color) {
    return dot(color, vec3(0.2126, 0.7152, 0.0722));
}

// The lower row holds the curves of hue and saturation, the upper one those of the channels.
vec4 Curves(float at, float row) {
    float entry = clamp(at, 0.0, 1.0) * _Curves_TexelSize.z, before = min(floor(entry), _Curves_TexelSize.z - 2.0);
    ivec2 pixel = ivec2(before, row);
    return mix(texelFetch(_Curves, pixel, 0), texelFetch(_Curves, pixel + ivec2(1, 0), 0), entry - before);
}

vec3 ToHueSaturationValue(vec3 color) {
    float most = max(color.r, max(color.g, color.b)), range = most - min(color.r, min(color.g, color.b));
    vec3 leans = (color.gbr - color.brg) / (range + 1e-6);
    float sixths = most == color.r ? leans.x : most == color.g ? leans.y + 2.0 : leans.z + 4.0;
    return vec3(fract(sixths / 6.0), range / (most + 1e-6), most);
}

vec3 FromHueSaturationValue(vec3 color) {
    vec3 pure = clamp(abs(fract(color.x + vec3(3, 2, 1) / 3.0) * 6.0 - 3.0) - 1.0, 0.0, 1.0);
    return color.z * mix(vec3(1), pure, color.y);
}

vec3 FilmCurve(vec3 x) {
    vec4 shoulder = _NeutralTonemapperParams1;
    vec2 toe = _NeutralTonemapperParams2.xy;
    return (x * (shoulder.x * x + shoulder.z * shoulder.y) + shoulder.w * toe.x) /
           (x * (shoulder.x * x + shoulder.y) + shoulder.w * toe.y) - toe.x / toe.y;
}

vec3 Graded(vec3 color) {
    // On the screen's scale, where steps look even.
    color = pow(max(color * _Slope + _Offset, 0.0), _Power);
    vec3 light = ToLinear(max(mix(vec3(MiddleGrey), color, _Contrast), 0.0));

    light = inverse(ToCones) * (_Balance * (ToCones * light));
    light = pow(max(_Gain * (_Lift * (1.0 - light) + light), 0.0), _InvGamma);
    light = max(light * mat3(_ChannelMixerRed, _ChannelMixerGreen, _ChannelMixerBlue), 0.0);

    vec3 tone = ToHueSaturationValue(light);
    float saturation = 8.0 * Curves(tone.x, 0.0).y * Curves(tone.y, 0.0).z * Curves(Luminance(light), 0.0).w;
    tone.x = fract(tone.x + _HueShift);
    tone.x += Curves(tone.x, 0.0).x - 0.5;
    light = FromHueSaturationValue(tone);
    light = max(mix(vec3(Luminance(light)), light, saturation * _Saturation), 0.0);

    light = FilmCurve(light) / (FilmCurve(_NeutralTonemapperParams2.zzz) * _NeutralTonemapperParams2.w);
    color = sqrt(clamp(light, 0.0, 1.0));
    color = vec3(Curves(color.r, 1.0).w, Curves(color.g, 1.0).w, Curves(color.b, 1.0).w);
    return vec3(Curves(color.r, 1.0).x, Curves(color.g, 1.0).y, Curves(color.b, 1.0).z);
}

void main() {
    vec2 corner = place - _LutParams.yz;
    float slice = floor(place.x * _LutParams.x) / _LutParams.x;
    vec3 entry = vec3((corner.x - slice) * _LutParams.x, corner.y, slice) * _LutParams.w;
    result = vec4(Graded(FromLutPlace(clamp(entry, 0.0, 1.0))), 1);
}
#endif
