// A lamp that shines into the eye. Instances: A = centre and radius, B = the way it shines (0: everywhere), C = colour
// and strength.
#pragma cull off
#pragma depth test
#pragma blend one one_minus_src_color
#pragma queue 3400
#include "../world.glsl"

VARYING vec2 v_place;
flat VARYING vec3 v_color;

#ifdef VERTEX
void main()
{
    vec3 to = _Eye - i_a.xyz;
    float far = length(to);
    to /= far;
    float facing = dot(i_b.xyz, i_b.xyz) < .01 ? 1. : smoothstep(.2, 1., dot(normalize(i_b.xyz), to));
    vec3 right = normalize(cross(vec3(0, 1, 0), to)), up = cross(to, right);
    v_place = a_position.xy;
    v_color = i_c.rgb * i_c.a * facing;
    // Before the glass of the lamp, or the car's own nose would cut it.
    gl_Position = _ViewProjection * vec4(i_a.xyz + to * min(i_a.w, .5 * far) + i_a.w * (right * v_place.x + up * v_place.y), 1);
}
#else
void main()
{
    float r = length(v_place);
    float glow = pow(max(1. - r, 0.), 3.), rays = exp(-14. * abs(v_place.y)) * pow(max(1. - abs(v_place.x), 0.), 2.);
    o_color = vec4(expose(v_color * (glow + .35 * rays)), 0);
}
#endif
