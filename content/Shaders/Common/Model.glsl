// Flat-shaded models whose colours stand in their vertices. Each face has one light, so all lighting is done for the
// vertices, once in the sun and once in shadow: a pixel only chooses between the two. That keeps software drivers fast.
//
// color.a is the gloss. coordinate.x is 1 for the team's _Color and 2 for that of the rarity. coordinate.y is 1 for
// lamps, 0.5 for windows, which are lit at night, and -1 for what takes light softly, such as clouds.
// _IsFocus, from 0 to 1, lets the whole model shine in _ColorFocus.
// Defined before this file: GLOSS, which all faces have at least; DISSOLVES.

#pragma default _Color 0.184 0.498 0.816 1
#pragma default _QualityColor 0.79 0.82 0.85 1
#pragma default _ColorFocus 0.4 0.85 1 1
#pragma default _LightFactor 1
#include "Common/DepthNormal.glsl"

varying vec3 inSun;
varying vec3 depthNormal;
#ifdef SHADOWS
varying vec3 inShadow;
varying vec4 shadowPlace;
#endif
#ifdef DISSOLVES
varying vec3 grain;
varying float turnedAway;
#endif

#ifdef VERTEX
uniform vec4 _Color, _QualityColor, _ColorFocus;
uniform float _LightFactor, _IsNight, _IsFocus;

const vec3 Lamplight = vec3(1.3, 0.85, 0.3);

void main() {
    vec3 world = (_ObjectToWorld * vec4(position, 1)).xyz;
    vec3 facing = normalize(mat3(_ObjectToWorld) * normal);
    vec3 toEye = normalize(_Eye - world);
    vec3 paint = coordinate.x > 1.5 ? _QualityColor.rgb : coordinate.x > 0.5 ? _Color.rgb : vec3(1);
    vec3 own = ToLinear(mix(color.rgb * paint, _ColorFocus.rgb, 0.7 * _IsFocus));
    bool isWindow = abs(coordinate.y - 0.5) < 0.25;
    float glow = isWindow ? _IsNight : max(coordinate.y, 0.0), softness = max(-coordinate.y, 0.0);

    float towardsSun = dot(facing, _SunDirection);
    vec3 fromSun = own * _SunColor * mix(max(towardsSun, 0.0), 0.3 + 0.25 * towardsSun, softness);
    vec3 fromAround = own * (Ambient(facing) + 0.22 * softness);
#ifndef LOW_DETAIL
    float gloss = max(color.a * 0.4, GLOSS);
    float glint = max(dot(facing, normalize(toEye + _SunDirection)), 0.0);
    fromSun += _SunColor * (pow(glint, 24.0) * gloss * step(0.0, towardsSun));
    fromAround += _AmbientSky * (gloss * pow(1.0 - max(dot(facing, toEye), 0.001), 3.0));
#endif
    float exposure = _LightFactor * (1.0 - glow);
    vec3 shaded = fromAround * exposure + (isWindow ? Lamplight : own * 1.6) * glow;

    float fog = FogAt(world);
    inSun = ToScreen(mix(shaded + fromSun * exposure, _FogColor, fog));
    depthNormal = DepthNormalOf(world, facing);
#ifdef SHADOWS
    inShadow = ToScreen(mix(shaded, _FogColor, fog));
    shadowPlace = ShadowPlace(world, facing);
#endif
#ifdef DISSOLVES
    grain = position;
    turnedAway = 1.0 - abs(dot(facing, toEye));
#endif
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 second;

void main() {
#ifdef SHADOWS
    result = vec4(mix(inShadow, inSun, Sunlit(shadowPlace)), 1);
#else
    result = vec4(inSun, 1);
#endif
#ifdef DISSOLVES
    result.rgb = Dissolved(result.rgb, grain, turnedAway);
#endif
    second = PackDepthNormal(depthNormal);
}
#endif
