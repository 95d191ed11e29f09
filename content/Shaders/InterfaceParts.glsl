// What all shaders of the interface share. They write premultiplied colours.

varying vec2 place;
varying vec4 tint;

#ifdef VERTEX
void main() {
    place = coordinate;
    tint = vec4(color.rgb * color.a, color.a);
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform sampler2D _MainTex;
uniform float _StraightAlpha;  // 1 while the texture is not premultiplied
out vec4 result;

vec4 GraphicColor() {
    vec4 texel = texture(_MainTex, place);
    return vec4(texel.rgb * mix(1.0, texel.a, _StraightAlpha), texel.a) * tint;
}
#endif
