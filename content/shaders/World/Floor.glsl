// Sealed concrete: one clear mirror, with dull patches.
#include "wet.glsl"

#ifdef FRAGMENT
void main()
{
    vec3 p = v_point, v = _Eye - p;
    float far = length(v), nv = max(v.y / far, 0.);

    float wet = .62 * noiseR(p.xz / 31.) + .38 * noiseG(p.xz / 9.3) + .06;
    float gloss = mix(.45, 1., smoothstep(.48, .60, wet));

    vec2 pixel = .5 * fwidth(p.xz);
    float albedo = .020 * (.7 + .6 * texture(_Noise, p.xz * 1.7).b);
    albedo = mix(albedo, .5, .55 * line(abs(p.x) - 2., .035, pixel.x));

    float shadow = carShadow(p.xz);
    vec3 c = albedo * lightOnFloor() * (1. - shadow);

#ifdef MIRRORED
    vec2 uv = mirrorUv();
    vec3 smear = smearAt(uv);
    vec4 seen = mirrorAt(uv + waves(p.xz) * .35 * min(1., 6. / far));
    vec3 mirror = mix(seen.rgb, smear, min(1., .12 + .75 * smoothstep(.9, 3.4, seen.a)));
#else
    vec3 r = reflect(-v / far, vec3(0, 1, 0));
    float rough = mix(.12, .03, gloss);
    vec3 mirror = min(mirroredCars(night(p, r, rough), p, r, rough), vec3(1.5)), smear = mirror;
#endif

    float Fp = .03 + .97 * pow(1. - nv, 5.), Fr = .02 + .62 * pow(1. - nv, 4.);
    c += mix(.9 * smear * (1. - .85 * shadow) * Fr, .85 * mirror * Fp, gloss);
    finish(c, p);
}
#endif
