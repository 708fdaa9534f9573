#include "games/match/ball_chain/ball_looks.h"

namespace match::ball_chain {

Pool makePool(Ref<Object> source, Object& parent, int count) {
    Pool pool(source, parent, {.pick = Pool::Pick::lastReturned, .makeAtOnce = 3});
    pool.fill(count);
    return pool;
}

BallLooks::Look& BallLooks::of(int id, float progressAtFirst) {
    Look& look = looks[id];
    if (!look.sprite) look = {pool.take()->get<Sprite>(), progressAtFirst};
    look.asked = true;
    return look;
}

void BallLooks::returnTheRest() {
    for (auto at = looks.begin(); at != looks.end();) {
        if (std::exchange(at->second.asked, false)) {
            ++at;
            continue;
        }
        pool.giveBack(at->second.sprite->object());
        at = looks.erase(at);
    }
}

}  // namespace match::ball_chain
