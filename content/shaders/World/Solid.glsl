// Boxes of one colour, by instances: A = centre, B = half size, C = colour and its glow, D = turn (quaternion).
#include "../world.glsl"

VARYING vec3 v_point, v_normal;
VARYING vec4 v_color;

#ifdef VERTEX
vec3 turned(vec3 v, vec4 q) { return v + 2. * cross(q.xyz, cross(q.xyz, v) + q.w * v); }

void main()
{
    v_point = turned(a_position * i_b.xyz, i_d) + i_a.xyz;
    v_normal = turned(a_normal, i_d);
    v_color = i_c;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    finish(v_color.rgb * (light(v_point, normalize(v_normal)) + v_color.a), v_point);
}
#endif
