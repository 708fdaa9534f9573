#include "shell/courses/course_item.h"

#include "core/tools/other_tool.h"

namespace courses {

bool mayStart(int status, bool isVr) {
    if (isVr && !OtherTool::IsHandheld())  // a reminder; it starts all the same
        OtherTool::WarningTip("友情提醒：该设备不是手机端\n无法佩戴到VR设备里面哟！");
    if (status == courseCompleted) OtherTool::WarningTip("该课程已经训练完成哟！");
    return status == courseNotStarted || status == courseUnderWay;
}

}  // namespace courses
