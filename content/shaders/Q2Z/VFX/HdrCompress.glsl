// Multiplies what is already there, so that what follows can be brighter than white.
#pragma cull off
#pragma depth off
#pragma blend dst_color zero
#pragma queue 3050
uniform vec4 _Color = vec4(1);

#ifdef VERTEX
layout(location = 0) in vec3 a_position;
void main() { gl_Position = vec4(a_position.xy * 2. - 1., 0, 1); }
#else
out vec4 o_color;
void main() { o_color = _Color; }
#endif
