// All light that the last pass adds, and how much of the sharp picture stays (alpha).
#pragma keywords _BLUR
#include "fullscreen.glsl"
#include "glow.glsl"

uniform sampler2D _BlurTex;
uniform vec4 _HdrConst = vec4(0, 1, 2, 0);
uniform vec4 _VignetteConst;
uniform vec4 _VignetteColor;
uniform float _VignetteRoundness;
uniform float _BlurSaturation = 1;

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec3 light = glow(v_uv);
    light = max(mix(vec3(luminance(light)), light, _BlurSaturation), 0.);
    vec3 x = min(light, vec3(_HdrConst.z));
    light = _HdrConst.x * x * x + _HdrConst.y * x + light - x;

    float sharp = 1.;
#ifdef _BLUR
    // The glow is in the blurred picture already; the last pass dims what it adds over bright places, so that is
    // undone here.
    vec4 blurred = texture(_BlurTex, v_uv);
    sharp = 1. - blurred.a;
    vec3 square = blurred.rgb * blurred.rgb;
    light = light * sharp + square * blurred.a / (1. - .7 * square * sharp);
#endif

    vec2 r = v_uv - .5;
    r *= mix(vec2(1), vec2(1.33, .75), _VignetteRoundness);
    float v = clamp(dot(r, r) * _VignetteConst.x + _VignetteConst.y, 0., 1.);
    light = mix(light, _VignetteColor.rgb * _VignetteColor.rgb * .2, v);
    o_color = vec4(root(light), sharp * (1. - v) * (1. - v));
}
#endif
