#pragma once
// Puts objects together from a scene or template file. Nothing is shown and no hook runs.
#include <map>
#include <unordered_map>

#include "engine/world/fields.h"
#include "engine/world/world.h"

class SceneBuilder : public ContentReader {
public:
    // The roots of a scene, or the one root of a template. Throws ContentError and leaves nothing behind.
    std::vector<Object*> build(const std::string& file);
    ~SceneBuilder() override;

    std::string fileOf(const Node& at) const override { return scopes[at.scope].file; }
    std::string folderOf(const Node& at) const override { return scopes[at.scope].folder; }
    Target* findTarget(const Node& path, std::string_view className) override;
    Target* findBearer(const Node& at, std::string_view className) override;

private:
    // One use of a file. Names written in it are looked up among its objects first, then where it was used.
    struct Scope {
        std::string file, folder;
        int above = -1;
        int first = 0, end = 1 << 30;  // its objects in `places`
    };
    // An object in the order of the file; templates stand here too, though they hang below nothing.
    struct Place {
        Object* object;
        int above, end;
        const Node* settings;
    };

    int addScope(const ContentFile& file, int above);
    const Node& expand(const Node& settings);
    void merge(Node& base, const Node& over);
    void addObject(const std::string& name, const Node& settings, int above);
    void addChildren(const Node& list, int above);
    void placeObject(Object& object, const Node& settings);
    void placeRectangle(Rectangle& rectangle, const Node& settings);
    void readComponents(const Place& place);
    void readComponent(Component& component, const Node& settings);
    Object* findObject(std::string_view path, int scope) const;
    Object* findIn(std::string_view path, const Scope& scope) const;

    std::vector<Scope> scopes;
    std::vector<Place> places;
    std::unordered_multimap<std::string_view, int> byName;
    std::vector<std::unique_ptr<Node>> expanded;
    std::vector<Object*> roots, templates;
    Component* current = nullptr;
    bool finished = false;
};

// A content file as it stands, read once while the sources stay the same.
std::shared_ptr<const ContentFile> openContent(const std::string& file);
