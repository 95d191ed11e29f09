#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/object/Data.h"

namespace Protocol {

struct RecordSchema;

/// What all messages and records have in common: they tell their type, keep the fields that this version of the
/// schema does not know, and travel as data of events and windows.
///
/// A copy has its own fields, but shares the records in them with the original.
class Object : public Engine::Data {
public:
    const RecordSchema& Type() const { return *_schema; }

    /// Fields that arrived with unknown numbers, as they stood in the body. They are written back last.
    std::string_view UnknownFields() const { return _unknown ? std::string_view(*_unknown) : std::string_view(); }
    void KeepUnknown(std::string_view bytes);

protected:
    explicit Object(const RecordSchema& schema) : _schema(&schema) {}
    Object(const Object& other);
    Object& operator=(const Object&) = delete;

private:
    const RecordSchema* _schema;
    std::unique_ptr<std::string> _unknown;
};

/// Base of the generated type T, which brings its table as T::Schema.
template <class T>
class Record : public Object {
protected:
    Record() : Object(T::Schema) {}
};

/// The message as a T when it is one, otherwise null.
template <class T>
std::shared_ptr<T> As(const std::shared_ptr<Object>& object) {
    return object && &object->Type() == &T::Schema ? std::static_pointer_cast<T>(object) : nullptr;
}

}  // namespace Protocol
