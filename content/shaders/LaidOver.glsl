// Lays a picture over the camera's. Its colours are multiplied by how dense they are already.
#pragma cull off
#pragma depth off
#pragma blend one one_minus_src_alpha
#include "vertex.glsl"

uniform sampler2D _MainTex;
VARYING vec2 v_uv;

#ifdef VERTEX
void main()
{
    v_uv = .5 + .5 * a_position.xy;
    gl_Position = vec4(a_position.xy, 0, 1);
}
#else
out vec4 o_color;

void main() { o_color = texture(_MainTex, v_uv); }
#endif
