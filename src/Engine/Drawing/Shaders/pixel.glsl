in vec3 at;
in vec4 light;
flat in vec2 toInk;

uniform sampler2DArray picture;

out vec4 pixel;

vec4 surface(vec4 texel);

void main()
{
    pixel = surface(clamp(texture(picture, at) * toInk.x + toInk.y, 0.0, 1.0));
}
