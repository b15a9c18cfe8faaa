// One colour, which keywords change; instances stand side by side.
#pragma keywords GREEN BLUE
#pragma cull back
#include "Unlit.glsl"

uniform vec4 _Color = vec4(1, 0, 0, 1);
uniform float _Strength = 1;
uniform sampler2D _MainTex;

#ifdef VERTEX
void main() { place(i_a.xyz); }
#else
out vec4 o_color;

void main()
{
    vec3 c = _Color.rgb * _Strength;
#ifdef GREEN
    c.g = 1.;
#endif
#ifdef BLUE
    c.b = 1.;
#endif
    o_color = vec4(c + texture(_MainTex, vec2(.5)).rgb, _Color.a);
}
#endif
