// Everything on a car that is neither painted nor glass. The finish stands in the vertices, so one draw shows all trim.
// It comes after the paint, which hides most of it. _Color is the colour of the rims; _MainTex has the number plate above, the lettering of the tyres below.
#pragma cull back
#pragma queue 2010
#pragma keywords MOVING_PARTS
#pragma linear _Color _SecondColor _StripeColor _CaliperColor
#define TRIM
#include "../../Cars/car.glsl"

#ifdef FRAGMENT
uniform sampler2D _MainTex;

void main()
{
    vec3 plate = texture(_MainTex, vec2(v_uv.x, .5 + .5 * v_uv.y)).rgb;
    vec3 n = normalize(v_normal);
    int number = int(v_finish + .5);
    Surface s = number == 18 ? tyre(v_local, v_uv, _MainTex) : finishOf(number, v_local, n);
    if (number == 15)
    {
        plate = linear(plate);
        s = Surface(s.color * plate, s.flakes, s.metal, s.rough, s.coat, s.glow * plate);
    }
    finish(shade(s, v_point, n), v_point);
}
#endif
