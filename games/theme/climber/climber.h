#pragma once
// The climber: from tile to tile ever higher, past enemies or through them with a shot.
#include "engine/draw/particles.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/theme/climber/player.h"
#include "games/theme/climber/tower.h"

namespace theme::climber {

class Scribblehop_GameManager : public KitGame {
public:
    struct Skin {
        std::string Name;
        Picture PlatFormSkin, MoveSkin;  // at rest, and steering to the right
        RECORD(Name, PlatFormSkin, MoveSkin)
    };
    enum { shotSound = 1, jumpSound, coinSound };
    static inline Ref<Scribblehop_GameManager> Instance;

    std::vector<Skin> PlayerSkins;
    Ref<Dropdown> DropdownSkin;
    std::vector<Sound> SounClips;
    Ref<Tower> tower;
    Ref<Scribblehop_Player> Player;
    Ref<Particles> sparks;
    Ref<Text> TextGameCoin;
    int Score = 0, Coin = 0;

    void AddInActiveObjectToPool(Object& piece, Scribblehop_ObjectType type);
    void CoinTaken(Vec3 place);
    void EnemyShot(Vec3 place);
    void PlaySound(int index) { playOnce(SounClips.at(index)); }
    void EndGame();

    void created() override;
    void begin(int level) override;
    FIELDS_OF(KitGame, PlayerSkins, DropdownSkin, SounClips, tower, Player, sparks, TextGameCoin)

protected:
    void GameInit(Scribblehop_Player::Poses poses, int pointsEach, float enemyStep);

private:
    enum class Scribblehop_GameState { PAUSED, RUNNING, GAMEOVER };
    void CreateTile();
    void addScore(int points);
    void sparkle(Vec3 place);

    Scribblehop_GameState gameState = Scribblehop_GameState::PAUSED;
    int tilePoints = 1;
    float enemyProbabillity = 0;  // is added to the tower's with each new tile
    double lastTime = 0;          // when that happened
};

// The same in the dress of a theme course, at one level.
class ThemeScribblehopGameManager : public Scribblehop_GameManager {
public:
    Ref<Image> BulletBtnImage;

    void begin(int) override;
    void ended(bool) override;
    FIELDS_OF(Scribblehop_GameManager, BulletBtnImage)
};

}  // namespace theme::climber
