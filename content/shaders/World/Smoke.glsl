// Round puffs of smoke and spray, lit by the place.
// Instances: A = centre and radius, B = speed and turn, C = colour and density, D = share of its life.
#pragma cull off
#pragma depth test
#pragma blend src_alpha one_minus_src_alpha
#pragma queue 3200
#include "../world.glsl"

VARYING vec3 v_point;
VARYING vec2 v_place;
flat VARYING vec4 v_color;
flat VARYING vec2 v_seed;

#ifdef VERTEX
void main()
{
    vec3 to = normalize(_Eye - i_a.xyz), right = normalize(cross(vec3(0, 1, 0), to)), up = cross(to, right);
    float s = sin(i_b.w), c = cos(i_b.w);
    v_place = a_position.xy;
    vec2 turned = vec2(c * v_place.x - s * v_place.y, s * v_place.x + c * v_place.y) * i_a.w;
    v_point = i_a.xyz + right * turned.x + up * turned.y;
    v_color = i_c;
    v_seed = vec2(i_d.y * .37, i_d.y * .71);
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    float r = length(v_place);
    if (r >= 1.) discard;
    float cloud = texture(_Noise, v_place * .06 + v_seed).r;
    float density = v_color.a * smoothstep(1., .1, r) * smoothstep(.1, .8, cloud + .35 - .5 * r) * smoothstep(-.02, .25, v_point.y);
    vec3 c = v_color.rgb * light(v_point, normalize(vec3(v_place.x * .5, 1, 0)));
    finishClear(c, density, v_point);
}
#endif
