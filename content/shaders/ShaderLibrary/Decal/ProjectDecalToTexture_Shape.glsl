#include "decal.glsl"

#ifndef VERTEX
uniform vec4 _Color = vec4(1);
uniform float _alphaMin = .49, _alphaMax = .51;

void main() { o_color = vec4(_Color.rgb, _Color.a * smoothstep(_alphaMin, _alphaMax, printed().a)); }
#endif
