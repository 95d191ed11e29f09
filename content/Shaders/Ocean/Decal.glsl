// For the layer of the decal view: soft shapes, which the sea cuts into foam. Red is foam, green the glow of fire; both
// add up, and are scaled by the alpha of the vertices and of _Color. The shape fills the texture coordinates:
//
//     (none)  a blot
//     RING    as it spreads from a splash
//     WAKE    for trails: x runs along it, up to where it begins softly, and y across
//     SHIP    all that a sailing ship stirs up: the bow is near y = 1, and the hull three tenths long and a fifth wide

#pragma queue Transparent
#pragma keywords RING WAKE SHIP
#pragma default _Color 1 0 0 1
#pragma pass Main blend=add depth=off cull=off

varying vec2 place;
varying vec2 amounts;

#ifdef VERTEX
uniform vec4 _Color;

void main() {
    place = coordinate;
    amounts = _Color.rg * _Color.a * color.a;
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
out vec4 result;

float Bell(float x) {
    return exp(-x * x);
}

void main() {
#if defined(SHIP)
    // In lengths of the hull behind the bow, and in half its widths from the keel.
    float behind = (0.98 - place.y) / 0.3, aside = abs(place.x - 0.5) * 10.0;
    float arm = 1.25 * sqrt(smoothstep(-0.04, 0.4, behind)) + 0.95 * max(behind - 0.25, 0.0);
    float arms = Bell((aside - arm) / (0.38 + 0.18 * behind)) * exp(-0.62 * behind);
    float churn = Bell(aside / (0.65 + 0.2 * behind)) * smoothstep(0.7, 0.95, behind) * exp(0.55 * (1.0 - behind));
    float between = 0.24 * smoothstep(arm, arm - 1.0, aside);
    float shape = max(max(arms, churn), between) * smoothstep(-0.06, -0.01, behind) * smoothstep(0.0, 0.3, place.y);
#elif defined(WAKE)
    float aside = abs(place.y * 2.0 - 1.0);
    float shape = (0.85 * Bell(aside * 3.0) + 0.45 * Bell((aside - 0.72) * 6.0) + 0.15) *
                  smoothstep(1.0, 0.85, aside) * smoothstep(1.0, 0.6, place.x);
#elif defined(RING)
    float outwards = length(place * 2.0 - 1.0);
    float shape = (0.7 * Bell((outwards - 0.7) * 6.0) + 0.3) * smoothstep(1.0, 0.8, outwards);
#else
    float shape = smoothstep(1.0, 0.2, length(place * 2.0 - 1.0));
#endif
    result = vec4(amounts * shape, 0, 0);
}
#endif
