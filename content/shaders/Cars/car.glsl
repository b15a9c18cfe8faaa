// What all surfaces of a car share: their vertices, the table of finishes, and how the place shines on them.
//
// Paint mirrors the lamps of world.glsl twice: softly through its metal flakes, sharply through the clear coat.
// STUDIO stands for the soft boxes of a photographer's hall, in which cars are shown by day; the car is in its middle.
#pragma keywords STUDIO MEDIUM_QUALITY
#include "../world.glsl"

uniform float _PixelAngle;
uniform vec4 _Color = vec4(1);
uniform vec4 _SecondColor, _StripeColor = vec4(.9, .9, .9, 1), _CaliperColor = vec4(.2, .2, .2, 1);
uniform vec4 _LampStrength = vec4(1, 1, .06, 0); // head, tail, turn

VARYING vec3 v_point, v_normal;
VARYING vec3 v_local; // in the car's own space: patterns must not swim when it drives
VARYING vec2 v_uv;
VARYING float v_line; // how much of its width a panel gap really fills; of a wheel, how much of its lettering is not yet a blur
flat VARYING float v_finish;

#ifdef VERTEX
#ifdef STUDIO
const float GAP = .0042; // its photographs are looked at small
#else
const float GAP = .0030;
#endif

#ifdef MOVING_PARTS
uniform mat4 _Places[16]; // of the parts that one draw shows
uniform float _Spins[16]; // how far each turned within a frame: 0 not at all, 1 a quarter
#endif

void main()
{
#ifdef MOVING_PARTS
    mat4 place = _Places[int(a_uv1.x)];
    float spin = _Spins[int(a_uv1.x)];
#else
    mat4 place = _ObjectToWorld;
    const float spin = 0.;
#endif
    mat3 turn = mat3(place);
    vec3 scale = vec3(dot(turn[0], turn[0]), dot(turn[1], turn[1]), dot(turn[2], turn[2]));
    v_point = (place * vec4(a_position, 1)).xyz;
    v_normal = turn * (a_normal / scale);
    v_local = a_position;
    v_uv = a_uv0;
    v_finish = a_tangent.w;
    v_line = 1.;
    if (a_tangent.w == 18.) v_line = smoothstep(.05, .002, spin);
    if (a_tangent.w == 27. && spin < .03)
    {
        gl_Position = vec4(0, 0, 0, 1); // a rim whose arms are seen
        return;
    }

    vec3 across = turn * a_tangent.xyz;
    if (dot(across, across) < .01)
    {
        gl_Position = _ViewProjection * vec4(v_point, 1);
        return;
    }
    // A gap between panels is 6 mm wide. Far off it is drawn a little over a pixel wide, and paler: a line stays a
    // line at any distance. It is lifted towards the eye so that the skin beside it never covers it.
    vec3 to = _Eye - v_point, n = normalize(v_normal), v = normalize(to);
    float seen = max(abs(dot(n, v)) / max(length(cross(cross(n, normalize(across)), v)), .001), .16);
    float width = max(GAP, .6 * _PixelAngle * length(to) / seen);
    v_line = GAP / width;
    v_point += normalize(across) * width;
    gl_Position = _ViewProjection * vec4(v_point, 1);
    vec4 lifted = _ViewProjection * vec4(v_point + v * .015, 1);
    gl_Position.z = lifted.z / lifted.w * gl_Position.w;
}
#else

struct Surface
{
    vec3 color, flakes; // of the body of the surface, and of the metal in it
    float metal, rough, coat;
    vec3 glow;
};

// Colours that people pick are in screen values.
vec3 linear(vec3 c) { return pow(max(c, vec3(0)), vec3(2.2)); }

#ifdef STUDIO
const float LAMPS = .07; // pale by day

vec3 mirrored(vec3 p, vec3 d, float rough)
{
    float blur = .035 + .8 * rough, above = smoothstep(-.02 - .2 * rough, .03 + .1 * rough, d.y);
    // The hall is dark: edges of the car stand against it, and its boxes have ends.
    vec3 c = mix(vec3(.030, .033, .040), vec3(.075, .080, .092), smoothstep(0., .9, d.y));

    // A long box over the car, brightest in its middle, and one on each side of it.
    float t = (4.2 - p.y) / max(d.y, .01), s = blur * t + .02;
    vec2 q = p.xz + d.xz * t;
    c += smoothstep(.01, .06, d.y) / (1. + .8 * rough)
        * (4.6 * bar(q.x, .62, s) * bar(q.y, 3.1, s) + 1.8 * (bar(q.x - 3.1, .22, s) + bar(q.x + 3.1, .22, s)) * bar(q.y, 3.4, s));

    // Walls of cloth, lit from below: their lower edge draws the line along the flank.
    t = ((d.x > 0. ? 6.5 : -6.5) - p.x) / (abs(d.x) < .01 ? .01 : d.x);
    s = blur * t + .02;
    q = vec2(p.y, p.z) + d.yz * t;
    c += vec3(.90, .95, 1) * mix(3.2, .25, smoothstep(.7, 3.4, q.x)) * bar(q.x - 2.2, 1.45, s) * bar(q.y, 8.5, 2. * s) * step(0., t);

    // Before and behind the car a box each: the nose has a shine, and light runs round the far edges.
    t = ((d.z > 0. ? 8. : -7.) - p.z) / (abs(d.z) < .01 ? .01 : d.z);
    s = blur * t + .02;
    q = p.xy + d.xy * t;
    c += (d.z > 0. ? 1.1 : 3.) * bar(q.x, 3.4, s) * bar(q.y - 2.4, d.z > 0. ? .9 : .35, s) * step(0., t);
    c *= above;

    // The floor shines below the flank and is dark under the car.
    q = p.xz - d.xz * (p.y / min(d.y, -.002));
    float far = length(q);
    vec3 ground = vec3(.150, .157, .172) * (1. - .88 * smoothstep(2.2, 9., far));
    ground *= 1. - .85 * smoothstep(1.3, .7, abs(q.x)) * smoothstep(2.9, 2.2, abs(q.y));
    return c + ground * (1. - above);
}

vec3 received(vec3 p, vec3 n)
{
    vec3 c = mix(vec3(.10, .10, .105), vec3(.62, .64, .68), n.y * .5 + .5);
    return c + .55 * vec3(1, .97, .92) * max(dot(n, normalize(vec3(.35, .9, .45))), 0.);
}
#else
const float LAMPS = 1.;

vec3 mirrored(vec3 p, vec3 d, float rough)
{
    vec3 c = min(night(p, d, rough), vec3(4));
#ifdef DAYLIGHT
    // Under so blue a sky red paint would be violet.
    c = mix(c, vec3(luminance(c)), .6 * sat(4. * d.y));
#endif
    return c;
}
#ifdef INDOORS
// A lamp beside whoever looks at the car: the gates stand behind it.
vec3 received(vec3 p, vec3 n) { return 1.2 * light(p, n) + .45 * TUBE * max(dot(n, vec3(-.48, .55, .68)), 0.); }
#elif defined(DAYLIGHT)
// A low sun would burn white paint out.
vec3 received(vec3 p, vec3 n)
{
    vec3 c = light(p, n);
    return c / (1. + .28 * luminance(c));
}
#else
vec3 received(vec3 p, vec3 n) { return light(p, n); }
#endif
#endif

// Little light reaches the sills and what faces the road.
float open(vec3 p, vec3 n) { return mix(.22, 1., smoothstep(.10, .95, p.y + .30 * n.y)); }

vec3 shade(Surface s, vec3 p, vec3 n)
{
    vec3 v = normalize(_Eye - p), r = reflect(-v, n);
    // On tight edges the mirror image would break into dashes.
    float wide = min(1., 1.6 * length(fwidth(n))), nv = max(dot(n, v), .06), ao = open(p, n);
    float clear = wide + .008;

    vec3 soft = received(p, n);
    vec3 c = s.color * soft * (1. - s.metal) * ao;
#ifndef STUDIO
    // Its head lamps light the road before it, and that the nose.
    c += (s.color * (1. - s.metal) + s.flakes * s.metal) * _LampStrength.x * .22 * smoothstep(1., 2.2, v_local.z) * sat(.45 - n.y);
#endif
    vec3 metal = s.flakes * s.metal, coat = vec3(s.coat * (.05 + .95 * pow(1. - nv, 5.)) * mix(ao, 1., .5));
#ifdef TRIM
    // One look at the surroundings serves both: on small parts nobody sees two.
    c += mirrored(p, r, s.metal > 0. ? max(.7 * s.rough, clear) : clear) * (metal * 1.25 * mix(ao, 1., .3) + coat);
#else
#if (defined(MEDIUM_QUALITY) && !defined(REFLECTION)) || defined(STUDIO)
    c += metal * mirrored(p, r, max(s.rough, wide)) * 1.25 * mix(ao, 1., .3);
#else
    c += metal * soft * 1.8 * ao;
#endif
    c += mirrored(p, r, clear) * coat;
#endif
    return c + s.glow * LAMPS * (.35 + .65 * nv);
}

// How much of a pattern with that many repeats a metre survives at this distance.
float fine(vec3 local, float repeats) { return 1. - smoothstep(.25, .7, repeats * length(fwidth(local))); }

// Moulded lenses: bright lines where the lamp shines straight through.
float ribs(vec3 local)
{
    vec2 q = cos(local.xy * 420.);
    return mix(.62, .25 + .9 * max(q.x * q.y, 0.) + .35 * max(q.x, 0.), fine(local, 67.));
}

vec3 weave(vec3 local, vec3 n)
{
    // Twill, 4 mm, laid flat on whatever side the part faces.
    vec2 q = (abs(n.y) > .6 ? local.xz : abs(n.x) > .6 ? local.zy : local.xy) * 250.;
    float over = step(.5, fract((floor(q.x) + floor(q.y)) * .25));
    return vec3(mix(.015, mix(.007, .026, over), fine(local, 250.)));
}

// Blocks on the tread, a notched shoulder, a rib that guards the rim, and on the wall the maker's name, twice.
// at: how high on the wall, and how high that is beside the radius. Lengths in local are tyre widths.
Surface tyre(vec3 local, vec2 at, sampler2D lettering)
{
    float angle = atan(local.y, local.z), r = length(local.yz), away = length(fwidth(local)), c = .020, coat = .12;
    float blocks = v_line * smoothstep(.035, .012, away);
    if (at.x > .97)
    {
        float cut = fract(angle * 11.14 + 1.3 * abs(local.x - .5));
        c = mix(.020, .032 * smoothstep(0., .07, cut) * smoothstep(.27, .20, cut) + .032 * smoothstep(.27, .34, cut) * smoothstep(1., .93, cut), blocks);
        coat = .05;
    }
    else
    {
        c = mix(.024, .012, smoothstep(.80, .84, at.x) * smoothstep(.30, .36, abs(fract(angle * 11.14) - .5)) * blocks);
        c += .030 * smoothstep(.05, .02, abs(at.x - .17)) + .012 * smoothstep(.02, .01, abs(at.x - .78));
        // Above and below the hub, on an arc of 60 degrees.
        vec2 place = vec2(.5 - (abs(angle) - 1.5708) * sign(angle) * .95, (at.x - .28) / .42);
        if (local.x > .5 && abs(place.x - .5) < .5 && abs(place.y - .5) < .5)
            c += .20 * v_line * texture(lettering, vec2(place.x, .5 * place.y)).r;
    }
    return Surface(vec3(c), vec3(0), 0., .8, coat, vec3(0));
}

Surface finishOf(int finish, vec3 local, vec3 n)
{
    vec3 rim = _Color.rgb;
    switch (finish)
    {
        case 2: return Surface(_SecondColor.rgb, _SecondColor.rgb, .2, .42, 1., vec3(0));
        case 3: return Surface(_StripeColor.rgb, vec3(0), 0., .4, 1., vec3(0));
        case 4: return Surface(vec3(.012), vec3(0), 0., .35, .45, vec3(0));                // gloss black
        case 5: return Surface(vec3(.008), vec3(0), 0., 1., 0., vec3(0));                  // matte
        case 6: return Surface(vec3(.75), vec3(.75), 1., .12, .2, vec3(0));                // chrome
        case 7: return Surface(weave(local, n), vec3(0), 0., .3, .7, vec3(0));             // carbon
        case 8: return Surface(vec3(.012), vec3(0), 0., .6, .15, vec3(0));                 // vinyl
        case 9:                                                                            // grille
        {
            vec2 q = fract(vec2(local.x + local.y + local.z, local.y - local.x - local.z) * 70.) - .5;
            return Surface(vec3(mix(.004, .016 * step(.36, max(abs(q.x), abs(q.y))), fine(local, 70.))), vec3(0), 0., 1., 0., vec3(0));
        }
        case 10: return Surface(vec3(.10), vec3(.14), .8, .3, .3, vec3(0));                // inside of a lamp
        case 11: return Surface(vec3(.3), vec3(.5), .5, .2, .8, vec3(5, 5.2, 5.6) * _LampStrength.x);
        case 12: return Surface(vec3(.5), vec3(0), 0., .3, .5, vec3(13, 14, 16) * _LampStrength.x * step(0., local.z)); // at the tail they are for reversing
        case 13:                                                                           // red lamp
        {
            float shine = ribs(local);
            return Surface(vec3(.40, .008, .008) * (.25 + shine), vec3(0), 0., .3, .8, vec3(4.2, .03, .045) * shine * _LampStrength.y);
        }
        case 14: return Surface(vec3(.55, .17, .015), vec3(0), 0., .3, .8, vec3(4, 1.4, .1) * _LampStrength.z);
        case 15: return Surface(vec3(.5), vec3(0), 0., .5, .1, vec3(.10) * _LampStrength.y); // number plate
        case 16: return Surface(vec3(.010), vec3(0), 0., 1., 0., vec3(0));                 // lining
        case 17: return Surface(vec3(.060, .058, .056), vec3(0), 0., .8, .1, vec3(0));     // seats
        case 18: return Surface(vec3(.018), vec3(0), 0., .8, .12, vec3(0));                // tyre
        case 19: return Surface(rim, rim, .75, .25, .3, vec3(0));
        case 20: return Surface(rim * .06, rim * .09, .6, .3, .4, vec3(0));                // dark rim
        case 21: return Surface(vec3(.2), vec3(.25), .8, .4, 0., vec3(0));                 // brake disc
        case 22: return Surface(_CaliperColor.rgb, vec3(0), 0., .4, .5, vec3(0));
        case 27:                                                                           // arms of a rim in a blur
        {
            // Nearer to the hub they cover more of the dark behind them; what is left of them are soft rays.
            float r = length(local.yz), arms = mix(.95, .42, smoothstep(.05, .13, r)) * (.9 + .12 * sin(230. * r));
            arms *= 1. + .45 * cos(10. * atan(local.y, local.z)) * smoothstep(.04, .1, r);
            return Surface(2. * rim * arms, 2. * rim * arms, .35, .6, .1, vec3(0));
        }
        default: return Surface(vec3(.004), vec3(0), 0., 1., 0., vec3(0));                 // underbody
    }
}
#endif
