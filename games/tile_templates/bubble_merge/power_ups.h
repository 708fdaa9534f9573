/*
 * Declares the power-ups as kit behaviours that differ in what Activate() does to the level and in
 * how long they stay busy. The extra moves take effect at once, while the others run on and need
 * ResetBehavior() to stop.
 */
#pragma once
// The four aids. Stock, prices and buttons are the kit's.
#include "games/tile_templates/bubble_merge/bubble.h"
#include "games/tile_templates/tile_kit/power_ups.h"

namespace tile_templates::bubble_merge {

class MCPPUMovesBehavior : public PUBehavior {
public:
    int extraTurns = 3;

    bool Activate() override;
    std::string GetFloatingMessage() const override {
        return formatText(settings.floatingMessage, extraTurns);
    }
    FIELDS_OF(PUBehavior, extraTurns)
};

// Merges the pair that brings a line of the recipe furthest.
class MCPPUPairBehavior : public PUBehavior {
public:
    bool Activate() override;
    void ResetBehavior() override { IsBusy = false; }
    FIELDS_OF(PUBehavior)

private:
    // Empty if no unfinished line has a pair to merge below its stage.
    static std::optional<MCPBubblesPair> GetRandomPair();
};

class MCPPUMagnetBehavior : public PUBehavior {
public:
    float magnetDuration = 15;
    MCPAttractionSettings attractionSettings;

    bool Activate() override;
    // Points into the optional, so it is good only until the next Activate() or ResetBehavior().
    const PUTimer* GetTimer() const override { return timer ? &*timer : nullptr; }
    void ResetBehavior() override;
    FIELDS_OF(PUBehavior, magnetDuration, attractionSettings)

private:
    std::optional<PUTimer> timer;
};

class MCPPUBombsBehavior : public PUBehavior {
public:
    int bombsAmount = 3;

    bool Activate() override;
    void ResetBehavior() override;
    FIELDS_OF(PUBehavior, bombsAmount)

private:
    // Holds the waiting spawns and lightings; a fuse that burns belongs to its bomb.
    Round salvo;
};

}  // namespace tile_templates::bubble_merge
