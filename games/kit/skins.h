#pragma once
// The app's common skins: sets of pictures that come from the content server and stay on the device. A game
// lists LocalDataManager's SkinListNames on its start page and fetches the chosen one before play:
//
//     Task<bool> prepare() override { return fetchSkin(DropdownSkin->chosen); }
#include <climits>

#include "core/media/asset_bundle.h"
#include "engine/draw/picture.h"
#include "engine/world/routine.h"

// Whether it is there; if not, the child is asked to take another one.
Task<bool> fetchSkin(int number,
                     std::string apology = "非常抱歉，小主人！该皮肤走丢了\n芽芽邀请您请换个皮肤玩吧！");

// So many different pictures of a fetched skin, in random order.
std::vector<Picture> skinPictures(int number, int count = INT_MAX);
