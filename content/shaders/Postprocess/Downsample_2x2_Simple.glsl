// Halves the height of both pictures.
#pragma keywords DEPTH_OF_FIELD
#include "fullscreen.glsl"
#include "../film.glsl"

uniform sampler2D _BrightpassTex;

#ifdef FRAGMENT
layout(location = 0) out vec4 o_colorDepth;
layout(location = 1) out vec4 o_bright;

void main()
{
    vec2 up = vec2(0, .5 * _TexelSize.y);
    vec4 a = texture(_MainTex, v_uv - up), b = texture(_MainTex, v_uv + up);
    vec4 c = texture(_BrightpassTex, v_uv - up), d = texture(_BrightpassTex, v_uv + up);
    o_colorDepth = .5 * (a + b);
    o_bright.rgb = root(.5 * (unroot(c.rgb) + unroot(d.rgb)));
#ifdef DEPTH_OF_FIELD
    o_bright.a = o_colorDepth.a;
#else
    o_bright.a = .5 * (c.a + d.a);
#endif
}
#endif
