#include "games/kit/open_scene.h"

#include "engine/world/world.h"

void OpenScene::open(std::string scene) { loadScene(std::move(scene)); }
