// A smaller copy: the mean of what each of its pixels covers, or thin lines would flicker. _TexelSize is the target's.
#include "fullscreen.glsl"

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec4 sum = vec4(0);
    for (int i = 0; i < 16; i++) sum += texture(_MainTex, v_uv + (vec2(i % 4, i / 4) - 1.5) * .25 * _TexelSize.xy);
    o_color = sum / 16.;
#ifdef OPAQUE
    o_color.a = 1.;
#endif
}
#endif
