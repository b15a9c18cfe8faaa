// The earlier name of car paint; materials made for it look the same.
#include "../../Cars/CarPaint_PBR.glsl"
