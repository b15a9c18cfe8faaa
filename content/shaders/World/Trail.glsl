// The way of a flame. Instances: A, B = ends with half widths, C = colour, D = strength at both ends.
#pragma cull off
#pragma depth test
#pragma blend one one_minus_src_color
#pragma queue 3300
#include "../world.glsl"

VARYING float v_across, v_heat; // 1 at the mouth that it comes from, 0 where it ends
flat VARYING vec4 v_color;

#ifdef VERTEX
void main()
{
    vec4 end = mix(i_a, i_b, a_position.y);
    vec3 side = cross(i_b.xyz - i_a.xyz, _Eye - end.xyz);
    v_across = a_position.x;
    v_heat = mix(i_d.x, i_d.y, a_position.y);
    v_color = i_c;
    gl_Position = _ViewProjection * vec4(end.xyz + side / max(length(side), 1e-5) * v_across * end.w, 1);
}
#else
void main()
{
    float edge = 1. - v_across * v_across, core = edge * edge * edge * edge * v_heat * v_heat;
    float knots = .5 + .5 * cos(38. * v_heat); // where a jet that is faster than sound squeezes itself
    knots *= knots;
    vec3 shine = v_color.rgb * edge * edge * (.4 + .6 * knots) + vec3(1.6, 1.3, 1.4) * core * (.1 + knots);
    o_color = vec4(expose(shine * v_color.a * v_heat), 0);
}
#endif
