// Short-lived light: exhaust flames, nitro, sparks; drawn out along the way it flies. Instances as in Smoke.
#pragma cull off
#pragma depth test
#pragma blend one one_minus_src_color
#pragma queue 3300
#include "../world.glsl"

VARYING vec2 v_place;
flat VARYING vec4 v_color;

#ifdef VERTEX
void main()
{
    vec3 to = normalize(_Eye - i_a.xyz), along = i_b.xyz;
    along = length(along) < .01 ? vec3(0, 1, 0) : normalize(along);
    vec3 across = normalize(cross(along, to));
    float reach = 1. + min(length(i_b.xyz) * .12, 3.);
    v_place = a_position.xy;
    v_color = i_c * vec4(1, 1, 1, 1. - i_d.x);
    gl_Position = _ViewProjection * vec4(i_a.xyz + i_a.w * (across * v_place.x + along * v_place.y * reach), 1);
}
#else
void main()
{
    float r = length(v_place);
    float core = smoothstep(.5, 0., r), glow = smoothstep(1., 0., r);
    o_color = vec4(expose(v_color.a * (v_color.rgb * glow * glow * 2. + vec3(6) * core * core)), 0);
}
#endif
