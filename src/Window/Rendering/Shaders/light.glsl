// How things look in the light of their arena. Pixels ask, and on Low the corners of meshes.
uniform vec3 toSun, sunColour, skyFill, groundFill, rimColour, horizon;
uniform vec2 fog;

struct Stuff { vec3 colour; float fuzz, gloss, glow; };

float headOn(vec3 n, vec3 toEye) { return clamp(dot(n, toEye), 0, 1); }

float fresnel(vec3 n, vec3 toEye)
{
    float away = 1 - headOn(n, toEye), away2 = away * away;
    return 0.04 + 0.96 * away2 * away2 * away;
}

float shine(Stuff stuff, vec3 n, vec3 toEye)
{
    float sharp = mix(18, 160, stuff.gloss);
    return pow(max(dot(n, normalize(toSun + toEye)), 0), sharp) * (sharp + 8) / 60;
}

// "shade" counts how much of the sun arrives, "open" how much of the sky.
vec3 lit(Stuff stuff, vec3 n, vec3 toEye, float shade, float open)
{
    vec3 colour = stuff.colour;
    float wrap = mix(0.12, 0.42, stuff.fuzz);
    float side = (dot(n, toSun) + wrap) / (1 + wrap);
    vec3 key = sunColour * max(side, 0) * mix(1, shade, smoothstep(-0.35, 0.10, dot(n, toSun))) * mix(1, open, 0.45);
    vec3 fill = mix(groundFill, skyFill, n.y * 0.5 + 0.5) * (open + (1 - open) * open * colour); // corners glow in their own colour

    // Light that seeps through the pile warms the edge of the shade.
    vec3 seep = colour * sunColour * stuff.fuzz * 0.16 * smoothstep(-0.5, 0.3, side) * (1 - smoothstep(0.2, 0.7, side));
    vec3 light = colour * (key + fill) + seep;

    float edging = pow(1 - headOn(n, toEye), 1.6), rim = edging * edging;
    light += rimColour * rim * mix(0.10, 0.42, stuff.fuzz) * (0.35 + 0.65 * smoothstep(-0.3, 0.8, n.y)) * mix(colour, vec3(1), 0.35);
    light += colour * edging * stuff.fuzz * 0.30 * (fill + key * 0.3);

    vec3 mirrored = mix(groundFill, skyFill, smoothstep(-0.2, 0.4, reflect(-toEye, n).y));
    light += stuff.gloss * (sunColour * shine(stuff, n, toEye) * shade * 0.22 + mirrored * fresnel(n, toEye) * 0.9);
#ifdef CLEAR
    return mix(light, colour * (1 + stuff.glow), min(stuff.glow, 1));
#else
    return mix(light, colour * (1 + stuff.glow) * mix(0.45, 1.15, headOn(n, toEye)), min(stuff.glow, 1));
#endif
}

vec3 throughAir(vec3 light, float distance)
{
    float far = max(distance - fog.x, 0) / (fog.y - fog.x);
    return mix(horizon, light, exp(-far * 1.1));
}

#ifdef TINTED
uniform vec4 coat; // colour, and how much it covers
uniform float coatGloss;

Stuff coated(Stuff stuff)
{
    stuff.colour = mix(stuff.colour, coat.rgb * (0.35 + 0.65 * dot(stuff.colour, vec3(0.3, 0.6, 0.1))), coat.a);
    stuff.gloss = mix(stuff.gloss, coatGloss, coat.a);
    stuff.fuzz *= 1 - coat.a;
    return stuff;
}
#endif

#ifdef CLEAR
// Hollow things show at their rims, in the colours of a soap film; soft ones fade there.
vec4 seenThrough(vec3 light, Stuff stuff, vec3 cover, vec3 n, vec3 toEye, float shade)
{
    float front = headOn(n, toEye), glint = shine(stuff, n, toEye) * shade, hollow = max(cover.y, 0);
    light *= mix(vec3(1), 0.75 + 0.55 * cos(6.2832 * (front * 1.6 + vec3(0, 0.33, 0.67))), min(hollow * (1 - front) * 1.3, 1));
    float seen = cover.x * mix(1, 0.07 + 0.93 * pow(1 - front, 1.8), hollow) * mix(1, smoothstep(0.02, 0.75, front), max(-cover.y, 0));
    seen = min(seen + glint * 0.06 * hollow, 1);
    return vec4((light + glint * 0.5 * stuff.gloss) * seen, seen * (1 - cover.z));
}
#endif
