// A lamp's face, as bright as it is switched.
#include "../world.glsl"

uniform vec4 _Color;
uniform float _Emission;

VARYING vec3 v_point;

#ifdef VERTEX
void main()
{
    v_point = (_ObjectToWorld * vec4(a_position, 1)).xyz;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    finish(_Color.rgb * _Emission, v_point);
}
#endif
