#pragma once
// The caller's training: its mode, its courses and how they stand. All training paths start from this.
#include <set>
#include <string>
#include <vector>

#include "server/features/training/games.h"

namespace server::training {

// As the home answer tells it.
enum class Mode { catalogue = 2, teacherInOrder = 3, pending = 5, teacherFree = 6, theme = 7, plan = 8 };
enum Status { notStarted = 1, underWay = 2, completed = 3, locked = 4 };
constexpr int hardest = 3;

struct Course {
    std::string id;  // "3-2" is the second of the third day; in the catalogue "Pop@2" is Pop at difficulty 2
    std::string game;
    int difficulty = 0;  // 0: none
    int turn = 0;        // picks its grating, eye plan or film
    bool swapped = false;
    Day begunOn = 0, endedOn = 0;    // 0: not yet
    double played = 0, touched = 0;  // seconds
    double idle = 0;                 // of the time played: in records that tell of no touch
    int score = 0, grade = 0;
    bool paid = false;  // its stars

    Course afresh() const { return {id, game, difficulty, turn, swapped}; }
    STORED(Course, id, game, difficulty, turn, swapped, begunOn, endedOn, played, touched, idle, score, grade,
           paid)
};

// A day's courses. In the catalogue: those that were taken up.
struct Round {
    std::vector<Course> courses;
    Day trainedOn = 0;  // when the first of them ended
    bool done = false;  // before a reset card opened it again, which makes no second day of it
    int ended() const;
    bool finished() const { return !courses.empty() && ended() == int(courses.size()); }
    STORED(Round, courses, trainedOn, done)
};

struct Schedule {
    int page = 0;                 // of today's round
    std::set<std::string> dealt;  // no game comes again before all had their turn
    std::set<std::string> favourites, disliked;
    std::set<std::string> known;  // were trained to their end
    std::string open;             // the course that was begun last
    int theme = -1;               // none chosen yet
    STORED(Schedule, page, dealt, favourites, disliked, known, open, theme)
};

class Trainee {
public:
    explicit Trainee(Call& call);  // moves the plan on if a new day has come

    Call& call;
    Account& account;
    const Json& settings;
    const Games games;
    const Mode mode;
    Schedule& schedule;

    Round& round(int page);
    Round& today() { return round(schedule.page); }
    Round forecast(int page) const;  // of a day to come; it changes with what the child likes
    int pages() const;               // until every game has had its turn

    Course offered(const Game& game, int difficulty);  // of the catalogue
    Course* find(const std::string& id);
    Course& course(const std::string& id);  // refuses an unknown one
    Course& asked();                        // modes name it by one id or by both
    int pageOf(const Course& course) const;

    // Few families have a headset. Who does marks its games as favourites.
    bool canPlay(const Game& game) const;

    const Game& gameOf(const Course& course) const { return *games.find(course.game); }
    bool relaxes(const Course& course) const { return &gameOf(course) == games.relaxation(); }
    int lengthOf(const Course& course) const;
    Status statusOf(const Course& course);
    Json card(const Course& course);  // as every list of courses tells it
    std::string picture(const char* setting, const Game& game) const;

private:
    std::vector<const Game*> pool() const;
    Round deal(Schedule& state) const;
};

}  // namespace server::training
