// Frosted glass, lit from behind, with fine flutes. Instances: A = centre, B = half width and height.
#pragma cull off
#include "../world.glsl"

VARYING vec3 v_point;
VARYING vec2 v_place; // -1 to 1
VARYING float v_flute;

#ifdef VERTEX
void main()
{
    v_place = a_position.xy;
    v_point = i_a.xyz + vec3(0, a_position.y * i_b.y, a_position.x * i_b.x);
    v_flute = v_point.z * 36.;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
#ifdef INDOORS
    float rim = 1. - .35 * (.5 * v_place.x * v_place.x + .8 * v_place.y * v_place.y);
    float flute = 1. + .10 * sin(6.2832 * v_flute) * smoothstep(.5, .15, fwidth(v_flute));
    finish(pane(v_point.z) * .22 * rim * flute, v_point);
#else
    finish(vec3(0), v_point);
#endif
}
#endif
