// A copy laid over what is there; the source is multiplied by its alpha already.
#pragma blend one one_minus_src_alpha one one_minus_src_alpha
#include "average.glsl"
