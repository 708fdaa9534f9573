#pragma once
#include "engine/ui/dropdown.h"

// On a dropdown of the start page: what is chosen when play starts is chosen again the next time.
class StoredChoice : public Component {
public:
    static constexpr int startOrder = 50;  // the game has filled in the options, the shell comes after

    std::string key;  // may have the scene's name in it: "{0}PullDown"

    void store();
    void started() override;
    FIELDS(key)
};

// A dropdown's options, from a list of levels or skins that each have a Name.
template <class Named>
std::vector<std::string> namesOf(const std::vector<Named>& list) {
    std::vector<std::string> names;
    for (const Named& one : list) names.push_back(one.Name);
    return names;
}
