#include "games/kit/stored_choice.h"

#include "core/local_prefs.h"

void StoredChoice::started() { get<Dropdown>()->setSilently(LocalPrefs::GetInt(key)); }
void StoredChoice::store() { LocalPrefs::SetInt(key, get<Dropdown>()->chosen); }
