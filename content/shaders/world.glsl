// The light of our worlds, shared by everything that stands in one: paint, glass, road, houses.
//
//   night(p, d, rough)  what light comes to point p from direction d, mirrored by a surface of that roughness
//   light(p, n)         what light falls softly on a surface at p with normal n
//   fog(c, p)           the air between p and the eye
//   finish(c, p)        the one way out of every solid world shader
//   finishClear(c, a, p) the same for what lets the background through
//
// Metres, linear light. The strip runs along +x, its left side is +z; in the garage the car looks along +z.
// There are no cube maps: the lamps are few and regular, so each is met by putting the ray through its plane.
// Global keywords: INDOORS (garage instead of strip), DAYLIGHT (the last half hour of sun), REFLECTION (the picture
// that a wet floor mirrors), WRITE_BLOOM_AND_DEPTH (alpha carries distance).

#pragma keywords INDOORS DAYLIGHT REFLECTION WRITE_BLOOM_AND_DEPTH
#include "vertex.glsl"
#include "film.glsl"

// Lamps of the place. Masts: period along x, x of the first, height, distance from the middle.
uniform vec4 _Masts = vec4(46, 12, 12, 12.6);
uniform vec4 global_LightColor1 = vec4(1, .97, .92, 1);   // masts
uniform vec4 global_LightColor2 = vec4(.024, .69, 1, 1);  // light rail on the left
uniform vec4 global_LightColor3 = vec4(1, .028, .235, 1); // and on the right
uniform vec4 global_SunDirection = vec4(.988, .139, .07, 0);
uniform vec4 global_SunColor = vec4(1, .47, .22, 1);

// The sky by day: at the horizon under the sun and opposite it, above both, and overhead.
uniform vec4 _SkySun = vec4(1.15, .50, .15, 1);
uniform vec4 _SkyAway = vec4(.30, .24, .36, 1);
uniform vec4 _SkyMiddle = vec4(.60, .30, .27, 1);
uniform vec4 _SkyHigh = vec4(.075, .17, .33, 1);
uniform float _Finish = 401; // x of the line; the stands end there

// Street glow in the air, left and right; how fast it thickens.
uniform vec4 TopColor = vec4(.042, .023, .133, 1);
uniform vec4 BottomColor = vec4(.195, .025, .138, 1);
uniform vec4 FogParams = vec4(0, .0042, .55, 1); // start / length, 1 / length, share at 50 m height, largest share

// Lamps that only cars mirror travel behind the tail of the one in each lane: its x, left and right.
uniform vec2 _Tails;
uniform float _Nose = 2.25; // z of the car's nose in the garage
uniform float _Speed; // metres a second along the strip: lamps sweep

uniform vec4 _DepthPackAlphaConst;
uniform float _ExcludeFromMotionBlur;
uniform sampler2D _Noise; // R, G, B, A: 8, 16, 64 and 170 cells; equalised, so a threshold is a share of the area

const vec3 TUBE = vec3(.93, .96, 1);

// A floor that has no mirrored picture asks night() too. It sees lamps taller, so that they draw out in the wet, the
// masts weaker, and never those that belong to cars.
#ifdef FLOOR_ASKS
const float TALL = 5., RAIL = 1.6, ROOF = .9, MAST = 9., GATE = 2.2, UNSEEN = 0.;
#else
const float TALL = 1., RAIL = 5., ROOF = 6., MAST = 58., GATE = 7., UNSEEN = 1.;
#endif

float sat(float x) { return clamp(x, 0., 1.); }
vec3 side(float z) { return mix(BottomColor.rgb, TopColor.rgb, sat(.5 + .5 * z)); }

// A strip of half width h around 0, blurred by s with its energy kept. Smooth on both sides: a clamped box would
// leave hard-edged patches on paint.
float bar(float x, float h, float s)
{
    float k = 1. / (2.6 * s); // two smoothsteps with one division
    vec2 t = clamp(vec2(x + h, x - h) * k + .5, 0., 1.);
    t *= t * (3. - 2. * t);
    return t.x - t.y;
}

// The same repeated for ever; once the blur spans a period only the mean is left.
float bars(float x, float period, float h, float s)
{
    float near = x - period * round(x / period);
    return mix(bar(near, h, s), 2. * h / period, smoothstep(.15, .45, s / period));
}

#if defined(DAYLIGHT) || defined(REFLECTION)
const float SHEEN = .35;
#else
const float SHEEN = 1.;
#endif

#ifdef DAYLIGHT
vec3 sky(vec3 d, float rough)
{
    float m = max(dot(d, global_SunDirection.xyz), 0.), soft = 1. / (1. + 60. * rough * rough);
    float warm = m * m * m * m;
    vec3 c = mix(mix(_SkyAway.rgb, _SkySun.rgb, warm), mix(.5 * (_SkyAway.rgb + _SkyHigh.rgb), _SkyMiddle.rgb, .3 + .7 * warm), smoothstep(0., .12 + .3 * rough, d.y));
    c = mix(c, _SkyHigh.rgb, smoothstep(.05, .30 + .3 * rough, d.y));
    return c + global_SunColor.rgb * (.55 * pow(m, 24. * mix(soft, 1., .3)) + 9. * soft * soft * pow(m, 1400. * soft));
}

// What reaches a point of the sun. It stands so low that the stands on its side, and the towers behind them, throw
// shadows over the road; through the gaps it shines in long bars.
float sunlit(vec3 p)
{
    vec3 sun = global_SunDirection.xyz;
    float left = sun.z < 0. ? -1. : 1., across = max(abs(sun.z), .02);
    float t = max(16.6 - left * p.z, 0.) / across, s = .15 + .010 * t, y = p.y + sun.y * t, open = 1.;
    if (y < 9.5 + s && t > 0.)
    {
        float x = p.x + sun.x * t;
        open -= bars(x + 84., 52., 23., s) * smoothstep(9.5 + s, 9.5 - s, y) * step(x, _Finish);
    }
    t = max(66. - left * p.z, 0.) / across;
    s = .15 + .010 * t;
    y = p.y + sun.y * t;
    if (y < 46. + s) open *= 1. - bars(p.x + sun.x * t, 92., 17., s) * smoothstep(46. + s, 46. - s, y);
    return open;
}
#else
vec3 sky(vec3 d, float rough)
{
    return mix(.55 * side(1.6 * d.z), vec3(.004, .006, .016), smoothstep(0., .45 + .3 * rough, d.y));
}
#endif

#ifdef INDOORS

vec3 pane(float z) { return mix(vec3(.43, .018, .17), vec3(.043, .026, .34), smoothstep(-7., 4., z)); }

// The garage, seen from inside: gates of light across the bay, frosted panes at +x, lamps that only paint mirrors.
vec3 night(vec3 p, vec3 d, float rough)
{
    // The floor shows the room once more, dimmer, but not the lamps that are not there. On a door the horizon is soft.
    float share = mix(1., .30, smoothstep(.02, -.03 - .2 * rough, d.y)), unseen = UNSEEN * smoothstep(-.08 - .2 * rough, .04, d.y);
    vec3 from = p, to = d;
    if (d.y < 0.)
    {
        d.y = -d.y;
        p.y = -p.y;
        rough = rough * 1.2 + .04;
    }
    float blur = .012 + .8 * rough;
    vec3 c = vec3(.010, .011, .016) + vec3(.02, .022, .03) * smoothstep(.1, .9, d.y);

    float t = (4.3 - from.y) / max(to.y, .001);
    c += TUBE * unseen * 3.4 * bar(p.x + d.x * t, .5, blur * t + .03);
    if (d.x < 0.)
    {
        t = (-8. - p.x) / d.x;
        c += TUBE * unseen * 2.2 * bar(from.y + to.y * t - 2.5, 1.1, blur * t + .03);
    }
    else
    {
        t = (7. - p.x) / max(d.x, .001);
        float s = blur * t + .02;
        vec2 q = vec2(p.z + d.z * t, p.y + d.y * t);
        float rows = bar(q.y - 2.35, 2.1, s) * mix(bars(q.y - .95, 1.4, .65, s), 1., step(5., q.y));
        c += pane(q.x) * .34 * bars(q.x, 2.4, 1.15, s) * rows;
    }
    if (d.z > 0.)
    {
        t = (_Nose + 8.5 - p.z) / max(d.z, .001);
        float s = blur * t + .03;
        c += TUBE * unseen * 2.8 * bar(from.y + to.y * t - 1.35, .55, s) * bar(p.x + d.x * t, 3.4, s);
    }
    for (int i = 0; i < 3; i++)
    {
        t = (_Nose - 2.5 - 3.5 * float(i) - p.z) / (abs(d.z) < .001 ? .001 : d.z);
        if (t < 0.) continue;
        float s = blur * t + .02;
        vec2 q = vec2(p.x + d.x * t, p.y + d.y * t);
        float beam = bar(q.y - 3.15, .045, s) * bar(q.x, 3.05, s);
#ifdef FLOOR_ASKS
        q.x = q.x < 0. ? 99. : q.x; // the near legs are not there; paint alone mirrors them
#endif
        float leg = bar(abs(q.x) - 3.05, .045, s) * bar(q.y - 1.57, 1.57, s);
        c += TUBE * GATE * (beam + leg);
    }
    return c * share;
}

vec3 light(vec3 p, vec3 n)
{
    float gates = 0.;
    for (int i = 0; i < 3; i++)
    {
        float z = _Nose - 2.5 - 3.5 * float(i);
        vec3 to = vec3(clamp(p.x, -3.05, 3.05), 3.15, z) - p;
        float dd = max(dot(to, to), .0025);
        gates += .20 * max(dot(n, to) * inversesqrt(dd) + .25, 0.) / (1. + .35 * dd);
        to = vec3(p.x < 0. ? -3.05 : 3.05, clamp(p.y, 0., 3.15), z) - p;
        dd = max(dot(to, to), .0025);
        gates += .16 * max(dot(n, to) * inversesqrt(dd) + .25, 0.) / (.5 + dd);
    }
    return vec3(.010, .011, .016) + vec3(.16 * max(n.y, 0.)) + TUBE * gates + pane(p.z) * .16 * max(.6 * n.x + .4, 0.) * smoothstep(-6., 7., p.x);
}

vec3 softLight(vec3 p, vec3 n) { return light(p, n); }
vec3 fog(vec3 c, vec3 p) { return c; }

#else

// What a vertical wall of lamps at height y, as seen along a ray, gives: a ray that passes below the road was
// mirrored by it, dimmer and softer.
float lampWall(float y, float height, float h, float s, float road)
{
    float soft = y < 0. ? s * 1.2 + road : s;
    return bar(abs(y) - height, h, soft) * (y < 0. ? .26 : 1.);
}

vec3 night(vec3 p, vec3 d, float rough)
{
    float blur = .012 + .8 * rough, sweep = .008 * _Speed;
    vec3 up = vec3(d.x, abs(d.y), d.z);
    float share = mix(1., .26, smoothstep(.02, -.03 - .2 * rough, d.y));
    float unseen = UNSEEN * smoothstep(-.08 - .2 * rough, .04, d.y);

    vec3 c = sky(up, rough) * share;
    c += vec3(1, .72, .45) * .07 * share * bar(up.y - .10, .07, .05 + .5 * rough);

    float left = d.z < 0. ? -1. : 1., across = left * max(abs(d.z), .0005);
    float t = (left * 8.2 - p.z) / across;
    if (t > 0.)
    {
        float s = blur * t + .02, y = p.y + d.y * t, row = bars(p.x + d.x * t, 14., 5.75, s + sweep);
        vec3 rail = left > 0. ? global_LightColor2.rgb : global_LightColor3.rgb;
        c += rail * RAIL * lampWall(y, 1., .05 * TALL, s, .1 * t) * row;
        // On the side of whoever looks, cars mirror a wide glow above the rail: without it a dark flank is a black shape.
        c += (rail + .7 * TUBE) * SHEEN * unseen * sat(4. * d.z * sign(_Eye.z - p.z)) * (.4 + .6 * row) * bar(y - 3.4, 1.5, s + 1.1);
    }
    t = (left * 17. - p.z) / across;
    if (t > 0.)
    {
        float s = blur * t + .03;
        c += TUBE * ROOF * lampWall(p.y + d.y * t, 9.2, .06, s, .1 * t) * bars(p.x + d.x * t, 24., 9., s + sweep);
    }

    t = (_Masts.z - (d.y < 0. ? -p.y : p.y)) / max(up.y, .001);
    float s = (d.y < 0. ? blur * 1.2 + .08 : blur) * t + .05;
    c += global_LightColor1.rgb * MAST * share * bars(p.x + d.x * t - _Masts.y, _Masts.x, .25, s + sweep)
        * bar(abs(p.z + d.z * t) - _Masts.w, .9, s);

    float tail = p.z > 0. ? _Tails.x : _Tails.y;
    if (UNSEEN > 0. && d.y < -.01)
    {
        // The road behind a car is red from its lamps, and so is what faces it; beside the car it is not.
        vec2 hit = p.xz - d.xz * p.y / d.y;
        float behind = tail - hit.x, beside = max(abs(abs(hit.y) - 2.25) - .55, 0.);
        c += vec3(.75, .025, .04) * smoothstep(-.3, .3, behind) * exp(-.8 * max(behind, 0.) - 1.5 * beside * beside)
            * smoothstep(0., -.15, d.y);
    }
    if (unseen > 0.)
    {
        if (d.x < 0.)
        {
            t = (tail - 3. - p.x) / min(d.x, -.001);
            s = blur * max(t, 0.) + .03;
            float y = p.y + d.y * t;
            c += TUBE * unseen * step(0., t) * (9. * bar(y - 4.6, .14, s) + 2. * bar(y - 1., .07, s));
        }
        t = (6.5 - p.y) / max(d.y, .001);
        c += TUBE * unseen * step(0., d.y) * 1.6 * bar(p.z + d.z * t - 2.25 * sign(p.z), .35, blur * t + .03);
    }
    return c;
}

vec3 railLight(vec3 p, vec3 n, float z, vec3 color)
{
    vec2 to = vec2(1. - p.y, z - p.z);
    float dd = max(dot(to, to), .0025), inv = inversesqrt(dd);
    return color * (.34 * max(.65 * dot(n.yz, to) * inv + .35, 0.) / (dd * inv + .18) * exp(-.02 * dd));
}

#ifdef DAYLIGHT
const float LAMPS_BY_DAY = .45; // beside the sun

vec3 dayLight(vec3 n) { return mix(.05 * _SkySun.rgb + .20 * _SkyAway.rgb, .85 * _SkyHigh.rgb + .20 * _SkyAway.rgb, .5 + .5 * n.y); }
vec3 sunLight(vec3 p, vec3 n)
{
    float facing = dot(n, global_SunDirection.xyz);
    if (facing <= 0.) return vec3(0);
    return 2.6 * global_SunColor.rgb * facing * sunlit(p);
}
#endif

// All but the sun.
vec3 softLight(vec3 p, vec3 n)
{
#ifdef DAYLIGHT
    vec3 c = dayLight(n) / LAMPS_BY_DAY;
#else
    vec3 c = .10 * side(.8 * n.z) + vec3(.010, .012, .020);
#endif
    float mast = _Masts.y + _Masts.x * round((p.x - _Masts.y) / _Masts.x), masts = 0., tubes = 0.;
    for (float left = -1.; left < 2.; left += 2.)
    {
        vec3 to = vec3(mast, _Masts.z, left * _Masts.w) - p;
        float dd = dot(to, to), inv = inversesqrt(dd);
        masts += max(dot(n, to) * inv, 0.) / (dd + 20.) * smoothstep(-.2, .5, to.y * inv);

        vec2 roof = vec2(9.2 - p.y, left * 17. - p.z);
        dd = max(dot(roof, roof), .0025);
        tubes += max(.75 * dot(n.yz, roof) * inversesqrt(dd) + .25, 0.) / (1. + .16 * dd);
    }
    c += global_LightColor1.rgb * (46. * masts) + TUBE * (2.4 * tubes);
    c += railLight(p, n, 8.2, global_LightColor2.rgb) + railLight(p, n, -8.2, global_LightColor3.rgb);
    // Whoever judges the finish from above has floodlights there.
    vec2 gate = vec2(_Finish - .3 - p.x, 6.4 - p.y);
    float gd = dot(gate, gate);
    c += TUBE * (22. * max(dot(n.xy, gate), 0.) / (gd * sqrt(gd) + 60.));
#ifdef DAYLIGHT
    c *= LAMPS_BY_DAY;
#endif
    return c;
}

#ifdef DAYLIGHT
vec3 light(vec3 p, vec3 n) { return softLight(p, n) + sunLight(p, n); }
#else
vec3 light(vec3 p, vec3 n) { return softLight(p, n); }
#endif

vec3 fog(vec3 c, vec3 p)
{
    vec3 to = p - _Eye;
    float D = length(to);
    float depth = max(D * FogParams.y - FogParams.x, 0.) * mix(1., FogParams.z, sat(p.y / 50.));
#ifdef DAYLIGHT
    // Haze shines where the sun is behind it.
    float haze = max(dot(to, global_SunDirection.xyz) / D, 0.);
    haze *= haze;
    haze *= haze;
    haze *= haze;
    depth *= .30 + .34 * haze;
    vec3 air = (.72 + .12 * haze) * sky(normalize(vec3(to.x, .06 * D, to.z)), .35);
#else
    vec3 air = .25 * side(3. * to.z / D);
#endif
    return mix(c, air, FogParams.w * (1. - exp(-depth)));
}

#endif

#ifdef FRAGMENT
out vec4 o_color;

// What alpha holds: in the mirrored picture the height in eighths of a metre, for the blur of what stands far above
// the road; at the highest tier the packed distance for depth of field and motion blur; else plain coverage.
float dataAlpha(vec3 p)
{
#if defined(REFLECTION)
    return sat(abs(p.y) / 8.);
#elif defined(WRITE_BLOOM_AND_DEPTH)
    return sat(length(p - _Eye) * _DepthPackAlphaConst.x + _DepthPackAlphaConst.y)
        * (_ExcludeFromMotionBlur * _DepthPackAlphaConst.z + _DepthPackAlphaConst.w);
#else
    return 1.;
#endif
}

vec3 expose(vec3 c)
{
#ifdef REFLECTION
    return root(c);
#else
    return film(c);
#endif
}

void finish(vec3 c, vec3 p)
{
    o_color = vec4(expose(fog(c, p)) + grain(gl_FragCoord.xy), dataAlpha(p));
}

// For blended surfaces, which leave the target's alpha alone: here alpha is only how dense they are.
void finishClear(vec3 c, float density, vec3 p)
{
    o_color = vec4(expose(fog(c, p)) + grain(gl_FragCoord.xy), density);
}
#endif
