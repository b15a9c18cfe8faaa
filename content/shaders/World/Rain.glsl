// Streaks of rain in a box that travels with the eye. Instances: A = place in the box and half the thickness.
#pragma cull off
#pragma depth test
#pragma blend src_alpha one_minus_src_alpha
#pragma queue 3300
#include "../world.glsl"

uniform vec4 _RainWay;    // how far all drops have fallen
uniform vec4 _RainStreak; // how far they move in an instant, as the camera sees it
uniform vec4 _RainCenter;

VARYING vec3 v_point;
VARYING vec2 v_place;
flat VARYING float v_density;

#ifdef VERTEX
void main()
{
    const vec3 box = vec3(26, 12, 20);
    vec3 corner = _RainCenter.xyz - .5 * box;
    vec3 drop = corner + mod(i_a.xyz + _RainWay.xyz - corner, box);
    float far = distance(_Eye, drop);
    // Thinner than a pixel it would flicker: then it is fainter instead.
    float thick = max(i_a.w, .0006 * far);
    vec3 side = normalize(cross(_RainStreak.xyz, _Eye - drop) + vec3(1e-6));
    v_place = a_position.xy;
    v_density = (i_a.w / thick) * (1. - smoothstep(10., 14., far)) * smoothstep(.4, 1.2, far) * step(0., drop.y);
    v_point = drop + .5 * _RainStreak.xyz * a_position.y + side * thick * a_position.x;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    float density = v_density * (1. - abs(v_place.y));
    if (density < .004) discard;
    finishClear(2.6 * light(v_point, vec3(0, 1, 0)) + .12, density, v_point);
}
#endif
