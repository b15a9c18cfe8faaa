// The light of a car's lamps as it reaches an eye far away: a line that is never thinner than a pixel, and a glow round
// it that fills up instead of adding. From near, the lamp itself shows and the line is gone.
#pragma keywords STUDIO
#pragma cull off
#pragma depth test
#pragma blend one one_minus_src_color
#pragma queue 3300
#include "../world.glsl"

uniform float _PixelAngle;
uniform vec4 _LampStrength = vec4(1, 1, .06, 0); // head, tail, turn

VARYING vec2 v_place; // metres from the lamp's line
flat VARYING vec3 v_core, v_halo;
VARYING vec2 v_radius; // of the line and of the glow

#ifdef VERTEX
void main()
{
    mat3 turn = mat3(_ObjectToWorld);
    vec3 p = (_ObjectToWorld * vec4(a_position, 1)).xyz, to = _Eye - p, along = normalize(turn * a_tangent.xyz);
    float far = length(to), pixel = _PixelAngle * far, radius = max(a_uv1.x, .9 * pixel);
    bool red = a_tangent.w == 13.;
    float reach = red ? .13 : .05, wide = radius + reach;

    vec3 color = red ? vec3(11, .15, .24) * _LampStrength.y
        : a_tangent.w == 12. ? vec3(10, 10.5, 11) * _LampStrength.x * step(0., a_normal.z) : vec3(6, 2, .15) * _LampStrength.z;
    // Lamps shine away from the car, not through its windows.
    color *= smoothstep(-.1, .25, dot(normalize(turn * a_normal), to / far));
#ifdef STUDIO
    color = vec3(0);
#endif
    v_core = color * a_uv1.x / radius * smoothstep(.002, .006, pixel);
    v_halo = color * .025;
    v_radius = vec2(radius, reach);
    v_place = a_uv0 * wide;

    // Seen along its line a lamp is a point.
    vec3 across = cross(along, to);
    across = dot(across, across) < 1e-6 ? vec3(0, 1, 0) : normalize(across);
    vec3 point = p + across * v_place.x + along * v_place.y;
    gl_Position = _ViewProjection * vec4(point, 1);
    vec4 lifted = _ViewProjection * vec4(point + to / far * .12, 1);
    gl_Position.z = lifted.z / lifted.w * gl_Position.w;
}
#else
void main()
{
    float away = length(v_place), soft = fwidth(away);
    float glow = max(1. - max(away - v_radius.x, 0.) / v_radius.y, 0.);
    vec3 c = v_core * smoothstep(v_radius.x + .5 * soft, v_radius.x - .7 * soft, away) + v_halo * glow * glow * glow;
    o_color = vec4(expose(c), 0);
}
#endif
