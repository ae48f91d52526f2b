// Particles. Each instance works out its own flight from its number and the time alone: nothing is kept between frames.
// An effect counts x towards its left, like all toys; "place" takes it to the world, where x runs to the right.
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 finish;
layout(location = 3) in vec4 colour;

uniform mat4 camera;
uniform vec3 eye;
uniform vec4 place[3]; // rows
uniform vec3 velocity; // of what carries the effect
uniform float time, seed;

// The emitter; Emitter.cs explains them.
uniform float count, loops, life, during, vary, ring, nozzles, orbit, outward, scatter, gravity, drag, sway, whirl, spin, wake, ground, fades, facing, hollow, additive, depth, ahead;
uniform vec3 from, room, speed, size;
uniform vec4 sizes, opacities, colours[6];
uniform float colourCount;
uniform float onSkin;
const int skinPlaces = 96;
uniform vec4 skin[2 * skinPlaces]; // each place, then its normal with the digits of its colour

out vec3 world;
out vec3 worldNormal;
out vec3 local;
out vec4 surface;
out vec3 colour1;
out vec3 colour2;
out vec3 cover; // opacity, how much of it lies at the rim, whether it only adds light

#ifdef PLAIN
#include corner.glsl
#endif

vec4 random(float n)
{
    vec4 p = fract(vec4(n, n + 17.3, n + 41.7, n + 89.1) * vec4(0.1031, 0.1030, 0.0973, 0.1099));
    p += dot(p, p.wzxy + 33.33);
    return fract((p.xxyz + p.yzzw) * p.zywx);
}

float curve(vec4 c, float t)
{
    t *= 3;
    return t < 1 ? mix(c.x, c.y, t) : t < 2 ? mix(c.y, c.z, t - 1) : mix(c.z, c.w, t - 2);
}

mat3 about(vec3 axis, float angle)
{
    float s = sin(angle), c = cos(angle);
    vec3 a = axis * (1 - c);
    return mat3(a.x * axis + vec3(c, axis.z * s, -axis.y * s), a.y * axis + vec3(-axis.z * s, c, axis.x * s), a.z * axis + vec3(axis.y * s, -axis.x * s, c));
}

void main()
{
    const vec3 flip = vec3(-1, 1, 1); // finished meshes are turned to the world's directions already
    float number = float(gl_InstanceID);
    vec4 r = random(number + seed * 7.31 + 1), r2 = random(number * 3.7 + seed * 5.17 + 50);
    vec4 differ = 1 + (r * 2 - 1) * vary;

    float age = time, part = 0.5;
    if (life > 0)
    {
        float period = life * (1 + vary);
        age -= number / count * (loops > 0 ? period : during);
        part = age < 0 ? 1 : (loops > 0 ? mod(age, period) : age) / (life * differ.x);
        age = part * life * differ.x;
    }

    // Evenly spread over a circle and over a ball, so that few particles make a full shape.
    float angle = (nozzles > 0 ? floor(mod(number, nozzles)) / nozzles : (number + r.z * vary) / count) * 6.2832;
    vec3 side = vec3(cos(angle), 0, sin(angle));
    float y = 1 - 2 * (number + 0.5) / count;
    vec3 ball = vec3(cos(number * 2.39996 + seed) * sqrt(1 - y * y), y, sin(number * 2.39996 + seed) * sqrt(1 - y * y));

    float slow = drag < 0.01 ? age : (1 - exp(-drag * age)) / drag;
    float fall = drag < 0.01 ? age * age / 2 : (age - slow) / drag;
    vec3 start = (speed + side * outward + ball * scatter) * differ.y;
    vec3 p = from + side * ring + (r2.xyz * 2 - 1) * room + start * slow;
    p.y -= gravity * fall;
    p += vec3(sin(age * 5 + r.w * 6), 0, cos(age * 4 + r.x * 6)) * sway;
    vec3 air = p * 4 + vec3(seed, r.w * 2 - time * 0.7, seed * 3);
    p += vec3(sin(air.y + 1.7 * sin(air.z * 1.3)), 0.6 * sin(air.x * 1.2 + 1.4 * sin(air.y)), sin(air.x + 1.5 * sin(air.y * 1.1))) * whirl * part;
    float turn = orbit * age * 6.2832;
    p.xz = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * p.xz;
    vec3 big = part < 1 ? size * differ.z * curve(sizes, part) : vec3(0);
    if (ground > 0) p.y = max(p.y, big.y * 0.4);

    vec4 centre = vec4(p, 1);
    world = vec3(dot(place[0], centre), dot(place[1], centre), dot(place[2], centre));
    mat3 carrier = transpose(mat3(place[0].xyz, place[1].xyz, place[2].xyz));
    vec4 spot = vec4(0);
    if (onSkin > 0)
    {
        // Each time it starts, it does so somewhere else.
        int at = int(mod(number * 37 + floor((time - number / count * life * (1 + vary)) / (life * (1 + vary))) * 41, skinPlaces)) * 2;
        spot = skin[at + 1];
        start = speed * differ.y;
        world = skin[at].xyz + carrier * (start * slow - vec3(0, gravity * fall, 0)) + spot.xyz * outward * slow;
    }
    if (wake > 0) world += (-velocity * age - vec3(0, 4.9 * age * age * (wake - 1), 0));

    float roll = (r2.w + spin * age * (r.y > 0.5 ? 1 : -1)) * 6.2832;
    mat3 pose = facing == 0 ? carrier * about(vec3(0, 1, 0), spin * age * 6.2832) : carrier;
    if (facing == 1) pose = carrier * about(normalize(r2.xyz - 0.5001), roll);
    if (facing >= 2)
    {
        vec3 toEye = normalize(eye - world);
        vec3 flight = start * exp(-drag * age) - vec3(0, gravity * slow, 0);
        vec3 up = facing == 3 ? normalize(carrier * flight + spot.xyz * outward + vec3(0, 0.0001, 0)) : vec3(0, 1, 0);
        vec3 right = normalize(cross(toEye, up));
        if (facing == 3) toEye = cross(up, right);
        pose = mat3(right, cross(right, toEye), toEye) * length(carrier[0]);
        if (facing == 2) pose = pose * about(vec3(0, 0, 1), spin == 0 ? 0 : roll);
    }
    float middle = world.y;
    world += pose * (position * flip * big);
    worldNormal = pose * (normal * flip);
    local = position + number;
    surface = finish;

    float pick = fades > 0 ? part * (colourCount - 1) : floor(r.w * colourCount * 0.999);
    int low = max(int(pick), 0);
    vec3 tint = mix(colours[low].rgb, colours[clamp(int(colourCount) - 1, 0, low + 1)].rgb, fract(min(pick, colourCount - 1)));
    if (colourCount < 1) tint = mod(floor(vec3(spot.w / 65536, spot.w / 256, spot.w)), 256) / 255;
    colour1 = colour2 = pow(colour.rgb * tint, vec3(2.2));
    cover = vec3(colour.a * curve(opacities, part), hollow, additive);
    if (depth > 0) cover.x *= clamp(1 - (middle - world.y) / depth, 0, 1);
    gl_Position = camera * vec4(world, 1);
    vec4 nearer = camera * vec4(world + normalize(eye - world) * ahead, 1);
    gl_Position.z = nearer.z / nearer.w * gl_Position.w;
#ifdef PLAIN
    findColours();
#endif
}
