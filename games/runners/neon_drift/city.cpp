/*
 * Keeps an endless street in sight with four copies of one row, which are moved ahead as the
 * camera climbs. Nothing is laid again until the lowest visible row changes.
 */
#include "games/runners/neon_drift/city.h"

#include "engine/draw/camera.h"

namespace runners::neon_drift {

namespace {
constexpr int rowsInSight = 4;
}

void City::created() {
    for (int i = 0; i < rowsInSight; i++) rows.push_back(copy(row, Ref<Object>(object())));
    lowest = 1;  // no row lies right yet
    lateFrame();
}

void City::lateFrame() {
    const Ref<Camera> camera = mainCamera();
    // Floor, not a plain cast, keeps rows below zero apart: -5 / 14 gives row -1, not 0.
    const int first = int(std::floor((camera->object().position().y - camera->halfSize().y) / height));
    if (first == lowest) return;
    lowest = first;
    for (int number = first; number < first + rowsInSight; number++) {
        // The row number modulo four picks the piece, so when the lowest row goes from 0 to 1 only
        // piece 0 gets a new place, as row 4.
        Object& piece = *rows[int(wrapped(float(number), rowsInSight))];
        piece.setLocalPosition({0, (float(number) + 0.5f) * height, 0});
        // Rows below zero belong to the first quarter; with four rows each, row 9 lies in quarter
        // 2.
        const int quarter = std::max(number, 0) / rowsOfQuarter;
        for (const char* side : {"Left", "Right"}) {
            Sprite& block = *piece.find(side)->get<Sprite>();
            block.picture = quarters.at(quarter % int(quarters.size()));
            block.flipY = (number % 2 == 0) == block.flipX;  // the two sides differ
        }
    }
}

}  // namespace runners::neon_drift
