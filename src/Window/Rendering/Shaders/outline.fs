uniform vec3 tone;
out vec4 result;

void main()
{
#ifdef PLAIN
    result = vec4(developed(tone), 1);
#else
    result = vec4(tone, 1);
#endif
}
