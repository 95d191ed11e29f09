#pragma once

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <iterator>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Core {

/// Lets texts be looked up without making a std::string.
template <class Key>
struct KeyHash : std::hash<Key> {};
template <>
struct KeyHash<std::string> : std::hash<std::string_view> {};

/// What OrderedMap and OrderedSet share: a hash table that lists its entries by place.
///
/// A new entry takes the place that was vacated last, or else the next one at the end; a walk goes by ascending place.
/// So the order follows from the calls alone and is the same on every machine. Clearing forgets all places. In the
/// steady state nothing is allocated.
///
/// Entries may be added and removed during a walk: it meets each entry that stands at a place still to come.
/// References and pointers to entries end when an entry is added.
template <class Entry, class Key, const Key& (*KeyOf)(const Entry&), class Hash, class Allocator>
class OrderedTable {
public:
    using value_type = Entry;
    using key_type = Key;
    using size_type = std::size_t;

    template <bool Const>
    class Iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Entry;
        using difference_type = std::ptrdiff_t;
        using reference = std::conditional_t<Const, const Entry&, Entry&>;
        using pointer = std::conditional_t<Const, const Entry*, Entry*>;
        using Table = std::conditional_t<Const, const OrderedTable, OrderedTable>;

        Iterator() = default;
        Iterator(Table* table, std::size_t place) : _table(table), _place(place) { SkipVacated(); }
        operator Iterator<true>() const { return {_table, _place}; }

        reference operator*() const { return *_table->_places[_place].entry; }
        pointer operator->() const { return &**this; }
        Iterator& operator++() {
            ++_place;
            SkipVacated();
            return *this;
        }
        Iterator operator++(int) {
            Iterator before = *this;
            ++*this;
            return before;
        }
        friend bool operator==(const Iterator& a, const Iterator& b) {
            return a._place == b._place || (a.IsAtEnd() && b.IsAtEnd());
        }

    private:
        bool IsAtEnd() const { return !_table || _place >= _table->_places.size(); }
        void SkipVacated() {
            while (!IsAtEnd() && !_table->_places[_place].entry) ++_place;
        }

        Table* _table = nullptr;
        std::size_t _place = 0;
    };
    using const_iterator = Iterator<true>;
    using iterator = std::conditional_t<std::is_same_v<Entry, Key>, const_iterator, Iterator<false>>;

    OrderedTable() = default;
    explicit OrderedTable(const Allocator& allocator) : _places(allocator), _buckets(allocator) {}
    OrderedTable(const OrderedTable&) = default;
    OrderedTable& operator=(const OrderedTable&) = default;
    /// Leaves the other one empty.
    OrderedTable(OrderedTable&& other) noexcept
        : _places(std::move(other._places)),
          _buckets(std::move(other._buckets)),
          _vacated(std::exchange(other._vacated, None)),
          _size(std::exchange(other._size, 0)) {}
    OrderedTable& operator=(OrderedTable&& other) {
        OrderedTable moved(std::move(other));
        _places = std::move(moved._places);
        _buckets = std::move(moved._buckets);
        _vacated = moved._vacated;
        _size = moved._size;
        return *this;
    }

    iterator begin() { return {this, 0}; }
    iterator end() { return {this, std::size_t(-1)}; }
    const_iterator begin() const { return {this, 0}; }
    const_iterator end() const { return {this, std::size_t(-1)}; }

    std::size_t size() const { return _size; }
    bool empty() const { return _size == 0; }

    template <class Like>
    iterator find(const Like& key) {
        return {this, PlaceOf(key)};
    }
    template <class Like>
    const_iterator find(const Like& key) const {
        return {this, PlaceOf(key)};
    }
    template <class Like>
    bool contains(const Like& key) const {
        return PlaceOf(key) != None;
    }

    /// Answers how many entries were removed: one or none.
    template <class Like>
    std::size_t erase(const Like& key) {
        if (_buckets.empty()) return 0;
        for (std::uint32_t* link = &Bucket(Hash()(key)); *link != None; link = &_places[*link].next) {
            const std::uint32_t place = *link;
            Place& found = _places[place];
            if (!(KeyOf(*found.entry) == key)) continue;
            *link = found.next;
            found.next = _vacated;
            _vacated = place;
            --_size;
            // The entry's end may reach back into this table.
            [[maybe_unused]] const auto last = std::exchange(found.entry, std::nullopt);
            return 1;
        }
        return 0;
    }

    /// Keeps the memory.
    void clear() {
        if (_places.empty()) return;
        auto places = std::move(_places);
        std::ranges::fill(_buckets, None);
        _vacated = None;
        _size = 0;
        // The entries' ends may reach back into this table, and even add to it.
        places.clear();
        if (_places.empty()) _places.swap(places);
    }

protected:
    /// The entry of the key, made from the arguments if there is none, and whether it was made.
    template <class Like, class... Args>
    std::pair<iterator, bool> FindOrMake(const Like& key, Args&&... args) {
        if (const std::size_t place = PlaceOf(key); place != None) return {iterator(this, place), false};
        std::uint32_t place = _vacated;
        if (place == None) {
            place = std::uint32_t(_places.size());
            _places.emplace_back().entry.emplace(std::forward<Args>(args)...);
            if (_places.size() > _buckets.size()) {
                Rehash();
                ++_size;
                return {iterator(this, place), true};
            }
        } else {
            _places[place].entry.emplace(std::forward<Args>(args)...);
            _vacated = _places[place].next;
        }
        Link(place);
        ++_size;
        return {iterator(this, place), true};
    }

private:
    static constexpr std::uint32_t None = std::uint32_t(-1);

    struct Place {
        std::optional<Entry> entry;
        std::uint32_t next = None;  ///< in the same bucket; for a vacated place, the one vacated before it
    };

    template <class Like>
    std::uint32_t PlaceOf(const Like& key) const {
        if (_buckets.empty()) return None;
        std::uint32_t place = _buckets[BucketIndex(Hash()(key))];
        while (place != None && !(KeyOf(*_places[place].entry) == key)) place = _places[place].next;
        return place;
    }
    std::size_t BucketIndex(std::size_t hash) const {
        // Standard hashes of numbers are the numbers themselves; mixing spreads ids that share their low bits.
        return (hash * 0x9E37'79B9'7F4A'7C15u >> 32) & (_buckets.size() - 1);
    }
    std::uint32_t& Bucket(std::size_t hash) { return _buckets[BucketIndex(hash)]; }
    void Link(std::uint32_t place) {
        std::uint32_t& bucket = Bucket(Hash()(KeyOf(*_places[place].entry)));
        _places[place].next = std::exchange(bucket, place);
    }
    void Rehash() {
        _buckets.assign(std::bit_ceil(std::max<std::size_t>(8, _places.size() * 2)), None);
        for (std::uint32_t place = 0; place < _places.size(); ++place) Link(place);
    }

    template <class T>
    using List = std::vector<T, typename std::allocator_traits<Allocator>::template rebind_alloc<T>>;

    List<Place> _places;
    List<std::uint32_t> _buckets;
    std::uint32_t _vacated = None;
    std::size_t _size = 0;
};

namespace Detail {
template <class Key, class Value>
const Key& FirstOf(const std::pair<const Key, Value>& entry) {
    return entry.first;
}
template <class Key>
const Key& Itself(const Key& key) {
    return key;
}
}  // namespace Detail

/// A map whose order follows from the calls alone; see OrderedTable.
template <class Key, class Value, class Hash = KeyHash<Key>, class Allocator = std::allocator<std::byte>>
class OrderedMap
    : public OrderedTable<std::pair<const Key, Value>, Key, &Detail::FirstOf<Key, Value>, Hash, Allocator> {
public:
    using mapped_type = Value;
    using typename OrderedMap::OrderedTable::iterator;

    OrderedMap() = default;
    explicit OrderedMap(const Allocator& allocator) : OrderedMap::OrderedTable(allocator) {}
    OrderedMap(std::initializer_list<std::pair<const Key, Value>> entries) {
        for (const auto& [key, value] : entries) insert_or_assign(key, value);
    }

    Value& operator[](const Key& key) { return try_emplace(key).first->second; }
    /// Throws std::out_of_range when the key is missing.
    template <class Like>
    Value& at(const Like& key) {
        return const_cast<Value&>(std::as_const(*this).at(key));
    }
    template <class Like>
    const Value& at(const Like& key) const {
        const auto found = this->find(key);
        if (found == this->end()) throw std::out_of_range("The map has no entry of this key");
        return found->second;
    }
    template <class... Args>
    std::pair<iterator, bool> try_emplace(const Key& key, Args&&... args) {
        return this->FindOrMake(key, std::piecewise_construct, std::forward_as_tuple(key),
                                std::forward_as_tuple(std::forward<Args>(args)...));
    }
    /// A key that is there keeps its place.
    template <class Like>
    std::pair<iterator, bool> insert_or_assign(const Key& key, Like&& value) {
        const auto result = try_emplace(key, std::forward<Like>(value));
        if (!result.second) result.first->second = std::forward<Like>(value);
        return result;
    }
};

/// A set whose order follows from the calls alone; see OrderedTable.
template <class Key, class Hash = KeyHash<Key>, class Allocator = std::allocator<std::byte>>
class OrderedSet : public OrderedTable<Key, Key, &Detail::Itself<Key>, Hash, Allocator> {
public:
    using typename OrderedSet::OrderedTable::iterator;

    OrderedSet() = default;
    explicit OrderedSet(const Allocator& allocator) : OrderedSet::OrderedTable(allocator) {}
    OrderedSet(std::initializer_list<Key> keys) {
        for (const Key& key : keys) insert(key);
    }

    std::pair<iterator, bool> insert(Key key) { return this->FindOrMake(key, std::move(key)); }
};

}  // namespace Core
