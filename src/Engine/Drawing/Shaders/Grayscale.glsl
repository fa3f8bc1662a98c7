vec4 surface(vec4 texel)
{
    texel *= light;
    return vec4(vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114))), texel.a);
}
