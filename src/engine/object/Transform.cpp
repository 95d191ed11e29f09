/*
 * Keeps each transform's placement relative to its parent and derives the world placement only
 * when asked. Changes go down the tree, where Invalidate marks cached placements as out of date;
 * World climbs up through the parents to compute them again. World setters convert to local values
 * and go through the local setters. The tree itself is held in the lists that Siblings returns,
 * whose order is the sibling order.
 */
#include "engine/object/Transform.h"

#include <algorithm>
#include <stdexcept>

#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"

namespace Engine {

ENGINE_COMPONENT(Transform);

void Transform::SetLocalPosition(const Vector3& position) {
    Place(position);
    OnLocalPositionSet();
}

// Unlike SetLocalPosition, this does not call OnLocalPositionSet.
void Transform::Place(const Vector3& localPosition) {
    _localPosition = localPosition;
    Invalidate();
}

void Transform::TellChildrenOfRect() {
    for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->OnParentRectChanged();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    _localRotation = rotation;
    Invalidate();
}

void Transform::SetLocalScale(const Vector3& scale) {
    _localScale = scale;
    Invalidate();
}

const Transform::Placement& Transform::World() const {
    if (_worldValid) return _world;
    _worldValid = true;
    const auto axes = [this](const auto& turn) {
        _world.right = turn(_localRotation * Vector3::Right()) * _localScale.x;
        _world.up = turn(_localRotation * Vector3::Up()) * _localScale.y;
        _world.forward = turn(_localRotation * Vector3::Forward()) * _localScale.z;
    };
    if (!_parent) {
        _world.position = _localPosition;
        _world.rotation = _localRotation;
        axes([](const Vector3& v) { return v; });
        return _world;
    }
    // This also makes the parent's placement valid, so a valid child has valid parents all the way
    // up. Invalidate relies on that.
    const Placement& parent = _parent->World();
    const auto byParent = [&parent](const Vector3& v) {
        return parent.right * v.x + parent.up * v.y + parent.forward * v.z;
    };
    // The parent's axes carry its scale: with the parent at (10, 0, 0), unrotated and scaled by 2,
    // a local (1, 0, 0) lands at (12, 0, 0).
    _world.position = parent.position + byParent(_localPosition);
    _world.rotation = parent.rotation * _localRotation;
    axes(byParent);
    return _world;
}

void Transform::Invalidate() {
    // If this placement is out of date, so are all below it, and the walk can stop here.
    if (!_worldValid) return;
    _worldValid = false;
    _changed = true;
    for (Transform* child : _children) child->Invalidate();
}

void Transform::ClearChanged() {
    World();  // the next change passes over placements that are out of date
    _changed = false;
}

// Lengths are never negative, so a mirrored axis with scale -2 reads as 2.
Vector3 Transform::WorldScale() const {
    const Placement& world = World();
    return {Length(world.right), Length(world.up), Length(world.forward)};
}

void Transform::SetPosition(const Vector3& position) {
    SetLocalPosition(_parent ? _parent->ToLocal(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) {
    // Undoes the parent's rotation from the left, because World puts it on the left of the local
    // one.
    SetLocalRotation(_parent ? _parent->Rotation().Inverse() * rotation : rotation);
}

void Transform::LookAt(const Vector3& point, const Vector3& up) {
    SetRotation(Quaternion::LookRotation(point - Position(), up));
}

Vector3 Transform::ToWorld(const Vector3& localPoint) const {
    return Position() + VectorToWorld(localPoint);
}

Vector3 Transform::ToLocal(const Vector3& worldPoint) const {
    return VectorToLocal(worldPoint - Position());
}

Vector3 Transform::VectorToWorld(const Vector3& v) const {
    const Placement& world = World();
    return world.right * v.x + world.up * v.y + world.forward * v.z;
}

// Solves for the three axes by Cramer's rule, which also holds when they are skewed. With right
// (2, 0, 0) and unit up and forward, the volume is 2, and (6, 0, 0) gives 6 / 2 = 3 along x.
Vector3 Transform::VectorToLocal(const Vector3& v) const {
    const Placement& world = World();
    const Vector3 upForward = Cross(world.up, world.forward);
    const float volume = Dot(world.right, upForward);
    // An axis scaled to zero leaves nothing to divide by, so the answer is the zero vector.
    if (volume == 0) return {};
    return Vector3{Dot(v, upForward), Dot(v, Cross(world.forward, world.right)), Dot(v, Cross(world.right, world.up))} /
           volume;
}

// The answer changes with _parent and with the scene, so take a transform out of its list before
// changing either.
std::vector<Transform*>& Transform::Siblings() const {
    return _parent ? _parent->_children : GetObject().GetScene()._roots;
}

void Transform::SetParent(Transform* parent, Keep keep) {
    // A parent that is gone counts as none, which makes the object a root of its present scene.
    if (parent && !parent->IsAlive()) parent = nullptr;
    // An object whose end has begun stays where it is, since it ends with its parent.
    if (parent == _parent || GetObject()._ended) return;
    // Checked before anything changes, so the tree is intact when this throws.
    if (parent && (parent == this || parent->IsBelow(*this)))
        throw std::logic_error("\"" + GetObject().Name() + "\" cannot become a child of itself");
    // Read while the old parent still applies.
    const Vector3 position = Position(), scale = WorldScale();
    const Quaternion rotation = Rotation();

    std::erase(Siblings(), this);
    Transform* const before = _parent;
    _parent = parent;
    // Comes before the transform is listed again; without a parent the object stays in its scene.
    if (parent) GetObject().MoveToScene(parent->GetObject().GetScene());
    Siblings().push_back(this);
    Invalidate();
    if (keep == Keep::WorldPlacement) {
        const Vector3 outer = parent ? parent->WorldScale() : Vector3::One();
        const auto divide = [](float a, float b) { return b == 0 ? 0 : a / b; };
        // A world scale of 6 below an outer scale of 2 becomes 3. WorldScale has lost the signs,
        // so they come from the old local scale. An outer scale of 0 gives 0.
        _localScale = {std::copysign(divide(scale.x, outer.x), _localScale.x),
                       std::copysign(divide(scale.y, outer.y), _localScale.y),
                       std::copysign(divide(scale.z, outer.z), _localScale.z)};
        SetRotation(rotation);
        SetPosition(position);
    }
    if (before) before->OnChildrenChanged();
    if (parent) parent->OnChildrenChanged();
    OnParentChanged();
    // Last, when all links are in place, since the new parent may differ in activity and hooks may
    // run here.
    GetObject().UpdateActivity();
}

Transform* Transform::Find(std::string_view path) const {
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (Transform* child : _children) {
        if (child->GetObject().Name() != name) continue;
        if (slash == std::string_view::npos) return child;
        // Names may repeat: for "Arm/Hand", an Arm without a Hand is passed over and the next Arm
        // is tried.
        if (Transform* found = child->Find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

// A transform is not below itself, so SetParent tests that case separately.
bool Transform::IsBelow(const Transform& other) const {
    for (const Transform* above = _parent; above; above = above->_parent)
        if (above == &other) return true;
    return false;
}

int Transform::SiblingIndex() const {
    const auto& siblings = Siblings();
    return int(std::ranges::find(siblings, this) - siblings.begin());
}

void Transform::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    const auto from = std::ranges::find(siblings, this);
    if (from == siblings.end()) return;  // ended a moment ago
    // Clamped, so a negative index means the first place and one that is too large the last.
    const auto to = siblings.begin() + std::clamp(index, 0, int(siblings.size()) - 1);
    if (from == to) return;
    // Rotating shifts only those in between: moving A to index 2 in A, B, C, D gives B, C, A, D.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    if (_parent) _parent->OnChildrenChanged();
}

void Transform::SetAsLastSibling() {
    SetSiblingIndex(int(Siblings().size()) - 1);
}

}  // namespace Engine
