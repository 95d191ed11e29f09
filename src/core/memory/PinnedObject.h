#pragma once

#include <memory>
#include <type_traits>

namespace Utility::MemoryManagement {

/// A plain value that stays at one address, so that other code can read and write it there.
template <class T>
requires std::is_trivially_copyable_v<T>
class PinnedObject {
public:
    T ManangedObject() const { return *_pinned; }
    void SetManangedObject(const T& value) { *_pinned = value; }
    /// Null once the object was disposed.
    T* Pointer() const { return _pinned.get(); }
    /// Gives the memory back early. Doing so again does nothing.
    void Dispose() { _pinned.reset(); }

private:
    std::unique_ptr<T> _pinned = std::make_unique<T>();
};

}  // namespace Utility::MemoryManagement
