// A plain copy.
#include "fullscreen.glsl"

#ifdef FRAGMENT
out vec4 o_color;

void main() { o_color = texture(_MainTex, v_uv); }
#endif
