#pragma once
// Temple escape: a runner flees through an old city. A tap jumps over dangers, and on a corner it turns.
#include <deque>

#include "engine/world/pool.h"
#include "games/endless_runners/temple_escape/temple_runner.h"

namespace endless_runners::temple_escape {

constexpr float stairHeight = 1;

// The path is laid ahead of the runner piece by piece: straight runs along +z and +x in turn, with a corner
// between them. A piece stands on its object's place.
class TES_GameManager : public RunnerGame {
public:
    Runner& runner() const override { return temple(); }
    static inline Ref<TES_GameManager> Instance;

    float coinFrequency = 0.1f, stairFrequency = 0.1f;  // chances
    float hiddenGroundFrequency = 0.1f, trapFrequency = 0.1f, obstacleFrequency = 0.1f;
    int minGroundNumber = 4, maxGroundNumber = 7;  // pieces of a run
    int initialGround = 15;                        // that are laid ahead
    int scoreToCreateNewTrap = 10;                 // each time one kind more
    float bulletSpeed = 10;
    float maxDistance = 10;  // of the fireball, behind the runner

    Ref<TES_PlayerController> playerController;
    Ref<Object> firstGround, startPoint, fireBall;
    Ref<Object> groundTemplate, lastGroundTemplate, stairTemplate, speedDownTrapTemplate, thornTrapTemplate,
        sawTrapTemplate, fireTrapTemplate, iceTrapTemplate, torusTrapTemplate, bulletTemplate, coinTemplate;
    std::vector<Ref<Object>> listObstacleTemplate, listRockTemplate;

    Vec3 groundSize{0}, lastGroundSize{0}, sawTrapSize{0};

    Ref<Object> take(const Ref<Object>& source, Vec3 place, Quat turn = Quat(1, 0, 0, 0));
    Ref<Object> pieceAfter(const Ref<Object>& piece) const;  // of the path; after none comes the oldest one

    void created() override;
    void started() override;
    void frame() override;
    FIELDS_OF(RunnerGame, coinFrequency, stairFrequency, hiddenGroundFrequency, trapFrequency,
              obstacleFrequency, minGroundNumber, maxGroundNumber, initialGround, scoreToCreateNewTrap,
              bulletSpeed, maxDistance, playerController, firstGround, startPoint, fireBall, groundTemplate,
              lastGroundTemplate, stairTemplate, speedDownTrapTemplate, thornTrapTemplate, sawTrapTemplate,
              fireTrapTemplate, iceTrapTemplate, torusTrapTemplate, bulletTemplate, coinTemplate,
              listObstacleTemplate, listRockTemplate)

private:
    void fillPools();
    void takeBack();

    void CreatePath();
    void createCorner();
    void createTrap();
    void createStair();
    Object& lay(const Ref<Object>& source, Quat turn);
    Object& CreateGround();
    void CreateCoin(const Object& piece);
    Ref<Object> PickATrap() const;
    Quat alongRun() const;  // turns what is made along +x

    std::map<const Object*, Pool> pools;  // by template
    std::deque<Ref<Object>> path;         // its pieces, the oldest first
    Vec3 generateDirection = forward, nextPos{0};
    int groundNumberOnPath = 0, groundCount = 0;  // pieces of this run: in all, and so far
    int trapCount = 0;                            // dangers in a row
    size_t rockCount = 0;
};

}  // namespace endless_runners::temple_escape
