// Windows and the covers of lamps. _Color tints the windows; its alpha is how dense they are.
#pragma depth test
#pragma blend one one_minus_src_alpha
#pragma queue 2900
#include "car.glsl"

// Flat panes would show the lamps that only cars see as pale figures on them, and hide the seats: they mirror them softer,
// and less of them.
#if defined(STUDIO)
const float PANE = .03, MOST = 4.;
#elif defined(INDOORS)
const float PANE = .08, MOST = .8;
#else
const float PANE = .16, MOST = .2;
#endif

#ifdef FRAGMENT
void main()
{
    vec3 n = normalize(v_normal), v = normalize(_Eye - v_point), r = reflect(-v, n);
    float nv = max(dot(n, v), .06), F = .05 + .95 * pow(1. - nv, 5.);
    float wide = min(1., 1.6 * length(fwidth(n)));
    int finish = int(v_finish + .5);
    vec3 sheen = mirrored(v_point, r, .6 * wide + (finish == 23 ? PANE : .006));
    vec3 soft = received(v_point, n);

    if (finish == 23)
    {
        vec3 c = linear(_Color.rgb) * .06 * soft + min(sheen, vec3(MOST)) * max(F, .09) * .8;
        finishClear(c, _Color.a + (1. - _Color.a) * F, v_point);
    }
    else if (finish == 25) finishClear(vec3(.16, .002, .003) * soft * .5 + sheen * F, .12, v_point);
    else finishClear(sheen * F, .04, v_point);
}
#endif
