#pragma once
#include "server/api/feature.h"

namespace server {

enum CodeType { codeToLogIn = 3, codeForPassword = 5, codeToLeave = 6 };

// Refuses unless the request's `code` is the one that this phone was sent for this purpose.
void useCode(Call& call, const std::string& phone, CodeType type);

}  // namespace server
