// The light and the air of the scene, as the engine hands them to every shader. Light is added up in linear colour:
// take colours of materials and vertices ToLinear, and the result ToScreen.

#pragma keywords SHADOWS SOFT_SHADOWS LOW_DETAIL

uniform float _Time;         // in seconds
uniform vec3 _Eye;           // in the world
uniform vec2 _CameraRange;   // the distances of the near and the far plane
uniform vec3 _SunDirection;  // towards the sun
uniform vec3 _SunColor, _AmbientSky, _AmbientEquator, _AmbientGround, _FogColor;  // all linear
uniform vec4 _FogShape;

vec3 ToLinear(vec3 color) {
    return color * color;
}

// Bright light is bent towards white instead of being cut off.
vec3 ToScreen(vec3 light) {
    vec3 excess = max(light - 0.7, 0.0);
    return sqrt(max(light, 0.0) - excess * excess / (excess + 0.36));
}

vec3 Ambient(vec3 facing) {
    return mix(_AmbientEquator, facing.y > 0.0 ? _AmbientSky : _AmbientGround, abs(facing.y));
}

// From 0 in clear air to 1 where nothing but fog is seen.
float FogAt(vec3 world) {
    float far = distance(world, _Eye);
    return 1.0 - exp(-far * (_FogShape.x + far * _FogShape.y)) * clamp(far * _FogShape.z + _FogShape.w, 0.0, 1.0);
}

vec3 Fogged(vec3 light, vec3 world) {
    return mix(light, _FogColor, FogAt(world));
}

// Pass ShadowPlace(world, normal) from the vertices to Sunlit, which answers from 0 in full shadow to 1 in the sun.
#ifdef SHADOWS
uniform sampler2DShadow _ShadowMap;
uniform vec4 _ShadowMap_TexelSize;
uniform mat4 _WorldToShadow;
uniform vec3 _ShadowShape;  // how far a surface is lifted off itself: along its normal, in depth; where shadows end
uniform float _ShadowStrength;

vec4 ShadowPlace(vec3 world, vec3 facing) {
    vec3 place = (_WorldToShadow * vec4(world + facing * _ShadowShape.x, 1)).xyz;
    float left = 1.0 + (_WorldToCamera * vec4(world, 1)).z / _ShadowShape.z;
    return vec4(place.xy, place.z - _ShadowShape.y, left * 8.0);
}

float Sunlit(vec4 place) {
    vec3 at = vec3(place.xy, min(place.z, 0.9999));
#ifdef SOFT_SHADOWS
    vec3 apart = vec3(0.55, -0.55, 0) * _ShadowMap_TexelSize.x;
    float lit = (texture(_ShadowMap, at + apart.xxz) + texture(_ShadowMap, at + apart.xyz) +
                 texture(_ShadowMap, at + apart.yxz) + texture(_ShadowMap, at + apart.yyz)) * 0.25;
#else
    float lit = texture(_ShadowMap, at);
#endif
    vec2 outwards = abs(place.xy - 0.5);
    float inMap = step(max(outwards.x, outwards.y), 0.5);
    return mix(1.0, lit, _ShadowStrength * inMap * clamp(place.w, 0.0, 1.0));
}
#else
#define ShadowPlace(world, facing) vec4(0)
#define Sunlit(place) 1.0
#endif
