// Shrinks the glow. _TexelSize is the target's.
#include "fullscreen.glsl"
#include "../film.glsl"

uniform float _BloomSaturationFactor = 1;

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec3 sum = vec3(0);
    for (int i = 0; i < 16; i++)
    {
        vec2 offset = (vec2(i % 4, i / 4) - 1.5) / 4.;
        sum += unroot(texture(_MainTex, v_uv + offset * _TexelSize.xy).rgb);
    }
    sum /= 16.;
    o_color = vec4(root(max(mix(vec3(luminance(sum)), sum, _BloomSaturationFactor), 0.)), 1);
}
#endif
