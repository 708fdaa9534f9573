// The preschool class. A grating is treatment, so only children who have a training plan get one.
#include "server/api/feature.h"
#include "server/features/training/trainee.h"

namespace server {
namespace {

Json classroom(Call& call) {
    const Json& gratings = call.data("preschool").at("gratings");
    return {{"whetherShowGrating", training::Trainee(call).mode != training::Mode::pending},
            {"gratingResourceName", gratings.at(call.today % gratings.size())}};
}

const Path paths[] = {{"/appUser/preschoolClassroom", classroom}};

}  // namespace
}  // namespace server
