#pragma once
#include "core/state/singletons.h"
#include "shell/home/home/home_page_config.h"

namespace home::home {

// The last home answer of this run, for all who ask about the user: both home pages, the settings, the pet
// parks.
class HomePageManager : public Singleton<HomePageManager> {
public:
    std::shared_ptr<const HomePageConfig::HomePageResult> HomePageResult;  // none before the first answer

    void InitHomePage(const std::string& json);  // also sets the user's training mode and teacher
};

}  // namespace home::home
