// The way of a march: a faint band of _MainTex, over which arrowheads of _MainTex2 run along x, Speed2 of them in a
// second. The areas of the two textures say how often they repeat.
//
// With INDEXED, for arrows that share one material, _TilingScale says that instead (along and across, for each), and
// _Texture2Index chooses among _Color0 to _Color3.

#pragma queue Transparent
#pragma keywords INDEXED
#pragma default _Color 1 1 1 1
#pragma default _Color0 0.45 0.95 0.4 1
#pragma default _Color1 1 0.3 0.22 1
#pragma default _Color2 0.4 0.85 1 1
#pragma default _Color3 1 1 1 1
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off

varying vec2 band, heads;
varying vec4 tint;

#ifdef VERTEX
uniform vec4 _Color, _Color0, _Color1, _Color2, _Color3, _MainTex_ST, _MainTex2_ST, _TilingScale;
uniform float _Time, Speed2, _Texture2Index;

void main() {
#ifdef INDEXED
    band = coordinate * _TilingScale.xy;
    heads = coordinate * _TilingScale.zw;
    tint = color * vec4[](_Color0, _Color1, _Color2, _Color3)[clamp(int(_Texture2Index), 0, 3)];
#else
    band = coordinate * _MainTex_ST.xy + _MainTex_ST.zw;
    heads = coordinate * _MainTex2_ST.xy + _MainTex2_ST.zw;
    tint = color * _Color;
#endif
    heads.x -= fract(_Time * Speed2);
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform sampler2D _MainTex, _MainTex2;
out vec4 result;

void main() {
    float aside = abs(fract(heads.y) * 2.0 - 1.0), soft = fwidth(heads.x) + fwidth(heads.y);
    float fromHead = abs(fract(heads.x + 0.35 * aside) - 0.5);
    float inBand = smoothstep(1.0, 1.0 - 2.0 * soft, aside);
    vec4 under = texture(_MainTex, band) * vec4(1, 1, 1, 0.25), head = texture(_MainTex2, heads);
    result = mix(under, head, smoothstep(0.18 + soft, 0.18 - soft, fromHead)) * tint * vec4(1, 1, 1, inBand);
}
#endif
