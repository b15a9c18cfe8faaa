// Houses with lit windows. Instances as in Solid; C = cell width, seed, strength of a light line and its side.
// They come after all else that is solid: stands and signs hide most of them.
#pragma queue 2050
#include "../world.glsl"

VARYING vec3 v_point;
VARYING vec2 v_wall; // metres along the wall and up
flat VARYING vec2 v_lie; // normal x, z
flat VARYING vec4 v_house;

#ifdef VERTEX
void main()
{
    v_point = a_position * i_b.xyz + i_a.xyz;
    bool facesX = abs(a_normal.x) > .5;
    v_wall = vec2(facesX ? v_point.z - i_a.z + i_b.z : v_point.x - i_a.x + i_b.x, v_point.y);
    v_lie = a_normal.xz;
    v_house = i_c + vec4(0, facesX ? 7. : 0., 0, 0);
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
float random(vec2 q) { return fract(sin(dot(q, vec2(127.1, 311.7))) * 43758.5453); }

// A box edge softened to a pixel.
float within(float x, float h, float pixel) { return smoothstep(h + pixel, h - pixel, abs(x)); }

void main()
{
    vec2 cell = vec2(v_house.x, 3.3);
    vec2 q = v_wall / cell, id = floor(q), at = (q - id - .5) * cell;
    vec2 pixel = .5 * fwidth(v_wall) + 1e-4;

    float seed = v_house.y;
    float odds = random(vec2(id.y, seed + 3.)) < .1 ? .75 : .24;
    float lit = step(random(id + seed), odds) * step(1., id.y);
    float r = random(id * 1.7 + seed);
    float bright = .25 + 1.25 * r * r;
    vec3 color = random(id + seed * 3.1) < .33 ? vec3(.40, .68, 1) : vec3(1, .70, .36);

    vec2 h = .5 * cell * vec2(.62, .54);
    float window = within(at.x, h.x, pixel.x) * within(at.y, h.y, pixel.y);
    float mullion = 1. - .8 * within(at.x - .2 * h.x, .05, pixel.x);
    float blind = random(id * 2.3 + seed) < .5 ? mix(.42, 1., smoothstep(-pixel.y, pixel.y, .3 * h.y - at.y)) : 1.;
    vec3 glow = color * lit * bright * window * mullion * blind;

    // A cell smaller than two pixels has only its mean.
    float far = smoothstep(.25, .5, max(2. * pixel.x / cell.x, 2. * pixel.y / cell.y));
    glow = mix(glow, vec3(1, .8, .6) * .075, far);

    vec3 wall = vec3(.006, .007, .012) + .10 * side(.8 * v_lie.y) * exp(-.045 * v_point.y);
    wall *= mix(.55 + .45 * step(.5, window + step(.06, abs(abs(at.x) - .5 * cell.x))), 1., far);

    float line = v_house.z * within(v_wall.x - .5, .09, max(pixel.x, .06)) * min(1., .09 / max(pixel.x, .06) * 1.5);
    vec3 c = wall + glow + line * (v_house.w > 0. ? vec3(.024, .69, 1) : vec3(1, .028, .235));
    finish(c, v_point);
}
#endif
