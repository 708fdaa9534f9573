#pragma once

#include <glm/glm.hpp>

#include <string>
#include <vector>

// A picture in memory, top row first. Colour and alpha are kept apart, so that clear pixels beside an edge
// still have the edge's colour: a filtered or shrunk picture then shows no dark or coloured fringe.
struct Image {
    Image(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

    int width;
    int height;
    std::vector<glm::vec4> pixels;

    glm::vec4& at(int x, int y) { return pixels[size_t(y) * width + x]; }
    const glm::vec4& at(int x, int y) const { return pixels[size_t(y) * width + x]; }
};

void writePng(const Image& image, const std::string& path);
void writeJpg(const Image& image, const std::string& path);
Image readPicture(const std::string& path);

// A white silhouette of the drawing's shape.
Image drawSilhouette(const std::string& svg, int size);
