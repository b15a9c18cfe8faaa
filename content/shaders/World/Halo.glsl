// The glow of a tube in damp air. It fills up instead of adding, so it never burns out. The windows of cars dim it.
#pragma cull off
#pragma depth test
#pragma blend one one_minus_src_color
#pragma queue 2800
#include "ribbon.glsl"

#ifdef VERTEX
void main()
{
    ribbon(i_a.w * 11., 0.);
    v_color = vec4(tubeColor() * i_b.w, i_a.w * 11.);
}
#else
void main()
{
    float end = min(v_place.y, v_length - v_place.y);
    float edge = 1. - abs(v_place.x);
    vec3 c = v_color.rgb * .016 * edge * edge * edge * smoothstep(0., v_color.a, end);
    o_color = vec4(expose(c), 0);
}
#endif
