// Coloured light on the road. It fills up instead of adding, so it never burns out.
#pragma blend one one_minus_src_color
#pragma queue 2700
#include "ground.glsl"

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);

void main()
{
    // Brightest at the lamp, which is the patch's near edge; far and sideways it loses itself.
    float aside = v_uv.x * 2. - 1., away = v_uv.y;
    float glow = pow(max(1. - aside * aside, 0.), 2.) * pow(max(1. - away, 0.), 2.2) * smoothstep(0., .12, away);
    float grit = .55 + .9 * texture(_Noise, v_point.xz * 1.7).b;
    vec3 c = pow(max(_Color.rgb, vec3(0)), vec3(2.2)) * glow * grit * 1.1;
    o_color = vec4(expose(c) * v_strength * SEEN, 0);
}
#endif
