// The colour of a flare element, dimmed by what is seen of its lamp.
#pragma cull off
#pragma depth off
uniform sampler2D _MainTex;

VARYING vec4 v_color;

#ifdef VERTEX
layout(location = 0) in vec3 a_position;
layout(location = 3) in vec2 a_uv0;
layout(location = 5) in vec4 a_color;

void main()
{
    v_color = a_color * textureLod(_MainTex, a_uv0, 0.).r;
    gl_Position = vec4(a_position.xy, 0, 1);
    gl_PointSize = 1.;
}
#else
out vec4 o_color;
void main() { o_color = v_color; }
#endif
