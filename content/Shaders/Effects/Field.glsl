// Shields: particles of faceted glass, clear where the eye looks through them and bright at their edges. Bands of light
// run up them, and they end at the sea.

#pragma queue Transparent
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test
#define ALIGNED
#include "Common/Copies.glsl"
#include "Common/Scene.glsl"

varying vec4 tint;
varying float height;

#ifdef VERTEX
void main() {
    vec3 world = PlaceInCopy(), facing = NormalInCopy();
    float edge = 1.0 - abs(dot(facing, normalize(_Eye - world)));
    float band = pow(0.5 + 0.5 * sin(facing.y * 5.0 + facing.x * 2.0 - _Time * 2.5), 6.0);
    tint = vec4(mix(copyColor.rgb, vec3(1), 0.45 * (edge * edge + band)), copyColor.a * (0.1 + 0.8 * edge * edge + 0.2 * band));
    height = world.y / copyPlace.w;
    gl_Position = _ObjectToClip * vec4(world, 1);
}
#else
out vec4 result;

void main() {
    result = vec4(tint.rgb, height < 0.0 ? 0.0 : tint.a * (1.0 + 2.0 * smoothstep(0.1, 0.0, height)));
}
#endif
