#include "games/kit/game_test.h"
#include "games/kit/hint_hand.h"
#include "games/kit/test_play.h"
#include "games/sorting/goods_triple/effects.h"
#include "games/sorting/goods_triple/level_select.h"
#include "games/sorting/goods_triple/tools.h"

namespace sorting::goods_triple {
namespace {
using Slot = Ref<GoodsTripleGoodSlotView>;
using Shelf = Ref<GoodsTripleShelfView>;
constexpr int no = noGood;

class GoodsTriple : public GameTest {
protected:
    GoodsTriple() { useVirtualClock(0); }

    static GoodsTripleContext& context() { return *findOne<GoodsTripleGameStartBehaviour>()->Context; }
    static GoodsTripleLevelManager& manager() { return *context().Get<GoodsTripleLevelManager>(); }
    static GoodsTripleLevelView& level() { return *findOne<GoodsTripleLevelView>(); }
    static GoodsTripleGameModel stored() {
        return GoodsTripleGameModel::Load(*GoodsTripleGameConfig::Load());
    }
    static int goodsLeft() { return int(level().object().getAllBelow<GoodsTripleGoodView>(true).size()); }
    static bool won() { return canRead("过关啦"); }
    static bool lost() { return canRead("时间到"); }
    static Vec2 middleOf(Slot slot) { return areaOnScreen(slot->object()).center(); }
    static void wait(double seconds) {
        constexpr double frame = 0.1;
        for (; seconds > 0.001; seconds -= frame) {
            moveVirtualClock(frame);
            runFrame(frame, false);
        }
    }

    void play(int number, const std::string& more = "") {
        settings().setText("model", formatText("{{\"Level\":{0}{1}}}", number, more));
        open("GoodsTriple");
        tapButton("开始");
        findOne<GoodsTripleUICanvas>()->GoToLevel(number);
    }
    // The first level's four shelves with these goods in place of the dealt ones.
    void play(const std::vector<DealtShelf>& shelves, const std::string& more = "") {
        play(1, more);
        auto config = GoodsTripleGameConfig::Load();
        auto states = context().Get<GoodsTripleGameStateManager>();
        states->Dispose();
        auto view = copy(loadTemplate(config->LevelsConfig.Infos[1].Template))->get<GoodsTripleLevelView>();
        view->Duration = 90;
        for (size_t i = 0; i < shelves.size(); i++)
            for (const DealtLayer& ids : shelves[i]) {
                auto layer =
                    copy(GoodsTripleResourcesManager::Instance()->GoodsLayer, view->Shelfs[i]->object());
                auto& added = view->Shelfs[i]->Layers.emplace_back(layer->get<GoodsTripleGoodsLayerView>());
                for (int id : ids)
                    added->AddGood(id == no ? nullptr : GoodsTripleGoodView::make(config->GoodsMap[id]));
            }
        context().InstallBorrowed(*view);
        states->SwitchToState<GoodsTripleGamePlayState>();
        wait(0.6);
    }
    static void drag(Slot from, Slot to) { dragOver(from->object(), {middleOf(to)}); }
    static void move(int fromShelf, int fromSlot, int toShelf, int toSlot, double thenWait = 1.2) {
        drag(level().slot(fromShelf, fromSlot), level().slot(toShelf, toSlot));
        wait(thenWait);
    }
    static std::string fronts() {
        std::string all;
        for (auto& shelf : level().Shelfs) {
            if (!all.empty()) all += ' ';
            for (auto& slot : shelf->_slots) all += slot->good ? toText(slot->good->ID) : ".";
        }
        return all;
    }

    // One move of a careful player, who works through the level depth by depth and empties a shelf only when
    // no kind shows three times.
    static std::pair<Slot, Slot> nextMove() {
        const Slots all = level().slots();
        auto first = [](const Slots& among, auto test) {
            auto found = std::ranges::find_if(among, test);
            return found == among.end() ? Slot() : *found;
        };
        auto count = [](const Slots& among, int id) {
            return std::ranges::count_if(among,
                                         [&](Slot slot) { return (slot->good ? slot->good->ID : no) == id; });
        };
        auto shelfOf = [](Slot slot) { return slot->object().getAbove<GoodsTripleShelfView>(); };
        const Shelf behindhand = std::ranges::min(level().Shelfs, {}, [](Shelf shelf) {
            return shelf->Layers.empty() ? 99 : std::stoi(shelf->Layers[0]->object().name);
        });
        auto alone = [&](Slot slot) { return count(shelfOf(slot)->_slots, no) == 2; };
        const Slots& here = behindhand->_slots;

        int kind = no;
        for (auto& slot : all)
            if (slot->good && count(all, slot->good->ID) >= triple &&
                (kind == no || count(here, slot->good->ID) > count(here, kind)))
                kind = slot->good->ID;
        auto isFree = [](Slot slot) { return !slot->good; };
        const Slot freeHere = first(here, isFree);
        const Slot freeElsewhere =
            first(all, [&](Slot slot) { return !slot->good && shelfOf(slot) != behindhand; });
        if (kind == no) {
            if (Slot last = first(here, [](Slot slot) { return bool(slot->good); }))
                return {last, freeElsewhere};
            return {first(all, [](Slot slot) { return bool(slot->good); }), freeHere};
        }
        const Slot wanted = first(all, [&](Slot slot) {
            return slot->good && slot->good->ID == kind && shelfOf(slot) != behindhand;
        });
        const Slot spare =
            first(all, [&](Slot slot) { return slot->good && slot->good->ID != kind && !alone(slot); });
        if (alone(wanted) && spare) return {spare, first(shelfOf(wanted)->_slots, isFree)};
        if (freeHere) return {wanted, freeHere};
        return {first(here, [&](Slot slot) { return slot->good->ID != kind; }), freeElsewhere};
    }
};

TEST_F(GoodsTriple, DealsWholeTriplesAndThreeGapsAtEachDepth) {
    struct Case {
        int goods, shelves;
        std::vector<int> layers, goodsAtDepth;
    };
    for (auto& one :
         {Case{33, 6, {3, 3, 3, 3, 3, 2}, {15, 15, 3}}, Case{21, 4, {4, 3, 3, 3}, {9, 9, 3, 0}}}) {
        std::vector<int> layers, goods(one.goodsAtDepth.size()), gaps = goods, ofKind(2);
        for (const DealtShelf& shelf : deal(one.goods, one.shelves, {0, 1})) {
            layers.push_back(int(shelf.size()));
            for (size_t depth = 0; depth < shelf.size(); depth++)
                for (int id : shelf[depth]) id == no ? gaps[depth]++ : (goods[depth]++, ofKind[id]++);
        }
        EXPECT_EQ(layers, one.layers);
        EXPECT_EQ(goods, one.goodsAtDepth);
        EXPECT_EQ(gaps, std::vector(gaps.size(), 3));
        EXPECT_EQ(ofKind[0], ofKind[1] + 3);
    }

    open("GoodsTriple");
    auto config = GoodsTripleGameConfig::Load();
    for (auto [number, nominal] : {std::pair{1, 18}, {2, 24}, {10, 50}})
        EXPECT_EQ(config->LevelsConfig.GetNominalGoodsCount(number), nominal);
    EXPECT_EQ(secondsOfLevel(*config, 10), 51 * 6);
    EXPECT_EQ(secondsOfLevel(*config, 11), 54 * 7);
    EXPECT_EQ(kindsInPlay(*config, {9, 2, 99, 9, 7}), (std::vector{0, 1, 2, 3, 4, 5, 9, 7}));
    EXPECT_TRUE(GetRewardConfig(*config, {}, 5)->IsPremium);
    EXPECT_FALSE(GetRewardConfig(*config, {}, 0)->IsPremium);
}

TEST_F(GoodsTriple, KeepsItsProgressAsOneTextAndSurvivesADamagedOne) {
    open("GoodsTriple");
    const std::string text =
        R"({"Level":3,"CurLevel":3,"Cash":45,"Stars":45,"Heart":0,"IsVibration":true,"GoodsPurchased":[7]})";
    settings().setText("model", text);
    stored().Save();
    EXPECT_EQ(settings().getText("model"), text);
    open("GoodsTripleGameplay");
    tapButton("开始");
    EXPECT_TRUE(findControl("4"));
    EXPECT_FALSE(findControl("5"));

    settings().setText("model", R"({"Level":4})");
    EXPECT_FALSE(stored().IsVibration);
    settings().setText("model", "{Level");
    EXPECT_EQ(stored().Level, 0);
    EXPECT_TRUE(stored().IsVibration);
}

TEST_F(GoodsTriple, TheTutorialAllowsOnlyItsMovesAndLeadsOn) {
    open("GoodsTriple");
    tapButton("开始");
    tapButton("1");
    wait(0.6);
    EXPECT_TRUE(canRead("第1关") && findOne<HintHand>());
    EXPECT_FALSE(findControl("Hint"));
    move(0, 0, 2, 0);
    move(1, 0, 1, 2);
    EXPECT_EQ(fronts(), "0.. 00. .00");
    move(0, 0, 1, 2);
    EXPECT_EQ(fronts(), "..0 ... .00");
    move(0, 2, 2, 0);
    ASSERT_TRUE(won());
    EXPECT_FALSE(findOne<HintHand>());
    EXPECT_EQ(std::tuple(stored().Level, stored().Cash, stored().Stars, stored().GoodsPurchased.size()),
              std::tuple(1, 6, 6, 1u));

    tapButton("BtnAgain");
    EXPECT_TRUE(canRead("第1关") && !won());
    EXPECT_EQ(stored().Level, 1);
}

TEST_F(GoodsTriple, EveryLevelIsWonByDraggingInItsTime) {
    constexpr double secondsForAMove = 1.5;
    play(1);
    const int errors = logCounts().errors,
              levels = int(GoodsTripleGameConfig::Load()->LevelsConfig.Infos.size());
    for (int number = 1; number < levels; number++) {
        ASSERT_EQ(manager().Model->Level, number);
        const int goods = goodsLeft();
        int moves = 0;
        runSeconds(1.5, 0.3);
        for (int turn = 0; !manager().GameEnd() && turn < 2 * goods; turn++) {
            if (auto [from, to] = nextMove(); from && to) drag(from, to), moves++;
            runSeconds(1.8, 0.3);
        }
        ASSERT_TRUE(won()) << "level " << number << ": " << fronts();
        EXPECT_EQ(manager().Model->Stars, goods);
        EXPECT_LT(moves * secondsForAMove, level().Duration / 2);
        tapButton("下一关");
    }
    EXPECT_TRUE(canRead("第2关"));
    EXPECT_EQ(stored().GoodsPurchased.size(), 18u);
    EXPECT_EQ(logCounts().errors, errors);
}

TEST_F(GoodsTriple, AGoodDroppedBeforeTheNextLayerArrivesIsKept) {
    play({{{1, no, no}, {2, 2, 2}}, {{1, 3, no}}, {{1, 3, 3}}, {}});
    move(0, 0, 2, 0);
    EXPECT_EQ(fronts(), "1.. 13. 133 ...") << "a taken slot sends it back";
    move(0, 0, 1, 2, 0.1);
    move(2, 0, 0, 1);
    EXPECT_EQ(fronts(), ".1. 131 .33 ...");
    move(1, 1, 2, 0);
    move(0, 1, 1, 1, 2);
    EXPECT_TRUE(won()) << "the layer came after all, and merged by itself";
}

TEST_F(GoodsTriple, GoodsBehindAnEmptyLayerComeWhenNothingElseIsLeft) {
    play({{{no, no, no}, {2, 2, 2}}, {{1, 1, no}}, {{1, no, no}}, {}});
    wait(2);
    EXPECT_EQ(goodsLeft(), 6);
    move(2, 0, 1, 2, 2.5);
    EXPECT_TRUE(won());
}

TEST_F(GoodsTriple, ALayerThatWouldFillTheBoardWaitsForAMerge) {
    play({{{5, no, no}, {2, 3, 4}}, {{1, 6, no}}, {{1, 2, 3}}, {{1, 2, 6}}});
    move(0, 0, 1, 2, 2);
    EXPECT_EQ(fronts(), "... 165 123 126");
    for (int shelf : {1, 2, 3}) move(shelf, 0, 0, shelf - 1, 2);
    EXPECT_EQ(fronts(), "234 .65 .23 .26");
}

TEST_F(GoodsTriple, TheClockStandsInTheSettingsAndTheFirstResultCounts) {
    play({{{1, 1, no}}, {{1, no, no}}});
    tapButton("BtnSetting");
    wait(20);
    tapButton("继续");
    wait(1);
    EXPECT_TRUE(canRead("01:28") || canRead("01:29"));

    move(1, 0, 0, 2, 0.1);
    moveVirtualClock(200);
    wait(1);
    EXPECT_TRUE(lost() && !won() && canRead("00:00"));
    EXPECT_EQ(stored().Level, 1);
    tapButton("再玩一次");
    wait(1);
    EXPECT_TRUE(!lost() && goodsLeft() == 21);

    tapButton("BtnSetting");
    tapButton("BtnAgain");
    tapButton("BtnSetting");
    tapButton("BtnHome");
    EXPECT_TRUE(canRead("货架凑三样"));
}

TEST_F(GoodsTriple, TheHintClearsTheCommonestKindButNotFromTheFinger) {
    play({{{5, 2, 2}}, {{5, 2, no}}, {{5, 2, 1}}, {{1, 2, 2}}}, ",\"Cash\":60");
    auto shows = [](char id) { return std::ranges::count(fronts(), id); };
    auto hint = [] { findOne<GoodsTripleToolSlotView>()->_button->press(); };
    tapButton("Hint");
    EXPECT_EQ(std::pair(shows('2'), shows('5')), std::pair(3l, 3l));
    EXPECT_EQ(settings().getInt("toolHint"), 2);
    wait(0.4);
    EXPECT_EQ(findAll<GoodsTripleEffectView>().size(), 3u);
    EXPECT_EQ(findAll<GoodsTripleSpriteView>().size(), 3u);

    input.feed(FingerDown{1, middleOf(level().slot(0, 0))});
    wait(0.1);
    hint();
    hint();  // finds nothing, and costs nothing
    EXPECT_EQ(std::pair(shows('2'), shows('5')), std::pair(0l, 3l));
    EXPECT_EQ(settings().getInt("toolHint"), 1);
    input.feed(FingerUp{1, Vec2(0)});
    wait(2.5);
    EXPECT_TRUE(findAll<GoodsTripleEffectView>().empty() && findAll<GoodsTripleSpriteView>().empty());
    hint();

    tapButton("Hint");
    const double left = manager().Model->Time;
    wait(5);
    EXPECT_EQ(manager().Model->Time, left);
    tapButton("BtnBuy");
    EXPECT_EQ(std::pair(settings().getInt("toolHint"), stored().Cash), std::pair(3, 0));

    manager().ToolsMap[GoodsTripleToolType::Hint]->add(-3);
    tapButton("Hint");
    EXPECT_TRUE(canRead("金币不够") && !findControl("BtnBuy"));
}

TEST_F(GoodsTriple, AHintThatIsStillLockedNamesItsLevelAndClearsNothing) {
    play({{{1, 1, no}}, {{1, no, no}}});
    GoodsTripleToolModel& hint = *manager().ToolsMap[GoodsTripleToolType::Hint];
    hint.LevelUnlocked = 5;
    hint.SetChanged();
    tapButton("Hint");
    EXPECT_TRUE(canRead("LVL 5"));
    EXPECT_EQ(fronts(), "11. 1.. ... ...");
}

TEST_F(GoodsTriple, OnlyTheFingerThatHoldsAGoodDropsItAndOnlyByLettingGo) {
    play({{{1, 2, no}}, {{3, no, no}}});
    const Vec2 other = middleOf(level().slot(1, 0)), free = middleOf(level().slot(2, 0));
    input.feed(FingerDown{1, middleOf(level().slot(0, 0))});
    wait(0.1);
    input.feed(FingerDown{2, other});
    wait(0.1);
    input.feed(FingerMoved{2, free}, FingerUp{2, free});
    wait(0.5);
    EXPECT_EQ(fronts(), "12. 3.. ... ...");
    input.feed(FingerMoved{1, free}, FingerUp{1, free, true});
    wait(0.5);
    EXPECT_EQ(fronts(), "12. 3.. ... ...") << "taken away";
    input.feed(FingerDown{1, middleOf(level().slot(0, 0))});
    wait(0.1);
    input.feed(FingerMoved{1, free}, FingerUp{1, free});
    wait(0.5);
    EXPECT_EQ(fronts(), ".2. 3.. 1.. ...");
}

TEST_F(GoodsTriple, ThePoolRefillsAListWithoutHidingWhatStays) {
    play({{{1, 2, no}}});
    auto pool = findOne<GoodsTripleUISpritesModuleView>()->_starsPool;
    auto shown = [] { return findAll<GoodsTripleSpriteView>().size(); };
    for (int i = 0; i < 3; i++) pool->Get<GoodsTripleSpriteView>();
    pool->PutInstancesToPool();
    EXPECT_EQ(std::pair(pool->CountInstances(), shown()), std::pair(0, 3ul));
    pool->Get<GoodsTripleSpriteView>();
    EXPECT_EQ(shown(), 3u) << "one that still shows is taken first";
    pool->HideUnusedInstances();
    EXPECT_EQ(shown(), 1u);
}

TEST_F(GoodsTriple, ALevelMayEndUnderTheFingerOrBehindTheSettings) {
    play({{{1, 1, no}}, {{1, no, no}}});
    const int errors = logCounts().errors;
    move(1, 0, 0, 2, 0.1);
    tapOn(*findObject("Play/BtnSetting"));
    wait(1);
    tapButton("下一关");
    wait(1);
    EXPECT_FALSE(canRead("设置"));

    input.feed(FingerDown{1, middleOf(nextMove().first)});
    wait(0.2);
    findOne<GoodsTripleGameStartBehaviour>()->Reload();
    input.feed(FingerUp{1, Vec2(0)});
    wait(1);
    EXPECT_EQ(logCounts().errors, errors);
}

TEST_F(GoodsTriple, TheWallTakesEachColourOnceAndNeverTheSameTwice) {
    play(1);
    auto shop = findOne<GoodsTripleEnvironmentView>();
    std::vector<Color> shown;
    for (int i = 0; i < 60; i++) shown.push_back(shop->GetNextColor());
    EXPECT_TRUE(std::is_permutation(shop->_wallColors.begin(), shop->_wallColors.end(), shown.begin()));
    EXPECT_EQ(std::ranges::adjacent_find(shown), shown.end());
}
}  // namespace
}  // namespace sorting::goods_triple
