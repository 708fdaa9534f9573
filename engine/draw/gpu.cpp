/*
 * Builds OpenGL ES programs from pairs of shader texts. makeProgram compiles both, links them and
 * drops the single shaders, then leaves a flag by which a hook in the draw phase releases the
 * shader compiler, once for however many programs were made since.
 */
#include "engine/draw/gpu.h"

#include <epoxy/gl.h>

#include "engine/base/log.h"
#include "engine/world/world.h"

namespace {
// GLSL ES wants the version line before all else, so it is put in front of every text here.
constexpr const char* head =
    "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DArray;\n"
    "precision highp sampler2DShadow;\n";

unsigned compile(unsigned kind, const std::string& text) {
    unsigned shader = glCreateShader(kind);
    std::string whole = head + text;
    const char* start = whole.c_str();
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    int good;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    // The shader is returned even so. Linking then fails and is logged as well, and the caller of
    // makeProgram still gets a program number.
    if (!good) {
        char reason[2000];
        glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
        logError("A shader does not compile: {}", reason);
    }
    return shader;
}

// What the compiler needs to begin with takes 6 MB, and is made again in a few milliseconds.
bool compiled = false;  // since it was last let go
PhaseHook afterFrame(Phase::draw, 200, [] {
    if (std::exchange(compiled, false)) glReleaseShaderCompiler();
});
}  // namespace

unsigned makeProgram(const std::string& vertex, const std::string& fragment) {
    unsigned program = glCreateProgram();
    const unsigned shaders[] = {compile(GL_VERTEX_SHADER, vertex), compile(GL_FRAGMENT_SHADER, fragment)};
    for (unsigned shader : shaders) glAttachShader(program, shader);
    glLinkProgram(program);
    compiled = true;
    int good;
    glGetProgramiv(program, GL_LINK_STATUS, &good);
    if (!good) {
        char reason[2000] = "";
        glGetProgramInfoLog(program, sizeof reason, nullptr, reason);
        logError("Shaders don't fit together: {}", reason);
    }
    for (unsigned shader : shaders) {  // a linked program can do without them
        glDetachShader(program, shader);
        glDeleteShader(shader);
    }
    return program;
}
