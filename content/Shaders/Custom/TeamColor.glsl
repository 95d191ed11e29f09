// An alliance's flag: the shape, dyed where the mask covers it, under the icon. TeamColorShader.cpp does the same.

#pragma default _Color 1 1 1 1
#pragma default _multiple 1
#pragma pass Main depth=off cull=off

varying vec2 place;

#ifdef VERTEX
void main() {
    place = coordinate;
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform sampler2D _ShapeTex, _MaskTex, _IconTex;
uniform vec4 _ShapeTex_ST, _MaskTex_ST, _IconTex_ST;
uniform vec4 _Color;
uniform float _multiple;
out vec4 result;

// A picture that is missing has no area.
vec4 Layer(sampler2D picture, vec4 area) {
    return area.x == 0.0 ? vec4(0) : texture(picture, place * area.xy + area.zw);
}

void main() {
    vec4 shape = Layer(_ShapeTex, _ShapeTex_ST), mask = Layer(_MaskTex, _MaskTex_ST), icon = Layer(_IconTex, _IconTex_ST);
    vec3 cloth = mix(shape.rgb, mask.rgb * min(_Color.rgb * _multiple, 1.0), mask.a);
    result = vec4(mix(cloth, icon.rgb, icon.a), shape.a);
}
#endif
