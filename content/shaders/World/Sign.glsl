// Neon signs from an atlas of rows: red holds letters and frame, green their glow. Instances: A = centre and turn
// round y, B = half width, half height and row, C = colour.
#pragma cull off
#include "../world.glsl"

uniform sampler2D _MainTex;
uniform float _Rows = 8;

VARYING vec3 v_point;
VARYING vec2 v_uv;
VARYING vec3 v_color;
flat VARYING vec3 v_across;

#ifdef VERTEX
void main()
{
    float s = sin(i_a.w), c = cos(i_a.w);
    v_point = i_a.xyz + vec3(c * a_position.x * i_b.x, a_position.y * i_b.y, -s * a_position.x * i_b.x);
    v_uv = vec2(a_uv0.x, 1. - (i_b.z + 1. - a_uv0.y) / _Rows);
    v_color = i_c.rgb;
    v_across = vec3(s, 0, c);
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    vec2 ink = texture(_MainTex, v_uv).rg;
    vec3 c = v_color * (.13 + .9 * ink.g) + mix(v_color, vec3(1), .3) * 5.5 * ink.r;
    // Behind is a steel box that the street lights, with ribs and a rim of its neon.
    if (!gl_FrontFacing)
    {
        vec2 rib = abs(fract(vec2(v_uv.x * 7., v_uv.y * _Rows)) - .5), soft = fwidth(vec2(v_uv.x * 7., v_uv.y * _Rows));
        float sheet = smoothstep(.47, .47 - soft.x - .01, rib.x) * smoothstep(.42, .42 - soft.y - .01, rib.y);
        c = mix(.075, .028, sheet) * light(v_point, v_across * sign(dot(_Eye - v_point, v_across))) + v_color * mix(.05, .01, sheet);
    }
    finish(c, v_point);
}
#endif
