// Shadows under a car: those of the wheels in the left third of the texture space, the body's beside it. The road
// knows of the body already; here is what lies close to it.
#pragma blend one one_minus_src_alpha
#pragma queue 2600
#include "../../Cars/ground.glsl"

uniform vec4 _ShadowCol = vec4(0, 0, 0, 1);

#ifdef FRAGMENT
void main()
{
    bool wheel = v_uv.x < .34;
    vec2 q = abs(vec2(wheel ? v_uv.x / .34 : (v_uv.x - .34) / .66, v_uv.y) * 2. - 1.);
    float dark = wheel
        ? .75 * smoothstep(1., .25, q.x) * smoothstep(1., .2, q.y)
        : .45 * smoothstep(1., .45, q.x) * smoothstep(1., .55, q.y);
    dark *= v_strength * SEEN;
    o_color = vec4(_ShadowCol.rgb * dark, dark);
}
#endif
