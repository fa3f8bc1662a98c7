#define WHOLE
uniform float _outline = 0.006; // width as part of the image's height
uniform vec4 _color = vec4(1);

vec4 surface(vec4 texel)
{
    float ink = texel.a;
    vec2 reach = pixelSize * _outline / pixelSize.y;
    for (int i = 0; i < 16; i++)
    {
        float angle = float(i) * 0.3926991;
        vec2 way = vec2(cos(angle), sin(angle)) * reach;
        ink = max(ink, texture(picture, at + vec3(way, 0)).a);
        ink = max(ink, texture(picture, at + vec3(way * 0.5, 0)).a);
    }
    return vec4(_color.rgb, 1) * _color.a * ink * light;
}
