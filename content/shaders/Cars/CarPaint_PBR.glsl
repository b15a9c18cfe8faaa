// Car paint: colour and decals from the car's paint map, metal flakes, a clear coat, and the dark lines of the gaps.
#pragma cull off
#include "car.glsl"

#ifdef FRAGMENT
uniform sampler2D _PaintMap;  // alpha: 0 nothing drawn, a half paint, 1 a decal
uniform sampler2D _StaticDecalMap, _DiffuseMap, _ReflectionMap; // read when the paint map is drawn
uniform vec4 _StaticDecalColor, _MetalFlakesTint = vec4(1);
uniform float _DiffSpecTileCount = 1;

uniform float _Metal = .6, _Roughness = .42, _Coat = 1, _FlakeStrength = 1, _Sparkle = .7;
uniform float _Pattern; // 1 woven carbon, 2 blocks of colour

float tone(vec3 n)
{
    if (_Pattern > 1.5)
    {
        vec3 cell = floor(v_local * 14.);
        return .55 + .65 * floor(5. * fract(sin(dot(cell, vec3(12.99, 78.23, 37.72))) * 43758.5)) / 4.;
    }
    return _Pattern > .5 ? weave(v_local, n).r / .0165 : 1.;
}

void main()
{
    vec3 n = normalize(v_normal);
    if (!gl_FrontFacing)
    {
        // The inside of the shell is the cabin's lining.
        finish(vec3(.006) * received(v_point, -n), v_point);
        return;
    }

    vec4 map = texture(_PaintMap, v_uv);
    vec3 color = linear(map.a > .2 ? map.rgb : _Color.rgb);
    vec3 flakes = mix(linear(_MetalFlakesTint.rgb) * _FlakeStrength, color, smoothstep(.55, .95, map.a));
    float size = length(fwidth(v_local));
    flakes *= 1. + _Sparkle * (texture(_Noise, vec2(3. * v_local.z + v_local.x, 5. * v_local.y + 2. * v_local.x)).a - .5)
        * smoothstep(.005, .0019, size);

    float pattern = tone(n);
    color *= pattern;
    flakes *= pattern;

    vec3 c = shade(Surface(color, flakes, _Metal, _Roughness, _Coat, vec3(0)), v_point, n);
    if (v_finish > .5) c *= 1. - .96 * v_line;
    finish(c, v_point);
}
#endif
