#pragma once
// Instruments and bombs fly in at two heights. A swipe upward jumps: to an instrument, which then plays, or
// over a bomb.
#include "engine/draw/animator.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "games/kit/quiz.h"
#include "games/kit/swipe.h"

namespace literacy::tone_jumper {

struct Tones {
    Sound ToneClip;
    Picture ToneSprite;
    RECORD(ToneClip, ToneSprite)
};

class ALItem : public Component {
public:
    enum class ItemType { Bomb, Tone };

    float speed = 200;
    int scoreValue = 10;
    Ref<Image> look;
    Ref<Object> halo;  // only a tone has one

    ItemType itemType = ItemType::Bomb;
    Sound ItemClip;
    Picture ToneSprite;

    void SetItem(ItemType type, Picture sprite, Sound clip);

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(speed, scoreValue, look, halo)
};

class ALPlayerController : public Component {
public:
    float jumpHeight = 150, jumpUpDuration = 0.25f, jumpDownDuration = 0.35f;
    float knockbackDistance = 100, knockbackDuration = 0.5f;
    float swipeThreshold = 50;
    int maxHealth = 3;
    Sound jumpSound;
    Ref<Animator> animator;

    bool isJumping = false;

    void Jump();
    void PlayerHit();

    void started() override;
    void frame() override;
    void physicsStep() override;
    void contactEnter(const Contact& contact) override;
    void contactStay(const Contact& contact) override;
    FIELDS(jumpHeight, jumpUpDuration, jumpDownDuration, knockbackDistance, knockbackDuration, swipeThreshold,
           maxHealth, jumpSound, animator)

private:
    void TakeDamage(int damage);
    void TakeKnockback();
    void setJumping(bool jumping);

    SwipeReader swipes{.when = SwipeReader::When::released, .along = SwipeReader::Along::y};
    Tween jump, knockback;
    float knockedTo = 0;
};

class ALGameManager : public QuizGame {
public:
    static inline Ref<ALGameManager> Instance;

    Ref<ALItem> item;  // the template
    Ref<Object> upperSpawnPoint, lowerSpawnPoint, GamePanel, GuidancePanel;
    float minSpawnInterval = 1, maxSpawnInterval = 3;
    std::vector<Tones> tones;
    Ref<ALPlayerController> alPlayer;
    Picture BombSprite;
    Sound BombClip, StartGameClip, GetItemClip;
    Ref<SoundSource> Source;
    Ref<Object> bricks;         // they pass as fast as the items, so that the character seems to run
    Ref<Object> sparks, blast;  // templates

    void StartGame();
    bool GetIsPlaying() const { return isPlaying && running(); }
    bool itemsFly() const { return GetIsPlaying() || isOver; }
    ALItem& spawn(ALItem::ItemType type, bool upper);
    void touched(ALItem& touched);

    void created() override { Instance = *this; }
    void begin(int) override;
    void ended(bool) override { isOver = true; }
    void frame() override;
    FIELDS_OF(QuizGame, item, upperSpawnPoint, lowerSpawnPoint, GamePanel, GuidancePanel, minSpawnInterval,
              maxSpawnInterval, tones, alPlayer, BombSprite, BombClip, StartGameClip, GetItemClip, Source,
              bricks, sparks, blast, StartGame)

private:
    Routine playTone(Sound tone);

    bool isPlaying = false, isOver = false;
    std::optional<float> nextItemIn;  // none while play stands still
};

}  // namespace literacy::tone_jumper
