uniform sampler2DArray behind;
uniform float _Intensity = 1.0;

// The picture's ink is a lens: where it gets thicker, what lies behind is pushed aside.
vec4 surface(vec4 texel)
{
    vec2 along = vec2(length(dFdx(at.xy)), length(dFdy(at.xy))) * 4.0;
    float right = texture(picture, at + vec3(along.x, 0, 0)).a - texture(picture, at - vec3(along.x, 0, 0)).a;
    float up = texture(picture, at + vec3(0, along.y, 0)).a - texture(picture, at - vec3(0, along.y, 0)).a;
    vec2 place = gl_FragCoord.xy * pixelSize - vec2(right, up) * pixelSize * 30.0 * _Intensity;
    vec4 seen = texture(behind, vec3(place, 0));
    return vec4(seen.rgb, 1) * smoothstep(0.0, 0.15, texel.a) * light.a;
}
