/*
 * Hands out copies of templates for repeated use, and finds pools by name. An ObjectPool holds one
 * stock for each template; a request draws a stock, takes a hidden copy from it, places it and
 * switches it on. Handles to a pool share the counters of its stocks, by which a copy destroyed
 * elsewhere is noticed. PoolManager keeps the named pools and decides whether faults are reported,
 * so even a pool that is not entered there may bring a manager into being.
 */
#include "games/tile_templates/tile_kit/pools.h"

#include "engine/world/single.h"

namespace tile_templates {
namespace {
constexpr const char* OBJECT_FORMAT = "{0} e{1}";

template <class... Values>
void report(std::string_view pattern, const Values&... values) {
    if (PoolManager::instance().reportsFaults) logError(pattern, values...);
}

std::string nameOf(const PoolSettings& recipe) {
    return recipe.name.empty() && recipe.source ? recipe.source->name : recipe.name;
}
}  // namespace

ObjectPool::ObjectPool(PoolSettings recipe) : settings(std::move(recipe)) {
    settings.name = nameOf(settings);
    std::vector<MultiPoolTemplate>& templates = settings.multiPoolTemplatesList;
    // A single source becomes a list of one, so both kinds of pool take the same path.
    if (templates.empty()) templates.push_back({settings.source});
    if (!std::ranges::all_of(templates, [](auto& one) { return bool(one.source); })) {
        report("[Pool] Pool initialization failed. There's no attached template at pool: {0}.", Name());
        return;
    }
    for (const MultiPoolTemplate& one : templates) {
        auto made = std::make_shared<int>(0);
        // Runs for a copy as it is made, and holds its own values because it outlives this
        // constructor. In a pool Bomb, copy number 4 is called "Bomb e4"; with numbersAll, size 2
        // and nine copies counted so far in the scene, it gets " e10" added to its name instead.
        auto number = [made, name = Name(), atFirst = settings.size](Object& copy, int number) {
            PoolManager& manager = PoolManager::instance();
            ++*made;
            ++manager.spawnedObjectAmount;
            if (!manager.numbersAll) copy.name = formatText(OBJECT_FORMAT, name, number);
            else copy.name += (number < atFirst ? " " : " e") + toText(manager.spawnedObjectAmount);
        };
        Pool::Rules rules{
            .empty = Pool::Empty::makeOrNothing, .most = settings.maxSize, .restore = false, .made = number};
        stocks.push_back(
            {Pool(one.source, PoolManager::GetContainer(settings.objectsContainer), rules), made});
    }
    CreatePoolObjects(settings.size);
}

int ObjectPool::drawTemplate() const {
    if (stocks.size() == 1) return 0;
    int total = 0;
    for (auto& one : settings.multiPoolTemplatesList) total += one.weight;
    using enum PoolSettings::Draw;
    // With weights 1 and 3, toSum draws 1 to 4, and the second template gets 2, 3 and 4. belowSum
    // stops at 3, which takes one chance from the last template.
    const int highest = settings.draw == percent ? 100 : settings.draw == belowSum ? total - 1 : total;
    const int drawn = randomInt(1, std::max(highest, 1) + 1);
    for (int i = 0, sum = 0; i < int(stocks.size()); i++)
        if ((sum += settings.multiPoolTemplatesList[i].weight) >= drawn) return i;
    // Reached when percents add up to less than 100: with 20 and 30, a draw of 51 to 100 lands
    // here, so the first template gets 70 in 100.
    return 0;
}

Ref<Object> ObjectPool::GetPooledObject(const PooledObjectSettings& setUp) {
    if (stocks.empty()) return {};
    Stock stock = stocks.at(setUp.poolIndex < 0 ? drawTemplate() : setUp.poolIndex);
    // The counter is set to what is left, so a loss is reported once: 5 made and 3 left reports
    // and stores 3, and the next request is quiet.
    if (const int left = stock.copies.size(); std::exchange(*stock.made, left) > left)
        report(
            "[Pool]: A pooled object ({0}) was destroyed externally. This may indicate that an object was "
            "not properly returned to the pool, or its parent object was destroyed. Please review your "
            "object management logic to prevent unintended object destruction.",
            Name());
    Ref<Object> object = stock.copies.takeHidden();
    if (!object) return {};
    // The parent goes first, as the local values depend on it. Where both a world and a local
    // value are given, the local one is set later and wins.
    if (setUp.parrent) object->setParent(setUp.parrent);
    if (setUp.position) object->setPosition(*setUp.position);
    if (setUp.localPosition) object->setLocalPosition(*setUp.localPosition);
    if (setUp.eulerRotation) object->setAngles(*setUp.eulerRotation);
    if (setUp.localEulerRotation) object->setLocalAngles(*setUp.localEulerRotation);
    if (setUp.localScale) object->setLocalScale(*setUp.localScale);
    // Last, so that the copy appears in its place. With activate off it still counts as free, so
    // it has to be switched on before the next request.
    object->setOn(setUp.activate);
    return object;
}

void ObjectPool::refuse(Object& copy, std::string_view missingClass) const {
    copy.setOn(false);
    report("[Pool] Pool initialization failed. There's no attached component ({0}) to template at pool: {1}.",
           missingClass, Name());
}

void ObjectPool::CreatePoolObjects(int count) {
    for (Stock& stock : stocks) stock.copies.fillUpTo(count);
}

void ObjectPool::ReturnToPoolEverything(bool resetParent) {
    for (Stock& stock : stocks) stock.copies.giveAllBack(resetParent);
}

void ObjectPool::Clear() {
    for (Stock& stock : stocks) {
        // The counter goes to 0 with the copies; otherwise the next request would report them as
        // destroyed externally.
        stock.copies.destroyAll();
        *stock.made = 0;
    }
}

std::vector<Ref<Object>> ObjectPool::pooledObjects() const {
    std::vector<Ref<Object>> all;
    for (const Stock& stock : stocks) std::ranges::copy(stock.copies.all(), std::back_inserter(all));
    return all;
}

PoolManager& PoolManager::instance() {
    if (!findSingle(current)) current = makeObject("[POOL MANAGER]")->add<PoolManager>();
    return *current;
}

void PoolManager::created() {
    // Must stand before the loop, as AddPool asks instance(), which would otherwise look for a
    // manager or make one.
    if (!current) current = this;
    for (const PoolSettings& recipe : poolsList) AddPool(recipe);
}

ObjectPool PoolManager::AddPool(PoolSettings recipe) {
    // Taken now, because the recipe is moved into the pool below.
    const std::string name = nameOf(recipe);
    if (name.empty()) {
        report(
            "[Pool]: Pool initialization failed. A unique name (ID) must be provided. Please ensure the "
            "'name' field is not empty before proceeding.");
        return {};
    }
    if (HasPool(name)) {
        report(
            "[Pool]: Pool initialization failed. A pool with the name '{0}' already exists in the "
            "PoolManager. Please use a unique name for each pool to avoid conflicts.",
            name);
        return instance().reportsFaults ? ObjectPool() : GetPoolByName(name);
    }
    ObjectPool pool(std::move(recipe));
    // A pool that failed isn't entered, so its name stays free.
    if (pool) instance().poolsDictionary[name] = pool;
    return pool;
}

ObjectPool PoolManager::GetPoolByName(const std::string& name) {
    auto& pools = instance().poolsDictionary;
    auto found = pools.find(name);
    return found == pools.end() ? ObjectPool() : found->second;
}

void PoolManager::DestroyPool(ObjectPool& pool) {
    if (!pool) return;
    pool.Clear();
    // The name is read before the handle is emptied. This asks current and not instance(), so that
    // no manager is made just to forget a pool.
    if (current) current->poolsDictionary.erase(pool.Name());
    pool = {};
}

Ref<Object> PoolManager::GetContainer(Ref<Object> container) {
    if (container) return container;
    Ref<Object>& common = instance().DefaultContainer;
    if (!common) common = makeObject("[POOL OBJECTS]");
    return common;
}

}  // namespace tile_templates
