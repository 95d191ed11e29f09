#ifdef VERTEX
void main() {
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform vec4 _Color;
out vec4 result;

void main() {
    result = _Color;
}
#endif
