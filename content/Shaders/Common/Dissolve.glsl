// A surface that comes into being from its foot up, behind a glowing edge. Nothing is there while Dissolve or
// _XiaoRong is 0, and all of it when both are 1.

#pragma default Dissolve 1
#pragma default _XiaoRong 1
#pragma default _DissolveHeight 4
#pragma default _Edge 0.01
#pragma default _EdgeAround 0.14
#pragma default _EdgeAroundPower 3.62
#pragma default _EdgeAroundHDR 1.848
#pragma default _EdgeDistortion 0.2
#pragma default _EdgeColor 0.3 0.85 1 1
#pragma default _RimColor 1 1 1 1
#pragma default _RimPower 1.6

#ifdef FRAGMENT
uniform float Dissolve, _XiaoRong;
uniform float _DissolveHeight;  // in the model's units: half of the time passes below it
uniform float _Edge, _EdgeAround, _EdgeAroundPower, _EdgeAroundHDR, _EdgeDistortion, _RimPower;
uniform vec4 _EdgeColor, _RimColor;

// How long ago this place of the model appeared, as a part of the whole time; not above 0 while it has not.
float SinceAppearing(vec3 place) {
    float height = max(place.y + 0.5, 0.0) * 2.0;
    float block = fract(sin(dot(floor(place * 5.0 + 0.37), vec3(12.99, 78.23, 37.72))) * 43758.55);
    float moment = mix(height / (height + _DissolveHeight), block, clamp(_EdgeDistortion, 0.0, 1.0) * 0.6);
    return min(Dissolve, _XiaoRong) * (1.0 + _Edge + _EdgeAround) - moment;
}

vec3 Dissolved(vec3 color, vec3 place, float turnedAway) {
    float since = SinceAppearing(place);
    if (since <= 0.0) discard;
    float edge = pow(clamp(1.0 - (since - _Edge) / max(_EdgeAround, 0.0001), 0.0001, 1.0), _EdgeAroundPower);
    float rim = pow(clamp(turnedAway, 0.0001, 1.0), _RimPower) * clamp(1.0 - min(Dissolve, _XiaoRong), 0.0, 0.5);
    return mix(mix(color, _RimColor.rgb, rim), _EdgeColor.rgb * _EdgeAroundHDR, edge);
}
#endif
