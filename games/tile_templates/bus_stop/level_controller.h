#pragma once
// Builds a level, knows who stands where and who may leave, and sees when it is won.
#include "games/tile_templates/bus_stop/buses.h"
#include "games/tile_templates/bus_stop/skins.h"
#include "games/tile_templates/bus_stop/tutorial.h"

namespace tile_templates::bus_stop {

struct BusStopLevelBusStopISave {
    int RealLevelNumber = 0;     // in the list, of the one loaded last
    int DisplayLevelNumber = 0;  // how many were won
    bool ReplayingLevelAgain = false;
    RECORD(RealLevelNumber, DisplayLevelNumber, ReplayingLevelAgain)
};
BusStopLevelBusStopISave& levelSave();

struct BusStopLevelElement {
    ElementType elementType = ElementType::Empty;
    Ref<Object> source;
    RECORD(elementType, source)
};

class BusStopLevelController : public Component {
public:
    using Element = Ref<BusStopLevelElementBehavior>;
    static inline Ref<BusStopLevelController> Instance;

    Data<BusStopLevelDatabase> database;
    std::vector<BusStopLevelElement> elements;
    std::vector<Ref<BusStopElementSpecialEffect>> specialEffects;
    Ref<BusStopTileManager> busStopTileManager;
    Ref<BusQueue> buses;
    float levelElementSize = 1, startZ = 4.5f, posY = 0;

    Ref<BusStopEnvironmentBehavior> BusStopEnvironment;
    std::optional<BusStopLevelData> LoadedBusStopStageData;
    BusStopElementTypeMap LevelMap;

    void Init();
    void LoadLevel();  // the one that the save says
    void LoadLevel(BusStopLevelData level);
    void AdjustLevelNumber();
    int CurrentReward() const { return LoadedBusStopStageData ? LoadedBusStopStageData->coinsReward : -1; }
    BusStopDockBehavior& BusStopDock() const { return *BusStopEnvironment->busStopDock; }

    // ---- The map
    Vec3 GetPosition(ElementPosition position) const;
    std::vector<Vec3> CalculatePath(ElementPosition start) const;  // empty without a way out
    bool isEmpty(ElementPosition position) const;
    bool HasEmptyNeighbor(ElementPosition position) const;
    Element GetLevelElement(ElementPosition position) const;
    std::vector<Element> GetLevelElementsByType(ElementType type) const;
    std::vector<Ref<Passenger>> GetActiveBlocks(bool ignoreSpecialEffects) const;

    Element SpawnLevelObject(const ElementData& data, bool recalculateMap);
    Element SpawnLevelObject(ElementType type, Vec3 worldPosition);  // on no cell
    void PlaceElementOnMap(Element element, ElementPosition position);
    void RemoveLevelObject(ElementPosition position, bool recalculateMap);
    void RemoveUnplayableElement(Element element);
    void OnMapChanged(bool firstSpawn);

    // ---- A passenger's way
    bool SubmitIsAllowed() const { return !BusStopDock().IsFilled(); }
    void OnElementClicked(const Passenger& passenger) { tutorial.OnElementClicked(passenger); }
    void SubmitElement(Passenger& passenger);
    void OnElementSubmittedToSlot(Passenger& passenger, bool instant);
    bool isOnTheWay(ElementType type) const;  // to the dock
    void OnMatchCompleted();
    void OnSlotsFilled();

    void lateFrame() override;
    FIELDS(database, elements, specialEffects, busStopTileManager, buses, levelElementSize, startZ, posY)

private:
    void OnSkinSelected(BusStopAbstractBusStopISkinData* skin);
    void useEnvironment(const BusStopEnvironmentBusStopISkinData& skin);
    void UnloadStage();
    bool checkInside(ElementType type, ElementPosition position) const;

    std::map<ElementType, ObjectPool> levelElementsLink;
    std::map<SpecialEffectType, Ref<BusStopElementSpecialEffect>> levelEffectsLink;
    std::vector<Element> levelElements;  // on the map, or walking off it
    std::vector<Element> highlightedElements;
    std::vector<Ref<Passenger>> waitingForSlot;  // they found the dock full
    BusStopLevelTutorial tutorial;
};

}  // namespace tile_templates::bus_stop
