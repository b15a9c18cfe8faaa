// The floor of the photographer's hall, and the wall that it fades into. The car stands in the middle.
#pragma cull off
#include "../world.glsl"

uniform vec4 _Footprint = vec4(.95, 2.3, 0, 0); // half width and half length of what stands there

VARYING vec3 v_point;

#ifdef VERTEX
void main()
{
    v_point = (_ObjectToWorld * vec4(a_position, 1)).xyz;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    float far = length(v_point.xz);
    vec3 c = mix(vec3(.150, .157, .172), vec3(.026, .029, .035), smoothstep(1.5, 10., far));
    vec2 beside = max(abs(v_point.xz) - _Footprint.xy + .25, 0.);
    float away = length(beside);
    c *= 1. - .45 * exp(-away * away * 6.) - .15 * smoothstep(.28, 0., away);
    c = mix(c, vec3(.020, .022, .027), smoothstep(9., 22., far));
    o_color = vec4(film(c) + grain(gl_FragCoord.xy), 1);
}
#endif
