#pragma once
// What there is to trace in the chosen category, and what the child has done of it.
#include "engine/base/json.h"
#include "engine/world/content.h"
#include "engine/world/object.h"

namespace literacy::tracing_book {

class ETB_ShapesManager : public Component {
public:
    struct Shape {
        std::string gameTemplate;  // what is written: the stroke font makes the shape of it
        std::string picture, clip;
        RECORD(gameTemplate, picture, clip)
    };
    Data<std::vector<Shape>> shapes;  // IDs count from 1
    std::string shapeLabel = "Shape";
    std::string shapePrefix = "Shape";  // of its stored keys
    std::string sceneName;              // for the back key

    static inline std::string shapesManagerReference = "UShapesManager";  // the one in use

    int count() const { return shapes ? int(shapes->size()) : 0; }
    const Shape& withID(int ID) const { return shapes->at(ID - 1); }
    FIELDS(shapes, shapeLabel, shapePrefix, sceneName)
};

// Gives its scene the catalogue in use.
class ETB_SingletonManager : public Component {
public:
    std::vector<Ref<Object>> ShapeCatalogues;
    static inline Ref<ETB_ShapesManager> ShapeReference;

    void created() override;
    FIELDS(ShapeCatalogues)
};

// The stored progress in one catalogue.
class ETB_DataManager {
public:
    explicit ETB_DataManager(const ETB_ShapesManager& catalogue) : prefix(catalogue.shapePrefix) {}

    // A stroke of a shape, or of one letter of a word.
    struct PathID {
        int shapeID, compundID, from, to;
    };

    std::string GetStarsStrKey(int ID) const;
    std::string GetLockedStrKey(int ID) const;
    std::string GetPathStrKey(PathID path) const;

    void SaveShapeStars(int ID, int stars) const;
    int GetShapeStars(int ID) const;
    void SaveShapeLockedStatus(int ID, bool isLocked) const;
    bool IsShapeLocked(int ID) const;
    void SaveShapePathColor(PathID path, Color color) const;
    std::optional<Color> GetShapePathColor(PathID path) const;  // none while it was never traced

    bool isFrontier(int ID) const;  // of an open shape: the child has not got beyond it

private:
    std::string prefix;
};

}  // namespace literacy::tracing_book
