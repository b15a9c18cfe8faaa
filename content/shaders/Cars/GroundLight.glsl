// Coloured light on the road. It fills up instead of adding, so it never burns out.
#pragma blend one one_minus_src_color
#pragma queue 2700
#include "ground.glsl"

#ifdef FRAGMENT
uniform vec4 _Color = vec4(1);

void main()
{
    vec2 q = abs(v_uv * 2. - 1.);
    float glow = pow(max(1. - q.x * q.x, 0.), 1.5) * pow(max(1. - q.y * q.y, 0.), 1.5);
    float grit = .55 + .9 * texture(_Noise, v_point.xz * 1.7).b;
    vec3 c = pow(max(_Color.rgb, vec3(0)), vec3(2.2)) * glow * grit * .9;
    o_color = vec4(expose(c) * v_strength * SEEN, 0);
}
#endif
