#pragma once
// Characters, and the carousel on which one is bought and chosen.
#include "engine/draw/camera.h"
#include "engine/ui/text.h"
#include "games/kit/runner.h"
#include "games/kit/silhouette.h"
#include "games/kit/swipe.h"

class RunnerCharacter : public Component {
public:
    virtual Runner& runner() const = 0;

    int characterSequenceNumber = 0;
    std::string characterName;
    int price = 0;
    bool isFree = false;

    // Says in the stored settings that it was bought, so no two in the app may share one. By default its
    // name in capitals.
    virtual std::string key() const;
    bool IsUnlocked() const { return alone().owns(0); }
    bool Unlock() { return alone().buy(0); }  // false: too few coins

    FIELDS(characterName, price, isFree)

protected:
    virtual CoinShop alone() const;  // a shop that sells only this one
};

class RunnerCharacters : public Component {
public:
    virtual Runner& runner() const = 0;
    static inline Ref<RunnerCharacters> any;  // the scene's

    std::vector<Ref<RunnerCharacter>> characters;  // templates

    // Always one of the list, whatever is stored.
    int CurrentCharacterIndex() const {
        return std::clamp(runner().character(), 0, std::max(int(characters.size()) - 1, 0));
    }
    Ref<RunnerCharacter> current() const { return characters.at(CurrentCharacterIndex()); }

    void created() override { any = *this; }
    FIELDS(characters)
};

// Swiped sideways, or moved by arrows; the character in the middle is larger, stands out and turns.
class RunnerCarousel : public Component {
public:
    virtual Runner& runner() const = 0;

    enum class ScrollerStyle { Line, Circle };
    ScrollerStyle scrollerStyle = ScrollerStyle::Line;
    Ref<Camera> characterScrollerCamera;
    Vec3 centerPoint{0};  // as the carousel sees it
    float minScale = 1, maxScale = 1.5f;
    Vec3 originalScale{1}, originalRotation{0};
    float characterSpace = 3, moveForwardAmount = 2;  // in a line
    float characterScrollerRadius = 100;              // of the circle
    float swipeThresholdX = 5;                        // pixels
    float scrollSpeedFactor = 0.25f;
    float snapTime = 0.3f;
    float rotateSpeed = 30, resetRotateSpeed = 180;  // degrees a second
    Color lockColor = Color::black;                  // with `tintLocked`

    Ref<Text> totalCoins;  // may be missing
    Ref<Text> priceText;
    Ref<Object> priceImg;
    Ref<Object> selectButon, unlockButton;
    Ref<Object> lockButton;  // for what is too dear; may be missing

    std::vector<Ref<RunnerCharacter>> listCharacter;
    Ref<RunnerCharacter> currentCharacter;

    void ShowNext() { step(1); }
    void ShowPrevious() { step(-1); }
    void UnlockCharacter();
    void SelectCharacter();
    virtual void selected(RunnerCharacter&) {}
    virtual void bought(RunnerCharacter&) {}
    virtual void laidOut(RunnerCharacter&) {}  // a copy for the carousel was made

    void started() override;
    void frame() override;
    FIELDS(scrollerStyle, characterScrollerCamera, centerPoint, minScale, maxScale, originalScale,
           originalRotation, characterSpace, moveForwardAmount, characterScrollerRadius, swipeThresholdX,
           scrollSpeedFactor, snapTime, rotateSpeed, resetRotateSpeed, lockColor, totalCoins, priceText,
           priceImg, selectButon, unlockButton, lockButton, ShowNext, ShowPrevious, UnlockCharacter,
           SelectCharacter)

private:
    void swipe();
    void step(int by);
    void snapTo(float number);
    void snap();
    void place(size_t number);
    void showOffer();
    float angleSpace() const;  // between two on the circle, in radians

    float middle = 0;  // which character stands there; between two of them while it moves
    std::vector<float> turns;
    std::vector<Silhouette> covers;  // of those that are locked

    bool hasMoved = false, snapping = false;
    float goal = 0, snapSpeed = 0;
    SwipeReader swipes;
};

FIELDS_IN_SOURCE(RunnerCharacter)
FIELDS_IN_SOURCE(RunnerCharacters)
FIELDS_IN_SOURCE(RunnerCarousel)
