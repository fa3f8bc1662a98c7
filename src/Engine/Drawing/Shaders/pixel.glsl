noperspective in vec2 spot;
noperspective in vec4 light;
flat in float layer;

uniform sampler2DArray picture;
uniform vec2 pixelSize; // of the image drawn into, as part of it

#ifdef INK
flat in vec2 toInk;
#endif

#ifdef SHAPED
uniform sampler2DArray shape;
#endif

#define at vec3(spot, layer)

out vec4 pixel;

// What each shader file says: from a premultiplied pixel of the picture to one of the image.
vec4 surface(vec4 texel);

void main()
{
    vec4 texel = texture(picture, at);
#ifdef INK
    texel = clamp(texel * toInk.x + toInk.y, 0.0, 1.0);
#endif
    pixel = surface(texel);
#ifdef SHAPED
    pixel *= texture(shape, vec3(gl_FragCoord.xy * pixelSize, 0)).a;
#endif
}

