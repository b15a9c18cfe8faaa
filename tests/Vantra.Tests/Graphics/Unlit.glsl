#ifdef VERTEX
layout(location = 0) in vec3 a_position;
layout(location = 8) in vec4 i_a;
uniform mat4 _ObjectToWorld;
uniform mat4 _ViewProjection;

void place(vec3 offset) { gl_Position = _ViewProjection * (_ObjectToWorld * vec4(a_position + offset, 1)); }
#endif
