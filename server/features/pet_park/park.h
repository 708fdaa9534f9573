#pragma once
// A child's pet and its park. The skins, the neighbours and all numbers stand in data/pet.json.
#include "server/api/feature.h"

namespace server::pet_park {

constexpr int timesADay = 1;  // of feeding, cleaning, playing and visiting

struct Heart {
    std::string id, type;
    int love = 0;
    Time time = 0;
    STORED(Heart, id, type, love, time)
};

struct Greeting {
    std::string uid, name, text;
    Time time = 0;
    STORED(Greeting, uid, name, text, time)
};

struct PetPark {
    std::string skin;  // its model's name; empty: the first one
    int love = 0;      // collected
    std::vector<Heart> hearts;
    int heartsMade = 0;
    std::vector<Greeting> greetings;  // newest first
    std::string host;                 // who was visited last
    Day courseDay = 0;
    int courseSeconds = 0;  // spent on that day
    STORED(PetPark, skin, love, hearts, heartsMade, greetings, host, courseDay, courseSeconds)
};

inline PetPark& parkOf(Call& call) { return call.account().state<PetPark>(); }
bool trainedToday(Call& call);
void requireTraining(Call& call);

std::string askedDeed(Call& call);  // "eat", "clean" or "play"; any other is refused
int loveFor(Call& call, int rank);
int rankOf(Call& call, const PetPark& park);
void leaveHeart(Call& call, PetPark& park, const std::string& type);
void letNeighbourDropBy(Call& call);  // once a day
Json courseOfTheDay(Call& call);      // null when the app has no game for it

// What the flat park shows for a skin.
std::string timeOfDay(Call& call);
Json poses(Call& call, const std::string& skin);
Json scenery(Call& call, const std::string& skin);

}  // namespace server::pet_park
