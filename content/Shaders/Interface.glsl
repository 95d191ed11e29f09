// Draws all graphics that have no material of their own. With SHAPE it marks the pixels of a mask.
#pragma queue Transparent
#pragma keywords SHAPE
#pragma pass Main blend=premultiplied depth=test cull=off
#include "InterfaceParts.glsl"

#ifndef VERTEX
void main() {
    result = GraphicColor();
#ifdef SHAPE
    if (result.a < 0.25) discard;
#endif
}
#endif
