// What every vertex stage gets: the mesh's streams, the copy's four vectors, and the camera.
uniform mat4 _ObjectToWorld;
uniform mat4 _View;
uniform mat4 _ViewProjection;
uniform vec3 _Eye;

#ifdef VERTEX
layout(location = 0) in vec3 a_position;
layout(location = 1) in vec3 a_normal;
layout(location = 2) in vec4 a_tangent;
layout(location = 3) in vec2 a_uv0;
layout(location = 4) in vec2 a_uv1;
layout(location = 5) in vec4 a_color;
layout(location = 8) in vec4 i_a;
layout(location = 9) in vec4 i_b;
layout(location = 10) in vec4 i_c;
layout(location = 11) in vec4 i_d;
#endif
