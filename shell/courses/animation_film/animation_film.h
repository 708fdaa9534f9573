#pragma once
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "shell/courses/animation_data.h"
#include "shell/courses/streamed_video.h"

namespace courses::animation_film {

// Plays a series from one of its episodes to its last, for the course's list and for the picker.
class EpisodePlayer : public Component {
public:
    Ref<StreamedVideo> video;
    Ref<Button> ButChangeEpisode;
    Ref<Text> caption;
    Ref<Object> menu;

    struct Series {
        std::string folder;  // its whole address
        int episodes = 0;
    };
    void play(Series series, int episode);
    void backToMenu();

    void created() override;
    FIELDS(video, ButChangeEpisode, caption, menu, backToMenu)

private:
    void load();

    Series series;
    int episode = 0;
};

// The free choice: a kind, one of its seasons, an episode.
class AnimationGameManager : public Component {
public:
    Data<courses::AnimationData> AnimationData;
    Ref<EpisodePlayer> player;
    Ref<Object> ButtonType, ButtonSeason, ButtonEpisode;
    Ref<Object> ButtonTypeParent, ButtonSeasonParent, ButtonEpisodeParent;

    void ButtonStart();
    void SelectSeason(int type);
    void SelectEpisode(int season);
    void SelectVideoPlay(int episode);
    void chooseType(Ref<Object> button) { SelectSeason(button->place()); }
    void chooseSeason(Ref<Object> button) { SelectEpisode(button->place()); }
    void chooseEpisode(Ref<Object> button) { SelectVideoPlay(button->place() + 1); }

    FIELDS(AnimationData, player, ButtonType, ButtonSeason, ButtonEpisode, ButtonTypeParent,
           ButtonSeasonParent, ButtonEpisodeParent, ButtonStart, chooseType, chooseSeason, chooseEpisode)

private:
    const AnimationConfig* type = nullptr;
    const AnimationSeason* season = nullptr;
};

// The episodes of the course's own series.
class AnimationFilmCtr : public Component {
public:
    Data<courses::AnimationData> AnimationData;
    Ref<EpisodePlayer> player;
    Ref<AnimationGameManager> picker;
    Ref<Object> episodes, EpisContent, EpisItem, noFilm;
    Ref<Text> title;

    void PlayAnimationFilm(Ref<Object> item);
    void openPicker();
    void back();  // from the picker to the course's list, from there out of the course

    void started() override;
    FIELDS(AnimationData, player, picker, episodes, EpisContent, EpisItem, noFilm, title, PlayAnimationFilm,
           openPicker, back)

private:
    const AnimationFilm* film = nullptr;
};

}  // namespace courses::animation_film
