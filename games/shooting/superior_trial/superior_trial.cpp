#include "games/shooting/superior_trial/superior_trial.h"

#include "core/state/local_prefs.h"

namespace shooting::superior_trial {
namespace {
constexpr float emptyAfter = 0.2f, newAfter = 0.4f;  // seconds; the curtain is closed by then

bool isLevel(const Ref<Object>& root) {
    constexpr std::string_view names[] = {level::menu, level::duel, level::selection, level::tutorial};
    return std::ranges::find(names, root->name) != std::end(names);
}
}  // namespace

int chosenCharacter() {
    return std::clamp(LocalPrefs::GetInt(characterKey), 0, int(settings().scriptableCharacters.size()) - 1);
}

void SuperiorTrialPlayerScriptStart::StartGame() {
    for (const Ref<Object>& one : startables)
        for (Component* part : std::vector(one->components()))
            if (auto* startable = dynamic_cast<SuperiorTrialPlayerIStartable*>(part)) startable->StartGame();
}

Ref<Object> copyInLevel(const Ref<Object>& source, Vec2 place, Quat turn) {
    const std::vector<Ref<Object>> roots = rootObjects();
    const auto live = std::ranges::find_if(roots, isLevel);
    return copy(source, deep(place), turn, live != roots.end() ? *live : Ref<Object>());
}

void SuperiorTrialPlayerMenuSettings::created() {
    if (!instance) instance = *this;
}

// A new call takes the place of one that is still under way.
void SuperiorTrialPlayerLoadingManager::Load(std::string sceneName) {
    setTimeScale(1);  // the settings of the old level may hold it
    anim->set("Loading", true);
    levelName = settings().levelName = std::move(sceneName);
    cancelTimers();
    after(emptyAfter, "DestroyAllScenes");
    after(newAfter, "SpawnScene");
}

// At once: a fight may still be going on, and would miss what is gone already.
void SuperiorTrialPlayerLoadingManager::DestroyAllScenes() {
    for (const Ref<Object>& root : rootObjects())
        if (isLevel(root)) destroyNow(root);
}

void SuperiorTrialPlayerLoadingManager::SpawnScene() {
    const struct {
        const char* name;
        const Ref<Object>& source;
        Ref<Object>& live;
    } levels[] = {{level::menu, menuTemplate, menuScene},
                  {level::selection, characterSelectTemplate, characterSelectScene},
                  {level::tutorial, tutorialTemplate, tutorialScene},
                  {level::duel, gameplaySceneTemplate, gameplayScene}};
    for (const auto& [name, source, live] : levels) {
        if (levelName != name) continue;
        live = copy(source, Vec3(0));
        live->name = name;
        live->get<SuperiorTrialPlayerScriptStart>()->StartGame();
        break;
    }
    if (!pending("SpawnScene")) ActivateScene();  // the menu may lead on at once
}

void SuperiorTrialPlayerLoadingManager::ActivateScene() {
    anim->set("Loading", false);
    anim->trigger("LoadEnded");
}

}  // namespace shooting::superior_trial
