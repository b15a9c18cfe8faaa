// What a wet floor mirrors. MIRRORED is on while a mirrored picture exists; without it the lamps are computed, coarser.
#pragma keywords MIRRORED
#include "../world.glsl"

uniform sampler2D global_PlanarReflectionTex;
uniform sampler2D global_ReflectionSmearTex;
uniform float global_PlanarReflectionDecompressFactor = 1;
uniform vec4 _TargetSize;

// The cars on it: x of nose and tail, z, half width (0: none), for the strip; strength of head and tail lamps.
uniform vec4 _RoadCars[2];
uniform vec4 _RoadLamps[2];

VARYING vec3 v_point;

#ifdef VERTEX
void main()
{
    v_point = (_ObjectToWorld * vec4(a_position, 1)).xyz;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else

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

// Light and height of what is mirrored.
vec4 mirrorAt(vec2 uv)
{
    vec4 seen = texture(global_PlanarReflectionTex, uv);
    return vec4(unroot(seen.rgb) * global_PlanarReflectionDecompressFactor, 8. * seen.a);
}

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
