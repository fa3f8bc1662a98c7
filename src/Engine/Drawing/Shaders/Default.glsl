vec4 surface(vec4 texel)
{
    return texel * light;
}
