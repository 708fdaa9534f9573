#pragma once
// Clear path: the child sends off animals whose way is free, and each sledge takes those of its colour.
// Here the level is set up, and its boxes move along until the last one is full.
#include "engine/media/sound.h"
#include "engine/world/content.h"
#include "games/sorting/clear_path/slots.h"

namespace sorting::clear_path {

// Puts the level together from its map, as its own children.
class CommandExpertLevelProperties : public Component {
public:
    Data<Levels> levels;
    Ref<CommandExpertPathLine> lineTemplate;
    Ref<CommandExpertItem> itemTemplate;
    Ref<CommandExpertBox> boxTemplate;

    int LevelPrize = 3;
    std::vector<Ref<CommandExpertBox>> Boxes;   // the active one first
    std::vector<Ref<CommandExpertItem>> items;  // by stop; empty for a free one
    Network network;

    void created() override;
    FIELDS(levels, lineTemplate, itemTemplate, boxTemplate)
};

class CommandExpertGameLoop : public Manager<CommandExpertGameLoop> {
public:
    Ref<CommandExpertLevelProperties> curLevel;
    Path _paths;

    Ref<CommandExpertBox> activeBox() const { return curLevel->Boxes.at(0); }
    bool boxMoves() const;  // it still drives up, or somebody is on the way to it
    void ControlAllPathWays();
    void NextBox();

    void created() override;
    void started() override;
    FIELDS(curLevel)

private:
    void SortBoxes();
};

class CommandExpertAudioManager : public Manager<CommandExpertAudioManager> {
public:
    Sound wayFindedSound, noWaySound, boxSound;
    FIELDS(wayFindedSound, noWaySound, boxSound)
};

}  // namespace sorting::clear_path
