// Spreads the edges of all pieces over the gaps between them, or seams would show when the map is read smaller.
#include "../../Postprocess/fullscreen.glsl"

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec4 here = texture(_MainTex, v_uv);
    for (int i = 0; i < 24 && here.a < .2; i++)
    {
        float angle = float(i) * 2.4, reach = 1. + float(i) * .35;
        vec4 near = texture(_MainTex, v_uv + vec2(cos(angle), sin(angle)) * reach * _TexelSize.xy);
        if (near.a > .2) here = near;
    }
    o_color = here;
}
#endif
