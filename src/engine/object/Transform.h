#pragma once

#include <span>
#include <vector>

#include "engine/maths/Quaternion.h"
#include "engine/maths/Vector.h"
#include "engine/object/Component.h"

namespace Engine {

class RectTransform;

/// What stays as it is when an object gets a new parent.
enum class Keep { WorldPlacement, LocalPlacement };

/// Place of a scene object and its links to parent and children. Every scene object has exactly one.
/// The order of siblings is the order in which widgets are drawn and laid out.
class Transform : public Component {
public:
    /// This as a rectangle of the interface, or null.
    virtual RectTransform* AsRect() { return nullptr; }

    // Local placement.
    const Vector3& LocalPosition() const { return _localPosition; }
    const Quaternion& LocalRotation() const { return _localRotation; }
    const Vector3& LocalScale() const { return _localScale; }
    Vector3 LocalEulerAngles() const { return _localRotation.EulerAngles(); }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(const Vector3& scale);
    void SetLocalEulerAngles(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }

    // Placement in the world.
    const Vector3& Position() const { return World().position; }
    const Quaternion& Rotation() const { return World().rotation; }
    /// The lengths of the world axes; only a hint when a parent is scaled unevenly and this is turned.
    Vector3 WorldScale() const;
    Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetEulerAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
    void LookAt(const Vector3& point, const Vector3& up = Vector3::Up());

    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }

    /// Points take rotation, scale and position into account, vectors rotation and scale, directions only the rotation.
    Vector3 ToWorld(const Vector3& localPoint) const;
    Vector3 ToLocal(const Vector3& worldPoint) const;
    Vector3 VectorToWorld(const Vector3& vector) const;
    Vector3 VectorToLocal(const Vector3& vector) const;
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }
    Vector3 DirectionToLocal(const Vector3& direction) const { return Rotation().Inverse() * direction; }

    /// Whether it or one above it was placed anew since the flag was last cleared. True at first.
    bool HasChanged() const { return _changed; }
    void ClearChanged();

    // Hierarchy.
    Transform* Parent() const { return _parent; }
    /// Null makes it a root of its scene. A parent below this object is refused with std::logic_error.
    void SetParent(Transform* parent, Keep keep = Keep::WorldPlacement);
    std::span<Transform* const> Children() const { return _children; }
    int ChildCount() const { return int(_children.size()); }
    Transform* Child(int index) const { return _children.at(std::size_t(index)); }
    /// The descendant at a path of names ("Panel/Title"), inactive ones included, or null.
    Transform* Find(std::string_view path) const;
    bool IsBelow(const Transform& other) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();

protected:
    /// For kinds of transform that derive the local position from something else: they place themselves with Place.
    virtual void OnLocalPositionSet() {}
    void Place(const Vector3& localPosition);
    virtual void OnParentChanged() {}
    /// The parent's rectangle changed; see TellChildrenOfRect.
    virtual void OnParentRectChanged() {}
    void TellChildrenOfRect();
    /// A child came, went or changed its place among its siblings.
    virtual void OnChildrenChanged() {}

private:
    friend class SceneObject;

    struct Placement {
        Vector3 position;
        Quaternion rotation;
        Vector3 right, up, forward;  ///< the local axes in the world, scale included
    };

    const Placement& World() const;
    void Invalidate();
    std::vector<Transform*>& Siblings() const;

    Vector3 _localPosition, _localScale = Vector3::One();
    Quaternion _localRotation;
    // While a placement is out of date, so are those of all descendants.
    mutable Placement _world;
    mutable bool _worldValid = false;
    bool _changed = true;  ///< always while the placement is out of date
    Transform* _parent = nullptr;
    std::vector<Transform*> _children;
};

}  // namespace Engine
