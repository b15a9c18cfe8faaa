// One colour, lit by the lie of the surface alone: for whatever has no material yet.
#include "vertex.glsl"

uniform vec4 _Color = vec4(1);
VARYING vec3 v_normal;

#ifdef VERTEX
void main()
{
    v_normal = mat3(_ObjectToWorld) * a_normal;
    gl_Position = _ViewProjection * (_ObjectToWorld * vec4(a_position, 1));
}
#else
out vec4 o_color;

void main()
{
    float light = .55 + .45 * normalize(v_normal).y;
    o_color = vec4(_Color.rgb * light, _Color.a);
}
#endif
