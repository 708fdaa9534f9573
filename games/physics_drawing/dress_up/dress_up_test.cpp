/*
 * Plays the dress-up scene through taps and drags and checks the doll, the trunk, the colour page
 * and the picker. The fixture finds categories and pieces by tab name and number. Expected values
 * come mostly from the scene's own lists, so the tests depend on how its categories are set up.
 */
#include "games/physics_drawing/dress_up/dress_up.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace physics_drawing::dress_up {
namespace {

class DressUpTest : public GameTest {
protected:
    // Each test calls this first; the other helpers need the opened scene.
    void start() {
        open("DressUp", 3, true);
        tapButton("开始");
        runSeconds(0.5);
    }
    Ref<ShiningNotesManager> game() { return findOne<ShiningNotesManager>(); }
    // Looks for the name of the tab's object, not for TabName, and throws if there is none.
    DressUpCategory& kind(const std::string& tab) {
        for (DressUpCategory& category : game()->CategoriesTab)
            if (category.TargetTabBtn->object().name == tab) return category;
        throw std::runtime_error("no tab " + tab);
    }
    ShiningNotesContentItem& piece(const std::string& tab, int number) {
        return *kind(tab).ContentItems.at(size_t(number));
    }
    // A toggle like the tap itself: calling it for a worn piece takes that piece off. The wait
    // outlasts the doll's bounce of 0.35 seconds.
    void tapPiece(const std::string& tab, int number) {
        if (!kind(tab).TargetTabBtn->checked) tapOn(kind(tab).TargetTabBtn->object());
        tapOn(piece(tab, number).object());
        runSeconds(0.6);
    }
    ShiningNotesColorPicker& picker() { return *game()->ColorPickerObj->ColorPicker; }
    void openColours() {
        // The colour button shows only on a worn piece, so the top must not be on already when
        // this is called.
        tapPiece("Tops", 0);
        tapOn(piece("Tops", 0).ColorWheelBtn->object());
        runSeconds(0.5);
    }
    // In parts of the picker's square, from its middle.
    Vec2 onPicker(Vec2 place) {
        // Measures by the width alone, which fits the picker's own measure as long as its
        // rectangle is no wider than high.
        return middleOnScreen(picker().object()) + place * areaOnScreen(picker().object()).size().x;
    }
};

TEST_F(DressUpTest, WearsOnePieceOfAKindOrTheThreeLatest) {
    start();
    const Image& hair = *kind("Hair").TargetImage;
    const Picture bare = kind("Hair").CustomNoneSprite;
    tapPiece("Hair", 1);
    tapPiece("Hair", 2);
    EXPECT_EQ(hair.picture, kind("Hair").SpriteList[2]);
    EXPECT_FALSE(piece("Hair", 1).IsSelected);
    tapPiece("Hair", 2);
    EXPECT_EQ(hair.picture, bare);
    tapPiece("Hair", 2);
    tapOn(piece("Hair", 2).CloseBtn->object());
    EXPECT_EQ(hair.picture, bare);

    tapPiece("Tops", 1);
    tapPiece("Dresses", 0);
    // The top is hidden but stays selected, which is why it comes back below once the gown is off.
    EXPECT_EQ(kind("Tops").SelectionList, std::vector{1});
    EXPECT_FALSE(kind("Tops").TargetImage->object().on()) << "it would peep out of the gown";
    tapPiece("Bottoms", 1);
    EXPECT_EQ(kind("Dresses").SelectionList, std::vector{0}) << "kinds don't affect each other";
    tapPiece("Dresses", 0);
    EXPECT_TRUE(kind("Tops").TargetImage->object().on());

    // The list grows to {0, 1, 2}; the fourth tap drops the oldest, 0.
    for (int number = 0; number < 4; number++) tapPiece("Extras", number);
    EXPECT_EQ(kind("Extras").SelectionList, (std::vector{1, 2, 3}));
    // Its copy was made when the piece was first put on and remains after it comes off, so the
    // pointer can be read.
    EXPECT_FALSE(piece("Extras", 0).selectedImage->object().shown());
    for (int number = 1; number < 4; number++) {
        const Image& worn = *piece("Extras", number).selectedImage;
        EXPECT_TRUE(worn.object().shown());
        EXPECT_EQ(worn.picture, kind("Extras").SpriteList[size_t(number)]);
    }
}

TEST_F(DressUpTest, TheDieDressesAndTheBroomUndresses) {
    start();
    tapPiece("Glasses", 0);
    tapButton("DieButton");
    // The die passes over this kind, so the piece put on by hand stays, until the broom takes it
    // off below.
    EXPECT_EQ(kind("Glasses").SelectionList, std::vector{0});
    EXPECT_EQ(kind("Hats").TargetImage->color, Color::white) << "it comes in its own colours only";
    for (const char* tab : {"Tops", "Bottoms", "Shoes", "Hair", "Hats"})
        EXPECT_EQ(kind(tab).TargetImage->picture,
                  kind(tab).SpriteList.at(size_t(kind(tab).SelectionList.at(0))))
            << tab;
    // Read after the die, which may have changed it, to show that the broom leaves colours alone.
    const Color top = kind("Tops").TargetImage->color;
    tapButton("BroomButton");
    for (const char* tab : {"Tops", "Bottoms", "Shoes", "Hats", "Glasses"})
        EXPECT_FALSE(kind(tab).TargetImage->object().shown()) << tab;
    EXPECT_TRUE(kind("Hair").TargetImage->object().shown());
    EXPECT_EQ(kind("Tops").TargetImage->color, top);
}

TEST_F(DressUpTest, ColoursReachWhatThePageWasOpenedFor) {
    start();
    openColours();
    const Image& top = *kind("Tops").TargetImage;
    const Ref<Object> presets = game()->ColorPickerObj->PresetColorContainer;
    const Ref<Object> saved = game()->ColorPickerObj->SaveColorContainer;
    const auto colourOf = [](const Object& block) {
        return block.get<ShiningNotesColorBlockItem>()->image->color;
    };
    // Six colours are saved where five have room, so the first must drop out.
    for (int number = 0; number < 6; number++) {
        tapOn(presets->child(number));
        EXPECT_EQ(top.color, kind("Tops").PresetColors[size_t(number)]);
        tapButton("SaveColorBtn");
    }
    ASSERT_EQ(saved->childCount(), 5);
    // The newest stands first: place 0 holds preset 5 and place 4 holds preset 1.
    for (int place = 0; place < 5; place++)
        EXPECT_EQ(colourOf(saved->child(place)), kind("Tops").PresetColors[size_t(5 - place)]);
    tapOn(saved->child(4));
    EXPECT_EQ(top.color, kind("Tops").PresetColors[1]);

    tapAt({1900, 900});  // beside the page: it closes
    runSeconds(0.3);
    tapButton("SkinButton");
    tapOn(presets->child(8));
    // The page now serves the skin, so the top it was opened for before must keep its colour.
    EXPECT_EQ(top.color, kind("Tops").PresetColors[1]);
    for (const auto& skin : game()->skin->skinColorWheels)
        EXPECT_EQ(skin->get<Image>()->color, game()->skin->PresetColors[8]);
}

TEST_F(DressUpTest, TheFingerFindsHueAndShadeOnThePicker) {
    start();
    openColours();
    const auto expect = [&](float h, float s, float v) {
        EXPECT_NEAR(picker().h, h, 0.01f);
        EXPECT_NEAR(picker().s, s, 0.01f);
        EXPECT_NEAR(picker().v, v, 0.01f);
    };
    // The page opens with the colour that the piece has on the doll.
    const Hsv worn = toHsv(kind("Tops").TargetImage->color);
    expect(worn.h, worn.s, worn.v);
    // White has saturation 0 and value 1, so the taps on the ring below can be seen to change the
    // hue alone.
    picker().pick(Color::white);
    const float ring = 0.44f, edge = picker().svSquareSize;
    tapAt(onPicker({0, ring})), expect(0.25f, 0, 1);
    tapAt(onPicker({-ring, 0})), expect(0.5f, 0, 1);
    tapAt(onPicker({0, -ring})), expect(0.75f, 0, 1);
    // Halfway from the middle to the right edge is three quarters of the full width, hence 0.75,
    // and the hue of the last ring tap remains.
    tapAt(onPicker({edge / 2, 0})), expect(0.75f, 0.75f, 0.5f);
    // Begins in the square and ends outside it: both parts stop at 1 and the hue is left alone.
    carry(onPicker({0, 0}), {onPicker({ring, 0.3f})}), letGo(), expect(0.75f, 1, 1);
    // Begins on the ring and ends over the square, but still turns the hue, here to straight up.
    carry(onPicker({ring, 0}), {onPicker({0, 0.1f})}), letGo(), expect(0.25f, 1, 1);
    // 0.3 lies between the square's 0.235 and the ring's 0.36, so the press takes hold of nothing
    // and the drag across both changes nothing.
    carry(onPicker({0.3f, 0}), {onPicker({0, -ring}), onPicker({0, 0})}), letGo(), expect(0.25f, 1, 1);
}

TEST_F(DressUpTest, SlidersSayTheColourInNumbers) {
    start();
    const Ref<Object> board = makeObject("Sliders");
    ShiningNotesColorPicker& colours = picker();
    // Assigned before the page opens, because created() listens only to the sliders it finds. One
    // text is enough, since each text is optional.
    for (auto* slider : {&colours.redSlider, &colours.greenSlider, &colours.blueSlider})
        *slider = board->add<Slider>();
    colours.greenValueText = board->add<Text>();
    openColours();
    // The picker starts out white, and the pick() that follows on opening moves no slider.
    EXPECT_EQ(colours.greenSlider->value, 1);
    colours.pick(Color::white);
    // The middle gives saturation and value 0.5 at hue 0, that is red 0.5, green and blue 0.25.
    tapAt(onPicker({0, 0}));
    EXPECT_EQ(colours.greenValueText->text, "64");
    // Reads all three sliders, so red 0.5 and blue 0.25 from the tap are kept.
    colours.greenSlider->set(1);
    EXPECT_EQ(kind("Tops").TargetImage->color, Color(0.5f, 1, 0.25f));
    colours.pick(Color::blue);
    EXPECT_EQ(colours.greenSlider->value, 1) << "a swatch moves no slider";
}

}  // namespace
}  // namespace physics_drawing::dress_up
