// What stands on the stage on Low: corner.glsl has done the work.
#ifdef CLEAR
in vec4 clear;
#else
in vec4 surface; // painted area, and what only corners need
in vec3 sunny1, sunny2, dim, onMap;
uniform sampler2D shadows;
#endif
#ifdef TINTED
uniform float clearness;
#endif
out vec4 result;

#ifndef CLEAR
// Blends the four nearest samples: smooth edges without softness.
float sunlight()
{
    vec2 size = vec2(textureSize(shadows, 0)), at = (onMap.xy * 0.5 + 0.5) * size - 0.5, part = fract(at);
    ivec2 corner = ivec2(floor(at));
    float depth = onMap.z * 0.5 + 0.5 - 1.6 / size.x;
#ifdef GL_ARB_texture_gather
    vec4 depths = textureGather(shadows, (vec2(corner) + 1) / size).wzxy;
#else
    vec4 depths = vec4(texelFetch(shadows, corner, 0).r, texelFetch(shadows, corner + ivec2(1, 0), 0).r,
        texelFetch(shadows, corner + ivec2(0, 1), 0).r, texelFetch(shadows, corner + ivec2(1, 1), 0).r);
#endif
    vec4 lit = step(vec4(depth), depths);
    vec2 row = mix(lit.xz, lit.yw, part.x);
    float rim = length(onMap * vec3(1, 1, 2)); // the map is twice as deep as wide
    return mix(mix(row.x, row.y, part.y), 1, smoothstep(0.85, 1.0, rim));
}
#endif

void main()
{
#ifdef CLEAR
    result = clear;
#else
    float edge = max(fwidth(surface.x), 0.0005), painted = smoothstep(-edge, edge, surface.x);
    result = vec4(mix(sunny1, sunny2, painted) * mix(dim, vec3(1), sunlight()), 1);
#endif
#ifdef TINTED
    if (clearness > 0) result *= 1 - clearness;
#endif
}
