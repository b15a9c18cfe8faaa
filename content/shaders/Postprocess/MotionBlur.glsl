// Draws the picture out towards the end of the road; alpha is the share of the blurred picture.
#include "fullscreen.glsl"

uniform sampler2D _MaskTex;
uniform vec4 _MotionBlurFocus;
uniform float _MotionBlurRadius;
uniform float _MotionBlurIntensity;

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec2 way = (v_uv - _MotionBlurFocus.xy) * _MotionBlurRadius * 2.;
    vec3 sum = vec3(0);
    float weights = 0.;
    for (int i = -4; i <= 4; i++)
    {
        vec2 uv = v_uv + way * float(i) * .25;
        float weight = .02 + texture(_MaskTex, uv).a; // what stays sharp does not smear into the world
        sum += weight * texture(_MainTex, uv).rgb;
        weights += weight;
    }
    o_color = vec4(sum / weights, texture(_MaskTex, v_uv).a * _MotionBlurIntensity);
}
#endif
