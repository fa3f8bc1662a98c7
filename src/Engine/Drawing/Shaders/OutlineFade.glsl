uniform float _scale = 0.01;
uniform float _offset = 0.0;

// Thins out the faint rim of a picture, so that an outline behind it meets the body.
vec4 surface(vec4 texel)
{
    return texel * light * clamp((texel.a - _offset) / max(_scale, 0.0001), 0.0, 1.0);
}
