// A copy in another size. OPAQUE is for pictures of a scene, whose alpha holds depth and no density.
#pragma keywords OPAQUE
#include "average.glsl"
