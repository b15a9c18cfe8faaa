// Light that lamps scatter, added as light: white never clips hard, and black stays black.
#include "../film.glsl"

uniform sampler2D _BloomTex;
uniform sampler2D _WideBloomTex;

vec3 glow(vec2 uv)
{
    vec3 s = .26 * unroot(texture(_BloomTex, uv).rgb) + .24 * unroot(texture(_WideBloomTex, uv).rgb);
    return s * s / (s + .12);
}

vec3 withGlow(vec3 seen, vec3 light) { return sqrt(seen * seen + light * (1. - .7 * seen * seen)); }
