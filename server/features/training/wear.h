#pragma once
// What a child wears for a game: Patch, RedGreen, RedBlue, Headset or None. The server tells it, and the
// game's picture and voice are made with it.
#include <string>

namespace server::training {

// All three from the scene table.
inline std::string wearFor(const std::string& scene, const std::string& name, int kind) {
    if (scene.find("VR") != scene.npos) return "Headset";
    if (name.starts_with("红绿")) return "RedGreen";
    if (name.starts_with("红蓝")) return "RedBlue";
    switch (kind) {
        case 2:
            return "RedGreen";  // they lift the suppression of one eye
        case 4:                 // both eyes see one picture
        case 9:
            return "RedBlue";  // both eyes see at the same time
        case 5:
            return "None";  // depth
        default:
            return "Patch";
    }
}

}  // namespace server::training
