// Draws a painted piece of a car at its place on the paint map, and on it what a projector throws from one side.
#pragma cull off
#pragma depth off
#pragma blend src_alpha one_minus_src_alpha

uniform mat4 _ObjectToProjector;
uniform vec4 _uvArea = vec4(0, 1, 0, 0);
uniform sampler2D _curLayerTexture;

VARYING vec2 v_uv;
VARYING vec3 v_decal;

#ifdef VERTEX
layout(location = 0) in vec3 a_position;
layout(location = 2) in vec4 a_tangent;
layout(location = 3) in vec2 a_uv0;

void main()
{
    v_uv = a_uv0;
    v_decal = (_ObjectToProjector * vec4(a_position, 1)).xyz;
    gl_Position = vec4(a_uv0 * 2. - 1., a_tangent.w > .5 ? 2. : 0., 1);
}
#else
out vec4 o_color;

// The far side of the car has a band of its own.
vec4 printed()
{
    vec2 inside = step(vec2(0), v_decal.xy) * step(v_decal.xy, vec2(1));
    float side = step(_uvArea.x, v_uv.x) * step(v_uv.x, _uvArea.y);
    return texture(_curLayerTexture, v_decal.xy) * vec4(1, 1, 1, inside.x * inside.y * side);
}
#endif
