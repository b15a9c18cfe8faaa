// What a wet floor mirrors. MIRRORED is on while a mirrored picture exists; without it the lamps are computed, coarser.
#pragma keywords MIRRORED
#ifndef MIRRORED
#define FLOOR_ASKS
#endif
#include "../world.glsl"

uniform sampler2D global_PlanarReflectionTex;
uniform sampler2D global_ReflectionSmearTex;
uniform float global_PlanarReflectionDecompressFactor = 1;
uniform vec4 _TargetSize;

// The cars on it: x of nose and tail, z, half width (0: none), for the strip; strength of head and tail lamps, and by
// which share a lifted nose throws the light further.
uniform vec4 _RoadCars[2];
uniform vec4 _RoadLamps[2];
uniform vec4 _RoadPaints[2];

VARYING vec3 v_point;

// The soft light on a floor that is fine enough changes little between its vertices.
#if defined(FINE_FLOOR) && defined(MIRRORED)
#define LIGHT_IN_VERTICES
VARYING vec3 v_light;
#endif

#ifdef FLOOR_ASKS
// What light falls on the cars from above, the left and the right: the same for the whole floor.
flat VARYING vec3 v_above[2], v_left[2], v_right[2];
#endif

#ifdef INDOORS
vec3 carCenter(vec4 car) { return vec3(car.z, .66, .5 * (car.x + car.y)); }
const vec3 LEFT = vec3(1, 0, 0);
#else
vec3 carCenter(vec4 car) { return vec3(.5 * (car.x + car.y), .66, car.z); }
const vec3 LEFT = vec3(0, 0, 1);
#endif

#ifdef VERTEX
void main()
{
    v_point = (_ObjectToWorld * vec4(a_position, 1)).xyz;
    gl_Position = _ViewProjection * vec4(v_point, 1);
#ifdef LIGHT_IN_VERTICES
    v_light = softLight(v_point, vec3(0, 1, 0));
#endif
#ifdef FLOOR_ASKS
    for (int i = 0; i < 2; i++)
    {
        vec3 center = carCenter(_RoadCars[i]);
        v_above[i] = light(center, vec3(0, 1, 0));
        v_left[i] = light(center, LEFT);
        v_right[i] = light(center, -LEFT);
    }
#endif
}
#else

vec3 lightOnFloor()
{
#ifdef LIGHT_IN_VERTICES
    return v_light;
#else
    return softLight(v_point, vec3(0, 1, 0));
#endif
}

float noiseR(vec2 q) { return texture(_Noise, q).r; }
float noiseG(vec2 q) { return texture(_Noise, q).g; }

// A painted line, never thinner than the pixel it lies in.
float line(float x, float h, float pixel)
{
    return smoothstep(h + pixel, h - pixel, abs(x)) * min(1., h / max(pixel, 1e-4) * 2.);
}

// The mirrored picture stands upside down.
vec2 mirrorUv() { return vec2(0, 1) + vec2(1, -1) * gl_FragCoord.xy * _TargetSize.zw; }

vec2 waves(vec2 p) { return (vec2(noiseR(p * .16), noiseR(p.yx * .16 + .37)) - .5) * vec2(.006, .012); }

vec3 smearAt(vec2 uv) { return unroot(texture(global_ReflectionSmearTex, uv).rgb); }

// Light and height of what is mirrored. Two taps, since thin lights would break into dots at half the size.
vec4 mirrorAt(vec2 uv)
{
    vec2 beside = vec2(1.2, .6) * _TargetSize.zw;
    vec4 a = texture(global_PlanarReflectionTex, uv - beside), b = texture(global_PlanarReflectionTex, uv + beside);
    return vec4(.5 * (unroot(a.rgb) + unroot(b.rgb)) * global_PlanarReflectionDecompressFactor, 4. * (a.a + b.a));
}

#ifdef FLOOR_ASKS
// What the floor mirrors of the cars when nothing was drawn for it: a body with a cabin and dark windows on dark tyres, in a
// dark shade of the paint, with red light where the tail lamps are.
vec3 mirroredCars(vec3 c, vec3 p, vec3 r, float rough)
{
    for (int i = 0; i < 2; i++)
    {
        vec4 car = _RoadCars[i];
        if (car.w <= 0.) continue;
        float reach = .5 * (car.x - car.y);
        vec3 center = carCenter(car);
#ifdef INDOORS
        vec3 size = vec3(car.w, .68, reach);
        vec3 back = vec3(0, 0, -1);
#else
        vec3 size = vec3(reach, .68, car.w);
        vec3 back = vec3(-1, 0, 0);
#endif
        vec3 o = (p - center) / size, d = r / size;
        float dd = dot(d, d), along = -dot(o, d) / dd;
        if (along < 0.) continue;
        // Where it comes nearest to the middle tells what it meets: above the belt the car is shorter.
        vec3 q = o + d * along;
#ifdef INDOORS
        float end = q.z;
#else
        float end = q.x;
#endif
        end *= 1. + .62 * smoothstep(.1, .95, q.y);
        vec3 square = vec3(end, q.y, dot(q, LEFT));
        square *= square;
        float miss = sqrt(length(square)), inside = max(1. - miss * miss, 0.);
        vec3 n = normalize((o + d * (along - sqrt(inside / dd))) / size);
        float soft = .08 + .5 * rough * along;
        vec3 lit = mix(mix(v_right[i], v_left[i], .5 + .5 * dot(n, LEFT)), v_above[i], max(n.y, 0.));
        vec3 seen = _RoadPaints[i].rgb * (.35 * lit + .07 + .10 * max(n.y + .3, 0.)) + vec3(.002);
        seen *= smoothstep(-.95, -.45, q.y) * (1. - .62 * smoothstep(.36 + soft, .36 - soft, abs(q.y - .5)) * smoothstep(.76 + soft, .76 - soft, abs(end)));
        c = mix(c, seen, smoothstep(1. + soft, 1. - soft, miss));

        // The lamps stand in the plane of the tail.
        float way = (dot(p - center, back) - reach) / -dot(r, back);
        vec3 lamp = p + r * way - center;
        float across = length(lamp - back * dot(lamp, back) - vec3(0, lamp.y, 0));
        if (way > 0. && dot(r, back) < 0.)
        {
            // Wet asphalt draws a lamp out towards the eye; what is seen at the side of it is narrow.
            float blur = .06 + .5 * rough * way, beside = (across - .6 * car.w) / (.22 * car.w + blur);
            c += vec3(1, .03, .04) * 3.6 * _RoadLamps[i].y * bar(lamp.y - .14, .05, .1 + 3. * blur) * exp(-beside * beside);
        }
    }
    return c;
}
#endif

// Without it cars would float.
float carShadow(vec2 p)
{
    float shadow = 0.;
    for (int i = 0; i < 2; i++)
    {
        vec4 car = _RoadCars[i];
#ifdef INDOORS
        vec2 beside = vec2(max(p.y - car.x, car.y - p.y), abs(p.x - car.z) - car.w);
#else
        vec2 beside = vec2(max(p.x - car.x, car.y - p.x), abs(p.y - car.z) - car.w);
#endif
        shadow = max(shadow, step(.01, car.w) * smoothstep(.35, -.15, length(max(beside, 0.))) * .92);
    }
    return shadow;
}
#endif
