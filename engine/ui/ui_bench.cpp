#include <benchmark/benchmark.h>

#include "engine/device/window.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/text.h"
#include "engine/world/test_world.h"

// A list of 1,000 rows that scrolls: everything from the frame's hooks to filled vertex buffers.
static void list_1000(benchmark::State& state) {
    resizeWindow(1920, 1080);
    openScene(R"(
  - Canvas:
      Canvas: {}
      children:
        - List:
            rect: [900, 800]
            TouchArea: {}
            ScrollView: {content: Rows}
            RectMask: {}
            children:
              - Rows: {rect: {anchor: fill-top}, Column: {growY: true, stretch: true, spacing: 20}}
  - Row:
      template: true
      rect: [800, 130]
      Image: {picture: shape/card}
      Button: {}
      children:
        - Picture: {rect: {anchor: left, size: [88, 88]}, Image: {picture: emoji/dog-face}}
        - Text: {rect: fill, Text: {size: 52, smallest: 36}}
        - Note: {rect: fill, Text: {text: 3 天, size: 46}}
  - Keeper: {ListKeeper: {pattern: Row, list: Rows}}
)");
    Object& rows = *findObject("Rows");
    Painter painter;
    float place = 0;
    for (auto _ : state) {
        place = std::fmod(place + 37, 140000);
        rows.rectangle()->setAnchoredPosition({0, place});
        runFrame(1.0 / 60, false);
        painter.begin(View::ofPixels(screenSize()));
        for (auto& canvas : shownCanvases()) drawCanvas(*canvas, painter);
        painter.arrange();
    }
    endWorld();
}
BENCHMARK(list_1000)->Unit(benchmark::kMillisecond);

namespace {
class ListKeeper : public Component {
public:
    Ref<Object> pattern, list;
    void created() override {
        fillList(*list, pattern, 1000, [](Object& row, int number) {
            row.find("Text")->get<Text>()->text = "第" + std::to_string(number + 1) + "名";
        });
    }
    FIELDS(pattern, list)
};
}  // namespace
