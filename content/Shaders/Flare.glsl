// The glare of a light in the sky. It lies on the far plane, so whatever stands before it hides it.

#pragma queue Transparent
#pragma default _Size 0.3
#pragma pass Main blend=premultiplied depth=test cull=off

varying vec2 place;

#ifdef VERTEX
uniform vec3 _FlareDirection;
uniform float _Size;  // the tangent of half the angle that it fills

void main() {
    place = position.xy;
    vec3 middle = mat3(_WorldToCamera) * _FlareDirection;
    gl_Position = (_Projection * vec4(middle + vec3(place * _Size, 0), 0)).xyww * vec4(1, 1, 0.999999, 1);
}
#else
uniform vec3 _FlareColor;
out vec4 result;

void main() {
    float far = length(place);
    float halo = pow(max(1.0 - far, 0.0001), 3.0) * 0.8, disc = 1.0 - smoothstep(0.08, 0.1, far);
    float cover = max(halo, disc);
    result = vec4(mix(min(_FlareColor, 1.0), vec3(1), disc) * cover, cover);
}
#endif
