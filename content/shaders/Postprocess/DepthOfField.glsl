// The blurred picture, spread over a disc; alpha is its share.
#include "fullscreen.glsl"

uniform vec4 _Offsets[6];
uniform float _DepthOfFieldIntensity;
uniform sampler2D _MaskTex;

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec3 sum = vec3(0);
    float weights = 0.;
    for (int i = 0; i < 6; i++)
        for (int part = 0; part < 2; part++)
        {
            vec4 c = texture(_MainTex, v_uv + (part == 0 ? _Offsets[i].xy : _Offsets[i].zw));
            float weight = .05 + c.a; // what is sharp does not bleed into what is soft
            sum += c.rgb * weight;
            weights += weight;
        }
    // What is sharp stays so up to its edge, which the coarse mask would cut into steps. And over most of the range the
    // sharp picture is gone: a bright line that shines through would keep its edges.
    vec2 texel = 1. / vec2(textureSize(_MaskTex, 0));
    float own = texture(_MaskTex, v_uv).a, soft = own;
    for (int i = 0; i < 4; i++) soft = min(soft, texture(_MaskTex, v_uv + (vec2(i % 2, i / 2) * 2. - 1.) * texel).a);
    o_color = vec4(sum / weights, smoothstep(0., .6, max(soft, .4 * own)) * _DepthOfFieldIntensity);
}
#endif
