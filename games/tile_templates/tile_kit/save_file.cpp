/*
 * Holds the records of one save file in memory and writes them back as JSON. Init() reads the
 * file, containerOf() finds or makes the container for a name's hash, and GetSaveObject() turns
 * its text into a live record. Save() goes the other way, from live records to text to a delayed
 * write. BusStopInitializer drives this from the scene; before Init() there is no container to
 * give.
 */
#include "games/tile_templates/tile_kit/save_file.h"

#include "engine/base/clock.h"

namespace tile_templates {
namespace {
std::string savePath() { return dataFolder() + "/" + BusStopSaveController::SAVE_FILE_NAME; }
}  // namespace

void BusStopSaveController::Init(bool clearSave) {
    if (busStopGlobalSave && !clearSave) return;
    busStopGlobalSave = clearSave ? BusStopGlobalSave() : readSave<BusStopGlobalSave>(savePath());
    lastFlushTime = gameTime();
}

void BusStopSaveController::Unload() {
    busStopGlobalSave.reset();
    isSaveRequired = false;
}

BusStopSavedDataContainer* BusStopSaveController::containerOf(int hash) {
    if (!busStopGlobalSave) return nullptr;
    auto& containers = busStopGlobalSave->saveObjects;
    auto found = std::ranges::find(containers, hash, &BusStopSavedDataContainer::hash);
    // The pointer leads into the vector, and a new container may move the others, so it is good
    // only until the next call.
    return found != containers.end() ? &*found : &containers.emplace_back(BusStopSavedDataContainer{hash});
}

// One record is unreadable. The others are whole, and go into a new file.
void BusStopSaveController::putAside(const char* reason) {
    keepDamagedFile(savePath(), reason);
    MarkAsSaveIsRequired();
}

void BusStopSaveController::Save(bool forceSave) {
    if (!busStopGlobalSave || !(forceSave || isSaveRequired || laterWriteFailed(savePath()))) return;
    // A record that nobody asked for has no flush, so its text goes back as it was read.
    for (BusStopSavedDataContainer& container : busStopGlobalSave->saveObjects)
        if (container.flush) container.json = container.flush();
    // Adds the time since the last flush: from 10 to 15 it adds 5, and 15 is the next start. A
    // clock that went back adds nothing.
    busStopGlobalSave->gameTime += std::max(gameTime() - std::exchange(lastFlushTime, gameTime()), 0.0);
    busStopGlobalSave->lastExitTime = dateText("yyyy-MM-dd HH:mm:ss");
    writeFileLater(savePath(), toJson(*busStopGlobalSave));
    isSaveRequired = false;
}

void BusStopSaveController::Info() {
    if (!busStopGlobalSave) return;
    for (const BusStopSavedDataContainer& container : busStopGlobalSave->saveObjects) {
        logInfo("Hash: {0}", container.hash);
        logInfo("Save Object: {0}", container.flush ? container.flush() : "");
    }
}

void BusStopInitializer::created() {
    if (instance) return;
    instance = this;
    BusStopSaveController::Init(cleanSaveStart);
    BusStopEase::Init(customEasingFunctions);
    if (autoSaveDelay > 0) every(autoSaveDelay, [] { BusStopSaveController::Save(); });
}

void BusStopInitializer::appFocused(bool focused) {
    if (!focused) BusStopSaveController::Save();
}

}  // namespace tile_templates
