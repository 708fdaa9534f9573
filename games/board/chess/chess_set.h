#pragma once
// The game in its three colours; two of them are played through coloured glasses.

#include "engine/base/color.h"

struct ChessSet {
    const char* prefix;  // of its component classes
    Color red, black;    // multiply the pictures of the pieces
    float pieceScale;
};

inline constexpr ChessSet plainChess{"ChineChess", Color::white, Color::white, 1.5f};
inline constexpr ChessSet redGreenChess{"DisChess", Color::red, Color::green, 1};
inline constexpr ChessSet redBlueChess{"FuseChess", Color::red, Color::blue, 1};
