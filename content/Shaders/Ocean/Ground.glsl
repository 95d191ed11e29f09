// How the views of the ground hold a depth in one byte: finely near the shore, and from a little above the water on,
// so that the shore itself is never blended with what the view leaves out. White is deep water.

uniform float _ReciprocalDepthLimit;

const float Dry = 0.32;  // how far above the water the view begins, in world units: less than any deck

float PackGround(float depth) {
    return sqrt(clamp((depth + Dry) / (1.0 / _ReciprocalDepthLimit + Dry), 0.0, 1.0));
}

// In world units.
float UnpackGround(float held) {
    return held * held * (1.0 / _ReciprocalDepthLimit + Dry) - Dry;
}
