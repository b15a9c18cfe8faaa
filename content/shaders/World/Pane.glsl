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
    // The city behind it: roofs without an edge, and a few lit windows as soft spots.
    float house = floor(v_point.z * .55), roof = 1.7 + 2.6 * fract(sin(house * 12.99) * 437.5), below = roof - v_point.y;
    vec2 spot = vec2(v_point.z * 1.9, v_point.y * 1.7), id = floor(spot);
    float odds = fract(sin(dot(id, vec2(127.1, 311.7))) * 43758.5);
    float city = smoothstep(-.12, .12, below), lamp = city * step(.8, odds) * smoothstep(.42, 0., length(spot - id - .35 - .3 * fract(odds * vec2(17, 31))));
    finish(pane(v_point.z) * .26 * rim * flute * (1. - .55 * city) + vec3(1, .62, .30) * .5 * (odds - .76) * lamp * flute, v_point);
#else
    finish(vec3(0), v_point);
#endif
}
#endif
