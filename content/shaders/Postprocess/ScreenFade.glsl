// Takes a picture to one colour. What is left of the picture is part of _color already: white with all of it.
#pragma blend one one_minus_src_alpha zero one
#include "fullscreen.glsl"

uniform vec4 _color = vec4(1);
uniform float _Left = 1;

#ifdef FRAGMENT
out vec4 o_color;
void main() { o_color = vec4(max(_color.rgb - _Left, 0), 1 - _Left); }
#endif
