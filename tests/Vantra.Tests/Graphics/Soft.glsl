#pragma soft
#include "Glass.glsl"
