// Houses: lit windows at night, fronts by day. Instances as in Solid; C = width of a window's cell, seed, strength of a light line
// and its side. The last number of B tells a roof by how many metres it is narrower at its top on each side.
// They come after all else that is solid: stands and signs hide most of them.
#pragma queue 2050
#include "../world.glsl"

VARYING vec3 v_point;
VARYING vec2 v_wall; // metres along the wall and up
flat VARYING vec4 v_house;
flat VARYING vec4 v_form; // share of a cell that its window takes, across and up; which share is lit; height of the house
flat VARYING vec3 v_lit, v_right, v_in; // light on the wall; along it, and into the house
#ifdef DAYLIGHT
flat VARYING vec3 v_day; // light on white
flat VARYING float v_kind;
#endif

#ifdef VERTEX
const vec3 BRICK = vec3(.11, .062, .050), PLASTER = vec3(.10, .095, .095), STEEL = vec3(.035, .040, .052), SLATE = vec3(.045, .047, .058);

#ifdef DAYLIGHT
const vec3 PAINTS[7] = vec3[]( // four for flats, three for offices
    vec3(.145, .128, .100), vec3(.140, .104, .066), vec3(.132, .088, .076), vec3(.096, .110, .104), vec3(.112, .106, .100), vec3(.060, .066, .078), vec3(.118, .080, .064));
#endif

void main()
{
    v_point = a_position * i_b.xyz + i_a.xyz;
    v_point.xz -= a_position.xz * i_b.w * step(0., a_position.y);
    vec3 normal = normalize(a_normal + vec3(0, .5 * i_b.w / i_b.y, 0));
    bool facesX = abs(a_normal.x) > .5;
    v_wall = vec2(facesX ? v_point.z - i_a.z + i_b.z : v_point.x - i_a.x + i_b.x, v_point.y);
    v_right = facesX ? vec3(0, 0, 1) : vec3(1, 0, 0);
    v_in = -a_normal;
    v_house = i_c + vec4(0, facesX ? 7. : 0., 0, 0);

    // Flats, offices and glass towers.
    float kind = fract(i_c.y * .618 + .5);
    v_form = vec4(kind < .45 ? vec3(.44, .50, .30) : kind < .75 ? vec3(.88, .46, .20) : vec3(.95, .86, .30), i_a.y + i_b.y);
    vec3 wall = kind < .25 ? BRICK : kind < .75 ? PLASTER : STEEL;
#ifdef DAYLIGHT
    if (kind > .25 && kind < .75) wall = PAINTS[kind < .45 ? int(4. * fract(i_c.y * .417)) : 4 + int(3. * fract(i_c.y * .417))];
    v_kind = kind;
    v_day = 2.2 * dayLight(normal) + 6. * global_SunColor.rgb * max(dot(normal, global_SunDirection.xyz), 0.);
#endif
    wall = (i_b.w > 0. ? SLATE : wall) * (.7 + .6 * fract(i_c.y * .271));
#ifdef DAYLIGHT
    v_lit = wall * v_day;
#else
    v_lit = wall * 1.6 * side(.8 * a_normal.z);
#endif
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
vec3 chance(vec3 p)
{
    p = fract(p * vec3(.1031, .1030, .0973));
    p += dot(p, p.yxz + 33.33);
    return fract((p.xxy + p.yxx) * p.zyx);
}

// A box edge softened to a pixel.
float within(float x, float h, float pixel) { return smoothstep(h + pixel, h - pixel, abs(x)); }

#ifdef DAYLIGHT
// A strip that keeps its share of a pixel wider than itself.
float strip(float x, float h, float pixel) { return within(x, h, pixel) * min(1., 2. * h / pixel); }

// What the sun shows of a front: stone round the windows, ledges, balconies, a cornice, and shops at the street.
vec3 front(vec2 cell, vec2 id, vec2 at, vec2 h, vec2 pixel, vec3 view, float top)
{
    float seed = v_house.y, up = at.y + .5 * cell.y; // from its floor
    vec3 odds = chance(vec3(id, seed)), column = chance(vec3(id.x, seed, 5.)), storey = chance(vec3(id.y, seed, 3.)), stone = .17 * v_day;
    bool isOld = v_kind < .45, isOffice = !isOld && v_kind < .75, isShop = id.y < 1., isRoof = top < 1.1;
    if (isOld) h *= vec2(column.x < .3 ? .62 : 1., id.y < 2. ? 1.2 : 1.08);
    if (isShop)
    {
        h = .5 * cell * vec2(.86, .68);
        at.y += .3;
    }

    vec2 deep = at + view.xy / view.z * .24;
    float wide = within(at.x, h.x, pixel.x), hole = isRoof ? 0. : wide * within(at.y, h.y, pixel.y);
    float pane = hole * within(deep.x, h.x - .05, pixel.x) * within(deep.y, h.y - .05, pixel.y);

    vec3 c = v_lit * (.9 + .2 * storey.y);
    if (isOffice) c = mix(c, stone, .8 * step(mod(id.x, 2.), .5) * within(at.x + .5 * cell.x, .32, pixel.x)); // pilasters
    if (isOld && !isRoof)
    {
        c = mix(c, stone, .85 * within(at.x, h.x + .16, pixel.x) * within(at.y - .05, h.y + .2, pixel.y));
        c *= 1. - .35 * within(at.x, h.x + .26, pixel.x) * strip(at.y + h.y + .36, .12, pixel.y);
        c = mix(c, 1.15 * stone, within(at.x, h.x + .26, pixel.x) * strip(at.y + h.y + .14, .1, pixel.y));
    }
    // Ledges, each with its shadow below.
    if (isOld ? storey.z < .4 || id.y == 1. : isOffice) c = mix(c, 1.1 * stone, strip(up - .1, .1, pixel.y));
    c *= 1. - .3 * within(cell.y - up, .22, pixel.y);

    // Panes show the sky across the street, each a little askew, upwards; behind them are blinds, curtains and dark rooms.
    vec3 to = normalize(v_point - _Eye);
    float slant = 1. - max(dot(to, v_in), 0.);
    slant *= slant;
    vec3 glass = sky(reflect(to, normalize(v_in + .05 * (odds - vec3(.5, 1.2, .5)))), .1) * (.09 + .91 * slant * slant) + .005 * v_day;
    float cloth = odds.x < .34 ? within(deep.y - h.y, 2. * h.y * odds.z, pixel.y) : odds.x < .6 && isOld ? 1. - within(deep.x, h.x * (.35 + .4 * odds.z), pixel.x) : 0.;
    if (isShop) cloth = 0.;
    glass = mix(glass, (.10 + .05 * odds.y) * v_day, .8 * cloth);
    if (isShop || odds.y < .12) glass += vec3(1, .70, .38) * (isShop ? .10 + .16 * column.z : .10);
    // Frames: one bar upright, and a light above.
    float bars = max(strip(abs(deep.x) - .5 * h.x * step(1.1, h.x), .045, pixel.x), isOld ? strip(deep.y - .4 * h.y, .04, pixel.y) : 0.);
    bars = max(bars, 1. - within(deep.x, h.x - .13, pixel.x) * within(deep.y, h.y - .13, pixel.y));
    glass = mix(glass, isOld ? .9 * stone : .25 * stone, bars);
    c = mix(mix(c, v_lit * .45, hole), glass, pane);

    if (isShop)
    {
        // The shop's name above its window, and over some an awning.
        vec3 paint = (.015 + .15 * column * column) * v_day;
        float letters = within(up - 2.93, .13, pixel.y) * step(.3, fract(at.x * 1.7 + .4 * sin(9. * at.x))) * within(at.x, .32 * cell.x, pixel.x);
        c = mix(c, mix(paint, 1.1 * stone, .8 * letters), within(up - 2.93, .3, pixel.y) * within(at.x, .46 * cell.x, pixel.x));
        if (column.y < .45) c = mix(c, mix(1.2 * stone, paint, step(.5, fract(at.x * 1.4))), within(up - 2.3, .33, pixel.y) * within(at.x, .46 * cell.x, pixel.x));
    }
    else if (isOld && column.y < .28 && !isRoof)
    {
        // Balconies, one above the other.
        c *= 1. - .45 * within(cell.y - up, .8, pixel.y);
        float rail = within(up - .55, .5, pixel.y) * mix(.5, 1., max(strip(up - 1.02, .04, pixel.y), strip(fract(at.x * 5.) - .5, .16, 5. * pixel.x)));
        c = mix(c, .02 * v_day, .75 * rail * within(at.x, .47 * cell.x, pixel.x));
        c = mix(c, stone, strip(up - .06, .1, pixel.y) * within(at.x, .48 * cell.x, pixel.x));
    }

    if (isRoof && cell.x < 10.)
    {
        c = mix(c, stone, step(top, .75));
        c *= 1. - .4 * step(.75, top) * step(.5, fract(v_wall.x * 1.25));
    }
    return c;
}
#else
// The room behind a window: a ray from its pane to walls, lit ceiling or floor. z goes into the house.
float room(vec3 from, vec3 to, vec2 size, vec3 odds)
{
    vec3 way = (vec3(sign(to.xy) * .5 * size, 3.5) - from) / to;
    float t = min(way.z, min(way.x, way.y));
    vec3 hit = from + to * t;
    float up = hit.y / size.y + .5;
    float c = t == way.y ? (to.y > 0. ? 1.1 + 2.2 * smoothstep(.5, .3, abs(hit.z - 1.6)) * step(abs(hit.x), .9) : .25) : (t == way.z ? .62 : .42) * (.55 + .6 * up);
    // Furniture and people before the back wall.
    if (t == way.z) c *= mix(.35, 1., step(.25 + .25 * fract(odds.y * 7. + floor(hit.x * 1.4) * .37), up));
    return c;
}
#endif

void main()
{
    float seed = v_house.y, top = v_form.w - v_wall.y;
    vec2 cell = vec2(v_house.x, 3.3), q = v_wall / cell, id = floor(q), at = (q - id - .5) * cell, h = .5 * cell * v_form.xy;
    vec2 pixel = .5 * fwidth(v_wall) + 1e-4;
    vec3 to = v_point - _Eye, view = vec3(dot(to, v_right), to.y, max(dot(to, v_in), .01));

    // Street light fades upwards; a parapet ends the wall.
    vec3 wall = v_lit;
#ifndef DAYLIGHT
    wall *= .25 + exp(-.045 * v_point.y);
#endif
    vec3 c = wall * .8 + vec3(1, .8, .6) * .075 * step(cell.x, 10.);

    // A cell smaller than two pixels has only its mean. At speed windows run into one another, and lit storeys become streaks.
    float far = smoothstep(.25, .5, max(2. * pixel.x / cell.x, 2. * pixel.y / cell.y));
    if (_Speed > 0.)
    {
        float rush = smoothstep(12., 75., _Speed) * smoothstep(260., 120., length(to)) * (1. - far), storey = chance(vec3(id.y, seed, 3.)).z;
        float row = within(at.y, h.y, pixel.y);
#ifdef DAYLIGHT
        // Fronts are dear, and nobody would see them: a hint of their windows does.
        row *= .4 + .9 * within(at.x, h.x, pixel.x);
        storey *= .5;
        far = max(far, min(1.5 * rush, 1.));
#else
        far = max(far, .8 * rush);
#endif
        c = mix(c, wall * mix(.95, .6, row) + vec3(1, .72, .42) * (.03 + .5 * storey * storey) * within(at.y, h.y, pixel.y + .1) * step(cell.x, 10.), rush);
    }
    if (far < 1.)
    {
#ifdef DAYLIGHT
        vec3 near = front(cell, id, at, h, pixel, view, top);
#else
        vec3 odds = chance(vec3(id, seed)), storey = chance(vec3(id.y, seed, 3.));
        bool isShop = id.y < 1., isRoof = top < 1.1;
        if (isShop) h = .5 * cell * vec2(.90, .74);
        float lit = isShop ? step(odds.x, .55) : step(odds.x, storey.x < (v_form.w > 40. ? .04 : .12) ? .8 : v_form.z) * (isRoof ? 0. : 1.);

        // The pane lies a hand deep in the wall: what is seen of its reveal hides a part of it.
        vec2 deep = at + view.xy / view.z * .22;
        float hole = within(at.x, h.x, pixel.x) * within(at.y, h.y, pixel.y) * (isRoof ? 0. : 1.);
        float pane = hole * within(deep.x, h.x - .05, pixel.x) * within(deep.y, h.y - .05, pixel.y);
        pane *= 1. - .85 * within(abs(deep.x) - .5 * h.x * step(1., h.x), .035, pixel.x) * min(1., .035 / pixel.x);

        vec3 glow = vec3(0);
        if (lit * pane > 0.)
        {
            glow = odds.y < .3 ? vec3(.40, .68, 1) : odds.y < .45 ? vec3(1, .86, .66) : vec3(1, .66, .32);
            glow *= room(vec3(deep, 0), view, cell, odds) * (.3 + 1.1 * odds.z * odds.z) * (isShop ? 1.6 : 1.);
            // Blinds and curtains.
            if (odds.z < .35) glow *= mix(.35, 1., smoothstep(-pixel.y, pixel.y, (odds.x * 4. - .6) * h.y - deep.y));
        }

        // Dark panes show the sky across the street.
        to = normalize(to);
        float slant = 1. - max(dot(to, v_in), 0.);
        slant *= slant;
        vec3 mirror = sky(reflect(to, v_in), .1) * (.10 + .9 * slant * slant) + vec3(.004, .005, .008);
        vec3 near = wall * (1. + .5 * within(at.y + .5 * cell.y, .16, pixel.y)) * mix(1., .45, hole) * (.82 + .36 * storey.y);
        near *= 1. + .5 * step(top, .35);
        near = mix(near, mirror + glow, pane);
#endif
        c = mix(near, c, far);
    }

    float line = v_house.z * within(v_wall.x - .5, .09, max(pixel.x, .06)) * min(1., .09 / max(pixel.x, .06) * 1.5);
    c += line * (v_house.w > 0. ? vec3(.024, .69, 1) : vec3(1, .028, .235));
    finish(c, v_point);
}
#endif
