// A bell-shaped blur along one way, nine steps wide.
vec4 Blurred(sampler2D picture, vec2 at, vec2 way) {
    return texture(picture, at) * 0.227 +
           (texture(picture, at + way * 1.385) + texture(picture, at - way * 1.385)) * 0.316 +
           (texture(picture, at + way * 3.231) + texture(picture, at - way * 3.231)) * 0.0705;
}
