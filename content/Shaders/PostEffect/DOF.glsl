// Depth of field. What stands in the middle of the picture is sharp.

#pragma default _SharpRange 0.12
#pragma default _BlurRange 0.35
#pragma default _BlurStep 0.0011
#pragma pass Across depth=off cull=off
#pragma pass Upwards depth=off cull=off
#pragma pass Combine depth=off cull=off
#include "Common/Blur.glsl"
#include "Common/DepthNormal.glsl"
#include "Common/FullScreen.glsl"

#ifndef VERTEX
uniform sampler2D _ColorBuffer, _BlurBuffer, _CameraDepthNormalsTexture;
uniform float _SharpRange, _BlurRange;  // as parts of the distance that is in focus
uniform float _BlurStep;                // as a part of the picture's height

void main() {
#if defined(PASS_Across)
    result = Blurred(_ColorBuffer, place, vec2(_BlurStep * _Projection[0][0] / _Projection[1][1], 0));
#elif defined(PASS_Upwards)
    result = Blurred(_ColorBuffer, place, vec2(0, _BlurStep));
#else
    float focus = UnpackDepth(texture(_CameraDepthNormalsTexture, vec2(0.5)));
    float away = abs(1.0 - focus / max(UnpackDepth(texture(_CameraDepthNormalsTexture, place)), 0.0001));
    result = mix(texture(_ColorBuffer, place), texture(_BlurBuffer, place), smoothstep(_SharpRange, _BlurRange, away));
#endif
}
#endif
