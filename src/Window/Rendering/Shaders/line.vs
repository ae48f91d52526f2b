// One of six corners that make a line into a strip of a few pixels.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 otherEnd;
layout(location = 2) in vec4 colour; // its alpha tells the side of the line

uniform mat4 camera;
uniform vec2 size;

out vec3 tone;

void main()
{
    const float near = 0.3, thickness = 1.6;
    vec4 here = camera * vec4(position, 1), there = camera * vec4(otherEnd, 1);
    if (here.w < near && there.w > near) here = mix(here, there, (near - here.w) / (there.w - here.w));
    if (there.w < near && here.w > near) there = mix(there, here, (near - there.w) / (here.w - there.w));
    vec2 way = (there.xy / there.w - here.xy / here.w) * size;
    way /= max(length(way), 0.001);
    here.xy += vec2(-way.y, way.x) * (colour.a * 2 - 1) * thickness / size * here.w;
    tone = pow(colour.rgb, vec3(2.2));
    gl_Position = here;
}
