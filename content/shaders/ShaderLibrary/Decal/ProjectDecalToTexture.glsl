#include "decal.glsl"

#ifndef VERTEX
void main() { o_color = printed(); }
#endif
