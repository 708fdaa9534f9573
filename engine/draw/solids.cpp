#include "engine/draw/solids.h"

#include <epoxy/gl.h>

#include "engine/device/window.h"
#include "engine/draw/daylight.h"
#include "engine/draw/detail.h"
#include "engine/draw/gpu.h"
#include "engine/draw/picture_data.h"

namespace {
constexpr float shadowSoftness = 0.12f;  // units that a shadow's edge takes
constexpr float leastLift = 0.03f;       // units towards the sun, or surfaces would shade themselves
constexpr float pixelsOfScreen = 1080;   // outlines are as wide on every screen

constexpr float flatGround = 0.1f;  // what is no higher above the lowest point shades nothing

// Without a graphics card this thread places the corners and others colour the pixels, but only of what was
// handed over. Doing so more often costs more than it gains.
constexpr int trianglesAtOnce = 10000;

// What the shaders are told of each thing.
constexpr const char* valuesBlock = R"(
layout(std140) uniform Values {
    mat4 toWorld, toClip, toSun;
    mat3 forNormals;
    vec4 eye, ahead, aside, sunWay;
    vec4 shade, sky, ground, sun, fogTop, fogBottom;
    vec4 color, glow, rim, outlineColor;
    vec2 fog, bend, grow, fade, pictureScale, pictureOffset;
    float time;
};
)";
struct alignas(16) Values {
    Mat4 toWorld, toClip, toSun;
    glm::mat3x4 forNormals;
    Vec4 eye, ahead, aside, sunWay;
    Vec4 shade;  // depths to lift towards the sun, at least and by slope; the edge's width; strength
    Color sky, ground, sun, fogTop, fogBottom;
    Color color, glow, rim, outlineColor;
    Vec2 fog, bend;
    Vec2 grow;  // of the outline, in clip units at distance 1
    Vec2 fade, pictureScale, pictureOffset;
    float time;
};
Values values;

// The corners hand on only what differs between them: without a graphics card each value costs time for every
// triangle, and most are small.
constexpr const char* cornerShader = R"(
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 part;
layout(location = 3) in vec4 cornerColor;
layout(location = 4) in float fixedColor;
out vec4 paint, facing;  // facing.w: towards the sun
out vec3 fromEye, inSun, behind;
out vec2 on, ripple;
out float faded;
void main() {
    vec4 world = toWorld * vec4(place, 1.0);
    fromEye = world.xyz - eye.xyz;
    facing.xyz = forNormals * normal;
    facing.w = -dot(facing.xyz, sunWay.xyz);
    inSun = (toSun * world).xyz * 0.5 + 0.5;
    paint = isOutline ? outlineColor : cornerColor * vec4(mix(color.rgb, vec3(1.0), fixedColor), color.a);
    on = vec2(part.x, 1.0 - part.y) * pictureScale + pictureOffset;
    ripple = part;
    faded = fade.x == fade.y ? 1.0 : (world.y - fade.x) / (fade.y - fade.x);

    // A place far ahead sinks away or swings to the side, as on a small planet.
    float far = dot(fromEye, ahead.xyz);
    world.xyz += (aside.xyz * bend.x + vec3(0.0, bend.y, 0.0)) * far * far * sign(max(far, 0.0));
    gl_Position = toClip * world;
    vec4 clip = gl_Position;
    behind = (fogBottom.rgb * (clip.w - clip.y) + fogTop.rgb * (clip.w + clip.y)) * 0.5;  // at every pixel divided by w
    if (isOutline) {
        vec2 way = (toClip * vec4(normalize(facing.xyz), 0.0)).xy / grow;
        gl_Position.xy += way / max(length(way), 1e-6) * grow * gl_Position.w;
    }
}
)";

// Made anew for each mix of what surfaces use: a processor that stands in for a graphics card works through
// every branch for every pixel.
constexpr const char* surfaceShader = R"(
uniform sampler2D picture;
uniform sampler2DShadow shadows;
in vec4 paint, facing;
in vec3 fromEye, inSun, behind;
in vec2 on, ripple;
in float faded;
out vec4 result;

float lit(float high) {
    if (shadowTaps == 0) return 1.0;
    int wanted = high > 0.0 ? shadowTaps : 0, count = 0;
    // Towards the sun, the more the flatter it shines.
    high = max(high, 0.1);
    vec3 p = vec3(inSun.xy, inSun.z - shade.x - shade.y * sqrt(1.0 - high * high) / high);
    vec2 aside = (shadowTaps == 8 ? vec2(-0.8, -0.5) : vec2(-0.2, -0.6)) * shade.z;
    float sum = 0.0;
    if (shadowTaps == 1) sum = texture(shadows, p);
    else while (count < wanted) {
        sum += textureLod(shadows, vec3(p.xy + aside, p.z), 0.0) + textureLod(shadows, vec3(p.xy - aside, p.z), 0.0);
        count += 2;
        if (count * 2 >= shadowTaps && (sum == 0.0 || sum == float(count))) break;  // mostly no shadow's edge is near
        aside = count == 4 ? vec2(-0.2, -0.6) * shade.z : vec2(-aside.y, aside.x);
    }
    bool outside = any(greaterThan(abs(p.xy - 0.5), vec2(0.5)));
    return outside ? 1.0 : 1.0 - shade.w + sum * shade.w / float(max(count, 1));
}

void main() {
    vec4 base = paint;
    if (hasPicture) {
        vec4 t = texture(picture, on);
        base *= hasHoles ? vec4(t.rgb / max(t.a, 0.004), t.a) : t;
    }
    if (hasHoles) {
        base.a *= clamp(faded, 0.0, 1.0);
        if (base.a < 0.01) discard;
    }
    float size = inversesqrt(max(dot(facing.xyz, facing.xyz), 1e-12));  // a thing pressed flat has none
    vec4 normal = facing * (gl_FrontFacing ? size : -size);
    if (shading != 2 && !isOutline) {
        float high = max(normal.w, 0.0), toSky = normal.y;
        high *= lit(high);
        if (shading == 1) {  // three steps with a fine soft edge
            float level = high * 3.0, edge = max(fwidth(level), 0.02);
            high = (smoothstep(0.5 - edge, 0.5 + edge, level) + smoothstep(1.6 - edge, 1.6 + edge, level)) * 0.45;
            toSky = 0.2;
        }
        base.rgb *= mix(ground.rgb, sky.rgb, 0.5 + 0.5 * toSky) + sun.rgb * high;
        if (shading == 3) {
            float wave = sin(ripple.x * 23.0 + time * 1.7 + sin(ripple.y * 9.0 + time)) * sin(ripple.y * 17.0 - time * 1.1);
            base.rgb += 0.08 * smoothstep(0.55, 0.9, wave) + 0.03 * wave;
        }
    }
    if (!isOutline) base.rgb += glow.rgb;
    if (hasRim) {
        float aside = 1.0 - abs(dot(normal.xyz, normalize(fromEye)));
        base.rgb = mix(base.rgb, rim.rgb, rim.a * smoothstep(0.35, 0.95, aside));
    }
    // Behind glasses, as for flat things: one eye gets the brightness, and strong colours for both are toned down.
    if (forOneEye) base.rgb = vec3(max(base.r, max(base.g, base.b)));
    if (forBothEyes) {
        float grey = mix(dot(base.rgb, vec3(0.299, 0.587, 0.114)), min(base.r, min(base.g, base.b)), 0.65);
        base.rgb = mix(vec3(grey), base.rgb, 0.3);
    }
    if (hasFog) base.rgb = mix(base.rgb, behind * gl_FragCoord.w, smoothstep(fog.x, fog.y, length(fromEye)));
    result = vec4(base.rgb, 1.0) * base.a;
}
)";

constexpr const char* shadowCornerShader = R"(
layout(location = 0) in vec3 place;
void main() { gl_Position = toClip * vec4(place, 1.0); }
)";

void sendValues() {
    static unsigned buffer = [] {
        unsigned made;
        glGenBuffers(1, &made);
        glBindBufferBase(GL_UNIFORM_BUFFER, 0, made);
        return made;
    }();
    glBindBuffer(GL_UNIFORM_BUFFER, buffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof values, &values, GL_STREAM_DRAW);
}

// What a surface's shader has to do.
struct Needs {
    Shading shading;
    int shadowTaps;
    bool hasPicture, hasHoles, hasRim, hasFog, isOutline, forOneEye, forBothEyes;
    auto operator<=>(const Needs&) const = default;
};

// Without a graphics card each takes about a megabyte, and hardly two games need the same ones. They are made
// anew in a few milliseconds, so only those of the scene that just ended stay, for a restart.
struct Program {
    unsigned number = 0;
    bool used = true;  // in this scene
};
std::map<Needs, Program> programs;
PhaseHook forgetPrograms(Phase::sceneLeft, 0, [] {
    if (!windowOpen()) return;
    std::erase_if(programs, [](const auto& one) {
        if (!one.second.used) glDeleteProgram(one.second.number);
        return !one.second.used;
    });
    for (auto& [needs, program] : programs) program.used = false;
});

unsigned programFor(const Needs& needs) {
    auto [found, fresh] = programs.try_emplace(needs);
    auto& [number, used] = found->second;
    used = true;
    if (!fresh) return number;
    std::string head = formatText(
        "const int shading = {}, shadowTaps = {};\n"
        "const bool hasPicture = bool({}), hasHoles = bool({}), hasRim = bool({}), hasFog = bool({});\n"
        "const bool isOutline = bool({}), forOneEye = bool({}), forBothEyes = bool({});\n",
        int(needs.shading), needs.shadowTaps, int(needs.hasPicture), int(needs.hasHoles), int(needs.hasRim),
        int(needs.hasFog), int(needs.isOutline), int(needs.forOneEye), int(needs.forBothEyes));
    number = makeProgram(head + valuesBlock + cornerShader, head + valuesBlock + surfaceShader);
    glUseProgram(number);
    glUniform1i(glGetUniformLocation(number, "picture"), 3);
    glUniform1i(glGetUniformLocation(number, "shadows"), 4);
    return number;
}

// What the sun sees: the part of the world that the camera shows and that has something in it.
struct SunView {
    Mat4 toClip{1};
    float width = 1, deepness = 1;
};
SunView sunView(const View& view, const std::vector<Solid>& all, const Quat& turn, float reach,
                int shadowSide) {
    Mat4 toSun = glm::mat4_cast(glm::conjugate(turn)), back = glm::inverse(view.toClip);
    Bounds shown, things;
    for (int i = 0; i < 4; i++) {
        Vec4 near = back * Vec4(i & 1 ? 1 : -1, i & 2 ? 1 : -1, -1, 1),
             far = back * Vec4(i & 1 ? 1 : -1, i & 2 ? 1 : -1, 1, 1);
        Vec3 from = Vec3(near) / near.w, to = Vec3(far) / far.w;
        float length = glm::distance(from, to);
        if (length > reach) to = from + (to - from) * (reach / length);
        shown.add(Vec3(toSun * Vec4(from, 1)));
        shown.add(Vec3(toSun * Vec4(to, 1)));
    }
    for (const Solid& solid : all) things.add(solid.mesh->bounds.placed(toSun * solid.place));
    Vec3 low(glm::max(flat(shown.min), flat(things.min)), things.min.z),
        high(glm::min(flat(shown.max), flat(things.max)), things.max.z);
    // In steps, or edges of shadows would tremble while the camera moves.
    float wide = std::max({high.x - low.x, high.y - low.y, 1.0f});
    wide = std::exp2(std::ceil(std::log2(wide) * 4) / 4);
    float texel = wide / float(shadowSide) * 8;
    Vec2 middle = glm::round((flat(low) + flat(high)) / 2.0f / texel) * texel;
    float deepness = std::max(high.z - low.z, 1.0f) + 2;
    Mat4 clip(1);
    clip[0][0] = clip[1][1] = 2 / wide;
    clip[2][2] = 2 / deepness;
    clip[3] = Vec4(-middle * 2.0f / wide, -1 - (low.z - 1) * 2 / deepness, 1);
    return {clip * toSun, wide, deepness};
}

struct ShadowMap {
    unsigned texture = 0, frame = 0;
    int side = 0;

    void release() {
        glDeleteTextures(1, &texture);
        glDeleteFramebuffers(1, &frame);
        *this = {};
    }

    void ready(int wanted) {
        if (side == wanted) return;
        release();
        side = wanted;
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, side, side);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, texture, 0);
    }
};
ShadowMap shadowMap;
PhaseHook leaving(Phase::sceneLeft, 0, [] {
    if (shadowMap.texture && windowOpen()) shadowMap.release();
});

// The view that is being drawn.
struct Seen {
    View view;
    glm::ivec4 area{0};  // in pixels
    Vec3 ahead{0}, aside{0};
    SunView sun;
    int shadowTaps = 0;
    int handedOver = 0;  // triangles
};
Seen seen;

float shadowReach() { return std::max(shadowSoftness, seen.sun.width / float(shadowMap.side)); }

void cullFaces(const Solid& solid, bool culled, bool insideOut) {
    if (culled) glEnable(GL_CULL_FACE);
    else glDisable(GL_CULL_FACE);
    glFrontFace(glm::determinant(glm::mat3(solid.place)) < 0 ? GL_CCW : GL_CW);  // a mirrored one
    glCullFace(insideOut ? GL_FRONT : GL_BACK);
}

void drawShadows(const std::vector<Solid>& all) {
    static unsigned program = makeProgram(std::string(valuesBlock) + shadowCornerShader, "void main() {}");
    int frame;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
    glActiveTexture(GL_TEXTURE4);
    shadowMap.ready(detail().shadowSide);
    glBindTexture(GL_TEXTURE_2D, shadowMap.texture);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowMap.frame);
    glViewport(0, 0, shadowMap.side, shadowMap.side);
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(2, 4);
    glUseProgram(program);
    View fromSun;
    fromSun.toClip = seen.sun.toClip;
    float lowest = INFINITY;
    for (const Solid& solid : all) lowest = std::min(lowest, solid.bounds.min.y);
    for (const Solid& solid : all) {
        if (!solid.shadow || solid.material->color.a < 0.5f || solid.material->shading == Shading::plain)
            continue;
        bool isGround = solid.bounds.max.y - lowest < std::min(flatGround, solid.bounds.size().x / 50);
        if (isGround || !fromSun.sees(solid.bounds)) continue;
        // Round shapes are closed, so the side that is turned from the sun adds nothing.
        cullFaces(solid, solid.mesh->shape.roundness > 0 && !solid.material->bothSides, false);
        values.toClip = seen.sun.toClip * solid.place;
        sendValues();
        solid.mesh->draw(shadowReach() * detail().roughness / largestScale(solid.place),
                         MeshData::Use::silhouette);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
    glBindFramebuffer(GL_FRAMEBUFFER, unsigned(frame));
    glViewport(seen.area.x, seen.area.y, seen.area.z, seen.area.w);
}

void setView() {
    const Daylight& light = sceneLight();
    values.toClip = seen.view.toClip;
    values.eye = Vec4(seen.view.place, 1);
    values.ahead = Vec4(seen.ahead, 0);
    values.aside = Vec4(seen.aside, 0);
    values.sunWay = Vec4(light.object().forward(), 0);
    values.sky = light.sky;
    values.ground = light.ground;
    values.sun = light.sun;
    values.fog = {light.fogStart, light.fogEnd};
    values.fogTop = light.fog.value_or(seen.view.behindTop);
    values.fogBottom = light.fog.value_or(seen.view.behindBottom);
    values.time = float(std::fmod(gameTime(), 1000));
    if (!seen.shadowTaps) return;
    values.toSun = seen.sun.toClip;
    values.shade = {leastLift / seen.sun.deepness, shadowReach() / seen.sun.deepness,
                    shadowReach() / seen.sun.width, light.shadow};
}

void setSurface(const Surface& surface) {
    values.bend = sceneLight().bend + surface.bend;
    values.color = surface.color;
    values.glow = surface.glow;
    values.rim = surface.rim;
    values.outlineColor = surface.outlineColor;
    values.fade = surface.fade;
    values.pictureScale = surface.pictureScale;
    values.pictureOffset = surface.pictureOffset;
    Vec2 pixels(seen.area.z, seen.area.w);
    values.grow = 2 * surface.outline / pixelsOfScreen * std::min(pixels.x, pixels.y) / pixels;
}

// For each thing anew: the one before it may have had another shader and another picture.
void setPicture(PictureData& picture) {
    glActiveTexture(GL_TEXTURE3);
    picture.repeated = true;
    picture.readyTexture();
    glBindTexture(GL_TEXTURE_2D, picture.texture);
}

bool blends(const Solid& solid, bool outline) {
    return solid.hasHoles() || (outline ? solid.material->outlineColor : solid.material->color).a < 1;
}

void use(const Solid& solid, bool outline) {
    const Surface& surface = *solid.material;
    Shading shading = outline ? Shading::plain : surface.shading;
    glUseProgram(programFor({.shading = shading,
                             .shadowTaps = shading == Shading::plain ? 0 : seen.shadowTaps,
                             .hasPicture = surface.picture && !outline,
                             .hasHoles = solid.hasHoles(),
                             .hasRim = surface.rim.a > 0 && !outline,
                             .hasFog = sceneLight().fogEnd > sceneLight().fogStart,
                             .isOutline = outline,
                             .forOneEye = isOneEye(solid.eye),
                             .forBothEyes = solid.eye == Eye::both}));
    setSurface(surface);
    glm::mat3 turn(solid.place);
    glm::mat3 forNormals = glm::determinant(turn) == 0 ? turn : glm::transpose(glm::inverse(turn));
    values.toWorld = solid.place;
    values.forNormals = glm::mat3x4(forNormals);
    sendValues();
    if (blends(solid, outline)) glEnable(GL_BLEND);
    else glDisable(GL_BLEND);
    // Of what lies in one place, the first stays, and what is see-through comes on top.
    glDepthFunc(blends(solid, outline) ? GL_LEQUAL : GL_LESS);
}

struct Sighted {
    const Solid* solid;
    float tolerance;  // units by which its round shapes may be off
};

// Opaque things look the same in any order, and changing shaders for each costs more than a small thing does.
std::vector<Sighted> waitingOutlines;

// The same thing, a little larger and inside out, shows as an outline around it.
void drawSide(const Sighted& sighted, bool outline) {
    const Solid& solid = *sighted.solid;
    glEnable(GL_DEPTH_TEST);
    glDepthMask(solid.material->color.a >= 0.99f);
    cullFaces(solid, outline || !solid.material->bothSides, outline);
    use(solid, outline);
    solid.mesh->draw(sighted.tolerance, outline                ? MeshData::Use::silhouette
                                        : blends(solid, false) ? MeshData::Use::seeThrough
                                                               : MeshData::Use::surface);
}

// The nearest and the farthest that a box reaches along a direction, from the eye.
Vec2 reachAlong(const Bounds& box, Vec3 way) {
    float middle = glm::dot(box.center() - seen.view.place, way),
          half = glm::dot(box.size(), glm::abs(way)) / 2;
    return {middle - half, middle + half};
}

// Where it lies once the world has bent away.
Bounds bent(const Bounds& box, Vec2 bend) {
    Vec2 reach = glm::max(reachAlong(box, seen.ahead), 0.0f);
    Vec3 way = seen.aside * bend.x + Vec3(0, bend.y, 0);
    Vec3 least = way * reach.x * reach.x, most = way * reach.y * reach.y;
    return {box.min + glm::min(least, most), box.max + glm::max(least, most)};
}

// Units that one pixel covers where the box is nearest.
float pixelAt(const Bounds& box) {
    const Mat4& toClip = seen.view.toClip;
    float pixel = 2 / (glm::length(Vec3(toClip[0][1], toClip[1][1], toClip[2][1])) * float(seen.area.w));
    return seen.view.perspective ? pixel * reachAlong(box, seen.view.forward).x : pixel;
}
}  // namespace

bool Solid::hasHoles() const {
    return (material->picture && !material->picture.data->opaque) || material->fade.x != material->fade.y ||
           mesh->seeThrough;
}

void beginSolids(const View& view, const std::vector<Solid>& all) {
    const Daylight& light = sceneLight();
    drawCounts.solids = true;
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    seen.view = view;
    glGetIntegerv(GL_VIEWPORT, &seen.area.x);
    seen.ahead = normalized(Vec3(view.forward.x, 0, view.forward.z));
    seen.aside = {seen.ahead.z, 0, -seen.ahead.x};
    seen.shadowTaps = light.shadow > 0 ? detail().shadowTaps : 0;
    if (seen.shadowTaps) {
        seen.sun = sunView(view, all, light.object().turn(), light.shadowDistance, detail().shadowSide);
        drawShadows(all);
    }
    setView();
    seen.handedOver = drawCounts.triangles;
}

void drawSolid(const Solid& solid) {
    const Surface& surface = *solid.material;
    Bounds box = bent(solid.bounds, sceneLight().bend + surface.bend);
    if (!seen.view.sees(box)) return;
    if (surface.picture) setPicture(*surface.picture.data);  // now it is known whether it has holes
    const Sighted sighted{&solid, detail().roughness * pixelAt(box) / largestScale(solid.place)};
    const bool opaque = !blends(solid, false) && !blends(solid, true);
    if (!opaque) drawOutlines();
    drawSide(sighted, false);
    if (surface.outline > 0) waitingOutlines.push_back(sighted);
    if (!opaque) drawOutlines();
    if (!drawnByProcessor || drawCounts.triangles - seen.handedOver < trianglesAtOnce) return;
    glFlush();
    seen.handedOver = drawCounts.triangles;
}

void drawOutlines() {
    for (const Sighted& sighted : waitingOutlines) drawSide(sighted, true);
    waitingOutlines.clear();
}
