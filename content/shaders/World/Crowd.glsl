// People on the stands, upright in their rows: each pixel looks over the heads of one row at those behind it.
// Instances: A = x, y, z of the slope's lower edge, half length; B = its rise and depth.
// Each stand has two draws, one of which does nothing: CLOSE shows people, the other what remains of them far off and at speed.
#pragma cull off
#pragma keywords CLOSE
#include "../world.glsl"

uniform float _Time;
uniform float _AnimLen, _AnimOffset; // seconds that a light is held up, and that this crowd is ahead
uniform sampler2D _MainTex; // figures, the middle of each face .6 over the lower edge
uniform vec4 _LightColor, _ShadowColor;
uniform vec4 _Color1, _Color2, _Color3, _Color4, _Color5, _Color6;
uniform vec4 _RoadCars[2], _RoadLamps[2]; // as the road knows them: front, tail; the second number of the lamps is that of the red ones

const float HEADS = 1.2; // over this plane the looking begins; only who has risen is taller
const float SEAT = .62, DEEP = .55;
const float WALL = .66; // before the first row, which leans on it
const float POSES = 12., FILMING = 6.5, CHEERING = 8.;
const float BLURRED = 30., STREAKS = 12.; // metres a second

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

#ifdef REFLECTION
    bool blurred = true;
#else
    bool blurred = _Speed >= BLURRED || abs(_Eye.x - i_a.x) > i_a.w + 100.;
#endif
#ifdef CLOSE
    bool isOther = blurred;
#else
    bool isOther = !blurred;
#endif
    gl_Position = isOther ? vec4(0, 0, 0, 1) : _ViewProjection * vec4(v_point, 1);
}
#else
vec3 chance(vec3 p)
{
    p = fract(p * vec3(.1031, .1030, .0973));
    p += dot(p, p.yxz + 33.33);
    return fract((p.xxy + p.yxx) * p.zyx);
}

// At speed a crowd is streaks of its mean.
vec3 streaks(vec2 pixel)
{
    vec3 mixed = textureLod(_Noise, v_place.xy * vec2(.03, .4), log2(15. * pixel.x + 200. * pixel.y)).rgb;
    return vec3(.082, .074, .074) * (.15 + 1.3 * mixed.g + .4 * mixed) * (1. + .008 * _Speed)
        + _LightColor.rgb * (.07 + vec3(.030, .023, .016) * _Speed) * smoothstep(.9 - .001 * _Speed, 1., mixed.b);
}

// Whoever stands still sees people there, too: of each row the heads and shoulders that look over those before.
vec3 heads(vec2 slope, float open)
{
    float row = max(ceil(v_place.z / DEEP), 0.);
    vec2 at = vec2((v_place.x + slope.x * (row * DEEP - v_place.z)) / SEAT + fract(row * row * .29), v_place.z / DEEP);
    vec3 odds = chance(vec3(floor(at.x), row, v_stand.z));
    at = fract(at) - .5;
    vec3 worn = odds.y < .5 ? (odds.y < .2 ? _Color3.rgb : _Color4.rgb) : odds.y < .7 ? _Color5.rgb : odds.y < .85 ? _Color2.rgb : _Color6.rgb;
    return mix(vec3(.045), (at.y > 0. && abs(at.x) < .28 ? vec3(.30, .19, .14) : worn) * (.3 + 1.2 * odds.x), open);
}

void main()
{
    vec2 pixel = fwidth(v_place.xy) + 1e-4;
    vec3 normal = vec3(0, .7, -v_stand.y * .7), near = vec3(0);
#ifdef REFLECTION
    vec3 c = streaks(pixel);
#else
    vec3 to = v_point - _Eye, c = vec3(0);
    float across = max(to.z * v_stand.y, .05);
    vec2 slope = to.xy / across, fine = fwidth(slope) * across; // a pixel's metres on somebody upright
    float open = smoothstep(-fine.y, fine.y, v_place.y - slope.y * v_place.z - WALL);
#ifdef CLOSE
    float far = smoothstep(.2, .6, max(pixel.x, pixel.y) + .6 * _Speed / BLURRED);
#else
    const float far = 1.;
#endif
    if (far > 0.)
    {
        float blur = max(smoothstep(2., STREAKS, _Speed), smoothstep(.15, .55, fine.x));
        if (blur < 1.) c = heads(slope, open);
        if (blur > 0.) c = mix(c, streaks(pixel), blur);
    }
#endif
#if defined(CLOSE) && !defined(REFLECTION)
    vec4 clothes[6] = vec4[](_Color1, _Color2, _Color3, _Color4, _Color5, _Color6);
    float size = round(log2(200. * max(fine.x, fine.y))), soft = 1. / max(fine.x, .02);

    vec3 seen = vec3(.045, .045, .05) * (1. - open);
    open *= step(far, .999);
    float row = max(ceil(v_place.z / DEEP) - 2., 0.), last = row + 4.;
    for (; row <= last && open > .04; row++) // those before cover those behind
    {
        vec2 at = v_place.xy + slope * (row * DEEP - v_place.z) - vec2(0, row * DEEP * v_stand.x);
        float shift = fract(row * row * .29), seat = floor(at.x / SEAT + shift);
        vec3 odds = chance(vec3(seat, row, v_stand.z));
        if (odds.x < .12) continue;

        // All of the first row stand, and groups behind it. Who cheers jumps, all sway a little.
        float pose = floor(odds.z * POSES), risen = row < 1. ? .42 : .34 * step(.31, abs(fract(seat * .07 + row * .33) - .5));
        float beat = sin(_Time * (2. + 5. * fract(odds.z * POSES)) + 40. * odds.y);
        at.x -= (seat + .5 - shift) * SEAT + .05 * (odds.y - .5);
        at.y -= .72 + .2 * odds.x + risen + .1 * max(beat, 0.) * step(CHEERING, pose);
        at.x -= beat * (.01 + .12 * max(at.y, 0.));

        vec4 shape = open * textureLod(_MainTex, vec2((pose + .5 + clamp(at.x / .64, -.49, .49)) / POSES, .6 + at.y / 1.28), size);
        seen += shape.r * (.7 + 1.6 * odds.x) * clothes[int(odds.y * 5.99)].rgb
            + shape.g * (.65 + 1.4 * odds.x) * vec3(.30, .19, .14)
            + shape.b * mix(vec3(.02, .014, .01), vec3(.26, .16, .07), fract(odds.y * 19.) * odds.x);
        normal.x += 5. * shape.a * at.x; // they are round

        // Of those who film a few hold up a light, others after a while.
        float moment = floor((_Time + _AnimOffset) / _AnimLen + odds.y * 8.);
        float shown = step(fract(odds.x * 17.3 + moment * .37), .3) * step(abs(pose - FILMING), .6);
        vec2 lamp = clamp((.035 - abs(at - vec2(0, .2))) * soft + .5, 0., 1.);
        seen += _LightColor.rgb * (8. * open * shown * lamp.x * lamp.y);
        open -= shape.a;
    }
    c = mix(seen + open * _ShadowColor.rgb, c, far);

    // The light rail before them, and the lamps and the red smoke behind the cars.
    near = .2 * exp(-.25 * max(v_place.z, 0.)) * (v_stand.y > 0. ? global_LightColor2.rgb : global_LightColor3.rgb);
    for (int i = 0; i < 2; i++)
    {
        float behind = v_point.x - _RoadCars[i].y + 2.;
        near += vec3(.08, .003, .005) * _RoadLamps[i].y / (1. + .06 * behind * behind);
    }
    near *= 1. - far;
#endif
    finish(c * (light(v_point, normalize(normal)) + near), v_point);
}
#endif
