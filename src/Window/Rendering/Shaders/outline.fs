uniform vec3 tone;
out vec4 result;

void main()
{
#ifdef PLAIN
    result = developed(tone);
#else
    result = vec4(tone, 1);
#endif
}
