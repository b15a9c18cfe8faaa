// Its texture in clip space, as it comes.
#pragma cull off
#pragma depth off

VARYING vec2 v_uv;

#ifdef VERTEX
layout(location = 0) in vec3 a_position;

void main()
{
    v_uv = a_position.xy * .5 + .5;
    gl_Position = vec4(a_position.xy, 0, 1);
}
#else
uniform sampler2D _MainTex;
out vec4 o_color;

void main() { o_color = texture(_MainTex, v_uv); }
#endif
