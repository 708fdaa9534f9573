// What each kind of collider of space is made of.
#include <BulletCollision/CollisionShapes/btShapeHull.h>

#include "engine/draw/model.h"
#include "engine/physics/physics3d.h"

FIELDS_HERE(Collider3D)
FIELDS_HERE(BoxCollider3D)
FIELDS_HERE(SphereCollider3D)
FIELDS_HERE(CapsuleCollider3D)
FIELDS_HERE(MeshCollider3D)

namespace {
constexpr float least = 0.001f;  // half a thing without thickness
constexpr float skin = 0.005f;   // by which the solver rounds corners
constexpr int mostCorners = 64;  // of a hull that moves

template <class T>
bool note(T& known, const T& now) {
    if (known == now) return false;
    known = now;
    return true;
}

// A mesh that stands still, with its own copy of the corners.
struct Ground : btBvhTriangleMeshShape {
    std::unique_ptr<btTriangleMesh> triangles;
    // Bullet's shape keeps a mere pointer to the triangles, so they must live as long as it does.
    // The base is built before the member, so the pointer is read before it is moved away.
    explicit Ground(std::unique_ptr<btTriangleMesh> mesh)
        : btBvhTriangleMeshShape(mesh.get(), true), triangles(std::move(mesh)) {}
};
}  // namespace

bool BoxCollider3D::reshaped() { return note(known, size); }

std::shared_ptr<btCollisionShape> BoxCollider3D::shape(Vec3 scale) {
    // Mirrored scales count by their magnitude. A size of (2, 0, 1) gives halves of (1, 0.001,
    // 0.5), and the margin below shrinks to 0.0005 to stay within the thinnest.
    Vec3 half = glm::max(glm::abs(size * scale) * 0.5f, Vec3(least));
    auto box = std::make_shared<btBoxShape>(bullet(half));
    box->setMargin(std::min({skin, half.x * 0.5f, half.y * 0.5f, half.z * 0.5f}));
    return box;
}

bool SphereCollider3D::reshaped() { return note(known, radius); }

std::shared_ptr<btCollisionShape> SphereCollider3D::shape(Vec3 scale) {
    // A sphere stays round under an uneven scale by taking the greatest of the three.
    return std::make_shared<btSphereShape>(std::max(radius * std::max({scale.x, scale.y, scale.z}), least));
}

bool CapsuleCollider3D::reshaped() { return note(known, std::tuple(radius, height, axis)); }

std::shared_ptr<btCollisionShape> CapsuleCollider3D::shape(Vec3 scale) {
    int along = int(axis);
    // The radius grows by the greater scale of the two axes across; along y, 1, these are 2 and 0.
    float thick = std::max(radius * std::max(scale[(along + 1) % 3], scale[(along + 2) % 3]), least);
    // Bullet wants the length between the centers of the round ends: height 2 with radius 0.5
    // leaves 1. A height below two radii leaves 0, a plain sphere.
    float middle = std::max(height * scale[along] - 2 * thick, 0.0f);
    if (axis == CapsuleAxis::x) return std::make_shared<btCapsuleShapeX>(thick, middle);
    if (axis == CapsuleAxis::z) return std::make_shared<btCapsuleShapeZ>(thick, middle);
    return std::make_shared<btCapsuleShape>(thick, middle);
}

bool MeshCollider3D::reshaped() {
    // The collider's own mesh goes before that of a model on the same object.
    Ref<Model> model = mesh ? Ref<Model>() : get<Model>();
    const Mesh& now = model ? model->mesh : mesh;
    // Whether it falls matters as much as the mesh, since shape builds a convex hull for one and
    // triangles for the other.
    if (known == now && knownFalls == falls()) return false;
    known = now;
    knownFalls = falls();
    return true;
}

std::shared_ptr<btCollisionShape> MeshCollider3D::shape(Vec3) {
    if (!known || known.shape().triangles.empty()) return nullptr;
    const MeshShape& from = known.shape();
    // Corners as its turn sees them, so that mirrored and stretched ones are right too.
    glm::mat3 place = glm::mat3_cast(glm::conjugate(object().turn())) * glm::mat3(object().matrix());
    // Bullet moves convex shapes but expects triangle meshes to stand still, so a falling mesh
    // loses its hollows.
    if (knownFalls) {
        auto hull = std::make_shared<btConvexHullShape>();
        // The false puts off measuring the hull until all corners are in.
        for (Vec3 corner : from.corners) hull->addPoint(bullet(place * corner), false);
        hull->recalcLocalAabb();
        if (hull->getNumPoints() > mostCorners) {
            // Samples the hull in a fixed set of directions, so the smaller one comes close to it
            // but is not exact.
            btShapeHull fewer(hull.get());
            fewer.buildHull(0);
            hull = std::make_shared<btConvexHullShape>(
                reinterpret_cast<const btScalar*>(fewer.getVertexPointer()), fewer.numVertices());
        }
        hull->setMargin(skin);
        return hull;
    }
    auto triangles = std::make_unique<btTriangleMesh>();
    // Leftover numbers that make no whole triangle are ignored: 7 give two triangles.
    for (size_t i = 0; i + 2 < from.triangles.size(); i += 3) {
        auto corner = [&](size_t number) { return bullet(place * from.corners[from.triangles[i + number]]); };
        triangles->addTriangle(corner(0), corner(1), corner(2));
    }
    auto ground = std::make_shared<Ground>(std::move(triangles));
    ground->setMargin(skin);
    return ground;
}
