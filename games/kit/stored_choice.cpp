#include "games/kit/stored_choice.h"

#include "core/state/local_prefs.h"
#include "games/kit/score.h"

void StoredChoice::started() { get<Dropdown>()->setSilently(LocalPrefs::GetInt(sceneKey(key))); }
void StoredChoice::store() { LocalPrefs::SetInt(sceneKey(key), get<Dropdown>()->chosen); }
