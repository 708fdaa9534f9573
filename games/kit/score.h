#pragma once
// Best scores and restarts. The shell does all of it by itself; this is for games with screens of their own.
#include <string>

// A name with the scene in it: "{0}History" is the usual key of a best score.
std::string sceneKey(const std::string& pattern);

// Hands a score to the host, which sends the last one with its next record.
void reportScore(double score);
// The same during a game, while the score grows beyond what the host has heard: a good game may outlast the
// course, and would count for nothing.
void reportProgress(int score);

// At the end of a game: keeps the best score under its key and answers the best one so far.
int keepBest(const std::string& key, int score);
float keepBest(const std::string& key, float score);

enum class Restart {
    held,     // opens the scene again, but not while the host pauses for a rest
    byName,   // opens it again in any case
    inPlace,  // the game begins anew in the same scene
};
// Opens the scene again, or another one, at its start page or in the midst of play. Whether it goes ahead.
bool reopenScene(bool toStartPage, Restart way = Restart::held, const std::string& scene = {});
