#pragma once

#include <cstdint>
#include <type_traits>
#include <utility>

namespace Engine {

class Tracked;

/// What is left of a tracked object when it is gone: enough for every Ref to notice.
struct Life {
    std::uint32_t refs = 1;
    /// Counts up when a pool lends the object and again when it comes back, so it is odd while lent.
    std::uint32_t loan = 0;
    bool alive = true;

    void Retain() { ++refs; }
    void Release() {
        if (--refs == 0) Free();
    }

private:
    void Free();
};

/// Base of everything that others may outlive: scene objects, components, subsystems, windows.
/// Main thread only, like everything that it tracks.
class Tracked {
public:
    Tracked() : _life(new Life) {}
    Tracked(const Tracked&) : Tracked() {}
    Tracked& operator=(const Tracked&) { return *this; }
    virtual ~Tracked() {
        EndLife();
        _life->Release();
    }

    Life& GetLife() const { return *_life; }
    bool IsAlive() const { return _life->alive; }

protected:
    /// From here on every reference reads as empty, though the memory may stay for a while.
    void EndLife() { _life->alive = false; }

private:
    Life* _life;
};

/// A reference that reads as empty once its object is destroyed.
///
/// An object lent by a pool (see SceneObject::BeginLoan) ends for its borrowers when it is given back: a Ref taken
/// while it was lent reads as empty then, although the object lives on. A reference inside the object's own
/// tree must outlast that: take it with Ref<T>::Lasting, as declared fields do by themselves.
///
/// T is a tracked class or an interface that tracked classes implement.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : Ref(object, true) {}
    Ref(T& object) : Ref(&object, true) {}

    static Ref Lasting(T* object) { return Ref(object, false); }

    Ref(const Ref& other) : _object(other._object), _life(other._life), _loan(other._loan) {
        if (_life) _life->Retain();
    }
    Ref(Ref&& other) noexcept
        : _object(std::exchange(other._object, nullptr)),
          _life(std::exchange(other._life, nullptr)),
          _loan(other._loan) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : _object(other._object), _life(other._life), _loan(other._loan) {
        if (_life) _life->Retain();
    }
    Ref& operator=(Ref other) noexcept {
        std::swap(_object, other._object);
        std::swap(_life, other._life);
        std::swap(_loan, other._loan);
        return *this;
    }
    ~Ref() {
        if (_life) _life->Release();
    }

    /// The object, or null when there is none or it is gone.
    T* Get() const { return _life && _life->alive && (_loan == 0 || _loan == _life->loan) ? _object : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    operator T*() const { return Get(); }

    /// Whether an object was ever set, gone or not.
    bool WasSet() const { return _life != nullptr; }

private:
    template <class U>
    friend class Ref;

    Ref(T* object, bool endsWithLoan) : _object(object) {
        if (!object) return;
        if constexpr (std::is_convertible_v<T*, const Tracked*>)
            _life = &static_cast<const Tracked*>(object)->GetLife();
        else
            _life = &dynamic_cast<const Tracked&>(*object).GetLife();
        if (endsWithLoan && _life->loan % 2 == 1) _loan = _life->loan;
        _life->Retain();
    }

    T* _object = nullptr;
    Life* _life = nullptr;
    std::uint32_t _loan = 0;
};

}  // namespace Engine
