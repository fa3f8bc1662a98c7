// Tiles lie edge to edge: soft rims would leave lines between them.
vec4 surface(vec4 texel)
{
    return vec4(texel.rgb / max(texel.a, 0.01), 1) * light;
}
