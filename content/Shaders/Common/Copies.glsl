// For the vertices of a mesh that a ParticleRenderer draws once for each particle. Each copy has a turn of its own,
// unless ALIGNED is defined.

#ifdef VERTEX
vec3 TurnedWithCopy(vec3 way) {
#ifdef ALIGNED
    return way;
#else
    float angle = 6.283 * copyShape.y + copyShape.z;
    return vec3(way.x * cos(angle) + way.z * sin(angle), way.y, way.z * cos(angle) - way.x * sin(angle));
#endif
}

// Both in the world.
vec3 PlaceInCopy() {
    return copyPlace.xyz + TurnedWithCopy(position) * vec3(1, copyShape.x, 1) * copyPlace.w;
}

vec3 NormalInCopy() {
    return normalize(TurnedWithCopy(normal) * vec3(copyShape.x, 1, copyShape.x));
}
#endif
