// One direction of a blur. Every tap beside the middle lies between two texels and covers both.
#pragma keywords TAP_COUNT_3 TAP_COUNT_5 TAP_COUNT_7 TAP_COUNT_9 BLUR_ALPHA HOLDS_LIGHT
#include "fullscreen.glsl"
#include "../film.glsl"

#if defined(TAP_COUNT_9)
const int VALUES = 5;
#elif defined(TAP_COUNT_7)
const int VALUES = 4;
#elif defined(TAP_COUNT_5)
const int VALUES = 3;
#else
const int VALUES = 2;
#endif

uniform float _BlurOffsets[5];
uniform float _BlurWeights[5];
uniform vec4 _TexelSizeAndDir;
uniform float _ColorBoost = 1;

#ifdef FRAGMENT
out vec4 o_color;

#ifdef HOLDS_LIGHT
vec4 tap(vec2 uv)
{
    vec4 c = texture(_MainTex, uv);
    return vec4(unroot(c.rgb), c.a);
}
#else
vec4 tap(vec2 uv) { return texture(_MainTex, uv); }
#endif

void main()
{
    vec4 middle = tap(v_uv), sum = _BlurWeights[0] * middle;
    for (int i = 1; i < VALUES; i++)
    {
        vec2 offset = _BlurOffsets[i] * _TexelSizeAndDir.xy;
        sum += _BlurWeights[i] * (tap(v_uv + offset) + tap(v_uv - offset));
    }
    sum.rgb *= sqrt(_ColorBoost); // both directions together give the boost
#ifdef HOLDS_LIGHT
    sum.rgb = root(sum.rgb);
#endif
#ifndef BLUR_ALPHA
    sum.a = middle.a;
#endif
    o_color = sum;
}
#endif
