#pragma once
#include <algorithm>

namespace courses {

// A long list that is shown page by page.
struct CoursePages {
    int perPage = 30, items = 0, current = 0;

    int count() const { return (items + perPage - 1) / perPage; }
    int first() const { return current * perPage; }  // item of this page
    int shown() const { return std::clamp(items - first(), 0, perPage); }
    bool hasBefore() const { return current > 0; }
    bool hasNext() const { return current + 1 < count(); }
    void turn(int by) { current = std::clamp(current + by, 0, std::max(count() - 1, 0)); }
};

}  // namespace courses
