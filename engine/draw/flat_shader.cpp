/*
 * Makes the shader programs for flat triangles, picks the one to use and decides which runs of
 * triangles share a call. The forms are one source with different constants in front, each built
 * when it is first used. Joining runs weighs a spared call against the pixels that would pay for a
 * slower form, by the share of the view that each run covers.
 */
#include "engine/draw/flat_shader.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/draw/gpu.h"

namespace flat_shader {
namespace {
// The factor is 65535 / 4096: a normalized 16-bit 4096 arrives as 4096 / 65535 and becomes 1,
// which leaves room for tints up to almost 16.
constexpr const char* vertexShader = R"(
uniform mat4 toClip;
layout(location = 0) in vec3 place;
layout(location = 1) in vec2 part;
layout(location = 2) in vec4 color;
layout(location = 3) in uvec4 how;
out vec2 at;
out vec4 tint;
flat out uvec4 kind;
void main() {
    at = part;
    tint = color * 15.99975586;  // 4096 is 1
    kind = how;
    gl_Position = toClip * vec4(place, 1.0);
}
)";

// Everything is multiplied by its alpha, so that one blend mode serves all.
constexpr const char* fragmentShader = R"(
uniform sampler2DArray pages;
uniform sampler2DArray letters;
uniform sampler2D own;
in vec2 at;
in vec4 tint;
flat in uvec4 kind;
out vec4 color;
float light(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }
float most(vec3 c) { return max(c.r, max(c.g, c.b)); }
void main() {
    uint what = kind.x & 63u;
    vec2 pixel = fwidth(at);
    vec4 t = vec4(1.0);
    if (readsPages && what == 1u) t = texture(pages, vec3(at, float(kind.y)));
    else if (readsOwn && what == 3u) t = texture(own, at);
    else if (readsLetters && what == 2u) {
        float blur = max(max(pixel.x, pixel.y) * 64.0, float(kind.w) / 255.0);  // page pixels over twice the spread
        // The soft rim ends where the distances do. Beyond that they are all the same, and it would fill the letter's box.
        float away = texture(letters, vec3(at, float(kind.y))).r - max(float(kind.z) / 255.0, blur / 2.0);
        t = vec4(smoothstep(-0.5, 0.5, away / blur));
    } else if (what == 4u) {
        t = vec4(clamp((1.0 - abs(at.y)) / max(pixel.y, 1e-6), 0.0, 1.0));
    }
    vec4 plain = vec4(min(t.rgb * tint.rgb, t.aaa), t.a);
    if (forGlasses && (kind.x & 192u) == 192u) {
        // What is light becomes white, and dark signs stay dark.
        plain.rgb = vec3(clamp(1.3 * light(plain.rgb) - 0.13 * plain.a, 0.0, plain.a));
    } else if (forGlasses && (kind.x & 128u) != 0u) {
        // One eye gets the picture's brightness, whatever its colours: a yellow one shows in blue as well.
        plain.rgb = vec3(min(mix(light(t.rgb), most(t.rgb), 0.5) * most(tint.rgb), t.a));
    } else if (forGlasses && (kind.x & 64u) != 0u) {
        // Strong colours turn darker, so that they stand out from white through either glass.
        plain.rgb = mix(vec3(mix(light(plain.rgb), -most(-plain.rgb), 0.65)), plain.rgb, 0.3);
    }
    if ((readsPages || readsOwn) && (what == 1u || what == 3u))
        plain.rgb = mix(plain.rgb, plain.aaa, float(kind.z) / 255.0);
    color = plain * min(tint.a, 1.0);
}
)";

struct Program {
    unsigned program = 0;
    int toClip = 0;
};

// The flags are constants in front of the source, so the shader compiler can drop the branches
// that are false.
Program make(Reads form, bool forGlasses) {
    auto flag = [](const std::string& name, bool on) {
        return "const bool " + name + (on ? " = true;\n" : " = false;\n");
    };
    auto reads = [&](Reads texture) { return form == texture || form == Reads::all; };
    unsigned program = makeProgram(vertexShader, flag("readsPages", reads(Reads::pages)) +
                                                     flag("readsLetters", reads(Reads::letters)) +
                                                     flag("readsOwn", reads(Reads::own)) +
                                                     flag("forGlasses", forGlasses) + fragmentShader);
    glUseProgram(program);
    const char* samplers[] = {"pages", "letters", "own"};
    // The units stay with the program, so setting them once is enough. A sampler that a lean form
    // doesn't use has location -1, which GL ignores.
    for (int i = 0; i < 3; i++) glUniform1i(glGetUniformLocation(program, samplers[i]), i);
    return {program, glGetUniformLocation(program, "toClip")};
}

// No form reads exactly two textures: pages with letters need all, while pages with nothing stay
// pages.
Reads together(Reads a, Reads b) {
    if (a == b || b == Reads::nothing) return a;
    return a == Reads::nothing ? b : Reads::all;
}
}  // namespace

Reads readsOf(uint8_t kind) {
    // The flags for glasses are taken off first: 65 is pagePicture with bothEyes and reads the
    // pages.
    switch (kind & ~(bothEyes | oneEye)) {
        case pagePicture:
            return Reads::pages;
        case letter:
            return Reads::letters;
        case ownPicture:
            return Reads::own;
        default:
            return Reads::nothing;
    }
}

void use(Reads form, bool forGlasses, const Mat4& toClip) {
    // Reads::all has to stay the last of its enum, as it sizes this table.
    static Program programs[2][size_t(Reads::all) + 1];
    Program& one = programs[forGlasses][size_t(form)];
    if (!one.program) one = make(form, forGlasses);
    glUseProgram(one.program);
    glUniformMatrix4fv(one.toClip, 1, false, &toClip[0][0]);
}

float coverOf(Vec4 a, Vec4 b, Vec4 c) {
    if (std::min({a.w, b.w, c.w}) <= 0) return 1;  // it reaches behind the viewer
    Vec2 p = Vec2(a) / a.w, q = Vec2(b) / b.w, r = Vec2(c) / c.w;
    Vec2 boxInView = glm::clamp(glm::max(p, glm::max(q, r)), -1.0f, 1.0f) -
                     glm::clamp(glm::min(p, glm::min(q, r)), -1.0f, 1.0f);
    float area = std::abs((q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x)) / 2;
    constexpr float wholeView = 4;
    // Neither the area nor the clipped box is less than the visible part, so the smaller one is
    // closer. Corners at (0, 0), (0.2, 0) and (0, 0.2) have area 0.02 and box 0.04, which gives
    // 0.02 / 4 = 0.005.
    return std::min(area, boxInView.x * boxInView.y) / wholeView;
}

// The runs must follow one another without gaps, as a joined one spans from the start of the first
// to the end of the second. Kept runs are written at last while next reads ahead, so their order
// stays.
void joinSmall(std::vector<Run>& runs) {
    if (runs.empty()) return;
    auto last = runs.begin();
    for (auto next = last + 1; next != runs.end(); ++next) {
        Reads both = together(last->reads, next->reads);
        // Only a run whose form would change counts as slowed. Pages of 0.3 beside letters of
        // 0.001 give 0.301 and stay apart; 0.002 beside 0.002 gives 0.004, below 0.005, and they
        // become one run that reads all. Neighbours of the same form give 0 and are joined.
        float slowed = (both != last->reads ? last->cover : 0) + (both != next->reads ? next->cover : 0);
        if (slowed < worthACall)
            *last = {last->first, next->end, both, last->cover + next->cover,
                     last->forGlasses || next->forGlasses};
        else *++last = *next;
    }
    runs.erase(last + 1, runs.end());
}

}  // namespace flat_shader
