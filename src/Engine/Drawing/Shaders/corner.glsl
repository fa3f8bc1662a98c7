layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec2 layerAndClip;
layout(location = 4) in vec2 ink;

uniform vec4 textureMove = vec4(0, 0, 1, 1); // offset, scale
uniform vec4 clips[64];

out vec3 at;
out vec4 light;
flat out vec2 toInk;

void main()
{
    // z has decided the order already; it must not cut anything.
    gl_Position = vec4(place, 0, 1);
    at = vec3(uv * textureMove.zw + textureMove.xy, layerAndClip.x);
    light = tint;
    toInk = ink;
    vec4 sides = clips[int(layerAndClip.y)];
    gl_ClipDistance[0] = place.x - sides.x;
    gl_ClipDistance[1] = place.y - sides.y;
    gl_ClipDistance[2] = sides.z - place.x;
    gl_ClipDistance[3] = sides.w - place.y;
}
