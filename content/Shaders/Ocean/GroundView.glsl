// Draws the ground under the water for the sea's views: its colour, and its depth in alpha.
// Defined before this file: LEVEL, the name under which the height of the water is published.

#pragma pass Opaque RenderType=Opaque
#include "Ocean/Ground.glsl"

varying vec4 ground;

#ifdef VERTEX
uniform float LEVEL;

void main() {
    float depth = LEVEL - (_ObjectToWorld * vec4(position, 1)).y;
    ground = vec4(color.rgb, depth);
    gl_Position = _ObjectToClip * vec4(position, 1);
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
