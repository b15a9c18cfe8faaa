// Draws a painted piece of a car at its place on the paint map: its colour, and the livery printed on it. Alpha is a
// half where there is paint and 1 where something is printed.
#pragma cull off
#pragma depth off

uniform vec4 _Color = vec4(1), _StaticDecalColor = vec4(1);
uniform sampler2D _StaticDecalMap;

VARYING vec2 v_uv;

#ifdef VERTEX
layout(location = 2) in vec4 a_tangent;
layout(location = 3) in vec2 a_uv0;

void main()
{
    v_uv = a_uv0;
    // The lines between panels lie over the paint and have no place of their own.
    gl_Position = vec4(a_uv0 * 2. - 1., a_tangent.w > .5 ? 2. : 0., 1);
}
#else
out vec4 o_color;

void main()
{
    vec4 print = texture(_StaticDecalMap, v_uv) * _StaticDecalColor;
    o_color = vec4(mix(_Color.rgb, print.rgb, print.a), .5 + .5 * print.a);
}
#endif
