// A corner of a screen's quad, in pixels from the upper left.
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 place;
layout(location = 2) in vec4 tint;

uniform vec2 size;

out vec2 uv;
out vec4 colour;

void main()
{
    uv = place;
    colour = tint;
    gl_Position = vec4(position.x / size.x * 2 - 1, 1 - position.y / size.y * 2, 0, 1);
}
