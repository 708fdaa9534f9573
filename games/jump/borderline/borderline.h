#pragma once
// Borderline: a bead runs along a golden thread. The child leans it to the left or right, around buttons and
// towards stars.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/parts/picture_row.h"
#include "engine/world/pool.h"
#include "games/jump/borderline/thread.h"
#include "games/kit/kit_game.h"

namespace jump::borderline {

struct Skin {
    std::string Name;
    Picture picture;
    RECORD(Name, picture)
};

class Borderline_PlayerScript;

class Borderline_GameManager : public KitGame {
public:
    std::vector<Skin> Skins;
    std::vector<Sound> SoundClips;  // five for stars, then the one for the end
    Ref<Dropdown> DropdownSkin;
    Ref<PictureRow> startPictures;  // with the chosen bead in the middle
    Ref<Borderline_PlayerScript> Player;
    std::vector<Ref<Object>> objectTemplates;
    Ref<Object> containerObject;  // of those that wait
    std::vector<Picture> buttonLooks, sightLooks;
    Ref<Sprite> cloth;
    std::vector<Color> clothColors;  // one for each stretch
    Ref<Particles> sparks, burst;

    // The point of the thread that the bead heads for. Past the last one the next stretch begins.
    Vec2 GetPoint(int& index);
    void AddScore(Object& star);
    void GameOver(Vec2 place);
    void PlayClip(int index) { playOnce(SoundClips.at(size_t(index))); }
    Ref<Object> GetObjectForType(std::string_view objectType);
    Ref<Object> templateOf(std::string_view objectType) const;

    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Skins, SoundClips, DropdownSkin, startPictures, Player, objectTemplates,
              containerObject, buttonLooks, sightLooks, cloth, clothColors, sparks, burst)

    // To read.
    Ref<Borderline_LineManager> currentLineSegment, bufferLineSegment;

private:
    Ref<Borderline_LineManager> nextSegment(Vec2 from, float angle);
    const Picture& bead() const;

    std::vector<Pool> pools;
    bool BottomBuffer = false;  // the other stretch lies behind the bead
    int dye = 0, points = 0;
    int diff = 0;
};

}  // namespace jump::borderline
