// Lines of one colour for developers, as wide on the screen at any distance. The normal leads to the line's other end,
// and coordinate.x is the side of the line, 1 or -1.

#pragma queue Transparent
#pragma default _Color 1 1 1 1
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off

#ifdef VERTEX
const float HalfWidth = 0.003;  // of half the screen's height
const float Near = 0.05;

// An end behind the eye has no place on the screen, so the line is cut before it.
vec4 Before(vec4 end, vec4 other) {
    return end.w < Near && other.w > Near ? mix(end, other, (Near - end.w) / (other.w - end.w)) : end;
}

void main() {
    vec4 here = _ObjectToClip * vec4(position, 1), there = _ObjectToClip * vec4(position + normal, 1);
    vec4 end = Before(here, there), other = Before(there, here);
    vec2 shape = vec2(_Projection[1][1] / _Projection[0][0], 1);
    vec2 along = (other.xy / other.w - end.xy / end.w) * shape;
    vec2 aside = vec2(-along.y, along.x) / max(length(along), 1e-6) * coordinate.x * HalfWidth;
    gl_Position = end + vec4(aside / shape * end.w, 0, 0);
}
#else
uniform vec4 _Color;
out vec4 result;

void main() {
    result = _Color;
}
#endif
