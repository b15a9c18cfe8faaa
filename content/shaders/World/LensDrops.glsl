// Drops on the lens. Each lives for some seconds in a cell of its own, and shows the picture turned round. None stands in the
// middle, where the driver looks.
#pragma blend src_alpha one_minus_src_alpha
#include "../Postprocess/fullscreen.glsl"

uniform vec4 _Lens; // width by height, seconds

#ifdef FRAGMENT
out vec4 o_color;

vec3 chance(vec3 p)
{
    p = fract(p * vec3(.1031, .1030, .0973));
    p += dot(p, p.yxz + 33.33);
    return fract((p.xxy + p.yxx) * p.zyx);
}

// Place in the drop from -1 to 1, how much of it is there, and its radius as a share of the height.
vec4 drop(vec2 p, float cells, float share)
{
    vec2 cell = floor(p * cells);
    float life = _Lens.y / 6. + chance(vec3(cell, cells)).x, age = fract(life);
    vec3 born = chance(vec3(cell, floor(life) + 7.)), more = chance(vec3(cell + 31., floor(life)));
    vec2 middle = mix(vec2(.32), vec2(.68), born.yz) - vec2(0, .14 * age * age);
    float clear = smoothstep(.3, .5, length((cell + middle) / cells - vec2(.5 * _Lens.x, .5)));
    if (born.x > share * clear) return vec4(0);
    float size = mix(.05, .15, more.x * more.x) * smoothstep(0., .02, age) * smoothstep(1., .75, age);
    vec2 q = (fract(p * cells) - middle) / max(size, .001);
    // No drop on glass is round: it hangs, and its edge wanders.
    q *= vec2(1.12, q.y > 0. ? .78 : .95) * (1. + .16 * sin(2. * atan(q.y, q.x) + 6.3 * more.y) * more.z);
    return vec4(q, smoothstep(1., .7, length(q)), size / cells);
}

void main()
{
    vec2 p = v_uv * vec2(_Lens.x, 1);
    vec4 d = drop(p, 7., .3);
    if (d.z <= 0.) d = drop(p + 3.7, 15., .2);
    if (d.z <= 0.) discard;
    float r = length(d.xy), rim = smoothstep(.6, 1., r);
    vec2 seen = v_uv - d.xy * d.w * (1.6 + 5. * r * r) / vec2(_Lens.x, 1); // across its own middle, and further from the rim
    vec3 c = texture(_MainTex, clamp(seen, 0., 1.)).rgb * mix(1.06, .94, rim);
    o_color = vec4(c, d.z * .55);
}
#endif
