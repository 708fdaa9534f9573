#pragma once
#include "core/media/url_loaders.h"
#include "engine/media/vector_animation.h"

// An animated character or grating, on the object that shows its picture.
class VectorAnimPlayer : public VectorAnimation {
public:
    Signal<std::string>& OnAnimationFinished = finished;
    Signal<> OnAnimationInit;

    // Plays in a loop: the part that is named, or all of it when no part has this name. False when it can't
    // be read.
    Task<bool> InitVectorAnim(std::string name, std::string json);
    void SetState(std::string name) {
        choose(name);
    }  // shows its first picture and waits for PlayAnimation()
    void PlayAnimation(std::optional<bool> reset = {});
    std::string GetStateName() const { return stretch(); }
    double GetFps() const { return frameRate(); }
    double GetDurations() const { return length(); }  // seconds
    void SetColorA(float alpha);

    FIELDS_OF(VectorAnimation, OnAnimationInit, SetState)
};

// Fetches one from the content server and plays it.
class LoadVectorAnim : public UrlLoader {
public:
    Ref<Object> SuccessObj, FailObj, LoadObj;
    Ref<VectorAnimPlayer> PlayerV2;

    Task<> VectorAnimLoad(std::string name, std::string url);
    Task<bool> PlayVectorAnimV2(std::string json);
    void ResetLoadTxt() { VectorAnimLoad(name, url); }
    FIELDS(SuccessObj, FailObj, LoadObj, PlayerV2, ResetLoadTxt)

private:
    void show(State state);
};
