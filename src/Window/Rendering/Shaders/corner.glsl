// On Low the corners of a mesh find its finished colours, and the pixels between them only choose: see plain.fs.
#include light.glsl

uniform mat4 sun;
#ifdef CLEAR
out vec4 clear;
#else
out vec3 sunny1, sunny2; // in the first colour and in the second
out vec3 dim; // what is left of them in the shade
out vec3 onMap; // of shadows
#endif

vec3 finished(Stuff stuff, vec3 n, float shade)
{
#ifdef TINTED
    stuff = coated(stuff);
#endif
    return developed(throughAir(lit(stuff, n, normalize(eye - world), shade, 1), distance(eye, world)));
}

void findColours()
{
    vec3 n = worldNormal / max(length(worldNormal), 0.0001); // some have none
    Stuff stuff = Stuff(colour1, surface.y, min(surface.z, 1), max(surface.z - 1, 0));
#ifdef CLEAR
    clear = seenThrough(finished(stuff, n, 1), stuff, cover, n, normalize(eye - world), 1);
#else
    sunny1 = finished(stuff, n, 1);
    stuff.colour = colour2;
    sunny2 = finished(stuff, n, 1);
    // The shade of the other colour would stain a pale patch.
    bool isPainted = surface.x > 0;
    if (!isPainted) stuff.colour = colour1;
    dim = (finished(stuff, n, 0) + 0.02) / ((isPainted ? sunny2 : sunny1) + 0.02); // black has no shade of its own
    onMap = (sun * vec4(world + n * 0.02, 1)).xyz;
#endif
}
