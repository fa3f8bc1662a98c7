#define WHOLE
#define SHINES
uniform vec4 _Color = vec4(1, 0.9, 0.5, 1);
uniform float _Size = 0.03; // as part of the image's height

// The graphic itself in front of a light that fades outwards.
vec4 surface(vec4 texel)
{
    float glow = 0.0;
    float sum = 0.0;
    vec2 reach = pixelSize * _Size / pixelSize.y;
    for (int ring = 1; ring <= 4; ring++)
    {
        float weight = 1.0 - float(ring) * 0.2;
        for (int i = 0; i < 12; i++)
        {
            float angle = (float(i) + float(ring) * 0.5) * 0.5235988;
            glow += weight * texture(picture, at + vec3(vec2(cos(angle), sin(angle)) * reach * float(ring) / 4.0, 0)).a;
            sum += weight;
        }
    }
    glow = smoothstep(0.0, 0.8, glow / sum) * _Color.a;
    vec4 halo = vec4(_Color.rgb * glow, glow * 0.5);
    return (texel + halo * (1.0 - texel.a)) * light;
}
