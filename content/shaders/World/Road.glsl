// Wet asphalt: puddles mirror, the grain between them smears.
#define FINE_FLOOR
#include "wet.glsl"
#include "rings.glsl"

uniform float _Dryness; // 0 after rain, 1 dry
uniform float _Anisotropy = 8;

#ifdef FRAGMENT
// Red on the ground behind a car, white far before it.
vec3 carLamps(vec3 p, vec4 car, vec4 lamps, float above)
{
    lamps.x *= 1. - .75 * above * above; // wet ground throws it on, not up
    float z = p.z - car.z, behind = car.y - p.x, ahead = (p.x - car.x) / (1. + lamps.z);
    vec3 c = vec3(0);
#ifdef DAYLIGHT
    lamps.y *= .33;
#endif
    if (behind > -.3 && behind < 9. && abs(z) < 4.) // beyond, nothing is left of it
    {
        float begins = smoothstep(-.3, .7, behind); // squared: the film's curve would make an edge of it, seen from above
        c += vec3(1, .03, .04) * lamps.y * 2.4 * begins * begins * exp(-1.1 * max(behind, 0.))
            * exp(-.9 * (abs(z) - .55) * (abs(z) - .55));
    }
    if (ahead > 0. && ahead < 48.)
        c += vec3(1, .97, .92) * lamps.x * 9. * exp(-ahead * ahead / 260.) * smoothstep(0., 5., ahead) / (1. + .25 * ahead)
            * exp(-z * z / (1.2 + .035 * ahead * ahead));
    return c;
}

#ifdef DAYLIGHT
// The sun on the road: not behind the cars, which throw long shadows. The low tier has only the soft ones below them.
float sunOnRoad(vec3 p)
{
    vec3 way = global_SunDirection.xyz;
    way.xz += vec2(lessThan(abs(way.xz), vec2(.001))) * .001;
    float open = sunlit(p);
#ifdef MIRRORED
    for (int i = 0; i < 2; i++)
    {
        vec4 car = _RoadCars[i];
        if (car.w <= 0.) continue;
        vec2 to = vec2(.5 * (car.x + car.y), car.z) - p.xz, size = vec2(.5 * (car.x - car.y), .92 * car.w) / abs(way.xz);
        vec2 middle = to / way.xz, from = middle - size, until = middle + size;
        float enter = max(max(from.x, from.y), 0.), through = min(until.x, until.y) - enter; // the ray's way in the car
        open *= 1. - smoothstep(0., .3 + .05 * enter, through) * smoothstep(1.3 + .01 * enter, .9 - .01 * enter, enter * way.y);
    }
#endif
    return open;
}
#endif

void main()
{
    vec3 p = v_point, v = _Eye - p;
    float far = length(v), nv = max(v.y / far, 0.);

    // Where the device takes one sample only, far grain is kept a little sharper than it should be: smooth asphalt is
    // no asphalt.
    vec2 dx = dFdx(p.xz), dy = dFdy(p.xz);
    if (_Anisotropy < 2.)
    {
        float a = length(dx), b = length(dy), most = 3. * min(a, b);
        dx *= min(1., most / a);
        dy *= min(1., most / b);
    }
    vec2 pixel = .5 * (abs(dFdx(p.xz)) + abs(dFdy(p.xz)));

    // What rushes by is blurred along the way it travels; anisotropic filtering does it for nothing.
    vec2 sweep = vec2(.012 * _Speed * min(1., .03 * _Speed), 0);
    if (dot(dx, dx) > dot(dy, dy)) dx += sweep * sign(dx.x + 1e-6);
    else dy += sweep * sign(dy.x + 1e-6);

    float wet = .62 * noiseR(p.xz / 31.) + .38 * noiseG(p.xz / 9.3) + .03 * smoothstep(3., 8., abs(p.z));
    // At speed puddles come and go within a frame or two: their edges fade, or the reflections would flicker.
    float w = fwidth(wet) + .0018 * _Speed;
    float puddle = smoothstep(.515 - w, .565 + w, wet) * (1. - _Dryness);

    const vec2 coarse = vec2(1.7, 2.3), small = vec2(5.1, 6.3);
    float grit = textureGrad(_Noise, p.xz * coarse, dx * coarse, dy * coarse).b;
    float fine = textureGrad(_Noise, p.xz * small, dx * small, dy * small).a;

    // Two tracks in each lane, of the rubber that starts left there in long streaks; seams; paint on the edges, the middle,
    // start and finish.
    float albedo = mix(.046, .085, _Dryness) * (.70 + 1.2 * grit * fine), track = abs(abs(abs(p.z) - 2.25) - .76);
#ifdef MIRRORED
    float streak = textureLod(_Noise, p.xz * vec2(.004, .55), log2(560. * pixel.y + 4. * pixel.x)).b;
    track += .5 * streak;
    albedo *= 1. - sat(1.15 - 1.6 * track) * max(.85 - .004 * abs(p.x), .5);
    albedo *= 1. - .45 * line(p.x - 9. * round(p.x / 9.), .015, pixel.x);
    float rush = 1. + min(.009 * _Speed, .5) * (streak - .5); // the grain streams past
    albedo *= rush;
#else
    albedo *= 1. - .75 * smoothstep(.34, .12, track);
#endif
    float paint = max(max(line(p.z, .09, pixel.y), line(abs(p.z) - 4.7, .06, pixel.y)),
        max(line(p.x, .14, pixel.x), line(p.x - _Finish, .14, pixel.x)) * step(abs(p.z), 4.7));
    albedo = mix(albedo, .62 * (.6 + .4 * grit), .8 * paint * (.75 + .25 * fine));

    float shadow = carShadow(p.xz);
    float damp = mix(1., .35 + .45 * nv * nv, puddle); // from above one sees through the water
    vec3 c = albedo * lightOnFloor() * (1. - shadow) * damp;
    for (int i = 0; i < 2; i++) c += albedo * carLamps(p, _RoadCars[i], _RoadLamps[i], nv);
#ifdef DAYLIGHT
    // Grazing light picks out every stone; towards the sun the road glitters.
    vec3 middle = normalize(v / far + global_SunDirection.xyz);
    float open = sunOnRoad(p) * (1. - shadow);
#ifdef MIRRORED
    float glitter = pow(middle.y, mix(90., 420., puddle));
#else
    float glitter = middle.y;
    for (int i = 0; i < 7; i++) glitter *= glitter;
#endif
    vec3 grey = mix(global_SunColor.rgb, vec3(luminance(global_SunColor.rgb)), .2);
    c += open * (grey * albedo * (1.15 + 2.5 * global_SunDirection.y) * damp
        + global_SunColor.rgb * (.25 + 1.5 * grit * fine) * mix(.5, 1.1, puddle) * glitter);
#endif

#ifdef MIRRORED
    float calm = min(1., 6. / far);
    vec2 uv = mirrorUv();
    vec2 broken = (vec2(noiseG(p.xz * vec2(.9, 1.1)), noiseG(p.xz * vec2(-1.1, .9))) - .5) * vec2(.012, .05);
    vec3 smear = smearAt(uv + broken * calm);
    vec2 drops = _Rainfall.x > 0. && far < 9. ? rings(p.xz) * smoothstep(9., 5., far) : vec2(0);
    vec4 seen = mirrorAt(uv + waves(p.xz) * calm + drops * vec2(.03, .05));
    smear *= rush * (1. + .7 * drops.x); // each ring has a bright flank
    // Cars and signs stay clear; what hangs high does not scribble over the road.
    float h = seen.a;
    vec3 mirror = mix(seen.rgb, smear, min(1., .06 + .55 * smoothstep(2., 9., h) + .42 * smoothstep(5., 7.9, h)));
    mirror *= 1. - .5 * smoothstep(4., 7.9, h);
#else
    vec3 r = reflect(-v / far, vec3(0, 1, 0));
    float rough = mix(.17, .08, puddle);
    vec3 mirror = min(mirroredCars(night(p, r, rough), p, r, rough), vec3(mix(.6, .7, puddle)));
#endif

#ifdef DAYLIGHT
    mirror = mix(mirror, vec3(luminance(mirror)), .4); // a blue sky makes grey water, not blue
#endif
#ifndef MIRRORED
    vec3 smear = mirror;
#endif

    float Fp = .03 + .97 * pow(1. - nv, 5.), Fr = .02 + .62 * pow(1. - nv, 4.);
    c += mix(smear * (1. - .85 * shadow) * Fr * (1. - .75 * _Dryness) * (.55 + .9 * grit), mirror * Fp, puddle);
    finish(c, p);
}
#endif
