// Neon signs from an atlas of rows: red holds letters and frame, green their glow. Instances: A = centre and turn
// round y, B = half width, half height and row, C = colour.
#pragma cull off
#include "../world.glsl"

uniform sampler2D _MainTex;
uniform float _Rows = 8;

VARYING vec3 v_point;
VARYING vec2 v_uv;
VARYING vec3 v_color;

#ifdef VERTEX
void main()
{
    float s = sin(i_a.w), c = cos(i_a.w);
    v_point = i_a.xyz + vec3(c * a_position.x * i_b.x, a_position.y * i_b.y, -s * a_position.x * i_b.x);
    v_uv = vec2(a_uv0.x, 1. - (i_b.z + 1. - a_uv0.y) / _Rows);
    v_color = i_c.rgb;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    vec2 ink = texture(_MainTex, v_uv).rg;
    vec3 c = v_color * (.13 + .9 * ink.g) + mix(v_color, vec3(1), .3) * 5.5 * ink.r;
    finish(gl_FrontFacing ? c : vec3(.01), v_point);
}
#endif
