// The sky behind everything, with low clouds that the city lights from below.
#pragma cull off
#pragma depth test
#pragma queue 2400
#include "../world.glsl"

VARYING vec3 v_direction;

#ifdef VERTEX
uniform mat4 _ClipToWorld;
void main()
{
    vec4 far = _ClipToWorld * vec4(a_position.xy, 1, 1);
    v_direction = far.xyz / far.w - _Eye;
    gl_Position = vec4(a_position.xy, 1, 1);
}
#else
uniform vec4 _Rainfall; // strength, seconds

void main()
{
    vec3 d = normalize(v_direction);
    float up = abs(d.y);
#ifdef DAYLIGHT
    vec3 c = sky(d, 0.);
#else
    // The street's glow is warm above the roofs.
    vec3 c = mix(.42 * side(2.2 * d.z), vec3(.004, .008, .024), smoothstep(0., .42, up));
    c += vec3(1, .40, .20) * 1.3 * side(2.2 * d.z).r * exp2(-15. * up);
#endif
    vec2 q = vec2(atan(d.z, d.x) * .47746, // whole rounds of the noise, or a seam would split the sky behind
         1.1 * up / (up + .25));
#ifdef DAYLIGHT
    // Thin and drawn out by the wind; the sun lights them from below.
    q *= vec2(1, 3.4);
    float cloud = .6 * textureLod(_Noise, q, 0.).r + .4 * textureLod(_Noise, q * 2., 0.).g, to = max(dot(d, global_SunDirection.xyz), 0.);
    vec3 lit = mix(1.15 * _SkyMiddle.rgb + .12, 1.3 * global_SunColor.rgb, .25 + .6 * to * to);
    // It rains from a closed sky, torn open only towards the sun.
    float rain = min(_Rainfall.x, 1.) * (1. - .8 * to * to * to);
    c = mix(c, vec3(dot(c, vec3(.3, .5, .2))) * vec3(.86, .95, 1.1), .8 * rain);
    c = mix(c, lit, .62 * smoothstep(.50 - .22 * rain, .86 - .2 * rain, cloud) * smoothstep(.02, .12, up) * smoothstep(1., .3, up));
#else
    float cloud = .6 * textureLod(_Noise, q, 0.).r + .4 * textureLod(_Noise, q, 0.).g;
    c += .30 * side(1.6 * d.z) * smoothstep(.42, .85, cloud) * smoothstep(1., .3, up);
#endif
    o_color = vec4(expose(c) + grain(gl_FragCoord.xy), dataAlpha(_Eye + 1000. * d));
}
#endif
