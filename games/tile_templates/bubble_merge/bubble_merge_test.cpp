#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "engine/physics/search.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/tile_templates/bubble_merge/level_maker.h"
#include "games/tile_templates/bubble_merge/obstacles.h"
#include "games/tile_templates/bubble_merge/screens.h"
#include "games/tile_templates/bubble_merge/special_effects.h"
#include "games/tile_templates/bubble_merge/zones.h"

namespace tile_templates::bubble_merge {
namespace {
using enum MCPBranch;
using Bubble = Ref<MCPBubbleBehavior>;

class BubbleMerge : public GameTest {
protected:
    BubbleMerge() { open("BubbleMerge"); }

    static bool won() { return canRead("下一关"); }
    static bool lost() { return canRead("再玩一次"); }
    static const std::vector<Bubble>& bubbles() { return board().GetBubbles(); }
    static std::string recipe() { return readable(*controller().gameScreen->requirementsParent); }
    static std::string moves() { return controller().gameScreen->movesLeft->text; }

    // An empty board with all power-ups, on which nothing appears by itself.
    static void stage(std::vector<Requirement> lines, std::vector<MCPItemSave> items = {}, int turns = 20,
                      MCPLevelShapeType shape = MCPLevelShapeType::Base) {
        MCPGameController::Instance->OnLevelStart(20);
        controller().ClearLevel();
        controller().StartLevel({.turnsLimit = turns,
                                 .requirements = {.recipe = {lines}},
                                 .items = items,
                                 .levelShapeType = shape},
                                20);
        controller().Level.spawnQueue.clear();
        for (const Bubble& bubble : std::vector(bubbles())) bubble->Pop();
        runSeconds(0.1);
    }
    static Bubble put(MCPBranch branch, int stageId, Vec2 place) {
        Bubble bubble =
            board().SpawnBubble(*controller().database.CreateBubbleData(branch, stageId), place, true);
        bubble->object().setLocalScale(bubble->bubbleSize);
        return bubble;
    }
    static Bubble wrap(Bubble bubble, BreakableEffect& effect, int health) {
        effect.health = health;
        effect.ApplyEffect(*bubble);
        return bubble;
    }
    // Pulls it back as far as the screen lets a finger.
    static void flick(Bubble bubble, Vec2 towards, float pull = 1) {
        const Vec2 from = bubble->place(), back = normalized(from - towards);
        while (!Bounds2D{{0, 0}, {1920, 1080}}.contains(pointOnScreen(from + back * pull))) pull -= 0.05f;
        input.feed(FingerDown{1, pointOnScreen(from)});
        runFrame(0.02, false);
        input.feed(FingerMoved{1, pointOnScreen(bubble->place() + back * pull)});
        runFrame(0.02, false);
        input.feed(FingerUp{1, pointOnScreen(bubble->place() + back * pull)});
        runFrame(0.02, false);
    }

    // The shortest clear shot at a like bubble, else at one that must be freed; else it tries its luck.
    static void makeMove() {
        Bubble chosen;
        Vec2 aim;
        float best = 1e9f;
        for (const Bubble& one : bubbles())
            for (const Bubble& other : bubbles()) {
                const bool like = one->Compare(*other);
                if (one == other || !one->isFree() || one->graphics->teleport || other->IsMerging) continue;
                if (!like && !other->bubbleSpecialEffect) continue;
                const Vec2 way = other->place() - one->place();
                const auto hits = castCircle(
                    one->place() + normalized(way) * 0.2f, 0.38f, normalized(way), glm::length(way),
                    {.layers = 1 | 1 << 6 | 1 << 7, .triggers = false, .skip = one->object()});
                const bool clear = !hits.empty() && other->object().isBelow(hits[0].object());
                const float cost = glm::length(way) + (like ? 0 : 5) + (clear ? 0 : randomFloat(20, 30));
                if (cost >= best) continue;
                best = cost;
                chosen = one;
                aim = one->place() + turned(way, clear ? randomFloat(-4, 4) : randomFloat(-50, 50));
            }
        if (chosen) flick(chosen, aim, glm::clamp(glm::distance(chosen->place(), aim) / 3, 0.7f, 1.5f));
    }
    static bool playToTheEnd() {
        runSeconds(1.5, 0.1);
        for (int i = 0; i < 300 && controller().IsGameplayActive; i++) {
            if (controller().Turn() < controller().TurnsLimit()) makeMove();
            runSeconds(1.2, 0.1);
        }
        return won();
    }
};
}  // namespace

TEST_F(BubbleMerge, FromTheListToTheNextLevelAndHome) {
    tapButton("开始");
    EXPECT_FALSE(findControl("2"));
    tapButton("1");
    runSeconds(1.5);
    EXPECT_TRUE(controller().HandAnim->active());
    EXPECT_FALSE(findControl("MoreMoves"));
    flick(bubbles()[0], Vec2(9), 0.2f);
    EXPECT_EQ(controller().Turn(), 0);
    EXPECT_FALSE(controller().HandAnim->active());

    ASSERT_TRUE(playToTheEnd());
    runSeconds(3);
    EXPECT_EQ(LocalPrefs::GetInt("MCCoinNum"), 20);
    EXPECT_EQ(LocalPrefs::GetInt("MCMaxLevel"), 1);
    tapButton("下一关");
    EXPECT_TRUE(canRead("第2关"));
    EXPECT_EQ(LocalPrefs::GetInt("MCLevelId"), 1);

    tapButton("BtnSetting");
    tapButton("BtnHome");
    tapButton("开始");
    EXPECT_TRUE(findControl("2"));
    tapButton("1");
    EXPECT_EQ(LocalPrefs::GetInt("MCLevelId"), 0);
    EXPECT_EQ(LocalPrefs::GetInt("MCMaxLevel"), 1);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

// Bubbles fall by chance, so the player may try again, as a child would. The last level is a drawn one.
TEST_F(BubbleMerge, EachLevelIsWonWithoutPowerUps) {
    ASSERT_EQ(int(controller().database.levels->size()), levelCount);
    for (int level = 0; level <= levelCount; level++) {
        for (int tries = 0; tries < 8; tries++) {
            MCPGameController::Instance->OnLevelStart(level);
            if (playToTheEnd()) break;
            ASSERT_TRUE(lost()) << "level " << level + 1 << " does not end";
        }
        EXPECT_TRUE(won()) << "level " << level + 1;
    }
}

TEST_F(BubbleMerge, TheLastMove) {
    auto miss = [] {
        stage({{Clover, 1, 1}}, {}, 1);
        put(Clover, 0, {-3, 2.5f});
        flick(put(Clover, 0, {0, -1}), {1, -1}, 0.4f);
        EXPECT_EQ(moves(), "0");
    };
    miss();
    runSeconds(1.9);
    EXPECT_FALSE(lost());
    runSeconds(0.2);
    EXPECT_TRUE(lost());
    tapButton("再玩一次");
    EXPECT_TRUE(controller().IsGameplayActive);

    miss();
    tapOn(bubbles()[0]->object());
    EXPECT_TRUE(lost()) << "at once on a press";

    miss();
    tapButton("MoreMoves");
    EXPECT_TRUE(canRead("步数 +3"));
    tapOn(bubbles()[0]->object());
    runSeconds(3);
    EXPECT_FALSE(lost());
    EXPECT_EQ(moves(), "3");
    EXPECT_EQ(LocalPrefs::GetInt("MCPowerUpNum_0"), 2);

    miss();
    tapButton("BtnSetting");
    runSeconds(3);
    tapButton("继续");
    runSeconds(2.1);
    EXPECT_TRUE(lost()) << "a pause gives no further moves";

    PUController::Instance->coins().add(60);
    LocalPrefs::SetInt("MCPowerUpNum_0", 0);
    miss();
    tapButton("MoreMoves");
    runSeconds(3);
    tapButton("BtnBuy");
    runSeconds(1.5);
    EXPECT_FALSE(lost()) << "what was bought can be used";

    stage({{Clover, 1, 1}}, {}, 1);
    put(Clover, 0, {1, 0});
    flick(put(Clover, 0, {-1, 0}), {1, 0});
    put(Bat, 0, {0, 2.5f});
    runSeconds(0.6);
    tapOn(bubbles()[0]->object());
    runSeconds(2);
    EXPECT_TRUE(won()) << "the winning icon was on its way";
}

TEST_F(BubbleMerge, ALineTakesNoMoreThanItNeeds) {
    stage({{Clover, 1, 1}, {Bat, 1, 3}});
    for (MCPBranch branch : {Bat, Clover, Clover, Bat}) {
        board().CheckRequirements(*put(branch, 1, {randomFloat(-3, 3), 0}));
        runSeconds(0.45);
    }
    runSeconds(2);
    EXPECT_EQ(recipe(), "1");
    EXPECT_EQ(bubbles().size(), 1u);
    EXPECT_FALSE(won());

    board().CheckRequirements(*put(Bat, 1, {0, 2}));
    tapButton("BtnSetting");
    runSeconds(2);
    EXPECT_FALSE(won());
    tapButton("继续");
    EXPECT_TRUE(won());
}

TEST_F(BubbleMerge, NothingOutlivesItsLevel) {
    stage({{Clover, 2, 2}}, {{MCPItem::Teleport, {-3.9f, 0, 0}, {0, 0, -90}},
                             {MCPItem::Teleport, {0, -3.3f, 0}},
                             {MCPItem::CageBehaviour, {2, 2, 0}}});
    put(Bat, 0, {2, 1});
    runSeconds(1.5);
    board().CheckRequirements(*put(Clover, 2, {0, 0}));
    put(Clover, 0, {0, 2});
    put(Clover, 0, {2, -2});
    put(Bones, 0, {-3.4f, 0});
    for (const char* type : {"OnePair", "Magnet", "Bombs"})
        EXPECT_TRUE(PUController::Instance->UsePowerUp(type));
    runSeconds(0.05);

    stage({{Clover, 2, 2}});
    for (int i = 0; i < 5; i++) put(Feather, 0, {float(i) * 1.5f - 3, 0});
    runSeconds(4);
    ASSERT_EQ(bubbles().size(), 5u);
    for (int i = 0; i < 5; i++) {
        EXPECT_EQ(bubbles()[i]->place(), Vec2(float(i) * 1.5f - 3, 0));
        EXPECT_TRUE(bubbles()[i]->rb->on() && bubbles()[i]->colliderRef->on());
    }
    EXPECT_EQ(recipe(), "2");
    EXPECT_FALSE(findOne<MCPBombBehavior>());
}

TEST_F(BubbleMerge, IceAndCratesBreakByHits) {
    stage({{Clover, 3, 1}});
    controller().Level.spawnQueue.assign(4, {Clover});
    Bubble frozen = wrap(put(Bat, 0, {1, 2}), *controller().iceSpecialEffect, 2);
    Bubble boxed = wrap(put(Bones, 0, {1, -2}), *controller().crateSpecialEffect, 2);
    put(Eyeball, 0, {-3, 0});
    put(Eyeball, 0, {3, 0});
    runSeconds(0.2);
    flick(frozen, {0, 0});
    EXPECT_EQ(controller().Turn(), 0);
    auto hit = [](Bubble target) {
        Bubble striker = put(Feather, 0, target->place() - Vec2(1.4f, 0));
        flick(striker, target->place(), 0.5f);
        runSeconds(0.3);
        striker->Pop();
    };
    for (Bubble target : {frozen, boxed}) {
        hit(target);
        EXPECT_FALSE(target->isFree());
        EXPECT_EQ(frozen->place(), Vec2(1, 2));
        hit(target);
        EXPECT_TRUE(target->isFree());
    }
    EXPECT_EQ(controller().Level.spawnQueue.size(), 1u) << "the crate spills three";
    EXPECT_EQ(boxed->rb->mass, 1);
    EXPECT_EQ(frozen->rb->type, BodyType::dynamic);
}

TEST_F(BubbleMerge, ABoardWithoutAFreeBubbleIsLost) {
    stage({{Clover, 1, 2}}, {{MCPItem::IceZone, {0, -3.3f, 0}}});
    Bubble last = put(Clover, 0, {0, -1});
    flick(last, {0, -3});
    runSeconds(1);
    EXPECT_EQ(last->rb->type, BodyType::kinematic);
    EXPECT_FALSE(lost());
    runSeconds(1);
    EXPECT_TRUE(lost());

    stage({{Clover, 1, 2}});
    wrap(put(Clover, 0, {2, 2}), *controller().iceSpecialEffect, 1);
    put(Clover, 0, {1, 0});
    Bubble free = put(Clover, 0, {-1, 0});
    runSeconds(2);
    flick(free, {1, 0});
    runSeconds(4);
    EXPECT_TRUE(lost()) << "the last free ones went into the recipe";
}

TEST_F(BubbleMerge, TheCageHoldsUntilItIsHit) {
    stage({{Clover, 3, 1}}, {{MCPItem::CageBehaviour, {1, 0, 0}}});
    Ref<MCPCageBehavior> cage = findOne<MCPCageBehavior>();
    Bubble caught = put(Bat, 0, {1, 1.2f}), striker = put(Bones, 0, {-2, 1.2f});
    runSeconds(1.5);
    EXPECT_LT(glm::distance(flat(cage->object().position()), caught->place()), 0.01f);
    flick(caught, {0, 0});
    EXPECT_EQ(controller().Turn(), 0);
    flick(striker, caught->place());
    runSeconds(1);
    EXPECT_TRUE(caught->isFree() && cage->isStunned);
    EXPECT_LT(caught->place().x, 0.1f);

    runSeconds(2);
    caught = put(Feather, 0, {2.2f, 1.2f});
    runSeconds(1.5);
    ASSERT_FALSE(caught->isFree());
    Ref<MCPBombBehavior> bomb = board().SpawnBomb();
    bomb->object().setPosition(Vec2(2.2f, -0.5f));
    bomb->ForceExplode(0.8f);
    runSeconds(1.5);
    EXPECT_FALSE(caught->isFree());
    runSeconds(0.2);
    EXPECT_TRUE(caught->isFree());
    EXPECT_FALSE(bomb->active());
}

TEST_F(BubbleMerge, ZonesActOnWhatComesTheirWay) {
    stage({{Clover, 3, 1}}, {{MCPItem::SpikesZone, {0, -3.3f, 0}}});
    flick(put(Clover, 2, {0, -1}), {0, -3});
    runSeconds(0.5);
    EXPECT_TRUE(bubbles().empty());
    EXPECT_EQ(controller().Level.spawnQueue.size(), 4u);

    stage({{Clover, 3, 1}}, {{MCPItem::BounceZone, {0, -3.3f, 0}}});
    Bubble bubble = put(Clover, 0, {0, -2});
    flick(bubble, {0, -3}, 0.3f);
    runSeconds(0.3);
    EXPECT_GT(glm::length(bubble->rb->velocity), 4);

    stage({{Clover, 3, 1}}, {{MCPItem::Wind, {-2, 0, 0}}});
    bubble = put(Clover, 0, {-1.8f, 0.1f});
    runSeconds(2);
    EXPECT_GT(bubble->place().x, 1);

    stage({{Clover, 3, 1}},
          {{MCPItem::Teleport, {-3.9f, 2, 0}, {0, 0, -90}}, {MCPItem::Teleport, {2, -3.3f, 0}}});
    bubble = put(Clover, 0, {-2, 2});
    flick(bubble, {-4, 2});
    runSeconds(0.7);
    EXPECT_NEAR(bubble->place().x, 2, 0.01f);
    EXPECT_GT(bubble->rb->velocity.y, 3);
    EXPECT_TRUE(bubble->colliderRef->on());

    stage({{Clover, 3, 1}}, {}, 20, MCPLevelShapeType::Banana);
    bubble = put(Clover, 0, {0, -2.7f});
    runSeconds(2);
    EXPECT_GT(bubble->place().y, -1.9f);
    EXPECT_EQ(findOne<MCPGravityZoneBehavior>()->GetClosestPoint({-5, 0}), Vec2(-5, -3.3f));

    stage({{Clover, 3, 1}}, {}, 20, MCPLevelShapeType::Crystal);
    bubble = put(Clover, 0, {1.4f, 0.5f});
    runSeconds(3);
    EXPECT_LT(bubble->place().x, 0.7f);
}

TEST_F(BubbleMerge, CombosPushAndRaise) {
    auto mergeTimes = [](int times) {
        for (int i = 0; i < times; i++) board().OnBubbleMerged(bubbles().front());
    };
    stage({{Clover, 1, 2}});
    put(Bat, 4, {0, 0});
    Bubble near = put(Bones, 0, {1.3f, 0});
    put(Clover, 0, {-3, 2});
    Bubble third = put(Feather, 0, {-3, -2});
    mergeTimes(2);
    runSeconds(2.5);
    EXPECT_GT(near->place().x, 2);
    EXPECT_EQ(third->place(), Vec2(-3, -2));

    mergeTimes(3);
    flick(third, {-2, -2}, 0.3f);
    runSeconds(3);
    EXPECT_EQ(near->Data.stageId, 0) << "a launch ends the combo";

    mergeTimes(3);
    runSeconds(3);
    EXPECT_EQ(near->Data.stageId, 1);
    EXPECT_EQ(third->Data.stageId, 0);
    EXPECT_EQ(recipe(), "1");
}

TEST_F(BubbleMerge, HintPairMagnetAndBombs) {
    stage({{Clover, 3, 1}});
    tapButton("OnePair");
    EXPECT_TRUE(canRead("ISN'T AVAILABLE"));
    EXPECT_EQ(LocalPrefs::GetInt("MCPowerUpNum_1"), 3);

    put(Clover, 1, {-3, 2});
    put(Clover, 1, {3, 2});
    Bubble left = put(Clover, 0, {-1.2f, -2}), right = put(Clover, 0, {1.2f, -2});
    runSeconds(10);
    EXPECT_TRUE(board().highlightedPair->marks(*left) && board().highlightedPair->marks(*right));
    tapButton("OnePair");
    runSeconds(0.5);
    ASSERT_EQ(bubbles().size(), 3u);
    EXPECT_EQ(bubbles().back()->Data.stageId, 2);

    tapButton("Magnet");
    runSeconds(4);
    EXPECT_EQ(bubbles().size(), 2u);
    runSeconds(11.1);
    EXPECT_LT(controller().ActiveAttractionSettings().MaxAtrDistance, 2);

    tapButton("Bombs");
    runSeconds(1);
    EXPECT_EQ(findAll<MCPBombBehavior>().size(), 3u);
    runSeconds(1.3);
    EXPECT_FALSE(findOne<MCPBombBehavior>());
}

}  // namespace tile_templates::bubble_merge
