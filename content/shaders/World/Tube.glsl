// Neon tubes, light rails, lamp strips.
#pragma cull off
#include "ribbon.glsl"

#ifdef VERTEX
void main() { v_color = vec4(tubeColor(), i_c.a) * ribbon(i_a.w, 0.); }
#else
void main()
{
    // The gaps between rails sweep by: their ends fade over the way travelled while the shutter is open.
    float sweep = .008 * _Speed, end = min(v_place.y, v_length - v_place.y);
    float open = sweep > 0. ? smoothstep(-.1, sweep, end) : 1.;
    finish(v_color.rgb * (1. - .35 * v_place.x * v_place.x) * open, v_point);
}
#endif
