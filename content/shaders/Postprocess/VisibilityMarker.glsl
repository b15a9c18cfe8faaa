// A faint pattern at a lamp: what stands before the lamp hides it.
#pragma cull off
#pragma depth test
#pragma blend one one
#pragma queue 3500
uniform vec4 vtxTransform = vec4(2, 2, -1, -1);
uniform vec4 zTransform = vec4(1, 0, 0, 0);
uniform sampler2D _MainTex;
uniform vec4 _MarkerAmp;

VARYING vec2 v_uv;

#ifdef VERTEX
layout(location = 0) in vec3 a_position;
layout(location = 3) in vec2 a_uv0;

void main()
{
    v_uv = a_uv0;
    gl_Position = vec4(a_position.xy * vtxTransform.xy + vtxTransform.zw, a_position.z * zTransform.x + zTransform.y, 1);
}
#else
out vec4 o_color;

void main()
{
    vec4 pattern = texture(_MainTex, v_uv);
    o_color = vec4(pattern.rgb * pattern.a * _MarkerAmp.rgb, 0);
}
#endif
