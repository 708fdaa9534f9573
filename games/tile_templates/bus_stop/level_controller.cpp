#include "games/tile_templates/bus_stop/level_controller.h"

#include "core/state/local_prefs.h"
#include "games/tile_templates/bus_stop/bus_stop.h"
#include "games/tile_templates/bus_stop/map_utils.h"
#include "games/tile_templates/tile_kit/power_ups.h"

namespace tile_templates::bus_stop {
namespace {
using Element = BusStopLevelController::Element;
constexpr int mostLevelsWon = 999'999;

// The stored number rules; without a skin of that number, the skin controller's choice.
template <class Database>
BusStopAbstractBusStopISkinData* chosenSkin(const char* key) {
    auto& skins = *BusStopBusStopISkinController::Instance;
    Ref<Database> database = skins.GetProvider<Database>();
    if (auto* skin = database->GetSkinData(LocalPrefs::GetInt(key))) return skin;
    return skins.GetSelectedSkin(database);
}
}  // namespace

BusStopLevelBusStopISave& levelSave() {
    auto& save = *BusStopSaveController::GetSaveObject<BusStopLevelBusStopISave>("level");
    save.DisplayLevelNumber = std::clamp(save.DisplayLevelNumber, 0, mostLevelsWon);
    return save;
}

// ---- Building

void BusStopLevelController::Init() {
    Instance = this;
    for (auto& [type, source] : elements) {
        if (levelElementsLink.contains(type))
            logError("Level element with type {0} has duplicates in the database!", nameOf(type));
        else if (type != ElementType::Empty)
            levelElementsLink[type] = PoolManager::AddPool(
                {.name = formatText("LevelElement_{0}", nameOf(type)), .source = source});
    }
    for (auto& effect : specialEffects)
        if (!levelEffectsLink.emplace(effect->effectType, effect).second)
            logError("Element effect with type {0} has duplicates in the database!",
                     enumNames<SpecialEffectType>[size_t(effect->effectType)]);

    BusStopBusStopISkinController::Instance->SkinSelected.add(*this,
                                                              [this](auto* skin) { OnSkinSelected(skin); });
    OnSkinSelected(chosenSkin<BusStopEnvironmentSkinsDatabase>(ENV_SKIN_KEY));
    OnSkinSelected(chosenSkin<BusStopBusSkinsDatabase>(BUS_SKIN_KEY));
}

void BusStopLevelController::OnSkinSelected(BusStopAbstractBusStopISkinData* skin) {
    if (dynamic_cast<BusStopEnvironmentSkinsDatabase*>(skin->SkinsProvider.get()))
        return useEnvironment(static_cast<BusStopEnvironmentBusStopISkinData&>(*skin));
    buses->useSkin(static_cast<BusStopBusBusStopISkinData&>(*skin).bus);
    if (LoadedBusStopStageData) buses->StartSpawningBusses(LoadedBusStopStageData->busSpawnQueue);
}

void BusStopLevelController::useEnvironment(const BusStopEnvironmentBusStopISkinData& skin) {
    std::vector<Ref<Passenger>> waiting;
    if (BusStopEnvironment) {
        waiting = BusStopDock().passengers();
        destroy(Ref<Object>(BusStopEnvironment->object()));
    }
    BusStopEnvironment = copy(loadTemplate(skin.environment))->get<BusStopEnvironmentBehavior>();
    BusStopDock().Init();
    for (auto& passenger : waiting) OnElementSubmittedToSlot(*passenger, true);
    busStopTileManager->Clear();
    busStopTileManager->Init(skin.tiles);
    if (LoadedBusStopStageData) busStopTileManager->GenerateTileMap(LevelMap, {0, posY, startZ});
}

void BusStopLevelController::LoadLevel() {
    BusStopLevelBusStopISave& save = levelSave();
    save.RealLevelNumber = database->GetRandomLevelIndex(save.DisplayLevelNumber, save.RealLevelNumber,
                                                         save.ReplayingLevelAgain);
    LoadLevel(database->GetLevel(save.RealLevelNumber));
}

void BusStopLevelController::LoadLevel(BusStopLevelData data) {
    if (LoadedBusStopStageData) UnloadStage();
    const BusStopLevelData& level = LoadedBusStopStageData.emplace(std::move(data));
    LevelMap = {level.width, level.height};
    for (const ElementData& element : level.elementsData) SpawnLevelObject(element, false);
    OnMapChanged(true);
    busStopTileManager->GenerateTileMap(LevelMap, {0, posY, startZ});
    buses->StartSpawningBusses(level.busSpawnQueue);

    std::vector<Element> steps;
    for (ElementPosition step : level.tutorialSteps) steps.push_back(GetLevelElement(step));
    tutorial.Initialise(steps);
    PUController::Instance->OnLevelStarted(levelSave().DisplayLevelNumber + 1);
    get<BusStopRaycastController>()->setOn(true);
}

void BusStopLevelController::UnloadStage() {
    for (auto& element : std::exchange(levelElements, {})) {
        element->Unload();
        element->DisableEffect();
    }
    highlightedElements.clear();
    waitingForSlot.clear();
    BusStopDock().DisposeQuickly();
    buses->UnloadSpawnedBusses();
    PUController::Instance->ResetBehaviors();
    // Also whoever is between the dock and the map.
    for (auto& [type, pool] : levelElementsLink) pool.ReturnToPoolEverything();
}

void BusStopLevelController::AdjustLevelNumber() {
    levelSave().DisplayLevelNumber++;
    BusStopSaveController::MarkAsSaveIsRequired();
}

// ---- Looking at the map

Vec3 BusStopLevelController::GetPosition(ElementPosition position) const {
    const Vec2 cells(float(position.x) - float(LevelMap.columns - 1) / 2, -float(position.y) - 0.5f);
    return {cells.x * levelElementSize, posY, startZ + cells.y * levelElementSize};
}

std::vector<Vec3> BusStopLevelController::CalculatePath(ElementPosition start) const {
    std::vector<Vec3> points;
    for (Cell cell : BusStopMapUtils::CalculatePath(start, LevelMap)) points.push_back(GetPosition(cell));
    return points;
}

bool BusStopLevelController::isEmpty(ElementPosition position) const {
    return LevelMap.contains(position) && LevelMap[position] == ElementType::Empty;
}

bool BusStopLevelController::HasEmptyNeighbor(ElementPosition position) const {
    return std::ranges::any_of(directionSteps, [&](Cell step) { return isEmpty(position + step); });
}

Element BusStopLevelController::GetLevelElement(ElementPosition position) const {
    for (auto& element : levelElements)
        if (!element->isSubmitted && element->elementPosition == position) return element;
    return {};
}

std::vector<Element> BusStopLevelController::GetLevelElementsByType(ElementType type) const {
    std::vector<Element> found = levelElements;
    std::erase_if(found, [&](auto& element) { return element->isSubmitted || element->type != type; });
    return found;
}

std::vector<Ref<Passenger>> BusStopLevelController::GetActiveBlocks(bool ignoreSpecialEffects) const {
    std::vector<Ref<Passenger>> found;
    for (auto& element : levelElements)
        if (!element->isSubmitted && IsCharacterElement(element->type) &&
            !(ignoreSpecialEffects && element->specialEffect))
            found.push_back(element->get<Passenger>());
    return found;
}

// ---- Changing it

bool BusStopLevelController::checkInside(ElementType type, ElementPosition position) const {
    if (LevelMap.contains(position)) return true;
    logError("Object's ({0} {1}) position is out of the range of the level.", nameOf(type),
             formatText("({0}:{1})", position.x, position.y));
    return false;
}

Element BusStopLevelController::SpawnLevelObject(ElementType type, Vec3 worldPosition) {
    auto pool = levelElementsLink.find(type);
    if (pool == levelElementsLink.end()) return {};
    Element element = pool->second.GetPooledComponent<BusStopLevelElementBehavior>(
        {.position = worldPosition, .eulerRotation = Vec3(0), .localScale = Vec3(1)});
    element->Initialise(type, {-1, -1});
    levelElements.push_back(element);
    return element;
}

Element BusStopLevelController::SpawnLevelObject(const ElementData& data, bool recalculateMap) {
    const ElementPosition position = data.elementPosition;
    if (!checkInside(data.elementType, position)) return {};
    LevelMap[position] = data.elementType;
    Element element = SpawnLevelObject(data.elementType, GetPosition(position));
    if (element) {
        element->elementPosition = position;
        if (auto* extra = LoadedBusStopStageData->GetExtraData(position)) element->SetExtraData(*extra);
        if (levelEffectsLink.contains(data.specialEffectType))
            element->ApplyEffect(levelEffectsLink[data.specialEffectType]);
        element->OnElementPlacedOnMap();
    }
    if (recalculateMap) OnMapChanged(false);
    return element;
}

void BusStopLevelController::PlaceElementOnMap(Element element, ElementPosition position) {
    if (!checkInside(element->type, position)) return;
    LevelMap[position] = element->type;
    element->elementPosition = position;
    levelElements.push_back(element);
    element->OnElementPlacedOnMap();
    OnMapChanged(false);
}

void BusStopLevelController::RemoveLevelObject(ElementPosition position, bool recalculateMap) {
    if (!checkInside(ElementType::Empty, position)) return;
    if (Element element = GetLevelElement(position)) {
        std::erase(levelElements, element);
        std::erase(highlightedElements, element);
        element->Unload();
        element->DisableEffect();
        element->object().setOn(false);
    }
    LevelMap[position] = ElementType::Empty;
    if (recalculateMap) OnMapChanged(false);
}

void BusStopLevelController::RemoveUnplayableElement(Element element) {
    std::erase(levelElements, element);
    if (!LevelMap.contains(element->elementPosition)) return;
    LevelMap[element->elementPosition] = ElementType::Empty;
    OnMapChanged(false);
}

void BusStopLevelController::OnMapChanged(bool firstSpawn) {
    std::vector<Element> before = std::exchange(highlightedElements, {});
    for (ElementPosition position : BusStopMapUtils::GetAvailableElementsNew(LevelMap)) {
        Element element = GetLevelElement(position);
        if (!element) continue;
        if (!std::erase(before, element)) element->Highlight(firstSpawn);
        highlightedElements.push_back(element);
    }
    for (auto& element : before) element->Unhighlight();
    for (auto& element : levelElements)
        if (!element->isSubmitted) element->OnMapUpdated();
}

// ---- From the map to the dock

void BusStopLevelController::SubmitElement(Passenger& passenger) {
    passenger.MarkAsSubmitted();
    LevelMap[passenger.elementPosition] = ElementType::Empty;
    for (Cell step : directionSteps)
        if (Element neighbour = GetLevelElement(passenger.elementPosition + step))
            neighbour->OnNeighborPicked();
    OnMapChanged(false);
    tutorial.OnElementSubmitted();
}

void BusStopLevelController::OnElementSubmittedToSlot(Passenger& passenger, bool instant) {
    const bool full = BusStopDock().GetSlotsAvailable() < 1;
    if (full && !buses->takes(passenger.type)) return waitingForSlot.push_back(passenger);
    std::erase(levelElements, Element(passenger));
    if (full) buses->CollectingBusStopBus->Collect(passenger);
    else BusStopDock().SubmitToSlot(passenger, instant);
}

bool BusStopLevelController::isOnTheWay(ElementType type) const {
    return std::ranges::any_of(levelElements,
                               [&](auto& one) { return one->isSubmitted && one->type == type; });
}

void BusStopLevelController::lateFrame() {
    if (!BusStopEnvironment) return;
    for (auto& passenger : std::exchange(waitingForSlot, {})) OnElementSubmittedToSlot(*passenger, false);
    BusStopDock().checkNowAndThen();
}

void BusStopLevelController::OnMatchCompleted() {
    auto isPlayable = [](auto& element) { return element->IsPlayableElement(); };
    if (BusStopDock().IsEmpty() && waitingForSlot.empty() && std::ranges::none_of(levelElements, isPlayable))
        BusStopGameController::Instance->WinGame();
}

void BusStopLevelController::OnSlotsFilled() { BusStopGameController::Instance->LoseGame(); }

}  // namespace tile_templates::bus_stop
