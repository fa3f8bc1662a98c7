uniform float _Level = 0.0; // 0 is whole, 1 is gone
uniform vec4 _EdgeColor = vec4(1, 0.85, 0.4, 1);
uniform float _Grain = 90.0;

float noise(vec2 place)
{
    vec2 cell = floor(place);
    vec2 part = smoothstep(0.0, 1.0, fract(place));
    vec4 corners = fract(sin(vec4(
        dot(cell, vec2(127.1, 311.7)),
        dot(cell + vec2(1, 0), vec2(127.1, 311.7)),
        dot(cell + vec2(0, 1), vec2(127.1, 311.7)),
        dot(cell + vec2(1, 1), vec2(127.1, 311.7)))) * 43758.5453);
    return mix(mix(corners.x, corners.y, part.x), mix(corners.z, corners.w, part.x), part.y);
}

vec4 surface(vec4 texel)
{
    texel *= light;
    vec2 place = at.xy * _Grain;
    float grain = noise(place) * 0.65 + noise(place * 2.7) * 0.35;
    float left = grain - (_Level * 1.2 - 0.1);
    float body = smoothstep(0.0, 0.04, left);
    float ember = body * (1.0 - smoothstep(0.04, 0.14, left)) * step(0.001, _Level);
    return vec4(mix(texel.rgb, _EdgeColor.rgb * texel.a, ember), texel.a) * body;
}
