#pragma once
// The games that courses are made of: what the scene table has of the kinds in data/training.json.
#include <string>
#include <vector>

#include "server/api/feature.h"

namespace server::training {

struct Kind {
    std::string id;  // its type in the scene table
    std::string name, picture;
    bool gratings = false;  // lie over its games
    bool oneEye = false;    // in a headset, its games show to one eye at a time
    bool watched = false;   // its games need no touch
};

struct Game {
    std::string scene, name;
    std::string package;  // the same game in several colours shares one
    const Kind* kind = nullptr;
    bool headset = false;
};

class Games {
public:
    explicit Games(Call& call);
    Games(const Games&) = delete;

    const std::vector<Kind>& kinds() const { return kinds_; }  // those that have games
    const std::vector<Game>& all() const { return games_; }    // each kind is spread evenly over this list
    std::vector<const Game*> of(const Kind& kind) const;
    const Game* find(const std::string& scene) const;
    const Game* relaxation() const { return relaxation_.kind ? &relaxation_ : nullptr; }

private:
    std::vector<Kind> kinds_;
    std::vector<Game> games_;
    Kind relaxationKind_;
    Game relaxation_;
};

// The game's "cover", "tutorial", "tutorialVoice" or "tutorialFilm".
std::string addressOf(Call& call, const char* setting, const Game& game);

}  // namespace server::training
