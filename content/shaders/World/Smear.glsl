// Draws the mirrored picture out along one axis. Light beyond the edge counts as black: the edge itself, repeated,
// would flare wherever a tube leaves the picture.
#include "../Postprocess/fullscreen.glsl"
#include "../film.glsl"

uniform vec2 _Step;

#ifdef FRAGMENT
out vec4 o_color;

void main()
{
    vec3 sum = vec3(0);
    float weights = 0.;
    for (int i = -6; i <= 6; i++)
    {
        vec2 uv = v_uv + _Step * float(i);
        float weight = exp(-.07 * float(i * i));
        weights += weight;
        if (all(equal(uv, clamp(uv, 0., 1.)))) sum += weight * unroot(texture(_MainTex, uv).rgb);
    }
    o_color = vec4(root(sum / weights) + grain(gl_FragCoord.xy), 1);
}
#endif
