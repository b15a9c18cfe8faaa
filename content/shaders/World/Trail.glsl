// The way of a flame. Instances: A, B = ends with half widths, C = colour, D = strength at both ends.
#pragma cull off
#pragma depth test
#pragma blend one one_minus_src_color
#pragma queue 3300
#include "../world.glsl"

VARYING float v_across;
VARYING vec3 v_color;

#ifdef VERTEX
void main()
{
    vec4 end = mix(i_a, i_b, a_position.y);
    vec3 side = cross(i_b.xyz - i_a.xyz, _Eye - end.xyz);
    v_across = a_position.x;
    v_color = i_c.rgb * i_c.a * mix(i_d.x, i_d.y, a_position.y);
    gl_Position = _ViewProjection * vec4(end.xyz + side / max(length(side), 1e-5) * v_across * end.w, 1);
}
#else
void main()
{
    float edge = 1. - v_across * v_across;
    o_color = vec4(expose(v_color * edge * edge), 0);
}
#endif
