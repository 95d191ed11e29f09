#pragma once

#include <algorithm>
#include <list>
#include <stdexcept>
#include <utility>

/// A linked list that keeps the nodes of removed values for the next ones, so that a list in steady use allocates
/// nothing.
template <class T>
class LinkedListPool {
public:
    using value_type = T;
    using const_iterator = typename std::list<T>::const_iterator;
    using Node = typename std::list<T>::iterator;

    Node AddFirst(T value) { return Add(_list.begin(), std::move(value)); }
    Node AddLast(T value) { return Add(_list.end(), std::move(value)); }

    /// Removes the first node that holds the value; answers whether there was one.
    bool Remove(const T& value) {
        const Node found = std::ranges::find(_list, value);
        if (found == _list.end()) return false;
        Remove(found);
        return true;
    }
    /// The node must be one of this list.
    void Remove(Node node) { _spares.splice(_spares.end(), _list, node); }
    void RemoveFirst() { Remove(Existing(_list.begin())); }
    void RemoveLast() { Remove(Existing(_list.empty() ? _list.end() : std::prev(_list.end()))); }
    void Clear() { _spares.splice(_spares.end(), _list); }

    Node begin() { return _list.begin(); }
    Node end() { return _list.end(); }
    const_iterator begin() const { return _list.begin(); }
    const_iterator end() const { return _list.end(); }
    std::size_t size() const { return _list.size(); }
    bool empty() const { return _list.empty(); }
    T& front() { return *Existing(_list.begin()); }
    T& back() { return *std::prev(Existing(_list.end())); }

private:
    Node Add(Node place, T value) {
        if (_spares.empty()) return _list.insert(place, std::move(value));
        const Node node = _spares.begin();
        *node = std::move(value);
        _list.splice(place, _spares, node);
        return node;
    }
    Node Existing(Node node) {
        if (_list.empty()) throw std::logic_error("The list is empty");
        return node;
    }

    std::list<T> _list;
    std::list<T> _spares;  ///< the one to use next comes first
};
