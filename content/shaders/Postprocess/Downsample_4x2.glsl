// Half the height and a quarter of the width: colour with packed depth, and beside it what glows with the share by
// which the place is blurred.
#pragma keywords MOTION_BLUR
#include "fullscreen.glsl"
#include "bright.glsl"

#ifdef FRAGMENT
layout(location = 0) out vec4 o_colorDepth;
layout(location = 1) out vec4 o_bright;

void main()
{
    vec4 sum = vec4(0);
    vec3 glow = vec3(0);
    float mask = 1.;
    for (int i = 0; i < 8; i++)
    {
        vec4 seen = texture(_MainTex, v_uv + (vec2(i % 4, i / 4) - vec2(1.5, .5)) * _TexelSize.xy);
        sum += seen;
        glow += bright(seen.rgb);
        mask = min(mask, seen.a);
    }
    o_colorDepth = sum / 8.;
#ifndef MOTION_BLUR
    mask = o_colorDepth.a;
#endif
    o_bright = vec4(root(glow * .5 * _BloomIntensity), mask);
}
#endif
