// Masts and fence posts. While the shutter is open near ones pass a part of the picture and become veils.
#pragma cull off
#pragma depth test
#pragma blend src_alpha one_minus_src_alpha
#pragma queue 2600
#include "ribbon.glsl"

#ifdef VERTEX
void main()
{
    vec3 along = i_b.xyz - i_a.xyz, across = normalize(cross(along, _Eye - i_a.xyz));
    v_color = vec4(i_c.rgb, ribbon(i_a.w, .006 * _Speed * abs(across.x)));
}
#else
void main()
{
    vec3 n = normalize(_Eye - v_point);
    finishClear(v_color.rgb * light(v_point, n), v_color.a, v_point);
}
#endif
