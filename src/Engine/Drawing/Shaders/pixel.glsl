in vec3 at;
in vec4 light;
flat in vec2 toInk;

uniform sampler2DArray picture;
#ifdef SHAPED
uniform sampler2DArray shape;
#endif
uniform vec2 pixelSize; // of the image drawn into, as part of it

out vec4 pixel;

// What each shader file says: from a premultiplied pixel of the picture to one of the image.
vec4 surface(vec4 texel);

void main()
{
    pixel = surface(clamp(texture(picture, at) * toInk.x + toInk.y, 0.0, 1.0));
#ifdef SHAPED
    pixel *= texture(shape, vec3(gl_FragCoord.xy * pixelSize, 0)).a;
#endif
}

