#pragma once
// One file of records by name. A record is a struct with RECORD(…); those that nobody asks for stay as they
// are.
//
//     auto progress = BusStopSaveController::GetSaveObject<Progress>("level");
//     progress->number++;
//     BusStopSaveController::MarkAsSaveIsRequired();
#include "engine/base/hash.h"
#include "engine/base/json.h"
#include "games/tile_templates/tile_kit/easing.h"

namespace tile_templates {

struct BusStopSavedDataContainer {
    int hash = 0;      // of the record's name
    std::string json;  // as of the last flush
    RECORD(hash, json)

    // Once it was asked for.
    std::shared_ptr<void> live;
    std::function<std::string()> flush;
};

struct BusStopGlobalSave {
    int version = 1;
    std::vector<BusStopSavedDataContainer> saveObjects;
    double gameTime = 0;  // seconds, over all runs
    std::string lastExitTime;
    RECORD(version, saveObjects, gameTime, lastExitTime)
};

class BusStopSaveController {
public:
    static constexpr const char* SAVE_FILE_NAME = "BusStopSave";

    static void Init(bool clearSave = false);  // the file is read once in a run
    static void Unload();                      // as when the app ends: what wasn't saved is lost
    static void MarkAsSaveIsRequired() { isSaveRequired = true; }
    static void Save(bool forceSave = false);
    static void Info();  // logs the records

    // The same one every time; none before Init(). It may have a Flush(), which runs before each saving.
    template <class T>
    static std::shared_ptr<T> GetSaveObject(std::string_view uniqueName);

private:
    static BusStopSavedDataContainer* containerOf(int hash);
    static void putAside(const char* reason);

    static inline std::optional<BusStopGlobalSave> busStopGlobalSave;
    static inline bool isSaveRequired = false;
    static inline double lastFlushTime = 0;
};

template <class T>
std::shared_ptr<T> BusStopSaveController::GetSaveObject(std::string_view uniqueName) {
    BusStopSavedDataContainer* container = containerOf(nameHash(uniqueName));
    if (!container) return nullptr;
    if (!container->live) {
        auto record = std::make_shared<T>();
        try {
            if (!container->json.empty()) *record = fromJson<T>(container->json);
        } catch (const std::exception& error) {
            putAside(error.what());
        }
        container->live = record;
        container->flush = [record] {
            if constexpr (requires { record->Flush(); }) record->Flush();
            return toJson(*record);
        };
    }
    return std::static_pointer_cast<T>(container->live);
}

// Loads the save before anybody else wakes, and writes what has changed: every few seconds, when the app goes
// to the background and when the scene ends.
class BusStopInitializer : public Component {
public:
    static constexpr int startOrder = -300;

    float autoSaveDelay = 5;  // 0: never by the clock
    bool cleanSaveStart = false;
    std::vector<BusStopCustomEasingFunction> customEasingFunctions;

    void created() override;
    void appFocused(bool focused) override;
    void appPaused(bool paused) override { appFocused(!paused); }
    void destroyed() override { BusStopSaveController::Save(); }
    FIELDS(autoSaveDelay, cleanSaveStart, customEasingFunctions)

private:
    static inline Ref<BusStopInitializer> instance;
};

}  // namespace tile_templates
