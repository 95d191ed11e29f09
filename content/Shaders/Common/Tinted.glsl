varying vec2 place;
varying vec4 tint;

#ifdef VERTEX
uniform vec4 _Color;
uniform vec4 _MainTex_ST;

void main() {
    place = coordinate * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = color * _Color;
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform sampler2D _MainTex;
out vec4 result;

void main() {
    result = texture(_MainTex, place) * tint;
}
#endif
