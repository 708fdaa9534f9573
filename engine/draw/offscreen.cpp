/*
 * Lets drawing go to a texture for a while. begin() notes the current framebuffer and viewport,
 * makes or reuses the targets and switches to them; end() brings the result into `texture` and
 * switches back. Smooth drawing lands in multisampled buffers first, which end() resolves. One
 * object holds a single saved state, so its begin() and end() must alternate.
 */
#include "engine/draw/offscreen.h"

#include <epoxy/gl.h>

namespace {
constexpr int samples = 4;
}

void Offscreen::release() {
    // Names that are 0 are ignored by OpenGL, so this also works when only some or none were made.
    glDeleteTextures(1, &texture);
    glDeleteTextures(1, &depths);
    glDeleteFramebuffers(1, &frame);
    glDeleteFramebuffers(1, &smoothFrame);
    glDeleteRenderbuffers(1, &smoothColor);
    glDeleteRenderbuffers(1, &depthBuffer);
    texture = depths = frame = smoothFrame = smoothColor = depthBuffer = 0;
}

void Offscreen::make(glm::ivec2 size, bool smooth, bool depth) {
    // `texture` is checked too, because release() leaves the size as it was.
    if (full == size && isSmooth == smooth && texture) return;
    // Storage made by glTexStorage2D cannot change its size, so everything is made anew.
    release();
    full = size;
    isSmooth = smooth;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, size.x, size.y);
    for (unsigned name : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, name, GL_CLAMP_TO_EDGE);
    for (unsigned name : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, name, GL_LINEAR);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (smooth) {
        glGenFramebuffers(1, &smoothFrame);
        glBindFramebuffer(GL_FRAMEBUFFER, smoothFrame);
        glGenRenderbuffers(1, &smoothColor);
        glBindRenderbuffer(GL_RENDERBUFFER, smoothColor);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, smoothColor);
    }
    // The depth goes to the framebuffer bound last, `frame` here and `smoothFrame` below.
    if (depth && !smooth) {
        glGenTextures(1, &depths);
        glBindTexture(GL_TEXTURE_2D, depths);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, size.x, size.y);
        for (unsigned name : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, name, GL_NEAREST);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depths, 0);
    } else if (depth) {
        glGenRenderbuffers(1, &depthBuffer);
        glBindRenderbuffer(GL_RENDERBUFFER, depthBuffer);
        // Needs the same number of samples as the colour, or the framebuffer is incomplete.
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depthBuffer);
    }
    glBindTexture(GL_TEXTURE_2D, 0);  // no shader may read what is being drawn on
}

unsigned Offscreen::begin(glm::ivec2 size, bool smooth, bool depth) {
    // Read before make(), which binds framebuffers of its own.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGetIntegerv(GL_VIEWPORT, areaBefore);
    // At least one pixel each way, as storage of size 0 is an error.
    make(glm::max(size, 1), smooth, depth);
    unsigned target = smooth ? smoothFrame : frame;
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glViewport(0, 0, full.x, full.y);
    return target;
}

void Offscreen::end() {
    if (isSmooth) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, smoothFrame);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
        // Averages the samples of each pixel. Only colour is copied.
        glBlitFramebuffer(0, 0, full.x, full.y, 0, 0, full.x, full.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, unsigned(before));
    glViewport(areaBefore[0], areaBefore[1], areaBefore[2], areaBefore[3]);
}
