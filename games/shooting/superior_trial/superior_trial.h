#pragma once
// Squirt the other animal out of the pool; each shot also pushes whoever fires it.
// The scene holds four levels, one at a time: the menu, the choice of a character, the tutorial and the duel.
// Each is a copy of a template, made behind a curtain.
#include "engine/draw/animator.h"
#include "games/shooting/superior_trial/roster.h"

namespace shooting::superior_trial {

namespace level {
constexpr const char *menu = "Menu", *selection = "CharacterSelect", *tutorial = "Tutorial",
                     *duel = "Gameplay";
}

// What a level starts once it stands.
class SuperiorTrialPlayerIStartable {
public:
    virtual ~SuperiorTrialPlayerIStartable() = default;
    virtual void StartGame() = 0;
};

// On the root of a level: starts what it lists, in that order.
class SuperiorTrialPlayerScriptStart : public Component, public SuperiorTrialPlayerIStartable {
public:
    std::vector<Ref<Object>> startables;
    void StartGame() override;
    FIELDS(startables)
};

// What outlasts a change of level, but no fresh scene.
class SuperiorTrialPlayerMenuSettings : public Component {
public:
    static inline Ref<SuperiorTrialPlayerMenuSettings> instance;

    bool noWalls = true, randomWalls = true, bouncyBullets = true, randomExplosions = true, volcano = true;
    bool increasedDamage = true, healthRegen = true, cooldownReduction = true, tripleBullet = true,
         shield = true;
    std::string difficulty = "Easy";  // or "Medium", "Hard"
    std::vector<SuperiorTrialPlayerCharacter> scriptableCharacters;
    std::vector<Data<StateMachine>> animators;  // one for each of them
    int enemyIndex = 0;
    std::string levelName = level::menu;

    bool in(const char* level) const { return levelName == level; }

    void created() override;
    FIELDS(noWalls, randomWalls, bouncyBullets, randomExplosions, volcano, increasedDamage, healthRegen,
           cooldownReduction, tripleBullet, shield, difficulty, scriptableCharacters, animators, enemyIndex)
};
inline SuperiorTrialPlayerMenuSettings& settings() { return *SuperiorTrialPlayerMenuSettings::instance; }

// What is made in play ends with its level.
Ref<Object> copyInLevel(const Ref<Object>& source, Vec2 place, Quat turn = Quat(1, 0, 0, 0));

class SuperiorTrialPlayerLoadingManager : public Component {
public:
    static inline std::string levelName;  // the next one

    Ref<Object> menuTemplate, characterSelectTemplate, tutorialTemplate, gameplaySceneTemplate;
    Ref<Object> menuScene, characterSelectScene, tutorialScene, gameplayScene;
    Ref<Animator> anim;  // of the curtain

    void Load(std::string sceneName);
    void DestroyAllScenes();
    void SpawnScene();
    void ActivateScene();

    void started() override { Load(level::menu); }
    FIELDS(menuTemplate, characterSelectTemplate, tutorialTemplate, gameplaySceneTemplate, anim, Load,
           DestroyAllScenes, SpawnScene)
};

}  // namespace shooting::superior_trial
