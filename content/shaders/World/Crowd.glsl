// People on the stands, upright in their rows: each pixel looks over the heads of one row at those behind it.
// Instances: A = x, y, z of the slope's lower edge, half length; B = its rise and depth.
#pragma cull off
#include "../world.glsl"

uniform float _Time;
uniform float _AnimLen, _AnimOffset; // seconds that a light is held up, and that this crowd is ahead
uniform vec4 _LightColor, _ShadowColor;
uniform vec4 _Color1, _Color2, _Color3, _Color4, _Color5, _Color6;

const float HEADS = 1.2; // nobody is taller: over this plane the looking begins
const float SEAT = .55, DEEP = .55;

VARYING vec3 v_point;
VARYING vec3 v_place; // metres along the stand, over its first row and behind it
flat VARYING vec3 v_stand; // its slope, the side on which it stands, seed

#ifdef VERTEX
void main()
{
    float up = mix(-HEADS / i_b.x, 1., a_position.y), left = sign(i_b.y);
    vec3 place = vec3(a_position.x * i_a.w, up * i_b.x + HEADS, up * i_b.y);
    v_point = i_a.xyz + place;
    v_place = vec3(place.x + i_a.w, place.y, place.z * left);
    v_stand = vec3(i_b.x / abs(i_b.y), left, floor(i_a.x * .13 + i_a.z));
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
vec3 chance(vec3 p)
{
    p = fract(p * vec3(.1031, .1030, .0973));
    p += dot(p, p.yxz + 33.33);
    return fract((p.xxy + p.yxx) * p.zyx);
}

void main()
{
    vec2 pixel = fwidth(v_place.xy) + 1e-4;
    // Far off and at speed a crowd is streaks of its mean.
    float far = smoothstep(.35, 1.1, (max(pixel.x, pixel.y) + .012 * _Speed) / SEAT);
    vec3 mixed = textureLod(_Noise, v_place.xy * vec2(.03, .4), log2(15. * pixel.x + 200. * pixel.y)).rgb;
    vec3 c = vec3(.082, .074, .074) * (.15 + .9 * mixed.g + .8 * mixed) * (1. + .008 * _Speed)
        + _LightColor.rgb * (.07 + vec3(.030, .023, .016) * _Speed) * smoothstep(.9 - .001 * _Speed, 1., mixed.b);
#ifndef REFLECTION
    if (far < 1.)
    {
        vec4 clothes[6] = vec4[](_Color1, _Color2, _Color3, _Color4, _Color5, _Color6);
        vec3 to = v_point - _Eye, seen = _ShadowColor.rgb;
        vec2 slope = to.xy / max(to.z * v_stand.y, .05);
        float first = max(ceil(v_place.z / DEEP), 0.), phones = 0.;
        for (float row = first + 2.; row >= first; row--) // those before cover those behind
        {
            vec2 at = v_place.xy + slope * (row * DEEP - v_place.z) - vec2(0, row * DEEP * v_stand.x);
            float q = at.x / SEAT + .5 * mod(row, 2.), seat = floor(q);
            vec3 odds = chance(vec3(seat, row, v_stand.z));
            if (odds.x < .12) continue;

            // Some jump, all sway a little.
            float beat = sin(_Time * (2. + 5. * odds.z) + 40. * odds.y), head = .74 + .2 * odds.y + .1 * max(beat, 0.) * step(.7, odds.z);
            at.x = (q - seat - .5) * SEAT + .06 * (odds.z - .5) + .015 * beat;
            float below = head - .09 - at.y;
            float body = smoothstep(pixel.x, -pixel.x, abs(at.x) - .25 * sqrt(clamp(below / .15, 0., 1.)));
            float face = smoothstep(.115 + pixel.x, .115 - pixel.x, length((at - vec2(0, head)) * vec2(1.15, .9)));
            seen = mix(seen, clothes[int(odds.y * 5.99)].rgb * mix(1.5, .25, min(below * 1.6, 1.)), body);
            seen = mix(seen, mix(vec3(.30, .19, .14), vec3(.03, .022, .02), smoothstep(.0, .05, at.y - head - .01)) * (.6 + .7 * odds.z), face);

            // A few hold up a light, others after a while.
            float moment = floor((_Time + _AnimOffset) / _AnimLen + odds.z * 8.);
            float shown = step(fract(odds.x * 17.3 + moment * .37), .035);
            phones = phones * (1. - max(body, face)) + shown * bar(at.x - .1, .035, max(pixel.x, .02)) * bar(at.y - head - .12, .03, max(pixel.y, .02));
        }
        c = mix(seen + _LightColor.rgb * phones * 8., c, far);
    }
#endif
    finish(c * light(v_point, normalize(vec3(0, .7, -v_stand.y * .7))), v_point);
}
#endif
