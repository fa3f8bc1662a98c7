layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 tint;
layout(location = 3) in vec2 layerAndClip;
layout(location = 4) in vec2 ink;

uniform vec4 textureMove = vec4(0, 0, 1, 1); // offset, scale

noperspective out vec2 spot;
noperspective out vec4 light;
flat out float layer;

#ifdef INK
flat out vec2 toInk;
flat out vec4 channel;
#endif

#ifdef CLIPPED
uniform vec4 clips[64]; // left, bottom, right, top
#endif

void main()
{
    // z has decided the order already; it must not cut anything.
    gl_Position = vec4(place, 0, 1);
    spot = uv * textureMove.zw + textureMove.xy;
    light = tint;
    layer = layerAndClip.x;
#ifdef INK
    toInk = ink;
    // Each glyph lies in one channel, which is counted above the layer.
    float number = floor(layer / 256.0);
    layer -= number * 256.0;
    channel = vec4(equal(vec4(1, 2, 3, 4), vec4(number)));
#endif
#ifdef CLIPPED
    vec4 sides = clips[int(layerAndClip.y)];
    gl_ClipDistance[0] = place.x - sides.x;
    gl_ClipDistance[1] = place.y - sides.y;
    gl_ClipDistance[2] = sides.z - place.x;
    gl_ClipDistance[3] = sides.w - place.y;
#endif
}
