// A copy in another size.
#include "average.glsl"
