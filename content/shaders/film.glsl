// From light to pixels and back. Light is linear and may be far brighter than white; the film curve squeezes it into
// eight bits and can be undone, so that bloom finds the true brightness again.

float luminance(vec3 c) { return dot(c, vec3(.2126, .7152, .0722)); }

vec3 film(vec3 c)
{
    vec3 x = 1.2 * c;
    return sqrt(clamp(x * (2.51 * x + .03) / (x * (2.43 * x + .59) + .14), 0., 1.));
}

vec3 unfilm(vec3 s)
{
    vec3 t = s * s, a = 2.51 - 2.43 * t, b = .03 - .59 * t;
    return (sqrt(b * b + .56 * a * t) - b) / (2.4 * a);
}

// Light from 0 to 8 in eight bits, darks finer: what the mirrored picture and all blurs hold.
vec3 root(vec3 c) { return sqrt(min(c, 8.) / 8.); }
vec3 unroot(vec3 s) { return 8. * s * s; }

// Hides the steps of eight bits. Only for pictures in full size: in smaller ones it shows as a grid.
vec3 grain(vec2 pixel)
{
    return vec3((fract(52.98 * fract(dot(pixel, vec2(.0671, .00584)))) - .5) / 255.);
}
