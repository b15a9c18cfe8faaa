// Wet asphalt: puddles mirror, the grain between them smears. MIRRORED is on while a mirrored picture exists; without
// it the lamps are computed, coarser.
#pragma keywords MIRRORED
#include "../world.glsl"

uniform sampler2D global_PlanarReflectionTex;
uniform sampler2D global_ReflectionSmearTex;
uniform float global_PlanarReflectionDecompressFactor = 1;

uniform vec4 _RoadCars[2];  // x of nose and tail, z, half width; half width 0: no car
uniform vec4 _RoadLamps[2]; // strength of head and tail lamps

VARYING vec3 v_point;

#ifdef VERTEX
void main()
{
    v_point = (_ObjectToWorld * vec4(a_position, 1)).xyz;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
uniform vec4 _TargetSize;

float noiseR(vec2 q) { return texture(_Noise, q).r; }
float noiseG(vec2 q) { return texture(_Noise, q).g; }

// A painted line, never thinner than the pixel it lies in.
float line(float x, float h, float pixel)
{
    return smoothstep(h + pixel, h - pixel, abs(x)) * min(1., h / max(pixel, 1e-4) * 2.);
}

void main()
{
    vec3 p = v_point;
    vec3 v = _Eye - p;
    float far = length(v);
    v /= far;
    float nv = max(v.y, 0.);

    // What rushes by is blurred along the way it travels; anisotropic filtering does it for nothing.
    vec2 dx = dFdx(p.xz), dy = dFdy(p.xz), sweep = vec2(.012 * _Speed, 0);
    if (dot(dx, dx) > dot(dy, dy)) dx += sweep * sign(dx.x + 1e-6); else dy += sweep * sign(dy.x + 1e-6);

    float wet = .62 * noiseR(p.xz / 31.) + .38 * noiseG(p.xz / 9.3) + .03 * smoothstep(3., 8., abs(p.z));
    float w = fwidth(wet);
    float puddle = smoothstep(.515 - w, .565 + w, wet);

    vec2 coarse = vec2(1.7, 2.3), small = vec2(5.1, 6.3);
    float grit = textureGrad(_Noise, p.xz * coarse, dx * coarse, dy * coarse).b;
    float fine = textureGrad(_Noise, p.xz * small, dx * small, dy * small).a;

    float albedo = .046 * (.55 + 1.8 * grit * fine);
    albedo *= 1. - .75 * smoothstep(.34, .12, abs(abs(abs(p.z) - 2.25) - .76));
    vec2 pixel = vec2(abs(dx.x) + abs(dy.x), abs(dx.y) + abs(dy.y)) * .5;
    float paint = max(max(line(p.z, .09, pixel.y), line(abs(p.z) - 4.7, .06, pixel.y)),
        max(line(p.x, .14, pixel.x), line(p.x - 402.3, .14, pixel.x)) * step(abs(p.z), 4.7));
    albedo = mix(albedo, .62 * (.6 + .4 * grit), .8 * paint * (.75 + .25 * fine));

    float Fp = .03 + .97 * pow(1. - nv, 5.), Fr = .02 + .62 * pow(1. - nv, 4.);
    float shadow = 0.;
    vec3 lamps = vec3(0);
    for (int i = 0; i < 2; i++)
    {
        vec4 car = _RoadCars[i];
        float z = p.z - car.z, b = car.y - p.x, a = p.x - car.x;
        float beside = length(max(vec2(max(a, b), abs(z) - car.w), 0.));
        shadow = max(shadow, step(.01, car.w) * smoothstep(.35, -.15, beside) * .92);
        if (b > -.3)
            lamps += albedo * vec3(1, .03, .04) * _RoadLamps[i].y * 2.4 * smoothstep(-.3, .5, b) * exp(-1.1 * max(b, 0.))
                * exp(-.9 * pow(abs(z) - .55, 2.));
        if (a > 0.)
            lamps += albedo * vec3(1, .97, .92) * _RoadLamps[i].x * 9. * exp(-a * a / 260.) * smoothstep(0., 5., a) / (1. + .25 * a)
                * exp(-z * z / (1.2 + .035 * a * a));
    }

    vec3 c = albedo * light(p, vec3(0, 1, 0)) * (1. - shadow) * mix(1., .35, puddle) + lamps;

#ifdef MIRRORED
    vec2 uv = gl_FragCoord.xy * _TargetSize.zw;
    uv.y = 1. - uv.y; // the mirrored picture stands upside down
    float calm = min(1., 6. / far);
    vec2 glitter = (vec2(noiseG(p.xz * vec2(.9, 1.1)), noiseG(p.xz * vec2(-1.1, .9))) - .5) * vec2(.012, .05) * calm;
    vec2 waves = (vec2(noiseR(p.xz * .16), noiseR(p.zx * .16 + .37)) - .5) * vec2(.006, .012) * calm;
    vec3 smear = unroot(texture(global_ReflectionSmearTex, uv + glitter).rgb) * (1. - .85 * shadow);
    vec4 seen = texture(global_PlanarReflectionTex, uv + waves);
    vec3 mirror = unroot(seen.rgb) * global_PlanarReflectionDecompressFactor;
    float h = 8. * seen.a;
    mirror = mix(mirror, smear, min(1., .06 + .55 * smoothstep(2., 9., h) + .42 * smoothstep(5., 7.9, h)));
    mirror *= 1. - .5 * smoothstep(4., 7.9, h);
#else
    vec3 r = reflect(-v, vec3(0, 1, 0));
    vec3 mirror = min(night(p, r, .08), vec3(.7));
    vec3 smear = min(night(p, r, .17), vec3(.6)) * (1. - .85 * shadow);
#endif
    c += mix(smear * Fr * (.55 + .9 * grit), mirror * Fp, puddle);
    finish(c, p);
}
#endif
