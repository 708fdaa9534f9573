#include "games/road_runners/blocky_snake/home.h"

#include "engine/draw/camera.h"
#include "games/road_runners/blocky_snake/blocky_snake.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners::blocky_snake {

namespace {
constexpr float listFrom = 500, listTime = 0.75f;
constexpr float hopEvery = 1.6f, hopWave = 0.12f, hopTime = 0.4f, hopHeight = 0.5f;
}  // namespace

const B_S_EnvironmentPack& chosenEnvironment(const std::vector<Ref<B_S_EnvironmentPack>>& packs) {
    return *packs.at(std::clamp(B_S_IngameManager::EnvironmentIndex, 0, int(packs.size()) - 1));
}

Ref<Object> showAround(const B_S_EnvironmentPack& pack) {
    mainCamera()->background = {pack.sky, pack.horizon};
    return copy(pack.surroundings, Vec3(0));
}

void B_S_HomeManager::started() {
    const B_S_EnvironmentPack& pack = chosenEnvironment(environmentPacks);
    showAround(pack);
    for (auto& spot : object().children()) {
        const Vec3 place = spot->position();
        const Vec3 side{copy(pack.groundTemplate, place)->get<B_S_GroundController>()->size().x / 2, 0, 0};
        copy(pick(pack.listLeftWallTemplate), place - side);
        copy(pick(pack.listRightWallTemplate), place + side);
    }
    // The snake's parcels hop, one after the other.
    float delay = hopEvery;
    for (auto& part : snake->child(0).children())
        jumpLocalTo(*part, part->localPosition(), hopHeight, hopTime)
            .delay(delay += hopWave)
            .delayEachLoop(hopEvery)
            .loop();
}

void B_S_EnvironmentViewController::created() {
    listPlace = page->carousel->object().rectangle()->anchoredPosition();
    page->carousel->onChange.add(*this, [this](int) { playOnce(tick); });
}

void B_S_EnvironmentViewController::enabled() {
    CoinShop shop{.purse = road().purse()};
    std::vector<ShopPage::Look> looks;
    for (auto& pack : environmentPacks) {
        shop.wares.push_back({pack->environmentName, pack->unlockPrice});
        looks.push_back({pack->background, pack->title});
    }
    page->show(shop, looks, B_S_IngameManager::EnvironmentIndex);
    slideTo(page->carousel->object(), listPlace, listTime)
        .from(listPlace + Vec2(0, listFrom))
        .ease(Ease::InOutQuart);
}

void B_S_EnvironmentViewController::SelectBtn(int place) {
    B_S_IngameManager::EnvironmentIndex = place;
    openThrough("Ingame", environmentPacks.at(place)->background);
}

}  // namespace road_runners::blocky_snake
