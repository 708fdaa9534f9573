#pragma once
// How far a run has come. Each wave is a fresh load of the scene, so all of it lives in the stored settings.

namespace vision::odd_plane {

struct Progress {
    int CreatCount = 4;  // planes in the wave
    float Mass = 10;     // brakes their fall
    int WriteIndex = 0;  // how often the speed has gone all the way round
    int Score = 0;

    static Progress stored();  // a fresh one in place of numbers that no run can reach
    void store() const;

    void winWave();
    float drag(int level) const;

    bool operator==(const Progress&) const = default;
};

}  // namespace vision::odd_plane
