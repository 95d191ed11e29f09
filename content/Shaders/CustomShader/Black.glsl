// The outline of a model that is not to be known yet, with just enough light to tell its faces apart.

#pragma default _Color 0.06 0.08 0.12 1
#pragma tag RenderType=Opaque
#include "Common/DepthNormal.glsl"

varying float shade;
varying vec3 depthNormal;

#ifdef VERTEX
void main() {
    vec3 facing = normalize(mat3(_ObjectToWorld) * normal);
    shade = 1.0 + 0.5 * dot(facing, _SunDirection);
    depthNormal = DepthNormalOf((_ObjectToWorld * vec4(position, 1)).xyz, facing);
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform vec4 _Color;
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 second;

void main() {
    result = vec4(_Color.rgb * shade, 1);
    second = PackDepthNormal(depthNormal);
}
#endif
