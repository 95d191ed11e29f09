#pragma once

#include <string_view>

namespace Engine {

class FieldBase;

/// Something with declared fields: a component, or a record inside one. The fields are linked in the order of their
/// declaration, those of base classes first.
class FieldOwner {
public:
    FieldOwner() = default;
    /// A copy's own fields enrol themselves.
    FieldOwner(const FieldOwner&) {}
    FieldOwner& operator=(const FieldOwner&) { return *this; }

    FieldBase* FirstField() const { return _first; }
    /// The field of this name, or null.
    FieldBase* FindField(std::string_view name) const;

private:
    friend class FieldBase;

    FieldBase* _first = nullptr;
    FieldBase* _last = nullptr;
};

}  // namespace Engine
