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
    vec3 c = mix(vec3(.105, .110, .120), vec3(.040, .044, .052), smoothstep(2., 11., far));
    vec2 beside = max(abs(v_point.xz) - _Footprint.xy + .25, 0.);
    float away = length(beside);
    c *= 1. - .45 * exp(-away * away * 6.) - .15 * smoothstep(.28, 0., away);
    c = mix(c, vec3(.060, .066, .078), smoothstep(9., 22., far));
    o_color = vec4(film(c) + grain(gl_FragCoord.xy), 1);
}
#endif
