// Patches that lie on the road: lifted towards the eye, or they would sink into it. The vertices hold their strength.
#pragma cull off
#pragma depth test
#include "../world.glsl"

VARYING vec3 v_point;
VARYING vec2 v_uv;
VARYING float v_strength;

#ifdef VERTEX
void main()
{
    v_point = (_ObjectToWorld * vec4(a_position, 1)).xyz;
    v_uv = a_uv0;
    v_strength = a_color.a;
    gl_Position = _ViewProjection * vec4(v_point, 1);
    vec4 lifted = _ViewProjection * vec4(v_point + normalize(_Eye - v_point) * .04, 1);
    gl_Position.z = lifted.z / lifted.w * gl_Position.w;
}
#else
#ifdef REFLECTION
const float SEEN = 0.; // the mirror lies in the road itself
#else
const float SEEN = 1.;
#endif
#endif
