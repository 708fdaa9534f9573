#pragma once
// The fruits: one hangs at the top and follows the finger, and two equal ones that touch become the next.
#include "engine/base/json.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/events.h"
#include "engine/world/content.h"
#include "engine/world/routine.h"

namespace match::fruit_merge {

// clang-format off
enum class ComFruitSeriesType {
    Mangosteen, Apple, Orange, Lemon, Kiwi, Tomato, Peach, Pineapple, Coco, Watermelon, BigWatermelon, SUM_COUNT
};
// clang-format on

struct Skin {
    std::string Name;
    std::vector<std::string> Sprites;  // from the smallest up
    std::string ball;                  // what pictures that are not round themselves sit in
    std::vector<Color> ballColors;
    RECORD(Name, Sprites, ball, ballColors)
};

class ComFruit : public Component {
public:
    using CompoundAction = std::function<void(const Contact& col, ComFruit& toColFruit)>;
    Ref<Sprite> look, inside;

    void dress(const Skin& skin, int level);
    void Init(ComFruitSeriesType fruitSeriesType, CompoundAction onCompoundAction);
    ComFruitSeriesType FruitType() const { return m_FruitSeriesType; }
    void DisableFruit() { setLive(false); }  // it neither moves nor touches anything
    void EnableFruit() { setLive(true); }
    void Fall();
    bool live() const;
    float GetRadius() const;  // of its template, so a little more than it has in play

    void contactEnter(const Contact& col) override;
    FIELDS(look, inside)

private:
    void setLive(bool live);

    ComFruitSeriesType m_FruitSeriesType{};
    CompoundAction m_OnCompoundAction;
};

class ComFruitManager : public Component {
public:
    Data<std::vector<Skin>> Skins;
    std::vector<Ref<Object>> Templates;  // one named after each fruit, and "Effect"
    Sound BombClip, SpawnClip;
    Ref<Object> SpawnFruitPos;    // where the next one hangs; all fruits are its children
    float LeftX = 0, RightX = 0;  // between them the finger moves and drops it

    void GameInit(int skin);
    void OnGameOver();
    Ref<ComFruit> CurFruit() const { return m_CurFruit; }  // also while it falls, until the next one hangs
    std::vector<Ref<ComFruit>> fruits() const { return SpawnFruitPos->getAllBelow<ComFruit>(); }
    Ref<ComFruit> SpawnFruit(ComFruitSeriesType fruitSeriesType, Vec2 pos, bool isCompound = false);

    void frame() override;
    FIELDS(Skins, Templates, BombClip, SpawnClip, SpawnFruitPos)

private:
    Ref<Object> LoadTemplate(std::string_view name) const;
    Routine SpawnRandomFruit();
    float ClampFruitPos(float x) const;
    void OnCompoundAction(const Contact& col, ComFruit& toColFruit);
    void CompoundHandle(const Contact& col, ComFruit& toColFruit);
    void splash(Vec2 point, const ComFruit& made) const;

    std::vector<Ref<ComFruit>> m_FuritTemplateList;
    Ref<ComFruit> m_CurFruit;
    bool m_IsFalled = false, m_IsCanSpawn = false;
};

}  // namespace match::fruit_merge
