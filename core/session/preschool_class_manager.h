#pragma once
// What the server last said about the preschool class. Its screens and the pinyin quizzes ask here whether
// they show a grating.
#include <string>

#include "core/state/singletons.h"
#include "engine/base/json.h"

struct PreschoolClassConfig {
    struct PreschoolClassroomResult {
        bool whetherShowGrating = false;
        std::string gratingResourceName;  // empty: any will do
        RECORD(whetherShowGrating, gratingResourceName)
    };
};

class PreschoolClassManager : public Singleton<PreschoolClassManager> {
public:
    PreschoolClassConfig::PreschoolClassroomResult PreschoolClassroomResult;

    void InitPreschoolClassroom(const std::string& json);
};
