// What depth of field spreads: the scene with its glow; alpha stays.
#include "fullscreen.glsl"
#include "glow.glsl"

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec4 c = texture(_MainTex, v_uv);
    o_color = vec4(withGlow(c.rgb, glow(v_uv)), c.a);
}
#endif
