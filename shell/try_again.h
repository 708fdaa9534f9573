#pragma once
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/http_from_config.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/world/routine.h"

// For the answer without which a page stays empty. Whoever closes the notice that it was lost finds a large
// button there, or in the middle of a panel, which opens the page anew.
//
//     orTryAgain(*this, askServer(*this, "勋章列表", HttpsConfig::PetMarketMedal, show));
inline Task<> orTryAgain(Ref<Component> page, Task<HttpFromConfig> answer, std::string panel = {}) {
    constexpr int abovePage = 2;  // its ground and its content; panels that open cover the button, too
    const HttpFromConfig got = co_await answer;
    if (!got.TextContent.empty() || !page) co_return;
    Ref<Object> place =
        panel.empty() ? page->object().getAbove<Canvas>()->object() : page->object().find(panel);
    Ref<Object> button = OtherTool::Instantiate("shell/try-again", place);
    if (!button) co_return;
    button->setPlace(abovePage);
    button->get<Button>()->onClick.add(*button->get<Button>(),
                                       [] { UtilityTool::ScenesUtility::LoadLocalScene(); });
}
