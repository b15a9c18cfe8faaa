// Walls made one by one. The vertex colour darkens the wall; black is the pane of a window, which shows the emission.
#include "../world.glsl"

uniform vec4 _Color = vec4(1);
uniform vec4 _EmissionColor = vec4(0);

VARYING vec3 v_point, v_normal;
VARYING float v_wall;

#ifdef VERTEX
void main()
{
    v_point = (_ObjectToWorld * vec4(a_position, 1)).xyz;
    v_normal = mat3(_ObjectToWorld) * a_normal;
    v_wall = a_color.r;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    vec3 wall = _Color.rgb * v_wall * (light(v_point, normalize(v_normal)) + .35 * side(v_normal.z) * exp(-.03 * v_point.y));
    vec3 pane = vec3(.008, .010, .018) + _EmissionColor.rgb;
    finish(mix(pane, wall, step(.01, v_wall)), v_point);
}
#endif
