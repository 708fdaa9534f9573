/*
 * Hands scores to the host as text, keeps best ones in LocalPrefs and opens scenes again.
 */
#include "games/kit/score.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/world/pch.h"

std::string sceneKey(const std::string& pattern) { return formatText(pattern, sceneName()); }

void reportScore(double score) {
    // The float's text is used only if nothing is lost: 2.5 passes, while 0.1 differs as a float
    // and is written as a double.
    GameStatic::GameTrainScore = float(score) == score ? toText(float(score)) : toText(score);
}

void reportProgress(int score) {
    // Text that is no number counts as 0.
    if (score > parseInt(GameStatic::GameTrainScore).value_or(0)) reportScore(score);
}

int keepBest(const std::string& key, int score) {
    int best = LocalPrefs::GetInt(key);
    if (score > best) LocalPrefs::SetInt(key, best = score);
    return best;
}

float keepBest(const std::string& key, float score) {
    float best = LocalPrefs::GetFloat(key);
    if (score > best) LocalPrefs::SetFloat(key, best = score);
    return best;
}

bool reopenScene(bool toStartPage, Restart way, const std::string& scene) {
    // Set before the pause is checked, so it holds even if the answer is false.
    GameStatic::IsGameMain = toStartPage;
    if (way == Restart::held && GameStatic::IsGameVRPause) return false;
    loadScene(scene.empty() ? sceneName() : scene);
    return true;
}
