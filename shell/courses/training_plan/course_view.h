#pragma once
// One page of the plan: its courses to start, to mark as favourites or as disliked, and to reset.
#include "core/media/url_loaders.h"
#include "engine/ui/button.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "shell/courses/pages.h"
#include "shell/courses/training_plan/overlay.h"

namespace courses::training_plan {

// The bars above the courses. Which way back is shown says what a tap on a course does.
class OverlayCourseTagSet : public Component {
public:
    OverlayConfig::TrainModule config;
    Ref<Object> CourseContent;
    Ref<Object> LeftTopGroup;      // BackLevelBtu, FavorBackBtn, DislikeBackBtn
    Ref<Object> RightTopGroupObj;  // all that a mode has no use for
    Ref<Text> TextTrainModule;
    Ref<LoadAudioUrl> AudioUrl;

    void InitCourseTagSet(const OverlayConfig::TrainModule& module);
    void BtnFavorit();
    void BtnDislikeBack();
    void BtnRestTrainModule();  // back from either, with a fresh page
    FIELDS(CourseContent, LeftTopGroup, RightTopGroupObj, TextTrainModule, AudioUrl, BtnFavorit,
           BtnDislikeBack, BtnRestTrainModule)

private:
    void enter(const char* wayBack, const char* voice, const char* file);
};

class OverlayCourseView : public Component {
public:
    CoursePages pages;
    Ref<Text> TextPageData;
    Ref<Object> CourseItem;
    Ref<OverlayCourseTagSet> CourseTagSet;
    Ref<Object> CourseContent, PageObj;
    Ref<ScrollView> Scroll;
    Ref<Grid> GridLayout;
    Ref<Button> PreviousPageBtn, NextPageBtn;
    Ref<Object> ResetCardObj;
    Ref<LoadGifUrl> DislikeGif, FavoritGif;

    void InitTrainCoursePage(const OverlayConfig::TrainModule& module);
    void ButtonPreviousPage(bool isTop);  // false: the next one
    void lateFrame() override;
    FIELDS(TextPageData, CourseItem, CourseTagSet, CourseContent, PageObj, Scroll, GridLayout,
           PreviousPageBtn, NextPageBtn, ResetCardObj, DislikeGif, FavoritGif, ButtonPreviousPage)

private:
    void FilterCourses();
    void CreateCourseList();
    Routine loadGifs();

    std::vector<OverlayConfig::TrainCourse> trainModule;  // all of the page
    std::vector<OverlayConfig::TrainCourse> creatlist;    // those on the screen
};

class OverlayCourseItem : public Component {
public:
    OverlayConfig::TrainCourse config;
    Ref<LoadTextureUrl> Cover;
    Ref<Text> TextName;
    Ref<Object> FavoriteBG, RecommendBG, NoLikeBG;
    Ref<Object> TimeObj;
    Ref<Object> FavorBackObj, DislikeBackObj;
    Ref<Object> ButtonGroup;  // StartBtn, ContinueBtn, CompletedBtn, NoStartBtn, then those of the two modes
    Ref<Object> TagGroup;     // TagA to TagD, InstructionsBtn
    Ref<Text> TextTime;

    void InitCourseItem(const OverlayConfig::TrainCourse& course);
    void OpenItemTrainState();
    void OpenItemFavoritesState();
    void OpenItemDislikeState();
    void SetCourseStatus();

    void ButtonStatusOnClick();
    void ButtonGameTutorial();
    void FavorStateOnClick(int type);
    void LikeStateOnClick(int type);
    FIELDS(Cover, TextName, FavoriteBG, RecommendBG, NoLikeBG, TimeObj, FavorBackObj, DislikeBackObj,
           ButtonGroup, TagGroup, TextTime, ButtonStatusOnClick, ButtonGameTutorial, FavorStateOnClick,
           LikeStateOnClick)

private:
    void flip(int type, bool OverlayConfig::TrainCourse::*mark, void (OverlayCourseItem::*redraw)());
};

}  // namespace courses::training_plan
