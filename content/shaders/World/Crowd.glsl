// People on the stands. Instances: A = x, y, z of the slope's lower edge, half length; B = its rise and depth.
#pragma cull off
#include "../world.glsl"

uniform float _Time;
uniform float _AnimLen, _AnimOffset; // seconds that a light is held up, and that this crowd is ahead
uniform vec4 _LightColor, _ShadowColor;
uniform vec4 _Color1, _Color2, _Color3, _Color4, _Color5, _Color6;

VARYING vec3 v_point;
VARYING vec2 v_seat;
flat VARYING float v_seed;

#ifdef VERTEX
void main()
{
    v_point = i_a.xyz + vec3(a_position.x * i_a.w, a_position.y * i_b.xy);
    v_seat = vec2(v_point.x - i_a.x + i_a.w, a_position.y * length(i_b.xy));
    v_seed = floor(i_a.x * .13 + i_a.z);
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
float random(vec2 q) { return fract(sin(dot(q, vec2(127.1, 311.7))) * 43758.5453); }

void main()
{
    const vec2 cell = vec2(.55, .62);
    float row = floor(v_seat.y / cell.y);
    vec2 q = vec2(v_seat.x / cell.x + .5 * mod(row, 2.), v_seat.y / cell.y);
    vec2 id = floor(q), at = (q - id - .5) * cell, pixel = fwidth(v_seat) + 1e-4;
    id += v_seed;

    vec4 clothes[6] = vec4[](_Color1, _Color2, _Color3, _Color4, _Color5, _Color6);
    vec3 dress = clothes[int(random(id) * 5.99)].rgb;
    float far = smoothstep(.4, 1.2, max(pixel.x, pixel.y) / cell.x);
    float head = smoothstep(.10 + pixel.x, .10 - pixel.x, length(at - vec2(0, .14)));
    float body = smoothstep(.20 + pixel.x, .20 - pixel.x, abs(at.x)) * smoothstep(.05 + pixel.y, .05 - pixel.y, at.y);
    float taken = step(.18, random(id * 1.3));
    vec3 c = mix(_ShadowColor.rgb, dress, body * taken);
    c = mix(c, vec3(.20, .13, .10), head * taken);
    c = mix(c, vec3(.055, .045, .05), far);
    c *= light(v_point, normalize(vec3(0, .7, -sign(v_point.z) * .7)));

    // Some hold up a light, others after a while.
    float moment = floor((_Time + _AnimOffset) / _AnimLen + random(id * 3.7) * 8.);
    float shown = step(random(id + moment * .37), .035);
    vec2 s = max(pixel, vec2(.02));
    c += _LightColor.rgb * shown * bar(at.x, .035, s.x) * bar(at.y - .2, .03, s.y);
    finish(c, v_point);
}
#endif
