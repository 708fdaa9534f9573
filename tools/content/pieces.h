#pragma once
// Pictures and texts that stand on a canvas and may move there.

#include "tools/content/content_file.h"
#include "tools/content/image.h"

// How a picture stands at a moment of its motion, which runs from 0 to 1.
struct Pose {
    glm::vec2 at{0}, size{1};
    float turn = 0;
};

struct Piece {
    Image picture;
    glm::vec2 at{0}, size;  // a negative width mirrors it
    float turn = 0;
    Pose (*motion)(float) = nullptr;
    float motionSeconds = 1;  // in a film
};

std::string pictureFile(const std::string& content, const std::string& name);  // empty: there is none

Piece readPiece(Fields& fields, const std::string& content, glm::vec2 size);
Piece readBackground(Fields& fields, const std::string& content, glm::vec2 canvas);
// `background`, `picture` and `pictures`, from back to front.
std::vector<Piece> readPieces(Fields& fields, const std::string& content, glm::vec2 canvas);

Image compose(const std::vector<Piece>& pieces, glm::vec2 canvas, float time);
