#pragma once
// Distance, clock and points of a race, without road or kart.

namespace vision::kart_race {

struct Race {
    float CurDistance = 0;  // metres left
    int curTime = 0;        // seconds left
    int AddScore = 0;       // for 100 metres, and for each second that is left at the finish
    int score = 0;
    float tempDistance = 0;  // since the last 100 metres
    float timer = 0;         // since the last second

    void step(float metres, float seconds);
    bool finished() const { return CurDistance <= 0; }
    bool over() const { return finished() || curTime <= 0; }
};

}  // namespace vision::kart_race
