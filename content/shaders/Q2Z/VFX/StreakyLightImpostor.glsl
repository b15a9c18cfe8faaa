// A lamp drawn out in the wet road; only mirrors show it. Colour holds the lamp's light, its alpha the picture's
// number in the atlas; without an atlas a soft streak is computed.
#pragma cull off
#pragma depth test
#pragma blend one one one one
#pragma queue 3100
#include "../../vertex.glsl"
#include "../../film.glsl"

uniform sampler2D _MainTex;
uniform float _WidthInTextureSpace = 1;

VARYING vec2 v_uv;
VARYING vec4 v_color;

#ifdef VERTEX
void main()
{
    v_uv = a_uv0;
    v_color = a_color;
    gl_Position = _ViewProjection * vec4(a_position, 1);
}
#else
out vec4 o_color;

void main()
{
    float u = (round(v_color.a * 255.) + v_uv.x) * _WidthInTextureSpace;
    vec3 light = v_color.rgb * 2. * texture(_MainTex, vec2(u, 1. - v_uv.y)).r;
    // A bright streak counts as high, which the road blurs: else it would lie sharp on whatever low thing is behind.
    o_color = vec4(root(light), .6 * luminance(light));
}
#endif
