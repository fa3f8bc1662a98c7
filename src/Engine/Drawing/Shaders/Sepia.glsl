uniform vec4 _Color = vec4(0.299, 0.587, 0.114, 1); // weights of the three colours
uniform float _SepiaRed = 1.2;
uniform float _SepiaGreen = 1.0;
uniform float _SepiaBlue = 0.8;
uniform float _Depth = 1.0; // 0 leaves the picture as it is

vec4 surface(vec4 texel)
{
    texel *= light;
    vec3 sepia = dot(texel.rgb, _Color.rgb) * vec3(_SepiaRed, _SepiaGreen, _SepiaBlue);
    return vec4(mix(texel.rgb, min(sepia, texel.a), _Depth), texel.a);
}
