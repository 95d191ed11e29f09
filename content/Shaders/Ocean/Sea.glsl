// The sea, in five variants. Each adds to the one before:
//
//     (none)  for Gles2OceanRTTManager: flat, coloured by depth, with ripples and surf
//     SIMPLE  a second layer of ripples, and what the decal view shows
//     PLANE   the mirror, the colour of the ground, glints
//     VERTEX_WAVES  on the projected grid, with five low waves
//     FFT     with the waves of the OceanWaveRenderer in their place, and sparkles
//
// A view that is not bound counts as empty. Software drivers run both sides of every branch and pay most for textures,
// so the variants differ in how many they read: 2, 4, 6, 6 and 8.

#pragma queue 2400
#pragma keywords SIMPLE PLANE VERTEX_WAVES FFT
#pragma default _DeepWaterColor 0.047 0.31 0.549 1
#pragma default _MiddleWaterColor 0.078 0.576 0.722 1
#pragma default _ShallowWaterColor 0.247 0.863 0.816 1
#pragma default _SandColor 0.9 0.84 0.62 1
#pragma default _SkyColor 0.45 0.7 0.9 1
#pragma default _FireColor 1 0.62 0.22 1
#pragma default _WaveAmplitude 1
#pragma default _RippleSize 24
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
// The renderers of the grid ask for no shadows, but the best light has them on the water too.
#if defined(GRID) && defined(SOFT_SHADOWS) && !defined(SHADOWS)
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
varying float distanceAhead;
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
    const vec4 waves[5] = vec4[](vec4(0.13, 0.35, 0.045, 0.97), vec4(-0.29, 0.43, 0.032, 1.14), vec4(0.62, 0.39, 0.022, 1.35),
                                 vec4(-0.17, 1.03, 0.015, 1.62), vec4(0.83, 1.21, 0.01, 1.91));
    vec3 sum = vec3(0);
    for (int i = 0; i < 5; ++i) {
        float angle = dot(waves[i].xy, at) - waves[i].w * _Time;
        sum += waves[i].z * vec3(waves[i].xy * cos(angle), sin(angle));
    }
    return sum * _WaveAmplitude;
}
#endif

#ifdef VERTEX
uniform float _OceanHeight, _RippleSize;
uniform mat4 _ProjectedGridInterpolationMatrix;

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
    ripplePlaces = vec4(point.xz / vec2(3.1, 2.3) - vec2(0.03, 0.17) * _Time,
                        mat2(0.8, 0.6, -0.6, 0.8) * point.xz + vec2(0.2, -0.07) * _Time) / _RippleSize;
    distanceAhead = DepthNormalOf(point, vec3(0, 1, 0)).z;
    // Whatever the fog, the sea has faded into the sky where the view ends.
    view = vec4(normalize(_Eye - point), max(FogAt(point), smoothstep(0.5, 0.95, distanceAhead)));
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
uniform vec4 _DeepWaterColor, _MiddleWaterColor, _ShallowWaterColor, _SandColor, _SkyColor, _FireColor;
uniform vec4 _GlossyEnvironmentColor;
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 second;

float IsBound(vec4 texelSize) {
    return step(1.5, texelSize.z);
}

float Ramp(float from, float to, float x) {
    return clamp((x - from) / (to - from), 0.0, 1.0);
}

// Before it is lit, on the screen's scale.
vec3 WaterColor(float depth, vec3 ground) {
    float deep = depth * _ReciprocalDepthLimit;
    vec3 color = mix(ground, _ShallowWaterColor.rgb, 0.3 + 0.7 * Ramp(0.0, 0.22, deep));
    color = mix(color, _MiddleWaterColor.rgb, Ramp(0.16, 0.62, deep));
    return mix(color, _DeepWaterColor.rgb, smoothstep(0.45, 1.0, deep));
}

// A white hem, and a line before it that comes and goes.
float Surf(float depth, float swell) {
    float wash = depth + (swell - 0.5) * 0.3;
    float breaker = abs(fract(wash * 1.1 + _Time * 0.13) - 0.5);
    return 1.1 * Ramp(0.26, 0.04, wash) + 0.42 * Ramp(0.16, 0.0, breaker) * Ramp(0.95, 0.4, wash);
}

void main() {
    vec2 screen = onScreen.xy / onScreen.z;
    vec4 fine = texture(_AlphaNormalMap, ripplePlaces.zw);
#ifdef DECALS
    vec4 coarse = texture(_AlphaNormalMap, ripplePlaces.xy);
#else
    vec4 coarse = fine;
#endif
    vec2 slope = (fine.xy - 0.5) * 0.3 + (coarse.xy - 0.5) * 0.3;
#if defined(FFT)
    slope += texture(_WaveMap, world.xz * _WaveMapScale).xy * (0.6 * _WaveAmplitude);
#elif defined(VERTEX_WAVES)
    slope += Waves(world.xz).xy * Ramp(0.03, 0.3, view.y);
#endif
    // How far the ripples bend what is seen through them or in them, as a part of the picture.
    vec2 bend = slope * min(1.5 / onScreen.z, 0.05);

    vec4 ground = texture(_OceanHeightDepthMap, screen);
    float depth = UnpackGround(ground.a);
#if defined(MIRRORS) && !defined(FFT)
    ground.rgb = texture(_RefractionMap, screen + bend * Ramp(0.0, 1.0, depth)).rgb;
#elif !defined(MIRRORS)
    ground.rgb = _SandColor.rgb;
#endif

    float foam = Surf(depth, coarse.a), fire = 0.0;
#ifdef DECALS
    vec2 decal = texture(_DecalMap, screen).rg * IsBound(_DecalMap_TexelSize);
    foam = max(foam, decal.r * (0.4 + 1.2 * coarse.a));
    fire = decal.g;
#endif

    float sunlit = Sunlit(shadowPlace);
    vec3 light = _AmbientSky + _SunColor * (max(_SunDirection.y, 0.0) * sunlit);
    vec3 own = ToLinear(mix(WaterColor(depth, ground.rgb), _ShallowWaterColor.rgb, 0.4 * min(foam, 1.0)));
    // Water carries light into the shadows.
    vec3 color = own * (light * 0.85 + _SunColor * 0.1 + _AmbientSky * 0.6) * (1.0 - dot(slope, _SunDirection.xz));

    // Where a ripple leans away from the eye, it shows more of the sky.
    float lean = dot(slope, view.xz), grazing = 1.0 - clamp(view.y - lean, 0.0, 1.0);
    float mirrored = grazing * grazing;
    mirrored *= mirrored;
    float sheen = 0.012 + mirrored * (0.08 + 0.3 * mirrored * mirrored) + smoothstep(0.025, 0.075, lean) * (0.035 + 0.2 * mirrored);
    vec3 sky = mix(ToLinear(_SkyColor.rgb) * (_AmbientSky + 0.4 * _SunColor.g), _FogColor, 0.7 * mirrored);
#ifdef FFT
    sky = mix(sky, 2.0 * _GlossyEnvironmentColor.rgb, 0.1);
#endif
    color = mix(color, sky, sheen);

#ifdef MIRRORS
    vec4 mirror = texture(_ReflectionMap, screen + bend * vec2(1, 1.6));
    color = mix(color, ToLinear(mirror.rgb), mirror.a * IsBound(_ReflectionMap_TexelSize) * (0.14 + 0.3 * mirrored));
    vec3 facing = normalize(vec3(-slope.x, 1, -slope.y));
    float glint = smoothstep(0.996, 0.9985, dot(facing, normalize(view.xyz + _SunDirection)));
#ifdef FFT
    glint += smoothstep(0.8, 0.9, texture(_SparkleMap, ripplePlaces.zw * 3.0).b) * smoothstep(0.08, 0.12, lean);
#endif
    color += _SunColor * (0.5 * glint * sunlit);
#endif

    // Foam lies on the borders of the cells first, and fills them as it grows.
    float cut = 0.12 + fine.b * 0.95;
    float white = smoothstep(cut - 0.07, cut + 0.07, foam) * Ramp(0.1, 0.5, foam);
    color = mix(color, vec3(dot(light, vec3(0.25))) + 0.4 * _AmbientSky + 0.15 * light, white);
#ifdef DECALS
    color = mix(color, ToLinear(_FireColor.rgb), fire * smoothstep(-0.02, 0.1, lean + fire * 0.06));
#endif

    result = vec4(ToScreen(mix(color, _FogColor, view.w)), 1);
    second = PackDepthNormal(vec3(_WorldToCamera[1].xy * 0.5 + 0.5, distanceAhead));
}
#endif
