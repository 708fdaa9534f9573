#pragma once
// Decoders for files that may be damaged or far too large. They answer nothing then, and run on any thread.
// decodePicture() is declared in picture.h.
#include "engine/draw/picture.h"

// Like Picture::fromPixels(decodePicture(file)), but it keeps the small file in place of the pixels. Those of
// a large picture that is shown soon stay until then, so that it needn't be decoded twice.
Picture pictureFromFile(Bytes file, std::string name, bool shownSoon = true);

// From the head of a PNG or WebP file alone.
std::optional<glm::ivec2> pictureSize(const Bytes& file);

struct GifFrame {
    Pixels pixels;  // the whole picture as it shows then; it has no half-clear ones
    int milliseconds = 0;
};

// One after the other: all together would take a hundred times the file's size. The file has to outlive this.
class GifFrames {
public:
    explicit GifFrames(const Bytes& file);
    ~GifFrames();
    // Until the next one is asked for. None at the end, and where the file is damaged.
    const GifFrame* next();
    bool damaged() const;

private:
    class Reader;
    std::unique_ptr<Reader> reader;
};
