#pragma once
// Evasive vegetable: before the smashers come down, the piece hops to the column that stays open.
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "games/jump/evasive_vegetable/wave.h"
#include "games/kit/kit_game.h"
#include "games/kit/page_fade.h"

namespace jump::evasive_vegetable {

class EvasiveVegetableGameManager : public KitGame {
public:
    Ref<Camera> view;
    Ref<Object> player;  // its feet
    Ref<Sprite> playerLook;
    std::vector<Picture> PlayerSprites;
    Ref<Object> Obstacle;         // holds the pillars and smashers
    Ref<Object> pillarTemplate;   // placed by its upper edge
    Ref<Object> smasherTemplate;  // placed by its lower edge
    std::vector<Picture> Badges;  // for the pillars
    Ref<PageFade> gameOverlay;    // while the pillars are changed for a new game
    int minNumberOfSmashers = 5, maxNumberOfSmashers = 10;
    float moveDistance = 1.6f;      // how far the smashers rise
    float smasherMoveSpeed = 0.1f;  // part of the way left, 60 times a second
    Ref<Object> TextTip;            // until the first press
    Ref<Particles> puff, stars;
    Sound buttonClick, gameOver, slide, counter, tick, smash, survived;

    const Wave& wave() const { return now; }
    int column() const { return currentPosition; }

    Task<> intro() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, view, player, playerLook, PlayerSprites, Obstacle, pillarTemplate, smasherTemplate,
              Badges, gameOverlay, minNumberOfSmashers, maxNumberOfSmashers, moveDistance, smasherMoveSpeed,
              TextTip, puff, stars, buttonClick, gameOver, slide, counter, tick, smash, survived)

private:
    Routine play();
    void build();
    void clear();
    Routine moveSmashers(bool up);
    Routine countDown();
    void GameOver();
    void move(bool toTheRight);
    void stand(int column);

    Wave now;
    std::vector<Ref<Object>> smashers;
    int difficulty = 0, points = 0, currentPosition = 0;
    bool mayMove = false;
};

}  // namespace jump::evasive_vegetable
