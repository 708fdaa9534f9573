#pragma once
// One opened video, decoded on threads of its own. It comes from a module that is loaded with the first
// video: linking its hundred libraries would hold up every start of the app and of each test by a fifth of a
// second.
#include <memory>
#include <optional>
#include <string>

#include "engine/draw/picture.h"

class Film {
public:
    struct Wishes {
        bool paused = true, loop = false;
        double volume = 1;
        bool operator==(const Wishes&) const = default;
    };
    struct News {
        bool ready = false;  // its first picture is there
        bool ended = false;  // stands at its end
        std::string error;
        double position = 0, length = 0;  // seconds
        std::optional<Pixels> picture;    // if there is a new one since the last time
    };
    struct Options {
        std::string source;        // a file or an address
        std::string certificates;  // a file with those to trust instead of the system's; empty: the system's
        bool silent = false;
    };

    virtual ~Film() = default;  // never waits for the decoder
    virtual void wish(const Wishes& wishes) = 0;
    virtual void seek(double seconds) = 0;
    virtual News news() = 0;
    virtual void settle() = 0;  // waits until it is ready or done with seeking
};

extern "C" Film* openFilm(const Film::Options& options);  // for the caller to keep
