// The material of the 3D world. Colours come from the vertices. A vertex also says how it glows, and of what stuff it is made,
// such as tin. Its opacity has both. The first byte is the glow:
//   1              not at all
//   0.875 to 1     faintly, in its own colour, such as eyes at night (0.92); on the ground, as if a lamp shone on it
//   0.75, 0.5      in the mood's colours for windows, which form two groups, A and B
//   0.25           in the mood's colour for lamps
//   0              brightly, in its own colour, in every mood
// The second byte is the stuff, an index in STUFFS. toy.mat unpacks both.

// toy.mat includes this file twice: its vertex part needs only the table.
#ifdef STUFFS_ONLY
struct Stuff {
    float roughness;  // 0: sharp highlights, as on glass; 1: none
    float mirror;     // how clearly the paint mirrors the sky and the ground
    float gloss;      // how clearly characters mirror a lamp, as toys in a shop do; on skin, it would be a white scrap
    float metal;      // 1: bare metal, which mirrors them in its own colour
    vec3 grain;       // how often the grain repeats within a unit, along x, y and z of the model
    float contrast;   // how much the grain changes the colour
    float bumps;      // the height of the grain
    float scales;     // 1: the grain consists of scales; 0: of noise
    float threads;    // of the weave, in each unit; 0: not woven
    float worn;       // how much of the paint is gone at the edges
};

// All stuffs. The scripts in art/ read their names here. Add new ones at the end: models know them by their number.
const Stuff STUFFS[] = Stuff[](
    //    roughness mirror gloss metal grain                  contrast bumps scales threads worn
    Stuff(0.55,     0.0,   0.0,  0.0,  vec3(0.20, 0.20, 0.20), 0.00,   0.00,  0.0,  0.0,  0.0),  // plain
    Stuff(0.34,     1.0,   0.0,  0.0,  vec3(0.40, 0.40, 0.40), 0.03,   0.01,  0.0,  0.0,  0.0),  // vinyl
    Stuff(0.26,     2.5,   0.3,  0.0,  vec3(0.30, 0.30, 0.30), 0.06,   0.00,  0.0,  0.0,  1.0),  // tin
    Stuff(0.60,     0.3,   0.0,  0.0,  vec3(0.06, 0.90, 0.06), 0.35,   0.04,  0.0,  0.0,  0.8),  // wood
    Stuff(0.95,     0.0,   0.0,  0.0,  vec3(0.50, 0.50, 0.50), 0.25,   0.00,  0.0, 16.0,  0.0),  // cloth
    Stuff(0.75,     0.2,   0.0,  0.0,  vec3(0.90, 0.90, 0.90), 0.12,   0.01,  0.0,  0.0,  0.0),  // rubber
    Stuff(0.70,     0.1,   0.0,  0.0,  vec3(0.15, 0.15, 0.15), 0.20,   0.03,  0.0,  0.0,  0.0),  // board
    Stuff(0.12,     2.0,   1.0,  0.0,  vec3(0.20, 0.20, 0.20), 0.00,   0.00,  0.0,  0.0,  0.0),  // glass
    Stuff(0.30,     0.0,   0.0,  0.8,  vec3(0.30, 0.30, 0.30), 0.10,   0.00,  0.0,  0.0,  0.0),  // metal
    Stuff(0.42,     0.8,   0.0,  0.0,  vec3(1.70, 1.70, 1.70), 0.24,   0.022, 1.0,  0.0,  0.0),  // hide
    Stuff(0.32,     1.2,   0.0,  0.0,  vec3(1.20, 1.20, 1.20), 0.28,   0.030, 1.0,  0.0,  0.0),  // scales
    Stuff(0.55,     0.5,   0.0,  0.0,  vec3(0.60, 1.60, 0.60), 0.20,   0.024, 1.0,  0.0,  0.0),  // leather
    Stuff(0.90,     0.4,   0.0,  0.0,  vec3(1.70, 0.22, 1.70), 1.00,   0.050, 0.0,  0.0,  0.0),  // fur
    Stuff(0.95,     0.5,   0.0,  0.0,  vec3(1.60, 1.60, 1.60), 0.30,   0.02,  0.0,  0.0,  0.0),  // plush
    Stuff(0.16,     2.0,   0.0,  0.0,  vec3(0.30, 0.30, 0.30), 0.10,   0.02,  0.0,  0.0,  0.0),  // jelly
    Stuff(0.18,     2.0,   0.0,  0.0,  vec3(0.20, 0.20, 0.20), 0.00,   0.00,  0.0,  0.0,  0.0),  // porcelain
    Stuff(0.42,     1.0,   0.0,  0.0,  vec3(1.20, 0.30, 1.20), 0.20,   0.016, 1.0,  0.0,  0.0)   // leaf
);
#else
const int WOOD = 3, BOARD = 6;

// Leave out two effects of the library's own shading code, which follows this file: ambient occlusion and
// screen-space contact shadows. The game never uses them. With them, each object would need uniforms of its
// own, and the graphics card would have to switch them from one object to the next.
#undef BLEND_MODE_OPAQUE
struct Thing { uint screenSpaceContactShadows; };
#define objectUniforms Thing(0u)

// The library would read its picture of the surroundings five times for each pixel. Return black: surroundings() is
// simpler. The table says how much of the light from the sky is not scattered, but mirrored: much of it where one looks
// along the surface. So edges are darker, and stand out from bright streets.
vec4 look(samplerCube picture, vec3 way, float level) { return vec4(0.0); }
vec4 look(sampler2D table, vec2 place, float level) {
    float edge = 1.0 - place.x;
    return vec4(0.03 + 0.7 * edge * edge * edge, 0.95, 0.0, 0.0);
}
#define textureLod look

// The library would blur the edges of shadows over three pixels of the shadow map, which still shows them as steps. Blur them
// over five. That takes nine readings for each pixel of the picture, but only five where all of these agree: nearly everywhere.
// This function has the same name as the library's, and is called in its place because of the type of `place`.
struct ShadowPlace { vec3 place; };
#define getCascadeLightSpacePosition(cascade) ShadowPlace(getCascadeLightSpacePosition(cascade))
float shadow(const mediump sampler2DArrayShadow map, uint layer, ShadowPlace at) {
    vec2 pixels = vec2(textureSize(map, 0));
    vec2 pixel = at.place.xy * pixels + 0.5;
    vec2 part = fract(pixel);
    vec2 low = 4.0 - 3.0 * part, high = 1.0 + 3.0 * part;
    vec2 start = floor(pixel) - 0.5;
    vec2 before = (start + (3.0 - 2.0 * part) / low - 2.0) / pixels;
    vec2 here = (start + (3.0 + part) / 7.0) / pixels;
    vec2 after = (start + part / high + 2.0) / pixels;
    float depth = clamp(at.place.z, 0.0, 1.0);
#define READ(x, y) texture(map, vec4(x, y, layer, depth))
    float middle = READ(here.x, here.y);
    vec4 corners = vec4(READ(before.x, before.y), READ(after.x, before.y), READ(before.x, after.y), READ(after.x, after.y));
    float sum = middle + dot(corners, vec4(1.0));
    if (sum == 0.0 || sum == 5.0) return middle;
    float light = 49.0 * middle + dot(corners, vec4(low.x * low.y, high.x * low.y, low.x * high.y, high.x * high.y));
    light += 7.0 * (low.x * READ(before.x, here.y) + high.x * READ(after.x, here.y) + low.y * READ(here.x, before.y) + high.y * READ(here.x, after.y));
#undef READ
    return light / 144.0;
}

// Returns what a surface mirrors in this direction: a sky that is brighter above, a dark horizon, and the ground.
vec3 surroundings(vec3 way, float roughness) {
    float sky = smoothstep(-roughness, roughness, way.y);
    float zenith = smoothstep(0.7 - roughness, 0.7 + roughness, way.y);
    return (frameUniforms.iblSH[0] + frameUniforms.iblSH[1] * way.y) * frameUniforms.iblLuminance * (0.1 + sky * (0.6 + 1.5 * zenith));
}

// Returns how much of a lamp a surface mirrors: a bent tube of light behind the player, to his left. On round things, the
// reflection follows their outline.
float tube(vec3 normal) {
    vec3 seen = mat3(frameUniforms.viewFromWorldMatrix) * normal;
    vec2 place = mat2(0.77, -0.64, 0.64, 0.77) * seen.xy / max(seen.z, 0.01);  // the tube's middle lies upwards
    place.x = abs(place.x);
    const vec2 END = vec2(0.33, 0.53);
    float away = END.y * place.x > END.x * place.y ? distance(place, END) : abs(length(place) - length(END));
    return 1.0 - smoothstep(0.05, 0.10, away);
}

float scatter(vec3 cell) { return fract(sin(dot(cell, vec3(127.1, 311.7, 74.7))) * 43758.5453); }

// Returns numbers that go evenly from 0 to 1 and back: a cheap wave with sharp bends.
vec3 zigzag(vec3 place) { return abs(2.0 * fract(place) - 1.0); }

// Returns 1 on a crack, and 0 away from it. Cracks are the borders between irregular cells (Voronoi noise). They are widest
// where a wall has been hit, which is in a few places, and taper to nothing around them.
float crack(vec3 place) {
    vec3 hit = zigzag(0.2 * place + 0.3 * zigzag(0.15 * place.yzx));
    float width = 0.16 * (hit.x * hit.y + 0.5 * hit.z - 0.45);
    place += 0.07 * zigzag(1.9 * place.yzx);
    vec3 cell = floor(place);
    float nearest = 9.0;
    float second = 9.0;
    for (int i = 0; i < 27; ++i) {
        vec3 other = cell + vec3(float(i % 3) - 1.0, float(i / 3 % 3) - 1.0, float(i / 9) - 1.0);
        vec3 stone = other + vec3(scatter(other), scatter(other + 17.0), scatter(other + 41.0));
        float away = distance(stone, place);
        second = min(second, max(nearest, away));
        nearest = min(nearest, away);
    }
    return 1.0 - smoothstep(0.5 * width, max(width, 0.001), second - nearest);
}

#ifndef PLAIN
// Returns the colour with grain and worn edges, and tilts the normal on bumps.
vec3 grained(vec3 colour, int number, vec3 place, bool isCharacter) {
    // The grain of the city fades with the distance, so that nobody sees it change when a house gets its simple form.
    float near = isCharacter ? 1.0 : clamp(2.0 - 0.06 * distance(frameUniforms.cameraPosition, shading_position), 0.0, 1.0);
    if (near <= 0.0) return colour;

    vec3 right = dFdx(shading_position);
    vec3 up = dFdy(shading_position);
    // Mix the level axes: otherwise large areas would show how the noise repeats. Grain along them stays level.
    vec2 grains = texture(materialParams_noise, variable_grain.xyz * (place + 0.38 * vec3(place.z, 0.0, place.x))).rg;
    float grain = mix(grains.r, grains.g, variable_relief.y) - 0.5;
    if (variable_relief.z > 0.0) {
        // Threads cross each other on every surface, however it is turned. They fade before they are as fine as a pixel.
        vec3 thread = sin(place * variable_relief.z * 6.2832);
        float fine = length(fwidth(place)) * variable_relief.z;
        grain = mix(thread.x * thread.y + thread.y * thread.z + thread.z * thread.x, 0.0, smoothstep(0.08, 0.25, fine)) * 0.5;
    }
    // Edges are chamfered: there, the surface bends most for its size.
    float bend = (length(dFdx(shading_normal)) + length(dFdy(shading_normal))) / (length(dFdx(place)) + length(dFdy(place)));
    float worn = near * variable_relief.w * smoothstep(16.0, 24.0, bend) * smoothstep(0.0, 0.04, grain);
    colour = mix(colour * (1.0 + near * variable_grain.w * grain), number == WOOD ? vec3(0.55, 0.33, 0.17) : vec3(0.42, 0.44, 0.50), worn);

    vec3 acrossUp = cross(up, shading_normal);
    vec3 acrossRight = cross(shading_normal, right);
    float area = dot(right, acrossUp);
    vec3 slope = sign(area) * (dFdx(grain) * acrossUp + dFdy(grain) * acrossRight);
    shading_normal = normalize(abs(area) * shading_normal - near * variable_relief.x * slope);
    return colour;
}
#endif

void material(inout MaterialInputs material) {
    prepareMaterial(material);
    vec4 paint = getColor();
    // toy.mat has put both into one number: the stuff, and 0.5 more if the model has bones.
    int number = int(variable_place.w + 0.25);
    bool isCharacter = variable_place.w - float(number) > 0.25;
    // Other colours leave eyes, which glow faintly, as they are: otherwise nobody could read the face. But a silhouette, whose
    // tint is black, has none.
    float painted = max(max(materialParams.tint.r, materialParams.tint.g), materialParams.tint.b);
    bool isEye = isCharacter && paint.a > 0.875 && paint.a < 0.99;
    vec3 turned = mat3(paint.rgb, paint.brg, paint.gbr) * materialParams.hue;
    vec3 colour = isEye ? paint.rgb * painted : max(turned, 0.0) * materialParams.tint.rgb;
    // Clear gloss and outlines follow the smooth surface below the grain.
    vec3 smoothNormal = shading_normal;
#ifndef PLAIN
    // The ground is one board, although it is laid in tiles: its grain goes on from one tile to the next.
    colour = grained(colour, number, number == BOARD ? shading_position : variable_place.xyz, isCharacter);
#endif
    vec3 normal = shading_normal;
    float edge = 1.0 - clamp(dot(normal, shading_view), 0.0, 1.0);
    float edge3 = edge * edge * edge;
    if (isCharacter) {
        // Darken the legs towards the ground. The colours of houses already have this shade.
        colour *= 1.0 - 0.5 * (1.0 - smoothstep(-0.2, 1.2, variable_place.y)) * (1.0 - max(normal.y, 0.0));
        // Deepen the colours, most towards the outline, so that characters stand out from the street.
        vec3 absent = 1.0 - colour / max(max(colour.r, colour.g), max(colour.b, 0.01));
        colour *= 1.0 - edge * absent;
    } else {
        colour *= materialParams.city;
    }
    // Only walls crack: on floors and roofs, cracks would hide the rooms of a broken house.
    if (materialParams.cracks > 0.0 && normal.y < 0.5) colour *= 1.0 - 0.6 * materialParams.cracks * crack(variable_place.xyz);
#ifdef PLAIN
    material.metallic = 0.0;
    material.roughness = 0.5;
#else
    material.metallic = variable_surface.w;
    material.roughness = variable_surface.x;
#endif
    // A silhouette mirrors nothing.
    material.reflectance = isCharacter ? 0.15 * painted : 0.35;

    vec3 glow = vec3(0.0);
    if (paint.a > 0.875)      glow = colour * (number == BOARD ? materialParams.lamp : vec3(1.0)) * (1.0 - paint.a) * 6.0;
    else if (paint.a > 0.625) glow = materialParams.windowA;
    else if (paint.a > 0.375) glow = materialParams.windowB;
    else if (paint.a > 0.125) glow = materialParams.lamp;
    else                      glow = colour * 1.4;
    // Darken surfaces that glow, such as lit windows: they must show only their own light, not the sun on
    // them.
    float shines = paint.a < 0.875 ? clamp(max(glow.r, glow.g), 0.0, 1.0) : 0.0;
    vec3 second = colour * materialParams.secondLight * max(dot(normal, materialParams.secondWay), 0.0);
    // The light of an effect, such as an explosion, shines from the road on what stands around it. The last number is how far it
    // reaches; 0: there is none.
    if (materialParams.shinePlace.w > 0.0) {
        vec3 way = (frameUniforms.cameraPosition + materialParams.shinePlace.xyz - shading_position) / materialParams.shinePlace.w;
        float near = max(1.0 - dot(way, way), 0.0);
        second += (0.8 * colour + 0.1) * materialParams.shine * near * near * (1.0 - normal.y);
    }

    // Add light to characters, most at their edges, so that they stand out from the street and its haze. It has the
    // colour of the paint, like what the paint mirrors there: white edges would not stand out from bright streets. Houses get
    // only a little of it, where they face up.
    vec3 rim = materialParams.rim * colour * (isCharacter ? 0.35 + 2.5 * edge * edge : 0.45 * edge3) * (0.7 + 0.6 * normal.y);
    float outline = 1.0 - clamp(dot(smoothNormal, shading_view), 0.0, 1.0);
    outline *= outline;
    vec3 light = glow + second + rim + materialParams.emission + materialParams.fresnel * outline * outline * 4.0;
#ifndef PLAIN
    vec3 mirror = mix(variable_surface.y * (0.008 + 0.35 * edge3 * colour), colour, variable_surface.w);
    light += mirror * surroundings(reflect(-shading_view, normal), variable_surface.x);
    if (isCharacter) light += painted * variable_surface.z * tube(smoothNormal) * 3.0 * surroundings(vec3(0.0, 1.0, 0.0), 0.0);
#endif

    float opacity = materialParams.tint.a;
    material.baseColor = vec4(colour * (1.0 - 0.85 * shines) * (1.0 - materialParams.flash) * opacity, opacity);
    material.emissive = vec4((light + materialParams.flash * vec3(1.0, 0.95, 0.85)) * opacity, 0.0);
}
#endif
