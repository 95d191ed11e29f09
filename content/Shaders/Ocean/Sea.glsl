// The sea, in five variants. Each adds to the one before:
//
//     (none)        for Gles2OceanRTTManager: flat, coloured by depth, with ripples and surf
//     SIMPLE        a second layer of ripples, and what the decal view shows
//     PLANE         the mirror, the colour of the ground, glints
//     VERTEX_WAVES  on the projected grid, with five low waves
//     FFT           with the waves of the OceanWaveRenderer in their place, and sparkles
//
// A view that is not bound counts as empty. Software drivers run both sides of every branch and pay most for textures,
// so the variants differ in how many they read: 2, 4, 6, 6 and 7. Colours are mixed as the screen has them, since a
// little white in linear light would turn the blue violet.

#pragma queue 2400
#pragma keywords SIMPLE PLANE VERTEX_WAVES FFT SHADOW_MAP
#pragma default _DeepWaterColor 0.075 0.38 0.608 1
#pragma default _MiddleWaterColor 0.078 0.576 0.722 1
#pragma default _ShallowWaterColor 0.247 0.863 0.816 1
#pragma default _SandColor 0.9 0.84 0.62 1
#pragma default _SkyColor 0.36 0.78 0.95 1
#pragma default _FireColor 1 0.62 0.22 1
#pragma default _WaveAmplitude 1
#pragma default _RippleSize 17
#pragma pass Main cull=off

#if defined(FFT) || defined(VERTEX_WAVES)
#define GRID
#endif
#if defined(GRID) || defined(PLANE)
#define MIRRORS
#endif
#if defined(MIRRORS) || defined(SIMPLE)
#define DECALS
#endif
// The renderers of the grid ask for no shadows, but ships need theirs to sit in the water.
#if defined(GRID) && defined(SHADOW_MAP) && !defined(SHADOWS)
#define SHADOWS
#endif
#ifdef FFT
#define _OceanHeight _WaterHeight
#define _OceanHeightDepthMap _WaterHeightDepthMap
uniform sampler2D _WaveMap;
uniform float _WaveMapScale;
#endif

#include "Common/DepthNormal.glsl"
#include "Ocean/Ground.glsl"

uniform float _WaveAmplitude;

varying vec3 onScreen;  // times w, and w
varying vec4 ripplePlaces;
varying vec4 view;  // towards the eye; the fog
varying float distanceAhead, rippleLevel, mirrored;
flat varying vec3 inSun, inShadow, haze, clearSky;
#ifdef MIRRORS
varying vec3 world;
#endif
#ifdef SHADOWS
varying vec4 shadowPlace;
#endif

#ifdef VERTEX_WAVES
// The slopes along x and z, and the height.
vec3 Waves(vec2 at) {
    // The way that a wave runs, 2 pi over its length long; its height; its speed.
    const vec4 waves[5] = vec4[](vec4(0.13, 0.35, 0.045, 0.97), vec4(-0.29, 0.43, 0.032, 1.14),
                                 vec4(0.62, 0.39, 0.022, 1.35), vec4(-0.17, 1.03, 0.015, 1.62),
                                 vec4(0.83, 1.21, 0.01, 1.91));
    vec3 sum = vec3(0);
    for (int i = 0; i < 5; ++i) {
        float angle = dot(waves[i].xy, at) - waves[i].w * _Time;
        sum += waves[i].z * vec3(waves[i].xy * cos(angle), sin(angle));
    }
    return sum * _WaveAmplitude;
}
#endif

#ifdef VERTEX
uniform float _OceanHeight, _RippleSize, _IsNight;
uniform vec4 _SkyColor, _GlossyEnvironmentColor;
uniform mat4 _ProjectedGridInterpolationMatrix;

const vec3 Moonlight = vec3(0.22, 0.3, 0.52);

#ifdef GRID
vec3 SurfacePoint() {
    // The skirt goes a little beyond the sides and the foot of the view. Above, it might cross the horizon.
    vec2 at = position.xy + sign(position.xy - 0.5) * coordinate * vec2(0.01, position.y < 0.5 ? 0.01 : 0.0);
    vec4 point = vec4((1.0 - at.x) * (1.0 - at.y), at.x * (1.0 - at.y), at.x * at.y, (1.0 - at.x) * at.y) *
                 _ProjectedGridInterpolationMatrix;
    vec3 level = vec3(point.x / point.w, _OceanHeight, point.z / point.w);
#ifdef FFT
    float height = textureLod(_WaveMap, level.xz * _WaveMapScale, 0.0).z * _WaveAmplitude;
#else
    float height = Waves(level.xz).z;
#endif
    // Far away the cells are longer than the waves, which would only flicker there.
    return level + vec3(0, height * smoothstep(160.0, 40.0, distance(level, _Eye)), 0);
}
#else
vec3 SurfacePoint() {
    return vec3(_Eye.x, _OceanHeight, _Eye.z) + position * (2.0 * _CameraRange.y);
}
#endif

void main() {
    vec3 point = SurfacePoint();
    gl_Position = _Projection * (_WorldToCamera * vec4(point, 1));
    onScreen = vec3(0.5 * (gl_Position.xy + gl_Position.w), gl_Position.w);
    ripplePlaces = vec4(point.xz / vec2(3.7, 2.3) - vec2(0.03, 0.17) * _Time,
                        mat2(0.8, 0.6, -0.6, 0.8) * point.xz + vec2(0.2, -0.07) * _Time) / _RippleSize;
    distanceAhead = DepthNormalOf(point, vec3(0, 1, 0)).z;
    // Whatever the fog, the sea has faded into the sky where the view ends.
    float fog = max(FogAt(point), smoothstep(0.5, 0.95, distanceAhead));
    view = vec4(normalize(_Eye - point), fog * (1.0 + fog * (1.0 - fog)));
    mirrored = pow(1.0 - clamp(view.y, 0.0, 0.999), 4.0);
    // Between what a pixel covers across and ahead: the driver would take the longer, and wipe far ripples out.
    // Only at the horizon, where they would flicker, it comes closer to the longer.
    float rise = max(view.y, 0.001);
    float pixel = gl_Position.w / (_Projection[1][1] * 360.0 * min(sqrt(rise), 2.2 * rise));
    rippleLevel = log2(max(pixel * 256.0 / _RippleSize, 0.01));

    // Water carries light into the shadows, and keeps its own colour under any sun.
    vec3 sun = mix(_SunColor, vec3(_SunColor.g), 0.7) * (0.23 + 0.42 * max(_SunDirection.y, 0.0));
    vec3 night = mix(vec3(1), Moonlight, _IsNight);
    vec3 around = _AmbientSky * 0.3 + _AmbientSky.ggg;
    inSun = sqrt((around + sun) * night);
    inShadow = sqrt((around + 0.3 * sun) * night);
    haze = ToScreen(_FogColor);
    clearSky = _SkyColor.rgb * inSun;
#ifdef FFT
    clearSky = mix(clearSky, 1.6 * sqrt(_GlossyEnvironmentColor.rgb), 0.1);
#endif
#ifdef MIRRORS
    world = point;
#endif
#ifdef SHADOWS
    shadowPlace = ShadowPlace(point, vec3(0, 1, 0));
#endif
}
#else
uniform sampler2D _AlphaNormalMap;  // the ripples; see RippleTile.cpp
uniform sampler2D _OceanHeightDepthMap, _RefractionMap, _DecalMap, _ReflectionMap, _SparkleMap;
uniform vec4 _DecalMap_TexelSize, _ReflectionMap_TexelSize;
uniform vec4 _DeepWaterColor, _MiddleWaterColor, _ShallowWaterColor, _SandColor, _FireColor;
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 second;

float IsBound(vec4 texelSize) {
    return step(1.5, texelSize.z);
}

float Ramp(float from, float to, float x) {
    return clamp((x - from) / (to - from), 0.0, 1.0);
}

vec4 Ripples(vec2 at, float level) {
#ifndef MIRRORS
    level = floor(level + 0.5);  // reads one level in place of two
#endif
    return textureLod(_AlphaNormalMap, at, level);
}

// Before it is lit.
vec3 WaterColor(float deep, vec3 ground) {
    vec3 color = mix(ground, _ShallowWaterColor.rgb, 0.25 + 0.75 * Ramp(0.0, 0.26, deep));
    color = mix(color, _MiddleWaterColor.rgb, Ramp(0.14, 0.62, deep));
    return mix(color, _DeepWaterColor.rgb, smoothstep(0.4, 1.0, deep));
}

// A white hem, and a line before it that comes and goes.
float Surf(float depth, float swell) {
    float wash = depth + (swell - 0.5) * 0.3;
    float breaker = abs(fract(wash * 1.1 + _Time * 0.13) - 0.5);
    return 0.95 * Ramp(0.28, 0.02, wash) + 0.42 * Ramp(0.16, 0.0, breaker) * Ramp(0.95, 0.4, wash);
}

void main() {
    vec2 screen = onScreen.xy / onScreen.z;
    vec4 fine = Ripples(ripplePlaces.zw, rippleLevel);
#ifdef DECALS
    vec4 coarse = Ripples(ripplePlaces.xy, rippleLevel - 1.0);
#else
    vec4 coarse = fine;
#endif
    vec2 slope = (fine.xy - 0.5) * 0.34 + (coarse.xy - 0.5) * 0.26;
#if defined(FFT)
    slope += texture(_WaveMap, world.xz * _WaveMapScale).xy * (0.45 * _WaveAmplitude);
#elif defined(VERTEX_WAVES)
    slope += Waves(world.xz).xy * (0.6 * Ramp(0.03, 0.3, view.y));
#endif
    // How far the ripples bend what is seen through them or in them, as a part of the picture.
    vec2 bend = slope * min(1.8 / onScreen.z, 0.05);

    vec4 ground = texture(_OceanHeightDepthMap, screen);
    float depth = UnpackGround(ground.a), deep = depth * _ReciprocalDepthLimit;
#if defined(MIRRORS) && !defined(FFT)
    ground.rgb = texture(_RefractionMap, screen + bend * Ramp(0.0, 1.0, depth)).rgb;
#elif !defined(MIRRORS)
    ground.rgb = _SandColor.rgb;
#endif

    float foam = Surf(depth, coarse.a);
#ifdef DECALS
    vec2 decal = texture(_DecalMap, screen).rg * IsBound(_DecalMap_TexelSize);
    foam = max(foam, decal.r * (0.42 + 0.56 * coarse.a));
#endif

    float sunlit = Sunlit(shadowPlace);
    vec3 color = WaterColor(deep + dot(slope, vec2(0.5)) * Ramp(1.0, 0.6, deep), ground.rgb);
    color = mix(color, _ShallowWaterColor.rgb, 0.5 * min(foam, 1.0));
    // The ripples gather the sun into a net on the ground.
    color += 0.12 * sunlit * Ramp(0.3, 0.05, fine.b) * Ramp(0.6, 0.15, deep) * coarse.a;
    vec3 light = mix(inShadow, inSun, sunlit);
    color *= light * (1.0 - 0.55 * dot(slope, _SunDirection.xz));

    // Where a ripple leans away from the eye, it shows more of the sky.
    float lean = dot(slope, view.xz);
    float crests = 0.45 * Ramp(0.02, 0.031, lean) + 0.3 * Ramp(0.052, 0.063, lean);
    crests += 0.4 * Ramp(-0.02, 0.1, lean) + 0.9 * Ramp(0.075, 0.12, lean);
    float sheen = mirrored * (0.1 + 0.3 * mirrored * mirrored) + crests * (0.12 + 0.3 * mirrored);
    color = mix(color, mix(clearSky, haze, 0.8 * mirrored), sheen);

#ifdef MIRRORS
    vec4 mirror = texture(_ReflectionMap, screen + bend * vec2(1, 1.6));
    color = mix(color, mirror.rgb, mirror.a * IsBound(_ReflectionMap_TexelSize) * (0.24 + 0.24 * mirrored));
    vec3 facing = normalize(vec3(-slope.x, 1, -slope.y));
    float glint = smoothstep(0.996, 0.9985, dot(facing, normalize(view.xyz + _SunDirection)));
#ifdef FFT
    glint += smoothstep(0.8, 0.9, texture(_SparkleMap, ripplePlaces.zw * 3.0).b) * smoothstep(0.08, 0.12, lean);
#endif
    color += _SunColor * (0.4 * glint * sunlit);
#endif

    // Foam lies on the borders of the cells first, and fills them as it grows.
    float cut = 0.14 + fine.b * 0.95;
    color = mix(color, min(light * 1.08, 0.97), Ramp(-0.06, 0.06, foam - cut) * Ramp(0.08, 0.5, foam));
#ifdef DECALS
    color = mix(color, _FireColor.rgb, decal.g * Ramp(-0.02, 0.1, lean + decal.g * 0.06));
#endif

    result = vec4(mix(color, haze, view.w), 1);
    second = PackDepthNormal(vec3(_WorldToCamera[1].xy * 0.5 + 0.5, distanceAhead));
}
#endif
