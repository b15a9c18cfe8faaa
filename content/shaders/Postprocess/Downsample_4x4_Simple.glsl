// A quarter of the size, and only what is brighter than white: the film curve is undone to find it.
#include "fullscreen.glsl"
#include "bright.glsl"

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec3 sum = vec3(0);
    for (int i = 0; i < 4; i++)
    {
        vec2 offset = vec2(i % 2, i / 2) * 2. - 1.;
        sum += bright(texture(_MainTex, v_uv + offset * _TexelSize.xy).rgb);
    }
    o_color = vec4(root(sum * _BloomIntensity), 1);
}
#endif
