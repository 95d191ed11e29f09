// Lines a unit apart on the sea.

#pragma queue Transparent
#pragma default _Color 1 1 1 1
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off

varying vec2 cell;

#ifdef VERTEX
void main() {
    cell = (_ObjectToWorld * vec4(position, 1)).xz;
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform vec4 _Color;
out vec4 result;

void main() {
    vec2 width = fwidth(cell), fromLine = abs(fract(cell + 0.5) - 0.5) / width;
    vec2 line = clamp(1.0 - fromLine, 0.0, 1.0) * clamp(0.5 / width - 1.0, 0.0, 1.0);
    result = vec4(_Color.rgb, _Color.a * max(line.x, line.y));
}
#endif
