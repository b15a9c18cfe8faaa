// Everything on a car that is neither painted nor glass. The finish stands in the vertices, so one draw shows all trim.
// _Color is the colour of the rims.
#pragma cull off
#include "../../Cars/car.glsl"

#ifdef FRAGMENT
void main()
{
    vec3 n = normalize(v_normal);
    if (!gl_FrontFacing) n = -n;
    finish(shade(finishOf(int(v_finish + .5), v_local, n), v_point, n), v_point);
}
#endif
