in vec3 tone;
out vec4 result;

void main() { result = vec4(tone, 1); }
