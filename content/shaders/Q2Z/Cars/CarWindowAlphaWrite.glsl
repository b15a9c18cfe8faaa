// A second pass over the windows of a car. Clear surfaces leave alpha alone, so it would still tell of the street behind
// them, and motion blur would draw that out across the car.
#pragma depth test
#pragma blend zero one one zero
#pragma queue 2950
#include "../../Cars/car.glsl"

#ifdef FRAGMENT
void main() { o_color = vec4(0, 0, 0, dataAlpha(v_point)); }
#endif
