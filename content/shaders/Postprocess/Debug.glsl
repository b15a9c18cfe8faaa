// A picture as it is: colour in the first pass, alpha in the second.
#pragma passes 2
#include "fullscreen.glsl"

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec4 c = texture(_MainTex, v_uv);
    o_color = vec4(PASS == 0 ? c.rgb : c.aaa, 1);
}
#endif
