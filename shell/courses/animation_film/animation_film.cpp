#include "shell/courses/animation_film/animation_film.h"

#include "core/state/game_static.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/parts/takes_input.h"
#include "host/training/hu_coutse_train.h"
#include "shell/panels.h"

namespace courses::animation_film {

namespace {
void listEpisodes(Object& list, const Ref<Object>& pattern, int count, const char* label) {
    fillList(list, pattern, count, [&](Object& item, int index) {
        item.name = item.find(label)->get<Text>()->text = std::to_string(index + 1);
    });
}

template <class Named>
void listNames(Object& list, const Ref<Object>& pattern, const std::vector<Named>& all, const char* label) {
    fillList(list, pattern, all,
             [&](Object& item, const Named& one) { item.find(label)->get<Text>()->text = one.ChineseName; });
}

void markChosen(Object& list, int chosen) {
    for (int i = 0; i < list.childCount(); i++) list.child(i).find("Chosen")->setOn(i == chosen);
}
}  // namespace

// ---- Playing

void EpisodePlayer::created() {
    video->ended.add(*this, [this] {
        if (episode >= series.episodes) return ButChangeEpisode->press();
        episode++;
        load();
    });
}

void EpisodePlayer::play(Series newSeries, int newEpisode) {
    series = std::move(newSeries);
    episode = newEpisode;
    menu->setOn(false);
    openPanel(object(), {*this, [this] { backToMenu(); }});
    load();
}

void EpisodePlayer::load() {
    caption->text = formatText("第{0}集", episode);
    video->VideoLoading(formatText("{0}{1}.mp4", series.folder, episode));
}

void EpisodePlayer::backToMenu() {
    video->VideoEpisode();
    closePanel(object());
    menu->setOn(true);
}

// ---- The picker

void AnimationGameManager::ButtonStart() {
    listNames(*ButtonTypeParent, ButtonType, AnimationData->animationConfigs, "TextType");
    if (!AnimationData->animationConfigs.empty()) SelectSeason(0);
}

void AnimationGameManager::SelectSeason(int index) {
    type = &AnimationData->animationConfigs.at(index);
    markChosen(*ButtonTypeParent, index);
    listNames(*ButtonSeasonParent, ButtonSeason, type->animationSeason, "TextSeason");
    listEpisodes(*ButtonEpisodeParent, ButtonEpisode, 0, "TextEpisode");  // they were another kind's
    if (!type->animationSeason.empty()) SelectEpisode(0);
}

void AnimationGameManager::SelectEpisode(int index) {
    season = &type->animationSeason.at(index);
    markChosen(*ButtonSeasonParent, index);
    listEpisodes(*ButtonEpisodeParent, ButtonEpisode, season->EpisodeNumber, "TextEpisode");
}

void AnimationGameManager::SelectVideoPlay(int episode) {
    player->play(
        {formatText("{0}{1}/{2}/", AnimationData->animations(), type->AnimationName, season->SeasonName),
         season->EpisodeNumber},
        episode);
}

// ---- The course's series

void AnimationFilmCtr::started() {
    if (!GameStatic::Course) return openPicker();
    const auto& films = AnimationData->AnimationFilms;
    auto found = std::ranges::find(films, GameStatic::Course->sceneName, &AnimationFilm::SceneName);
    noFilm->setOn(found == films.end());
    if (found == films.end()) return;
    film = &*found;
    title->text = film->ChineseName;
    listEpisodes(*EpisContent, EpisItem, film->EpisodeNumber, "TextName");
}

void AnimationFilmCtr::PlayAnimationFilm(Ref<Object> item) {
    player->play({AnimationData->animations() + film->FileUrl, film->EpisodeNumber}, item->place() + 1);
}

void AnimationFilmCtr::openPicker() {
    episodes->setOn(false);
    openPanel(picker->object(), {*this, [this] { back(); }});
    picker->ButtonStart();
}

void AnimationFilmCtr::back() {
    if (GameStatic::Course && !episodes->on()) {
        closePanel(picker->object());
        episodes->setOn(true);
        ignoreSecondTap();  // the list has the same back button
    } else if (HUCoutseTrain::Instance) {
        HUCoutseTrain::Instance->CloseEnlightenment();
    }
}

}  // namespace courses::animation_film
