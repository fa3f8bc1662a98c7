noperspective in vec2 spot;
noperspective in vec4 light;
flat in float layer;

uniform sampler2DArray picture;
uniform vec2 pixelSize; // of the image drawn into, as part of it

#ifdef INK
flat in vec2 toInk;
flat in vec4 channel;
#endif

#ifdef SHAPED
uniform sampler2DArray shape;
#endif

#define at vec3(spot, layer)

layout(location = 0, index = 0) out vec4 pixel;
#ifdef GLOWING
layout(location = 0, index = 1) out vec4 cover; // how much it hides of what lies behind
#endif

// What each shader file says: from a premultiplied pixel of the picture to one of the image.
vec4 surface(vec4 texel);

#ifdef GLOWING
// Light comes on top of what lies behind. Where many glows meet they turn into a warm cream at most, and never into glaring white:
// their weakest colour, blue among equals, stops short of the others. Cold light turns into the blue of ice.
void limitGlow()
{
    vec3 glow = max(pixel.rgb - pixel.a, 0.0);
    vec3 weight = glow * (glow.b > glow.r * 1.05 ? vec3(1.0, 1.1, 1.2) : vec3(1.2, 1.1, 1.0)) + 0.0001;
    float weakest = min(weight.r, min(weight.g, weight.b));
    vec3 most = 1.0 - 0.24 * smoothstep(0.8, 1.0, weakest / weight);
    pixel.rgb += min(glow, most) - glow;
    cover = vec4(min(pixel.a + glow / most, 1.0), pixel.a);
}
#endif

void main()
{
    vec4 texel = texture(picture, at);
#ifdef INK
    if (channel != vec4(0))
        texel = vec4(dot(texel, channel));
    texel = clamp(texel * toInk.x + toInk.y, 0.0, 1.0);
#endif
    pixel = surface(texel);
#ifdef SHAPED
    pixel *= texture(shape, vec3(gl_FragCoord.xy * pixelSize, 0)).a;
#endif
#ifdef GLOWING
    limitGlow();
#endif
}

