// For passes that fill their target: `place` runs from (0, 0) at its bottom left to (1, 1).

varying vec2 place;

#ifdef VERTEX
void main() {
    place = coordinate;
    gl_Position = vec4(position.xy, 0, 1);
}
#else
out vec4 result;
#endif
