// The material of the 3D world. Colours come from the vertices. The opacity of a vertex says how it glows:
//   1              not at all
//   0.875 to 1     faintly, in its own colour, such as eyes at night (0.92)
//   0.75, 0.5      in the mood's colours for windows, which form two groups, A and B
//   0.25           in the mood's colour for lamps
//   0              brightly, in its own colour, in every mood

// Leave out two effects of the library's own shading code, which follows this file: ambient occlusion and
// screen-space contact shadows. The game never uses them. With them, each object would need uniforms of its
// own, and the graphics card would have to switch them from one object to the next.
#undef BLEND_MODE_OPAQUE
struct Thing { uint screenSpaceContactShadows; };
#define objectUniforms Thing(0u)

// Nothing in the game mirrors its surroundings, so return black. Otherwise the library would read their
// picture five times for each pixel.
vec4 look(samplerCube surroundings, vec3 way, float level) { return vec4(0.0); }
vec4 look(sampler2D table, vec2 place, float level) { return textureLod(table, place, level); }
#define textureLod look

float scatter(vec3 cell) { return fract(sin(dot(cell, vec3(127.1, 311.7, 74.7))) * 43758.5453); }

// Returns 1 on a crack, and 0 away from it. Cracks are the borders between irregular cells (Voronoi noise).
float crack(vec3 place) {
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
    return 1.0 - smoothstep(0.02, 0.07, second - nearest);
}

void material(inout MaterialInputs material) {
    prepareMaterial(material);
    vec4 paint = getColor();
    vec3 colour = paint.rgb * materialParams.tint.rgb;

    // Characters look like glossy vinyl, everything else like painted wood. Only characters have bones.
    bool isCharacter = variable_place.w > 0.5;
    if (materialParams.grain) {
        // Mix the axes: otherwise the ground would show how the noise repeats.
        vec3 place = 0.2 * variable_place.xyz + 0.076 * variable_place.yzx;
        float grain = texture(materialParams_noise, place).r - 0.5;
        colour *= 1.0 + grain * (isCharacter ? 0.2 : 0.45);
        // Tilt the normal as if `grain` were the height of small bumps.
        vec3 right = dFdx(shading_position);
        vec3 up = dFdy(shading_position);
        vec3 acrossUp = cross(up, shading_normal);
        vec3 acrossRight = cross(shading_normal, right);
        float area = dot(right, acrossUp);
        vec3 slope = sign(area) * (dFdx(grain) * acrossUp + dFdy(grain) * acrossRight);
        shading_normal = normalize(abs(area) * shading_normal - 0.09 * slope);
    }
    if (isCharacter) {
        // Darken legs towards the ground. The colours of houses already have this shade.
        float shade = (1.0 - smoothstep(-0.2, 2.0, variable_place.y)) * (1.0 - max(shading_normal.y, 0.0));
        colour *= 1.0 - shade * vec3(0.5, 0.55, 0.45);
    }
    if (materialParams.cracks > 0.0) colour *= 1.0 - 0.8 * materialParams.cracks * crack(variable_place.xyz * 0.9);
    material.metallic = 0.0;
    material.roughness = isCharacter ? 0.36 : 0.55;
    material.reflectance = 0.35;

    vec3 glow = vec3(0.0);
    if (paint.a > 0.875)      glow = colour * (1.0 - paint.a) * 6.0;
    else if (paint.a > 0.625) glow = materialParams.windowA;
    else if (paint.a > 0.375) glow = materialParams.windowB;
    else if (paint.a > 0.125) glow = materialParams.lamp;
    else                      glow = colour * 1.4;
    // Darken surfaces that glow, such as lit windows: they must show only their own light, not the sun on
    // them.
    float shines = paint.a < 0.875 ? clamp(max(glow.r, glow.g), 0.0, 1.0) : 0.0;
    vec3 normal = getWorldNormalVector();
    vec3 second = colour * materialParams.secondLight * max(dot(normal, materialParams.secondWay), 0.0);

    // Add light to the edges of models, most where they face up, so that characters stand out from the haze behind them.
    float edge = 1.0 - clamp(dot(normal, getWorldViewVector()), 0.0, 1.0);
    vec3 rim = materialParams.rim * edge * edge * edge * (0.55 + 0.45 * normal.y);
    vec3 light = glow + second + rim * (0.15 + colour) + materialParams.emission + materialParams.fresnel * edge * edge * edge * edge * 4.0;

    float opacity = materialParams.tint.a;
    material.baseColor = vec4(colour * (1.0 - 0.85 * shines) * (1.0 - materialParams.flash) * opacity, opacity);
    material.emissive = vec4((light + materialParams.flash * vec3(1.0, 0.95, 0.85)) * opacity, 0.0);
}
