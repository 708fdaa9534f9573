#pragma once
// The game in its three colours. Their looks come with their pictures; their players are stored under the
// same keys.

struct GobangSet {
    const char* prefix;  // of its component classes
    const char* startScene;
    const char* gameScene;
    bool winnerAsPicture;  // or as a text
};

inline constexpr GobangSet plainGobang{"Gobang", "GobangStart", "GobangGame", false};
inline constexpr GobangSet redGreenGobang{"D_Gobang", "DisGobangStart", "DisGobangGame", true};
inline constexpr GobangSet redBlueGobang{"FusionGobang", "FusionGobangStart", "FusionGobangGame", true};
