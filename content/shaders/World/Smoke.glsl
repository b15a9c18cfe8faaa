// Round puffs of smoke and spray, lit by the place.
// Instances: A = centre and radius, B = speed and turn, C = colour and density, D = share of its life.
#pragma cull off
#pragma depth test
#pragma blend src_alpha one_minus_src_alpha
#pragma queue 3200
#pragma soft
#include "../world.glsl"

VARYING vec3 v_point;
VARYING vec2 v_place;
flat VARYING vec4 v_color;
VARYING vec3 v_side;
flat VARYING vec3 v_to;
flat VARYING vec3 v_seed; // where its cloud begins, and its age

// Of the nearer car alone: the other one's lane is too far for its lamps, and nearly so for the smoke.
flat VARYING vec4 v_car;
flat VARYING float v_tail;

// What light falls on it along the three axes, and against them. A burnout fills the screen twenty times over, so the
// lamps are not asked for each pixel.
VARYING vec3 v_along[3], v_against[3];

// As the road knows them: front, tail, lane; the second number of the lamps is that of the red ones.
uniform vec4 _RoadCars[2];
uniform vec4 _RoadLamps[2];

uniform float _Drawn; // by how much it is longer along the road than high

#ifdef VERTEX
void main()
{
    vec3 to = normalize(_Eye - i_a.xyz), right = normalize(cross(vec3(0, 1, 0), to)), up = cross(to, right);
    float s = sin(i_b.w), c = cos(i_b.w);
    v_place = a_position.xy;
    vec2 turned = vec2(c * v_place.x - s * v_place.y, s * v_place.x + c * v_place.y) * i_a.w;
    vec3 aside = right * turned.x + up * turned.y;
    v_point = i_a.xyz + aside * vec3(1. + _Drawn, 1, 1);
    v_color = i_c;
    v_color.a *= smoothstep(.98, .7, to.y); // from right above each puff would be a disc on the road
    v_seed = vec3(i_d.y * .37, i_d.y * .71, i_d.x);
    v_side = aside / i_a.w;
    v_to = to;
    int near = _RoadCars[1].w > 0. && abs(i_a.z - _RoadCars[1].z) < abs(i_a.z - _RoadCars[0].z) ? 1 : 0;
    v_car = _RoadCars[near].w > 0. ? _RoadCars[near] : vec4(-1e3, 1e3, 0, 0);
    v_tail = .5 * min(_RoadLamps[near].y, 1.);
    for (int i = 0; i < 3; i++)
    {
        vec3 axis = vec3(i == 0, i == 1, i == 2);
        v_along[i] = light(v_point, axis);
        v_against[i] = light(v_point, -axis);
    }
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
vec3 lightOn(vec3 n)
{
    vec3 c = vec3(0);
    for (int i = 0; i < 3; i++) c += n[i] * n[i] * (n[i] > 0. ? v_along[i] : v_against[i]);
    return c;
}

void main()
{
    float r = length(v_place);
    if (r >= 1.) discard;
    // Billows: firm near the tyre, torn and thin with age.
    float cloud = texture(_Noise, v_place * .11 + v_seed.xy).r;
    float density = min(2.3 * v_color.a, 1.) * smoothstep(1., .4, r) * smoothstep(.3 + .2 * v_seed.z, .62 + .2 * v_seed.z, cloud + .40 - .58 * r) * smoothstep(0., .1, v_point.y)
        * smoothstep(.3, 2.4, distance(_Eye, v_point));
    // It goes out towards a car's side, which would otherwise cut it with a hard edge: torn, or a wall would stand behind
    // the car. Below the sills it comes from the tyres.
    vec3 beside = max(vec3(max(v_point.x - v_car.x, v_car.y - v_point.x), max(v_point.y - 1.2, .4 - v_point.y), abs(v_point.z - v_car.z) - v_car.w + .1), 0.);
    density *= smoothstep(0., .04 + 5. * (1. - cloud) * (1. - cloud) * v_point.y, dot(beside, beside));
    if (density < .014) discard; // half of the pixels: they would travel to memory and back unchanged

    // A ball of its own, so that a bank of them has folds; red near the tail lamps, grey further off.
    vec3 normal = normalize(v_side + v_to * sqrt(1. - r * r));
    vec3 c = v_color.rgb * (lightOn(normal) * (.10 + 1.6 * cloud * cloud) * (.75 + .5 * normal.y) + .14 * lightOn(-normal));
    vec3 lamp = vec3(v_car.y, .75, v_car.z + clamp(v_point.z - v_car.z, -.6, .6));
    c += v_color.rgb * vec3(1, .02, .03) * v_tail * exp(-1.25 * distance(v_point, lamp));
    finishClear(c, density, v_point);
}
#endif
