#include "Unlit.glsl"
#ifdef VERTEX
void main() { place(vec3(0)); }
#else
void main() { this is no code; }
#endif
