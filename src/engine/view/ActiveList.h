#pragma once

#include <span>
#include <vector>

namespace Engine {

/// The acting components of one kind, in no order. Joining and leaving take the same short time however many there are.
template <class T>
class ActiveList {
public:
    /// Base class of T: remembers the place in the list.
    class Member {
        friend class ActiveList;
        std::size_t _place = 0;
    };

    void Add(T& member) {
        static_cast<Member&>(member)._place = _members.size();
        _members.push_back(&member);
    }
    void Remove(T& member) {
        const std::size_t place = static_cast<Member&>(member)._place;
        _members[place] = _members.back();
        static_cast<Member&>(*_members[place])._place = place;
        _members.pop_back();
    }
    std::span<T* const> All() const { return _members; }

private:
    std::vector<T*> _members;
};

}  // namespace Engine
