// Spreads the edges of all pieces over the gaps between them, and fills the rest with _Color: read smaller, as on thin
// slivers of skin, the map would else give dark dashes.
#include "../../Postprocess/fullscreen.glsl"

#ifdef FRAGMENT
uniform vec4 _Color;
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
    o_color = here.a > .2 ? here : vec4(_Color.rgb, .5);
}
#endif
