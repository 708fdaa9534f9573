#pragma once
// How the road fills up as the score grows, apart from the screen.
#include "engine/base/json.h"

namespace road_runners::blocky_snake {

enum class B_S_BlockType : unsigned char { EASY, NORMAL, MEDIUM, HARD, EVIL };

// Upper ends are never drawn.
struct B_S_BlockConfig {
    int minScoreToCreate = 0;
    B_S_BlockType blockType = B_S_BlockType::EASY;
    int minBlockNumber = 1, maxBlockNumber = 3;
    RECORD(minScoreToCreate, blockType, minBlockNumber, maxBlockNumber)
};
struct B_S_BodyPartAdderConfig {
    int minScoreToCreate = 0, minBodyPartNumber = 1, maxBodyPartNumber = 3;
    RECORD(minScoreToCreate, minBodyPartNumber, maxBodyPartNumber)
};
// What is said when a block bursts.
struct B_S_FadingTextConfig {
    B_S_BlockType blockType = B_S_BlockType::EASY;
    Color textColor = Color::white;
    std::vector<std::string> texts;
    RECORD(blockType, textColor, texts)
};

// From `min` on, `amount` more for every `step` points, up to `max`.
float grown(float min, float max, int step, float amount, int score);

// Each entry that the score allows counts once.
B_S_BlockType RandomAvailableBlockType(const std::vector<B_S_BlockConfig>& configs, int score);
int GetBlockNumber(const std::vector<B_S_BlockConfig>& configs, B_S_BlockType type);
int GetRandomBodyPartNumber(const std::vector<B_S_BodyPartAdderConfig>& configs, int score);

std::string FloatToMeters(float distance);  // "58 M", "1.23 KM"

}  // namespace road_runners::blocky_snake
