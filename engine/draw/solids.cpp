#include "engine/draw/solids.h"

#include <epoxy/gl.h>

#include "engine/device/window.h"
#include "engine/draw/daylight.h"
#include "engine/draw/detail.h"
#include "engine/draw/gpu.h"
#include "engine/draw/picture_data.h"

namespace {
constexpr float shadowSoftness = 0.12f;  // units that a shadow's edge takes
constexpr float pixelsOfScreen = 1080;   // outlines are as wide on every screen

constexpr float flatGround = 0.1f;  // what is no higher above the lowest point shades nothing

// A place far ahead sinks away or swings to the side, as on a small planet.
constexpr const char* cornerShader = R"(
uniform mat4 toWorld, toClip;
uniform mat3 forNormals;
uniform vec3 eye, ahead, aside;
uniform vec2 bend;
uniform vec2 grow;  // of the outline, in clip units at distance 1
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 part;
layout(location = 3) in vec4 color;
layout(location = 4) in float fixedColor;
out vec3 at, facing;
out vec2 on;
out vec4 tint;
out float keeps;
void main() {
    vec4 world = toWorld * vec4(place, 1.0);
    at = world.xyz;
    facing = forNormals * normal;
    on = part;
    tint = color;
    keeps = fixedColor;
    float far = dot(at - eye, ahead);
    world.xyz += (aside * bend.x + vec3(0.0, bend.y, 0.0)) * far * far * sign(max(far, 0.0));
    gl_Position = toClip * world;
    if (isOutline) {
        vec2 way = (toClip * vec4(normalize(facing), 0.0)).xy / grow;
        gl_Position.xy += way / max(length(way), 1e-6) * grow * gl_Position.w;
    }
}
)";

// Made anew for each mix of what surfaces use: a processor that stands in for a graphics card works through
// every branch for every pixel.
constexpr const char* surfaceShader = R"(
uniform vec3 eye, sunWay, sky, ground, sun;
uniform vec4 color, glow, rim, fogTop, fogBottom;
uniform vec2 fog, fade, pictureScale, pictureOffset;
uniform vec2 screen;  // lowest row, one over the height
uniform float time, shadowStep, shadowReach, shadowFull;
uniform mat4 toSun;
uniform sampler2D picture;
uniform sampler2DShadow shadows;
in vec3 at, facing;
in vec2 on;
in vec4 tint;
in float keeps;
out vec4 result;

const vec2 taps[8] = vec2[](vec2(-0.2, -0.6), vec2(0.6, -0.2), vec2(0.2, 0.6), vec2(-0.6, 0.2), vec2(-0.8, -0.5),
                            vec2(0.5, -0.8), vec2(0.8, 0.5), vec2(-0.5, 0.8));
float inSun(vec3 normal) {
    if (shadowTaps == 0) return 1.0;
    // Towards the sun, the more the flatter it shines, or surfaces would throw shadows on themselves.
    float high = max(dot(normal, -sunWay), 0.1);
    vec3 p = (toSun * vec4(at - sunWay * (0.03 + shadowReach * sqrt(1.0 - high * high) / high), 1.0)).xyz * 0.5 + 0.5;
    if (any(lessThan(p, vec3(0.0))) || any(greaterThan(p, vec3(1.0)))) return 1.0;
    float lit = 0.0;
    if (shadowTaps == 1) lit = texture(shadows, p);
    else for (int i = 0; i < shadowTaps; i++) lit += texture(shadows, vec3(p.xy + taps[i] * shadowStep, p.z));
    return mix(1.0, lit / float(shadowTaps), shadowFull);
}

void main() {
    vec4 base = vec4(tint.rgb * mix(color.rgb, vec3(1.0), keeps), tint.a * color.a);
    if (isOutline) base = color;
    if (hasPicture) {
        vec4 t = texture(picture, vec2(on.x, 1.0 - on.y) * pictureScale + pictureOffset);
        base = vec4(base.rgb * t.rgb / max(t.a, 0.004), base.a * t.a);
    }
    if (hasHoles && fade.x != fade.y) base.a *= clamp((at.y - fade.x) / (fade.y - fade.x), 0.0, 1.0);
    if (hasHoles && base.a < 0.01) discard;
    vec3 toEye = normalize(eye - at), normal = normalize(facing);
    if (!gl_FrontFacing) normal = -normal;
    if (shading != 2 && !isOutline) {
        float direct = max(dot(normal, -sunWay), 0.0);
        if (direct > 0.0) direct *= inSun(normal);
        vec3 around = mix(ground, sky, normal.y * 0.5 + 0.5);
        if (shading == 1) {  // three steps with a fine soft edge
            float level = direct * 3.0, edge = max(fwidth(level), 0.02);
            direct = (smoothstep(0.5 - edge, 0.5 + edge, level) + smoothstep(1.6 - edge, 1.6 + edge, level)) * 0.45;
            around = mix(ground, sky, 0.6);
        }
        base.rgb *= around + sun * direct;
        if (shading == 3) {
            float wave = sin(on.x * 23.0 + time * 1.7 + sin(on.y * 9.0 + time)) * sin(on.y * 17.0 - time * 1.1);
            base.rgb += 0.08 * smoothstep(0.55, 0.9, wave) + 0.03 * wave;
        }
    }
    base.rgb += glow.rgb;
    if (hasRim) base.rgb = mix(base.rgb, rim.rgb, rim.a * smoothstep(0.35, 0.95, 1.0 - abs(dot(normal, toEye))));
    // Behind glasses, as for flat things: one eye gets the brightness, and strong colours for both are toned down.
    if (forOneEye) base.rgb = vec3(max(base.r, max(base.g, base.b)));
    if (forBothEyes) {
        float grey = mix(dot(base.rgb, vec3(0.299, 0.587, 0.114)), min(base.r, min(base.g, base.b)), 0.65);
        base.rgb = mix(vec3(grey), base.rgb, 0.3);
    }
    if (hasFog) {
        vec4 behind = mix(fogBottom, fogTop, (gl_FragCoord.y - screen.x) * screen.y);
        base.rgb = mix(base.rgb, behind.rgb, smoothstep(fog.x, fog.y, distance(at, eye)));
    }
    result = vec4(base.rgb, 1.0) * base.a;
}
)";

constexpr const char* shadowCornerShader = R"(
uniform mat4 toSun;
layout(location = 0) in vec3 place;
void main() { gl_Position = toSun * vec4(place, 1.0); }
)";

struct Uniforms {
    unsigned program;
    std::unordered_map<std::string_view, int> places{};

    int operator()(const char* name) {
        auto [found, fresh] = places.try_emplace(name, -1);
        if (fresh) found->second = glGetUniformLocation(program, name);
        return found->second;
    }
    void set(const char* name, float value) { glUniform1f((*this)(name), value); }
    void set(const char* name, int value) { glUniform1i((*this)(name), value); }
    void set(const char* name, Vec2 v) { glUniform2f((*this)(name), v.x, v.y); }
    void set(const char* name, Vec3 v) { glUniform3f((*this)(name), v.x, v.y, v.z); }
    void set(const char* name, Color c) { glUniform4f((*this)(name), c.r, c.g, c.b, c.a); }
    void set(const char* name, const Mat4& m) { glUniformMatrix4fv((*this)(name), 1, false, &m[0][0]); }
};

// What a surface's shader has to do.
struct Needs {
    Shading shading;
    int shadowTaps;
    bool hasPicture, hasHoles, hasRim, hasFog, isOutline, forOneEye, forBothEyes;
    auto operator<=>(const Needs&) const = default;
};

struct SurfaceProgram : Uniforms {
    int view = 0;                      // whose values it has
    const Surface* surface = nullptr;  // the same
};

SurfaceProgram& programFor(const Needs& needs) {
    static std::map<Needs, SurfaceProgram> made;
    auto [found, fresh] = made.try_emplace(needs);
    if (!fresh) return found->second;
    std::string head = formatText(
        "const int shading = {}, shadowTaps = {};\n"
        "const bool hasPicture = bool({}), hasHoles = bool({}), hasRim = bool({}), hasFog = bool({});\n"
        "const bool isOutline = bool({}), forOneEye = bool({}), forBothEyes = bool({});\n",
        int(needs.shading), needs.shadowTaps, int(needs.hasPicture), int(needs.hasHoles), int(needs.hasRim),
        int(needs.hasFog), int(needs.isOutline), int(needs.forOneEye), int(needs.forBothEyes));
    found->second.program = makeProgram(head + cornerShader, head + surfaceShader);
    return found->second;
}

Vec3 rgb(Color color) { return {color.r, color.g, color.b}; }

// What the sun sees: the part of the world that the camera shows and that has something in it.
struct SunView {
    Mat4 toClip{1};
    float width = 1;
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
    return {clip * toSun, wide};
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
    int number = 0;
    View view;
    glm::ivec4 area{0};  // in pixels
    Vec3 ahead{0}, aside{0};
    SunView sun;
    int shadowTaps = 0;
};
Seen seen;

float shadowReach() { return std::max(shadowSoftness, seen.sun.width / float(shadowMap.side)); }

void cullFaces(const Solid& solid, bool culled, bool insideOut) {
    if (culled) glEnable(GL_CULL_FACE);
    else glDisable(GL_CULL_FACE);
    const bool mirrored = glm::determinant(glm::mat3(solid.place)) < 0;
    glCullFace(mirrored == insideOut ? GL_BACK : GL_FRONT);
}

void drawShadows(const std::vector<Solid>& all) {
    static Uniforms program{makeProgram(shadowCornerShader, "void main() {}")};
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
    glUseProgram(program.program);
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
        program.set("toSun", seen.sun.toClip * solid.place);
        solid.mesh->draw(shadowReach() * detail().roughness / largestScale(solid.place),
                         MeshData::Use::silhouette);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
    glBindFramebuffer(GL_FRAMEBUFFER, unsigned(frame));
    glViewport(seen.area.x, seen.area.y, seen.area.z, seen.area.w);
}

void setView(SurfaceProgram& program) {
    const Daylight& light = sceneLight();
    program.view = seen.number;
    program.surface = nullptr;
    program.set("toClip", seen.view.toClip);
    program.set("eye", seen.view.place);
    program.set("ahead", seen.ahead);
    program.set("aside", seen.aside);
    program.set("sunWay", light.object().forward());
    program.set("sky", rgb(light.sky));
    program.set("ground", rgb(light.ground));
    program.set("sun", rgb(light.sun));
    program.set("fog", Vec2(light.fogStart, light.fogEnd));
    program.set("fogTop", light.fog.value_or(seen.view.behindTop));
    program.set("fogBottom", light.fog.value_or(seen.view.behindBottom));
    program.set("screen", Vec2(seen.area.y, 1 / float(std::max(seen.area.w, 1))));
    program.set("time", float(std::fmod(gameTime(), 1000)));
    program.set("picture", 3);
    program.set("shadows", 4);
    if (!seen.shadowTaps) return;
    program.set("toSun", seen.sun.toClip);
    program.set("shadowStep", shadowReach() / seen.sun.width);
    program.set("shadowReach", shadowReach());
    program.set("shadowFull", light.shadow);
}

void setSurface(SurfaceProgram& program, const Surface& surface, bool outline) {
    program.surface = &surface;
    program.set("bend", sceneLight().bend + surface.bend);
    program.set("color", outline ? surface.outlineColor : surface.color);
    program.set("glow", outline ? Color::black : surface.glow);
    program.set("rim", surface.rim);
    program.set("fade", surface.fade);
    program.set("pictureScale", surface.pictureScale);
    program.set("pictureOffset", surface.pictureOffset);
    Vec2 pixels(seen.area.z, seen.area.w);
    program.set("grow", 2 * surface.outline / pixelsOfScreen * std::min(pixels.x, pixels.y) / pixels);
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
    SurfaceProgram& program = programFor({.shading = shading,
                                          .shadowTaps = shading == Shading::plain ? 0 : seen.shadowTaps,
                                          .hasPicture = surface.picture && !outline,
                                          .hasHoles = solid.hasHoles(),
                                          .hasRim = surface.rim.a > 0 && !outline,
                                          .hasFog = sceneLight().fogEnd > sceneLight().fogStart,
                                          .isOutline = outline,
                                          .forOneEye = isOneEye(solid.eye),
                                          .forBothEyes = solid.eye == Eye::both});
    glUseProgram(program.program);
    if (program.view != seen.number) setView(program);
    if (program.surface != &surface) setSurface(program, surface, outline);
    if (surface.picture && !outline) setPicture(*surface.picture.data);
    glm::mat3 turn(solid.place);
    glm::mat3 forNormals = glm::determinant(turn) == 0 ? turn : glm::transpose(glm::inverse(turn));
    program.set("toWorld", solid.place);
    glUniformMatrix3fv(program("forNormals"), 1, false, &forNormals[0][0]);
    if (blends(solid, outline)) glEnable(GL_BLEND);
    else glDisable(GL_BLEND);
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
    solid.mesh->draw(sighted.tolerance, outline ? MeshData::Use::silhouette : MeshData::Use::surface);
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
    glDepthFunc(GL_LEQUAL);
    glDepthMask(true);
    glFrontFace(GL_CW);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    seen.number++;
    seen.view = view;
    glGetIntegerv(GL_VIEWPORT, &seen.area.x);
    seen.ahead = normalized(Vec3(view.forward.x, 0, view.forward.z));
    seen.aside = {seen.ahead.z, 0, -seen.ahead.x};
    seen.shadowTaps = light.shadow > 0 ? detail().shadowTaps : 0;
    if (!seen.shadowTaps) return;
    seen.sun = sunView(view, all, light.object().turn(), light.shadowDistance, detail().shadowSide);
    drawShadows(all);
}

void drawSolid(const Solid& solid) {
    const Surface& surface = *solid.material;
    Bounds box = bent(solid.bounds, sceneLight().bend + surface.bend);
    if (!seen.view.sees(box)) return;
    const Sighted sighted{&solid, detail().roughness * pixelAt(box) / largestScale(solid.place)};
    const bool opaque = !blends(solid, false) && !blends(solid, true);
    if (!opaque) drawOutlines();
    drawSide(sighted, false);
    if (surface.outline > 0) waitingOutlines.push_back(sighted);
    if (!opaque) drawOutlines();
}

void drawOutlines() {
    for (const Sighted& sighted : waitingOutlines) drawSide(sighted, true);
    waitingOutlines.clear();
}
