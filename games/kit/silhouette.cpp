/*
 * Darkens the models and sprites below a thing and records for each a function that restores it,
 * which lift then runs.
 */
#include "games/kit/silhouette.h"

#include "engine/draw/model.h"
#include "engine/draw/sprite.h"

void Silhouette::cover(Object& thing, Color color) {
    Surface dark;
    dark.color = color;
    for (auto& model : thing.getAllBelow<Model>(true)) {
        before.push_back([model, mesh = model->mesh, material = model->material] {
            if (!model) return;
            model->mesh = mesh;
            model->material = material;
        });
        MeshShape shape = model->mesh.shape();
        // Colours stored in the mesh would otherwise remain beside the one dark material.
        shape.colors.clear();
        shape.fixed.clear();
        model->mesh.data = nullptr;  // others may share it
        model->mesh.set(std::move(shape));
        model->material = Material(dark);
    }
    for (auto& sprite : thing.getAllBelow<Sprite>(true)) {
        before.push_back([sprite, old = sprite->color] {
            if (sprite) sprite->color = old;
        });
        sprite->color = color;
    }
}

void Silhouette::lift() {
    // The list is emptied first, so a second lift does nothing. Lift before covering the same
    // thing again: restoring runs in the order of covering.
    for (auto& back : std::exchange(before, {})) back();
}
