in vec2 at;
in vec4 light;
in vec3 facing;

uniform sampler2DArray picture;
uniform vec4 tint;
uniform vec3 sun;         // towards the light
uniform vec4 sunColor;
uniform vec4 shadeColor;  // of what the light does not reach

uniform float _Shine = 0.0; // 1 for its own colours, whatever light falls on it

out vec4 pixel;

void main()
{
    vec3 normal = normalize(facing);
    float lit = dot(facing, facing) < 0.0001 ? 1.0 : smoothstep(-0.35, 1.0, dot(normal, sun));
    vec4 texel = texture(picture, vec3(at, 0)) * light;
    vec3 shown = texel.rgb * tint.rgb * mix(shadeColor.rgb, sunColor.rgb, lit);
    pixel = vec4(mix(shown, texel.rgb, _Shine), texel.a * tint.a);
    if (pixel.a < 0.01)
        discard;
}
