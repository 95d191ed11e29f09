// For a ScreenSpaceProjector: casts _MainTex straight down on whatever is seen, as the shadows of drifting clouds.

#pragma keywords PROCESS_WITH_TRANSPARENCY_DEPTH
#pragma default _Color 0.72 0.78 0.9 1
#pragma default _TileSize 420
#pragma default _Drift 1.2 0.5 0 0
#pragma pass Main blend=multiply depth=off cull=off
#include "Common/DepthNormal.glsl"

varying vec3 onScreen;
flat varying mat4 clipToWorld;

#ifdef VERTEX
void main() {
    vec4 clip = _ObjectToClip * vec4(position, 1);
    onScreen = clip.xyw;
    clipToWorld = inverse(_Projection * _WorldToCamera);
    gl_Position = vec4(clip.xy, 0, clip.w);  // also where the view ends before the quad
}
#else
uniform sampler2D _MainTex, _DepthBufferTexture, _DepthNormalTexture;
uniform vec4 _Color;
uniform float _TileSize;  // in world units
uniform vec2 _Drift;      // in world units a second
out vec4 result;

void main() {
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    float depth = texelFetch(_DepthBufferTexture, pixel, 0).r;
    vec4 world = clipToWorld * vec4(onScreen.xy / onScreen.z, depth * 2.0 - 1.0, 1);
    vec2 inTile = (world.xz / world.w - _Drift * _Time) / _TileSize;
    float shade = smoothstep(0.52, 0.62, textureLod(_MainTex, inTile, 0.0).a);
    if (textureSize(_DepthNormalTexture, 0) == textureSize(_DepthBufferTexture, 0)) {
        vec3 facing = UnpackNormal(texelFetch(_DepthNormalTexture, pixel, 0)) * mat3(_WorldToCamera);
        shade *= smoothstep(-0.1, 0.3, dot(facing, _SunDirection));
    }
    result = mix(vec4(1), _Color, depth < 1.0 ? shade : 0.0);
}
#endif
