#pragma once
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/timers.h"

namespace physics_drawing::draw_line_home {

// The stars that a level is still worth.
class DLGHProgress : public Component {
public:
    std::vector<Ref<Image>> levelStars;
    Picture starOn, starOff;
    Ref<Object> droppedStarParent;
    Sound dropStarSFX;
    Signal<> onFinishCallBack;  // none is left
    int starsTimePeriod = 20;
    int starsCount = 3;

    void SetProgress(float currentTime);
    FIELDS(levelStars, starOn, starOff, droppedStarParent, dropStarSFX, onFinishCallBack)

private:
    void DropStar(int star);

    std::array<bool, 3> dropedStar{};  // each falls once
};

// Counts up.
class DLGHTimer : public Component {
public:
    Ref<Text> UiText;
    Ref<DLGHProgress> progress;
    bool isPaused = false;
    float timeCounter = 0;

    void Run();  // from 0
    void Boost(float seconds) { timeCounter = std::max(0.0f, timeCounter - seconds); }
    void Stop() { ticking.cancel(); }
    FIELDS(UiText, progress)

private:
    Timer ticking;
};

// What a level has brought so far, as it is stored.
struct DLGHDataManager {
    std::string prefix = "DrawLineGoHome";

    bool IsLevelLocked(int levelID) const;
    int GetLevelStars(int levelID) const;  // of the latest win; 0: none
    void SaveLevelLockedStatus(int levelID, bool isLocked) const;
    void SaveLevelStars(int levelID, int stars) const;

private:
    std::string key(int levelID, const char* what) const;
};

}  // namespace physics_drawing::draw_line_home
