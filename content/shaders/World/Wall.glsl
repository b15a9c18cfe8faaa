// The walls along the road, and on them boards whose arrows point the way. At speed they melt into streaks of light.
// Instances as in Solid, never turned.
#include "../world.glsl"

VARYING vec3 v_point;
flat VARYING vec3 v_normal, v_color;

#ifdef VERTEX
void main()
{
    v_point = a_position * i_b.xyz + i_a.xyz;
    v_normal = a_normal;
    v_color = i_c.rgb;
    gl_Position = _ViewProjection * vec4(v_point, 1);
}
#else
void main()
{
    vec3 c = v_color * light(v_point, v_normal);
    float up = abs(v_point.y - .5) / .34, soft = .5 * fwidth(v_point.x) + .010 * _Speed;
    if (abs(v_normal.z) > .5 && up < 1.)
    {
        vec3 neon = v_point.z > 0. ? global_LightColor2.rgb : global_LightColor3.rgb;
        float arrow = bars(v_point.x + .55 * up, 1.75, .24, soft), board = bars(v_point.x, 28., 11., soft + .05);
        // Their rows of lamps are not equally bright: so the streaks have a grain that flies by.
        float row = textureLod(_Noise, v_point.xy * vec2(.008, .8), log2(60. * soft * .008 + 400. * fwidth(v_point.y))).b;
        arrow *= mix(.55, .25 + 2. * row * row, min(.02 * _Speed, 1.)) + .008 * _Speed * row;
        c += board * (.05 * neon + mix(neon, vec3(1), .12) * arrow) * smoothstep(1., .93, up);
    }
    finish(c, v_point);
}
#endif
