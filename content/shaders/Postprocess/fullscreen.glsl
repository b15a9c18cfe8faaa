// A pass over the whole target: the triangle (0,0) (2,0) (0,2), whose place is also its texture coordinate.
#pragma cull off
#pragma depth off

uniform vec4 vtxTransform = vec4(2, 2, -1, -1);
uniform sampler2D _MainTex;
uniform vec4 _TexelSize;

VARYING vec2 v_uv;

#ifdef VERTEX
layout(location = 0) in vec3 a_position;

void main()
{
    v_uv = a_position.xy;
    gl_Position = vec4(a_position.xy * vtxTransform.xy + vtxTransform.zw, 0, 1);
}
#endif
