// The axes of the grading table: colours as the screen has them, crowded towards the top so that there is room above
// white. White itself falls on an entry, the 25th of 32.

const float LutStretch = 48.0 / 31.0;

vec3 ToLutPlace(vec3 color) {
    return min(color * LutStretch / (color + 1.0), 1.0);
}

vec3 FromLutPlace(vec3 place) {
    return place / (LutStretch - place);
}
