layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec2 layerAndMask;
layout(location = 4) in vec2 ink;

uniform vec4 textureMove; // offset, scale

out vec3 at;
out vec4 light;
flat out vec2 toInk;

void main()
{
    gl_Position = vec4(place, 0, 1);
    at = vec3(uv * textureMove.zw + textureMove.xy, layerAndMask.x);
    light = tint;
    toInk = ink;
}
