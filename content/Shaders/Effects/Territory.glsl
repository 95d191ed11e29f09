// An alliance's ground on the sea: a line along its border, and its colour fading inwards. The line is broken where the
// ground is inactive. While something is placed, a grid shows the tiles, and what is free is filled.
//
// By itself it fills a square of the object's own size, in units of a tile.
//
// With TILES it draws the tiles of a map, which may join in any shape. Then the vertices bring all that differs:
//
//     coordinate        the corner of the tile
//     secondCoordinate  the same corner of a cell in an atlas of 8 x 8, whose number stands for the tile's border
//     thirdCoordinate   x is 1 where the ground is inactive
//     color             white where nobody has ground; the alpha is 1 where the tile is free

#pragma queue Transparent
#pragma keywords TILES
#pragma default _Color 1 1 1 1
#pragma default _Grid 0
#pragma default _Fill 0
#pragma default _Inactive 0
#pragma default IsShowBaseGrid 0
#pragma tag RenderType=Transparent
#pragma pass Main blend=alpha depth=test cull=off

varying vec2 place;
#ifdef TILES
flat varying vec4 tint;
flat varying int border;
flat varying float inactive;
#else
flat varying vec2 size;
#endif

#ifdef VERTEX
#ifdef TILES
// By the atlas's cells: the sides of the tile that are border (left, up, right, down from 1 to 8), and the corners that
// it only touches (left up, right up, right down, left down from 16 to 128).
const int Borders[47] = int[](15, 7, 14, 13, 11, 3, 6, 12, 9, 5, 10, 1, 2, 4, 8,              //
                              67, 134, 28, 41,                                                //
                              97, 33, 65, 194, 130, 66, 148, 20, 132, 56, 24, 40,             //
                              240, 112, 224, 208, 176, 144, 48, 96, 192, 80, 160, 16, 32, 64, 128, 0);
#endif

void main() {
#ifdef TILES
    place = coordinate;
    ivec2 cell = ivec2(round(secondCoordinate * 8.0 - coordinate));
    border = Borders[clamp(cell.x + 8 * cell.y, 0, 46)];
    tint = color;
    inactive = thirdCoordinate.x;
#else
    size = vec2(length(_ObjectToWorld[0].xyz), length(_ObjectToWorld[1].xyz));
    place = coordinate * size;
#endif
    gl_Position = _ObjectToClip * vec4(position, 1);
}
#else
uniform vec4 _Color;
uniform float _Grid, _Fill, _Inactive, IsShowBaseGrid;
out vec4 result;

// How far it is to the border, given the ways to the nearest sides. Its corners are round.
float FromBorder(vec2 inwards) {
    const float Round = 0.4;
    vec2 beyond = Round - inwards;
    return beyond.x > 0.0 && beyond.y > 0.0 ? Round - length(beyond) : min(inwards.x, inwards.y);
}

// The line, and what lies within it.
vec2 Ground(float edge, vec2 inwards, float isBroken) {
    float soft = max(fwidth(edge), 0.001);
    float line = clamp(0.5 + (0.045 - abs(edge - 0.1)) / soft, 0.0, 1.0);
    float along = inwards.x < inwards.y ? place.y : place.x;
    line *= mix(1.0, step(0.45, fract(along)), isBroken);
    float within = clamp(0.5 + (edge - 0.1) / soft, 0.0, 1.0);
    return vec2(line * 0.95, within * (0.04 + 0.34 * pow(clamp((1.0 - edge) / 0.9, 0.0, 1.0), 1.7)));
}

float GridLines() {
    vec2 width = fwidth(place), fromLine = abs(fract(place + 0.5) - 0.5) / width;
    vec2 lines = clamp(1.3 - fromLine, 0.0, 1.0);
    return max(lines.x, lines.y);
}

void main() {
#ifdef TILES
    const float Far = 9.0;
    bvec4 sides = notEqual(ivec4(border) & ivec4(1, 2, 4, 8), ivec4(0));
    bvec4 corners = notEqual(ivec4(border) & ivec4(16, 32, 64, 128), ivec4(0));
    vec2 inwards = vec2(min(sides.x ? place.x : Far, sides.z ? 1.0 - place.x : Far),
                        min(sides.w ? place.y : Far, sides.y ? 1.0 - place.y : Far));
    float edge = FromBorder(inwards);
    if (corners.x) edge = min(edge, distance(place, vec2(0, 1)));
    if (corners.y) edge = min(edge, distance(place, vec2(1, 1)));
    if (corners.z) edge = min(edge, distance(place, vec2(1, 0)));
    if (corners.w) edge = min(edge, distance(place, vec2(0, 0)));
    vec2 ground = tint.rgb == vec3(1) ? vec2(0) : Ground(edge, inwards, inactive);
    float fill = 0.1 * tint.a * IsShowBaseGrid, lines = 0.34 * GridLines() * IsShowBaseGrid;
    vec3 shown = mix(tint.rgb, vec3(1), 0.25 * ground.x);
    float alpha = max(max(ground.x, ground.y), fill);
    result = vec4(mix(shown, vec3(1), lines * (1.0 - ground.x)), max(alpha, lines));
#else
    vec2 inwards = min(place, size - place);
    float edge = FromBorder(inwards);
    vec2 ground = Ground(edge, inwards, _Inactive);
    float inside = clamp(0.5 + (edge - 0.1) / max(fwidth(edge), 0.001), 0.0, 1.0);
    result = vec4(mix(_Color.rgb, vec3(1), 0.25 * ground.x),
                  max(max(ground.x, ground.y), inside * max(_Grid * GridLines(), _Fill)));
#endif
}
#endif
