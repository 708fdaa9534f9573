#pragma once
// The app's common skins: sets of pictures that come from the content server and stay on the device. A game
// lists LocalDataManager's SkinListNames on its start page and fetches the chosen one before play:
//
//     Task<bool> prepare() override { return fetchSkin(DropdownSkin->chosen); }
#include "core/media/asset_bundle.h"
#include "engine/draw/picture.h"
#include "engine/world/routine.h"

Task<bool> fetchSkin(int number);  // whether it is there; if not, the child is asked to take another one

// So many different pictures of a fetched skin, in random order.
std::vector<Picture> skinPictures(int number, int count);
