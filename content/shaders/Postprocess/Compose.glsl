// The finished picture: the camera's, with the gathered light and the colours of the place. SMOOTH_EDGES serves where
// the camera's picture has one sample a pixel.
#pragma keywords SMOOTH_EDGES
#include "fullscreen.glsl"
#include "../film.glsl"

uniform sampler2D _PreComposeTex;
uniform vec4 _ColorCorrectionConst1 = vec4(1, 1, 1, 0);
uniform vec4 _ColorCorrectionConst2;
uniform float _Exposure;
uniform float _testvar;

#ifdef FRAGMENT
out vec4 o_color;

#ifdef SMOOTH_EDGES
// Finds an edge from four taps half a pixel off, and blurs along it.
vec3 smoothed(vec2 uv)
{
    vec3 c = texture(_MainTex, uv).rgb;
    vec2 t = .5 * _TexelSize.xy;
    float a = luminance(texture(_MainTex, uv + vec2(-t.x, -t.y)).rgb), b = luminance(texture(_MainTex, uv + vec2(t.x, -t.y)).rgb);
    float d = luminance(texture(_MainTex, uv + vec2(-t.x, t.y)).rgb), e = luminance(texture(_MainTex, uv + t).rgb);
    float low = min(min(a, b), min(d, e)), high = max(max(a, b), max(d, e));
    if (high - low < max(.035, .08 * high)) return c;

    vec2 along = vec2(d + e - a - b, a + d - b - e); // square to the gradient
    along = clamp(along / (min(abs(along.x), abs(along.y)) + .125 * .25 * (a + b + d + e) + 1e-4), -8., 8.) * _TexelSize.xy;
    vec3 near = .5 * (texture(_MainTex, uv + along * (1. / 3. - .5)).rgb + texture(_MainTex, uv + along * (2. / 3. - .5)).rgb);
    vec3 far = .5 * near + .25 * (texture(_MainTex, uv - along * .5).rgb + texture(_MainTex, uv + along * .5).rgb);
    float l = luminance(far);
    return l < low || l > high ? near : far;
}
#else
vec3 smoothed(vec2 uv) { return texture(_MainTex, uv).rgb; }
#endif

void main()
{
    vec2 uv = v_uv;
    if (_testvar > 0.) uv.x += .02 * _testvar * sin(uv.y * 90. + _testvar * 40.) * step(.6, fract(uv.y * 7. + _testvar * 13.));

    vec4 add = texture(_PreComposeTex, uv);
    vec3 c = smoothed(uv), square = c * c * add.a;
    c = sqrt(square + unroot(add.rgb) * (1. - .7 * square)) * exp2(_Exposure);

    float l = luminance(c);
    c = c * (_ColorCorrectionConst1.rgb + _ColorCorrectionConst2.rgb * clamp(l + _ColorCorrectionConst1.a, 0., 1.))
        + l * _ColorCorrectionConst2.a;
    o_color = vec4(c + grain(gl_FragCoord.xy), 1);
}
#endif
