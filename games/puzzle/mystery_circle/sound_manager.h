/*
 * Keeps the sounds in one component that code can reach without a reference to it. Clips are
 * picked by their place in three lists, so the order of the lists matters, and at throws for a
 * place that a list does not have.
 */
#pragma once
#include "engine/base/log.h"
#include "engine/media/sound.h"
#include "engine/world/single.h"

namespace puzzle::mystery_circle {

// A component of which the scene has one. The first one counts.
template <class T>
class MysteryCircle_SingletonComponent : public Component {
public:
    static Ref<T> Instance() {
        // When none is found, the empty Ref is returned all the same.
        if (!findSingle(instance))
            logWarning("[SingletonComponent] Returning null instance for component of type {0}.", typeName());
        return instance;
    }
    // Looks only at what is already set, and neither searches nor warns.
    static bool Exists() { return bool(instance); }

    void created() override { SetInstance(); }
    bool SetInstance() {
        // A second component changes nothing and gets false; setting the same one again succeeds.
        if (instance && instance.get() != this) {
            logWarning("[SingletonComponent] Instance already set for type {0}", typeName());
            return false;
        }
        instance = static_cast<T&>(*this);
        return true;
    }

private:
    static std::string typeName() { return std::string(fields::Registered<T>::info.name); }
    static inline Ref<T> instance;
};

// Places in ClipGameSound.
enum class Cue {
    // An entry without a number follows the one before it: blast is 4 and magnetReturns 21. One
    // put in between would shift those after it to other clips.
    refused = 0,
    breaking = 1,  // and 2
    fuse = 3,
    blast,
    crack,
    blockMoved,
    bombMoved,
    stoneMoved,
    popupCloses = 10,
    gameOver,
    newBest = 13,
    rewardBegins = 16,
    rewardCounted,
    magnetArrives,
    magnetTakes,
    magnetBegins,
    magnetReturns,
};

class MysteryCircle_SoundManager : public MysteryCircle_SingletonComponent<MysteryCircle_SoundManager> {
public:
    Ref<SoundSource> audioSound;
    std::vector<Sound> ClipSystem, ClipGameSound, ClipComboSound;

    void SystemSound(int num) { audioSound->playOnce(ClipSystem.at(num)); }
    void GameSound(int num) { audioSound->playOnce(ClipGameSound.at(num)); }
    void ComboSound(int num) { audioSound->playOnce(ClipComboSound.at(num)); }
    FIELDS(audioSound, ClipSystem, ClipGameSound, ClipComboSound)
};

void play(Cue cue);
void playCombo(int combo);  // from 2

}  // namespace puzzle::mystery_circle
