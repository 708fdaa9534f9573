#pragma once
// What the text line and the text select game are played with: idioms, English words and sums.
#include <optional>

#include "engine/base/json.h"
#include "engine/base/random.h"
#include "games/kit/uneven_shuffles.h"

namespace literacy::texts {

enum Kind { idioms, english, arithmetic };  // the places in TL_Item::Skin

struct TL_Item {
    struct Item {
        std::string name;        // the text itself: one cell for each character
        std::string connet;      // its explanation or translation
        std::string provenance;  // its source
        RECORD(name, connet, provenance)
    };
    struct Difficulty {
        std::string name;
        std::vector<Item> item;  // none for arithmetic
        RECORD(name, item)
    };
    struct Skins {
        std::string name;
        std::vector<TL_Item::Difficulty> Difficulty;
        RECORD(name, Difficulty)
    };
    std::vector<Skins> Skin;
    RECORD(Skin)
};

// A sum as a text: its equation, its range and its hint.
using ShuXueClass = TL_Item::Item;
ShuXueClass ShuXueJieDuanOne();    // plus and minus below ten
ShuXueClass ShuXueJieDuanTwo();    // below a hundred
ShuXueClass ShuXueJieDuanThree();  // times and divided by as well
std::optional<ShuXueClass> GetShuXueJieDuan(int level);

bool isTrueEquation(std::string_view text);  // "2×3=6"

template <class T>
std::vector<T>& Outoforder(std::vector<T>& bag) {
    swapEachWithAnyButLast(bag);
    return bag;
}

// The lines below a text.
std::string explanationLine(int kind, const TL_Item::Item& item);
std::string sourceLine(int kind, const TL_Item::Item& item);

}  // namespace literacy::texts
