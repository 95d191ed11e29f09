// The floor of the shipyard's stage: a grid of light that fades out around the ship. With SHADE it is the soft shadow
// below the ship instead, as large as its mesh.

#pragma queue Transparent
#pragma keywords SHADE
#pragma default _Color 0.62 0.86 1 0.5
#pragma default _RadiusRange 5
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off

varying vec2 place;

#ifdef VERTEX
void main() {
#ifdef SHADE
    place = position.xz;
#else
    place = (_ObjectToWorld * vec4(position, 1)).xz;
#endif
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform vec4 _Color;
uniform float _RadiusRange;
out vec4 result;

void main() {
#ifdef SHADE
    float strength = 1.0 - smoothstep(0.0, 9.0, length(place));
#else
    vec2 toLine = abs(fract(place - 0.5) - 0.5) / fwidth(place);
    float strength = max(1.0 - min(toLine.x, toLine.y) * 0.6, 0.0) *
                     (1.0 - smoothstep(0.5, 1.6, length(place) / max(_RadiusRange, 0.01)));
#endif
    result = vec4(_Color.rgb, _Color.a * strength);
}
#endif
