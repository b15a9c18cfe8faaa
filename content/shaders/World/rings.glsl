// Where drops fall into puddles: rings that widen and fade, as a slope that bends what the water mirrors.
uniform vec4 _Rainfall; // strength, seconds

vec2 rings(vec2 p)
{
    const float size = .3;
    vec2 cell = floor(p / size), chance = fract(cell * vec2(.1031, .1130));
    chance = fract((chance + dot(chance, chance.yx + 33.33)) * 17.17);
    float time = _Rainfall.y * 1.4 + chance.x * 7., age = fract(time);
    vec2 way = fract(p / size) - .3 - .4 * fract(chance + floor(time) * vec2(.618, .381));
    float far = length(way), wave = (far - .3 * age) * 18.;
    float crest = max(1. - wave * wave, 0.);
    return way * (_Rainfall.x * 2.6 * wave * crest * crest * (1. - age) / max(far, .01));
}
