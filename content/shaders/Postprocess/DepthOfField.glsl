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
    o_color = vec4(sum / weights, texture(_MaskTex, v_uv).a * _DepthOfFieldIntensity);
}
#endif
