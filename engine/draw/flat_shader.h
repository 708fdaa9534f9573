#pragma once
// The shader of everything flat, for engine/draw alone.
//
// Without a graphics card every pixel pays for every branch of its shader, taken or not, and most for those
// that read a texture. So there is a lean form for each texture, and one that reads them all for the many
// small things that aren't worth a call of their own. Each comes with and without the colours for glasses.
#include <cstdint>
#include <vector>

#include "engine/base/math.h"

namespace flat_shader {

// Of a corner. The last two are added to one of the others; both together mean clear greys.
enum Kind : uint8_t { plainColor, pagePicture, letter, ownPicture, lineEdge, bothEyes = 64, oneEye = 128 };

// The textures that a form reads.
enum class Reads : uint8_t { nothing, pages, letters, own, all };
Reads readsOf(uint8_t kind);

// The pages are expected on texture unit 0, the letters on 1, a picture's own texture on 2. Only the form for
// glasses heeds `bothEyes` and `oneEye`.
void use(Reads form, bool forGlasses, const Mat4& toClip);

// Triangles that follow one another.
struct Run {
    uint32_t first, end;  // indices
    Reads reads;
    float cover = 0;  // share of the view
    bool forGlasses = false;
};

// The share of the view that a triangle in clip space covers, or somewhat more.
float coverOf(Vec4 a, Vec4 b, Vec4 c);
// From this cover on, a leaner form saves more than another call costs.
constexpr float worthACall = 1.0f / 200;
// Joins neighbours, unless that makes too many pixels pay for textures that they don't need.
void joinSmall(std::vector<Run>& runs);

}  // namespace flat_shader
