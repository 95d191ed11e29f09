// Lights without a body, in the colours of their vertices. They are blended, not added: added light turns pink on the
// blue sea. The shape fills the texture coordinates:
//
//     (none)  a spark with a hot core
//     GLOW    a soft haze
//     RING    a thin ring that fades inwards
//     STREAK  for trails and lines: x runs along it, y across

#pragma queue Transparent
#pragma keywords GLOW RING STREAK
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off

varying vec2 place;
varying vec4 tint;

#ifdef VERTEX
void main() {
    place = coordinate * 2.0 - 1.0;
    tint = color;
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
out vec4 result;

void main() {
#ifdef STREAK
    float inwards = 1.0 - abs(place.y);
#else
    float inwards = max(1.0 - length(place), 0.0);
#endif
#if defined(GLOW)
    float cover = inwards * inwards * (3.0 - 2.0 * inwards), heat = 0.0;
#elif defined(RING)
    float rim = smoothstep(0.1, 0.05, inwards);
    float cover = smoothstep(0.0, 0.025, inwards) * max(rim, 0.45 * smoothstep(0.45, 0.0, inwards)), heat = 0.3 * rim;
#else
    float cover = smoothstep(0.0, 0.55, inwards), heat = 0.6 * smoothstep(0.5, 1.0, inwards);
#endif
    result = vec4(mix(tint.rgb, vec3(1, 1, 0.9), heat * tint.a), tint.a * cover);
}
#endif
