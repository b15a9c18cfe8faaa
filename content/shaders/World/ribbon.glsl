// Lines of light or shade that face the eye, never thinner than a pixel: what a line loses in width it loses in
// strength, so it neither flickers nor breaks. Instances: A = start and radius, B = end and glow (0 = no halo),
// C = colour, and above 1 that it is a small lamp, which draws out at speed.
#include "../world.glsl"

uniform float _PixelAngle; // width of a pixel one metre away

VARYING vec3 v_point;
VARYING vec2 v_place; // across from -1 to 1, metres along
VARYING vec4 v_color;
VARYING float v_length;

uniform vec4 _Rails; // a colour for both rails, and its share; they alone have a full halo

#ifdef VERTEX
vec3 tubeColor() { return mix(i_c.rgb, 5. * _Rails.rgb, _Rails.a * step(.5, i_b.w)); }

// Widens a radius and returns the strength that is left.
float ribbon(float radius, float widen)
{
    float drawn = i_c.a > 1.5 ? .032 * _Speed : 0.;
    vec3 along = i_b.xyz - i_a.xyz, from = i_a.xyz + along * a_position.y + vec3(drawn * (a_position.y - .5), 0, 0);
    vec3 to = _Eye - from;
    float pixel = _PixelAngle * length(to);
    float width = max(radius, .75 * pixel) + widen;
    v_length = length(along) + drawn;
    v_place = vec2(a_position.x, a_position.y * v_length);
    v_point = from + normalize(cross(along, to)) * a_position.x * width;
    gl_Position = _ViewProjection * vec4(v_point, 1);
    return radius / width * (1. - drawn / v_length);
}
#endif
