#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Utility {

/// Twice the number of processors.
int DefaultPoolSize();

/// A bounded store of objects for reuse; what does not fit is destroyed. Any thread may take and give back.
/// Objects keep their old field values: whoever takes one sets what it uses.
template <class T>
class ObjectPool {
public:
    using Factory = std::function<std::unique_ptr<T>()>;

    explicit ObjectPool(Factory factory) : ObjectPool(std::move(factory), DefaultPoolSize()) {}
    ObjectPool(Factory factory, int size) : _factoryFunc(std::move(factory)) { SetSize(size); }

    /// A pooled object, or a new one. Nothing when the factory makes none.
    std::unique_ptr<T> Allocate() {
        {
            const std::lock_guard guard(_lock);
            if (!_items.empty()) {
                std::unique_ptr<T> object = std::move(_items.back());
                _items.pop_back();
                ++_allocateCount;
                return object;
            }
        }
        std::unique_ptr<T> made = _factoryFunc();
        const std::lock_guard guard(_lock);
        ++_allocateCount;
        if (made) ++_createdObjectCount;
        return made;
    }

    void Free(std::unique_ptr<T> object) {
        // What does not fit is destroyed after the lock is released, since its end may reach back into the pool.
        const std::lock_guard guard(_lock);
        ++_freeCount;
        if (int(_items.size()) < _size) _items.push_back(std::move(object));
    }

    int Size() const { return Read(_size); }
    /// What no longer fits is destroyed.
    void SetSize(int size) {
        if (size < 1) throw std::invalid_argument("A pool has room for at least one object");
        std::vector<std::unique_ptr<T>> dropped;
        const std::lock_guard guard(_lock);
        _size = size;
        while (int(_items.size()) > size) {
            dropped.push_back(std::move(_items.back()));
            _items.pop_back();
        }
        _items.reserve(std::size_t(size));
    }

    /// Destroys what the pool holds.
    void Clear() {
        std::vector<std::unique_ptr<T>> dropped;
        const std::lock_guard guard(_lock);
        dropped.swap(_items);
    }

    /// How many objects the pool holds now.
    int UsableCount() const {
        const std::lock_guard guard(_lock);
        return int(_items.size());
    }
    int CreatedObjectCount() const { return Read(_createdObjectCount); }
    int AllocateCount() const { return Read(_allocateCount); }
    int FreeCount() const { return Read(_freeCount); }

private:
    int Read(const int& count) const {
        const std::lock_guard guard(_lock);
        return count;
    }

    mutable std::mutex _lock;
    std::vector<std::unique_ptr<T>> _items;
    const Factory _factoryFunc;
    int _size = 0;
    int _createdObjectCount = 0;
    int _allocateCount = 0;
    int _freeCount = 0;
};

}  // namespace Utility
