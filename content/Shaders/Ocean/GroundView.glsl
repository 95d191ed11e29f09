// Draws the ground under the water for the sea's views: its colour, and its depth in alpha.
// Defined before this file: LEVEL, the name under which the height of the water is published.

#pragma pass Opaque RenderType=Opaque
#include "Ocean/Ground.glsl"

varying vec4 ground;

#ifdef VERTEX
uniform float LEVEL;
uniform vec3 _Eye;

void main() {
    vec4 place = _ObjectToWorld * vec4(position, 1);
    float depth = LEVEL - place.y;
    ground = vec4(color.rgb, depth);
    // Water bends the view down: the lower the eye, the higher it sees the ground, and no slope hides the one behind.
    float rise = normalize(_Eye - place.xyz).y;
    place.y += max(depth, 0.0) * (1.0 - rise * inversesqrt(1.2 + rise * rise));
    gl_Position = _Projection * (_WorldToCamera * place);
    // The near plane is laid on the water, so what stands above costs no pixels. Walls are left out as well: their
    // feet would shine through the water as boxes.
    bool isWall = normalize(mat3(_ObjectToWorld) * normal).y < 0.3;
    gl_Position.z = (isWall ? -1.0 : 0.2 * (depth + Dry)) - gl_Position.w;
}
#else
out vec4 result;

void main() {
    result = vec4(ground.rgb, PackGround(ground.a));
}
#endif
