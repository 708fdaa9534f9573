#pragma once
#include "server/features/training/trainee.h"

namespace server::training {

Json themeList(Call& call);  // as `topicGameList`

}  // namespace server::training
