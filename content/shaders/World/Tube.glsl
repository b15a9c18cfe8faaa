// Neon tubes, light rails, lamp strips.
#pragma cull off
#include "ribbon.glsl"

#ifdef VERTEX
void main()
{
    // What stands or lies across the way becomes a veil.
    vec3 across = normalize(cross(i_b.xyz - i_a.xyz, _Eye - i_a.xyz));
    v_color = vec4(tubeColor(), i_c.a) * ribbon(i_a.w, i_c.a > 1.5 ? 0. : .004 * _Speed * abs(across.x));
}
#else
void main()
{
    // The gaps between rails sweep by: their ends fade over the way travelled while the shutter is open.
    float sweep = .008 * _Speed, end = min(v_place.y, v_length - v_place.y);
    float open = sweep > 0. ? smoothstep(-.1, sweep, end) : 1.;
    finish(v_color.rgb * (1. - .35 * v_place.x * v_place.x) * open, v_point);
}
#endif
