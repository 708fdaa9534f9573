/*
 * Draws passes that cover the whole viewport: a gradient, an offscreen picture as it is, or one
 * joined with blur, glow, saturation and scratches. Each pass sets its blending, takes its program
 * and textures into use, sets the uniforms and draws one large triangle. Blur and glow are first
 * made in smaller pictures. The GL state set here stays behind for whatever is drawn next.
 */
#include "engine/draw/effects.h"

#include <epoxy/gl.h>

#include "engine/draw/detail.h"
#include "engine/draw/gpu.h"
#include "engine/draw/offscreen.h"
#include "engine/draw/screen_effects.h"

FIELDS_HERE(ScreenEffects)

namespace {
constexpr int coarser = 4;  // blurred pictures are a quarter as wide

// Corners 0, 1 and 2 fall on (-1, -1), (3, -1) and (-1, 3): one triangle that needs no buffer and
// reaches past the view, inside which the picture's coordinates run from 0 to 1.
constexpr const char* wholeScreen = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}
)";

// The upper corner has at.y = 2 and so gets 2 * top - bottom, which makes the colour exactly top
// at the upper edge of the view.
constexpr const char* gradientCorners = R"(
uniform vec4 top, bottom;
out vec4 tint;
void main() {
    vec2 at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    tint = mix(bottom, top, at.y);
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}
)";
constexpr const char* gradientShader = R"(
in vec4 tint;
out vec4 color;
void main() { color = vec4(tint.rgb * tint.a, tint.a); }
)";

constexpr const char* copyShader = R"(
uniform sampler2D picture;
in vec2 at;
out vec4 color;
void main() { color = texture(picture, at); }
)";

// The farthest of the four around, so that a text which lies on a slanting surface stays in front of it.
constexpr const char* depthCopyShader = R"(
uniform sampler2D picture;
uniform highp sampler2D second;
in vec2 at;
out vec4 color;
void main() {
    color = texture(picture, at);
    ivec2 size = textureSize(second, 0);
    ivec2 low = max(ivec2(at * vec2(size) - 0.5), 0), high = min(low + 1, size - 1);
    gl_FragDepth = max(max(texelFetch(second, low, 0).r, texelFetch(second, high, 0).r),
                       max(texelFetch(second, ivec2(low.x, high.y), 0).r, texelFetch(second, ivec2(high.x, low.y), 0).r));
}
)";

// The nine weights add up to 1, so a plain blur keeps the brightness. With from = 0.8, light below
// 0.8 is dropped and light above 0.95 counts in full.
constexpr const char* blurShader = R"(
uniform sampler2D picture;
uniform vec2 way;
uniform float from;
in vec2 at;
out vec4 color;
vec4 bright(vec2 p) {
    vec4 c = texture(picture, p);
    float light = dot(c.rgb, vec3(0.299, 0.587, 0.114));
    return c * (from > 0.0 ? smoothstep(from, from + 0.15, light) : 1.0);
}
void main() {
    color = bright(at) * 0.196 + (bright(at + way) + bright(at - way)) * 0.175 + (bright(at + way * 2.0) + bright(at - way * 2.0)) * 0.121
        + (bright(at + way * 3.0) + bright(at - way * 3.0)) * 0.066 + (bright(at + way * 4.0) + bright(at - way * 4.0)) * 0.04;
}
)";

constexpr const char* joinShader = R"(
uniform sampler2D picture, second, third;  // blurred, and its bright parts blurred
uniform float blur, glow, saturation, scratches, time;
in vec2 at;
out vec4 color;
float chance(vec2 p) { return fract(sin(dot(p, vec2(12.9898, 78.233))) * 43758.5453); }
void main() {
    color = texture(picture, at);
    if (blur > 0.0) color = mix(color, texture(second, at), min(blur * 4.0, 1.0));
    if (glow > 0.0) color.rgb += texture(third, at).rgb * glow;
    if (saturation != 1.0) color.rgb = max(mix(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.rgb, saturation), 0.0);
    if (scratches > 0.0) {
        float beat = floor(time * 18.0);
        float grain = chance(floor(at * vec2(480.0, 270.0)) + beat) - 0.5;
        float column = floor(at.x * 300.0);
        float line = step(0.985, chance(vec2(column, beat))) * step(0.3, chance(vec2(beat, column + floor(at.y * 3.0))));
        color.rgb += (grain * 0.25 + line * 0.35) * scratches;
    }
}
)";

struct Pass {
    unsigned program;
    int place(const char* name) const { return glGetUniformLocation(program, name); }
    // Units 5 to 7 leave the flat shader's textures on 0 to 2 bound. Comes before any uniform is
    // set, since those go to the program in use. There are names for three textures at most.
    void use(std::initializer_list<unsigned> textures) const {
        glUseProgram(program);
        const char* names[] = {"picture", "second", "third"};
        int unit = 5;
        for (unsigned texture : textures) {
            glActiveTexture(GL_TEXTURE0 + unsigned(unit));
            glBindTexture(GL_TEXTURE_2D, texture);
            glUniform1i(place(names[unit - 5]), unit);
            unit++;
        }
    }
    void draw() const {
        static unsigned none = [] {
            unsigned made;
            glGenVertexArrays(1, &made);
            return made;
        }();
        glBindVertexArray(none);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        drawCounts.add(3);
    }
};

void coverAll(bool seeThrough) {
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    if (seeThrough) glEnable(GL_BLEND);
    else glDisable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// Sideways, then upward.
void blurTo(Offscreen& result, const Offscreen& picture, float from, float width) {
    static Pass pass{makeProgram(wholeScreen, blurShader)};
    static Offscreen between;
    glm::ivec2 size = glm::max(picture.size() / coarser, 1);
    auto step = [&](Offscreen& to, unsigned texture, Vec2 way, float least) {
        to.begin(size, false, false);
        pass.use({texture});
        // The width counts pixels of the smaller picture: with 2, the four steps to each side
        // reach 8 pixels there, about 32 in the full one.
        glUniform2f(pass.place("way"), way.x / float(size.x), way.y / float(size.y));
        glUniform1f(pass.place("from"), least);
        pass.draw();
        to.end();
    };
    step(between, picture.texture, {width, 0}, from);
    // No threshold here: only bright parts are left by now, and a second cut would take away the
    // dim edges of the glow.
    step(result, between.texture, {0, width}, 0);
}
}  // namespace

void showGradient(Color top, Color bottom) {
    static Pass pass{makeProgram(gradientCorners, gradientShader)};
    coverAll(top.a < 1 || bottom.a < 1);
    pass.use({});
    glUniform4f(pass.place("top"), top.r, top.g, top.b, top.a);
    glUniform4f(pass.place("bottom"), bottom.r, bottom.g, bottom.b, bottom.a);
    pass.draw();
}

void showOffscreen(const Offscreen& picture, bool seeThrough, bool withDepths) {
    coverAll(seeThrough);
    if (!withDepths) {
        static Pass pass{makeProgram(wholeScreen, copyShader)};
        pass.use({picture.texture});
        return pass.draw();
    }
    static Pass pass{makeProgram(wholeScreen, depthCopyShader)};
    // GL writes depths only while the test is on, so it is switched on with a comparison that
    // always passes.
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_ALWAYS);
    glDepthMask(true);
    pass.use({picture.texture, picture.depths});
    pass.draw();
    glDepthFunc(GL_LEQUAL);
}

void showOffscreen(const Offscreen& picture, const ScreenEffects& how) {
    static Pass pass{makeProgram(wholeScreen, joinShader)};
    static Offscreen soft, shine;
    // The blur steps have to replace what their targets hold, so blending stays off until they are
    // done.
    coverAll(false);
    if (how.blur > 0) blurTo(soft, picture, 0, 0.3f + how.blur * 2);
    // A threshold of 0 means none to the shader and would make the whole picture glow.
    if (how.glow > 0) blurTo(shine, picture, std::max(how.glowFrom, 0.01f), 2);
    coverAll(true);
    // With blur or glow at 0, soft or shine may be old or empty, but then the shader doesn't read
    // it.
    pass.use({picture.texture, soft.texture, shine.texture});
    glUniform1f(pass.place("blur"), how.blur);
    glUniform1f(pass.place("glow"), how.glow);
    glUniform1f(pass.place("saturation"), how.saturation);
    glUniform1f(pass.place("scratches"), how.scratches);
    // Kept below 1000, so that a float still tells the beats of the scratches apart after a long
    // run.
    glUniform1f(pass.place("time"), float(std::fmod(realTime(), 1000)));
    pass.draw();
}
