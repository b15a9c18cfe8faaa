// Compares the scene at a marker with its pattern: the more of the pattern is there, the more of the lamp is seen.
// Neighbours of one colour channel differ by the marker's strength where it shows, and hardly where it is hidden.
#pragma cull off
#pragma depth off
uniform sampler2D _MainTex;
uniform sampler2D _PrevVisibilityTex;
uniform vec4 _TexelToTexcoord;
uniform vec4 _VisibilityPassConst; // scale, offset, rate, strength of the marker
uniform float _VisibilityFactor = 1;

VARYING vec2 v_corner;
VARYING vec2 v_place;

#ifdef VERTEX
layout(location = 0) in vec3 a_position;
layout(location = 3) in vec2 a_uv0;
layout(location = 4) in vec2 a_uv1;

void main()
{
    v_corner = a_uv0;
    v_place = a_uv1;
    gl_Position = vec4(a_position.xy, 0, 1);
    gl_PointSize = 1.;
}
#else
out vec4 o_color;

void main()
{
    // Red checks are a pixel wide: texels of even parity minus the others is the marker's strength, four rows of six.
    float difference = 0.;
    for (int r = 1; r < 5; r++)
        for (int c = 0; c < 6; c++)
        {
            float red = texture(_MainTex, (floor(v_corner) + vec2(c, r) + .5) * _TexelToTexcoord.xy).r;
            difference += ((r ^ c) & 1) == 0 ? red : -red;
        }
    bool asked = v_corner.x > -1.5;
    float hidden = 1. - abs(difference) / 12. / _VisibilityPassConst.w;
    float seen = asked ? clamp(_VisibilityPassConst.y * (1. - hidden), 0., 1.) * _VisibilityFactor : 0.;
    float before = texture(_PrevVisibilityTex, v_place).r;
    o_color = vec4(vec3(mix(before, seen, clamp(_VisibilityPassConst.z, 0., 1.))), 1);
}
#endif
