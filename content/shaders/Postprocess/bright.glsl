// What of a pixel on the screen glows.
#include "../film.glsl"

uniform float _BloomThreshold;
uniform float _BloomIntensity;

vec3 bright(vec3 seen)
{
    vec3 h = unfilm(min(seen, vec3(.999)));
    float l = max(h.r, max(h.g, h.b));
    return h * max(l - _BloomThreshold, 0.) / max(l, 1e-4);
}
