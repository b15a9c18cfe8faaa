// Rubber on the road.
#pragma blend zero one_minus_src_alpha
#pragma queue 2550
#include "ground.glsl"

#ifdef FRAGMENT
void main()
{
    float across = abs(v_uv.y * 2. - 1.);
    float tread = .75 + .25 * smoothstep(.1, .2, abs(fract(across * 2.5) - .5));
    float worn = .55 + .9 * texture(_Noise, v_point.xz * vec2(.35, 2.1)).b;
    o_color = vec4(0, 0, 0, min(.6 * v_strength * smoothstep(1., .5, across) * tread * worn, .85) * SEEN);
}
#endif
