layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 tint;

uniform mat4 toWorld;
uniform mat4 toPicture;

out vec2 at;
out vec4 light;
out vec3 facing;

void main()
{
    gl_Position = toPicture * (toWorld * vec4(place, 1));
    // Distances of some thousand units fit; what lies beyond is still drawn.
    gl_Position.z /= 4096.0;
    at = uv;
    light = tint;
    facing = mat3(toWorld) * normal;
}
