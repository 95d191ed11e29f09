// One colour over the scene, for what authors mark on the ground: it is seen through, and waves do not hide it.

#pragma queue Transparent
#pragma default _Color 1 1 1 1
#pragma pass Main blend=alpha depth=off
#include "Common/Scene.glsl"

#ifdef VERTEX
void main() {
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform vec4 _Color;
out vec4 result;

void main() {
    result = vec4(ToScreen(ToLinear(_Color.rgb)), _Color.a * 0.3);
}
#endif
