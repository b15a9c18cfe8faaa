#pragma depth test
#pragma blend src_alpha one_minus_src_alpha
#pragma queue 3000
#include "Unlit.glsl"

#ifdef VERTEX
void main() { place(vec3(0)); }
#else
uniform vec4 _Color;
out vec4 o_color;
void main() { o_color = _Color; }
#endif
