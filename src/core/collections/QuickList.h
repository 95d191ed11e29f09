/*
 * Wraps a vector in a list with checked indexes, searches, sorting and walks that notice changes.
 * Most index and range arguments pass through Element, CheckPlace or CheckRange before the vector
 * is touched, and the shorter overloads pass on to the fullest form. Methods that add, remove or
 * reorder elements raise _version, which each Enumerator compares with its own copy. Writing
 * through operator[] or BackingArray leaves the version alone, so a walk does not notice it.
 * Spans, references and pointers into the list are invalid once its storage is reallocated.
 */
#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <iterator>
#include <ranges>
#include <span>
#include <stdexcept>
#include <utility>
#include <vector>

/// A growing list whose elements can also be read and written in place, without checks, through BackingArray.
///
/// Indexes and ranges are checked: std::out_of_range names the argument that is wrong. A walk notices when elements
/// come, go or change their places: its next step throws std::logic_error.
template <class T>
class QuickList {
public:
    using Predicate = std::function<bool(const T&)>;
    /// Negative when the first stands before the second, 0 when the order between them is open.
    using Comparison = std::function<int(const T&, const T&)>;

    QuickList() = default;
    explicit QuickList(int capacity) {
        if (capacity < 0) throw std::out_of_range("capacity");
        _items.reserve(std::size_t(capacity));
    }
    // QuickList itself is excluded so that this template does not compete with the copy and move
    // constructors.
    template <std::ranges::input_range Range>
    requires(!std::same_as<std::remove_cvref_t<Range>, QuickList>) explicit QuickList(const Range& collection) {
        AddRange(collection);
    }

    std::span<T> BackingArray() { return _items; }
    std::span<const T> AsReadOnly() const { return _items; }
    int Count() const { return int(_items.size()); }
    int Capacity() const { return int(_items.capacity()); }
    void SetCapacity(int capacity) {
        if (capacity < Count()) throw std::out_of_range("The capacity is below the count");
        // A vector's reserve cannot shrink it, so the elements move into a new one. Spans and
        // pointers into the old storage become invalid, but the version stays, because a walk goes
        // by index and finds the same elements.
        std::vector<T> items;
        items.reserve(std::size_t(capacity));
        std::ranges::move(_items, std::back_inserter(items));
        _items.swap(items);
    }
    void TrimExcess() { SetCapacity(Count()); }

    T& operator[](int index) { return _items[Element(index)]; }
    const T& operator[](int index) const { return _items[Element(index)]; }

    void Add(T item) { Insert(Count(), std::move(item)); }
    // The item is taken by value, so an element of this same list can be passed even though
    // growing moves the storage. An index equal to Count() appends.
    void Insert(int index, T item) {
        CheckPlace(index);
        Grow(1);
        _items.insert(_items.begin() + index, std::move(item));
        ++_version;
    }
    template <std::ranges::input_range Range>
    void AddRange(const Range& collection) {
        InsertRange(Count(), collection);
    }
    template <std::ranges::input_range Range>
    void InsertRange(int index, const Range& collection) {
        // The place is checked before the collection is read, so a wrong index throws before an
        // input that can be read only once is used up.
        CheckPlace(index);
        std::vector<T> added;  // the list may be inserted into itself
        for (const T& item : collection) added.push_back(item);
        Grow(added.size());
        _items.insert(_items.begin() + index, std::move_iterator(added.begin()), std::move_iterator(added.end()));
        ++_version;
    }

    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void RemoveAt(int index) {
        _items.erase(_items.begin() + std::ptrdiff_t(Element(index)));
        ++_version;
    }
    void RemoveRange(int index, int count) {
        CheckRange(index, count);
        // An empty range leaves the version alone, so a running walk goes on.
        if (count == 0) return;
        _items.erase(_items.begin() + index, _items.begin() + index + count);
        ++_version;
    }
    /// Answers how many were removed.
    int RemoveAll(const Predicate& match) {
        const int removed = int(std::erase_if(_items, match));
        if (removed > 0) ++_version;
        return removed;
    }
    /// Keeps the capacity.
    void Clear() {
        _items.clear();
        ++_version;
    }

    // Searches answer -1, or null, when there is no such element. Those with a start go from there to the end, and the
    // last-index forms from there to the beginning.
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    // A start equal to Count() is allowed and searches an empty range, which gives -1.
    int IndexOf(const T& item, int index = 0) const { return FindIndex(index, EqualTo(item)); }
    int IndexOf(const T& item, int index, int count) const { return FindIndex(index, count, EqualTo(item)); }
    int LastIndexOf(const T& item) const { return FindLastIndex(EqualTo(item)); }
    int LastIndexOf(const T& item, int index) const { return FindLastIndex(index, EqualTo(item)); }
    int LastIndexOf(const T& item, int index, int count) const { return FindLastIndex(index, count, EqualTo(item)); }

    bool Exists(const Predicate& match) const { return FindIndex(match) >= 0; }
    // The pointer refers to the element inside the list, so it must not be kept across calls that
    // add, remove or reorder elements.
    const T* Find(const Predicate& match) const { return Pointer(FindIndex(match)); }
    const T* FindLast(const Predicate& match) const { return Pointer(FindLastIndex(match)); }
    int FindIndex(const Predicate& match) const { return FindIndex(0, match); }
    int FindIndex(int index, const Predicate& match) const {
        CheckPlace(index);
        return FindIndex(index, Count() - index, match);
    }
    int FindIndex(int index, int count, const Predicate& match) const {
        const std::span<const T> range = Range(index, count);
        const auto found = std::ranges::find_if(range, match);
        return found == range.end() ? -1 : index + int(found - range.begin());
    }
    // The empty list is answered here, because the form with a start demands an existing element
    // and would throw.
    int FindLastIndex(const Predicate& match) const { return _items.empty() ? -1 : FindLastIndex(Count() - 1, match); }
    int FindLastIndex(int index, const Predicate& match) const { return FindLastIndex(index, index + 1, match); }
    // The range ends at index and reaches back over count elements: index 5 with count 3 looks at
    // 5, 4 and 3. A count above index + 1 would start below 0 and throws std::out_of_range.
    int FindLastIndex(int index, int count, const Predicate& match) const {
        Element(index);
        const std::span<const T> range = Range(index - count + 1, count);
        for (std::size_t i = range.size(); i-- > 0;)
            if (match(range[i])) return index - count + 1 + int(i);
        return -1;
    }
    bool TrueForAll(const Predicate& match) const { return std::ranges::all_of(_items, match); }
    /// The place of the item in the sorted list; the complement (~) of the place where it belongs when it is missing.
    int BinarySearch(const T& item) const { return BinarySearch(0, Count(), item, std::less<T>()); }
    template <class Less>
    int BinarySearch(const T& item, Less less) const {
        return BinarySearch(0, Count(), item, less);
    }
    // The range must already be sorted by the same less. In 10, 20, 30 a search for 25 stops at
    // place 2 and returns ~2 = -3; applying ~ again gives 2, where Insert keeps the order. The
    // complement is negative even for place 0, so it differs from a hit there.
    template <class Less>
    int BinarySearch(int index, int count, const T& item, Less less) const {
        const std::span<const T> range = Range(index, count);
        const auto found = std::ranges::lower_bound(range, item, less);
        const int place = index + int(found - range.begin());
        return found != range.end() && !less(item, *found) ? place : ~place;
    }

    template <class Converter>
    auto ConvertAll(const Converter& converter) const {
        QuickList<std::decay_t<std::invoke_result_t<Converter, const T&>>> converted(Count());
        for (const T& item : _items) converted.Add(converter(item));
        return converted;
    }
    template <class Action>
    void ForEach(const Action& action) const {
        // Walks through the Enumerator, so an action that adds or removes elements makes the next
        // step throw.
        for (const T& item : *this) action(item);
    }
    QuickList GetRange(int index, int count) const { return QuickList(Range(index, count)); }
    std::vector<T> ToArray() const { return _items; }
    /// Throws std::invalid_argument when the target is too short.
    void CopyTo(std::span<T> array) const { CopyTo(0, array, Count()); }
    void CopyTo(int index, std::span<T> array, int count) const {
        // The range is checked first, then the target's length, so nothing is copied when either
        // is wrong.
        const std::span<const T> range = Range(index, count);
        if (range.size() > array.size()) throw std::invalid_argument("The array is too short for the list");
        std::ranges::copy(range, array.begin());
    }
    void Reverse() { Reverse(0, Count()); }
    void Reverse(int index, int count) {
        std::ranges::reverse(Range(index, count));
        ++_version;
    }

    // The order of equal elements is not kept.
    void ArraySort() { ArraySort(0, Count(), std::less<T>()); }
    void ArraySort(const Comparison& comparison) {
        // Only the sign of the comparison counts. It must order the elements consistently, as
        // std::ranges::sort requires.
        ArraySort(0, Count(), [&](const T& a, const T& b) { return comparison(a, b) < 0; });
    }
    template <class Less>
    void ArraySort(int index, int count, Less less) {
        std::ranges::sort(Range(index, count), less);
        ++_version;
    }

    // List is the list type or its const form, which decides whether the walk hands out writable
    // references. It holds a pointer and an index, so the list must outlive it and stay at its
    // address.
    template <class List>
    class Enumerator {
    public:
        using iterator_category = std::input_iterator_tag;
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using reference = decltype(std::declval<List&>()[0]);

        Enumerator() = default;
        explicit Enumerator(List& list) : _list(&list), _version(list._version) {}

        reference operator*() const { return (*_list)[_next]; }
        Enumerator& operator++() {
            // The check comes before the step and the comparison with the end, so even a change
            // made at the last element is reported. Leaving the loop right after the change avoids
            // the exception.
            if (_list->_version != _version)
                throw std::logic_error("Collection was modified; enumeration operation may not execute.");
            ++_next;
            return *this;
        }
        void operator++(int) { ++*this; }
        friend bool operator==(const Enumerator& a, std::default_sentinel_t) { return a._next >= a._list->Count(); }

    private:
        List* _list = nullptr;
        int _next = 0;
        int _version = 0;
    };
    auto begin() { return Enumerator<QuickList>(*this); }
    auto begin() const { return Enumerator<const QuickList>(*this); }
    std::default_sentinel_t end() const { return {}; }

private:
    static Predicate EqualTo(const T& item) {
        // Holds a reference to the item, so the predicate may be used only while the item lives,
        // as in the searches that pass it straight on.
        return [&item](const T& other) { return other == item; };
    }
    const T* Pointer(int index) const { return index < 0 ? nullptr : &_items[std::size_t(index)]; }

    std::size_t Element(int index) const {
        if (index < 0 || index >= Count()) throw std::out_of_range("index");
        return std::size_t(index);
    }
    // Unlike Element, this accepts Count(), the place behind the last element.
    void CheckPlace(int index) const {
        if (index < 0 || index > Count()) throw std::out_of_range("index");
    }
    void CheckRange(int index, int count) const {
        if (index < 0) throw std::out_of_range("index");
        if (count < 0) throw std::out_of_range("count");
        // Subtracting avoids the overflow that index + count could have. An index beyond the end
        // makes the right side negative, so even a count of 0 throws.
        if (count > Count() - index) throw std::invalid_argument("index and count exceed length of list");
    }
    std::span<T> Range(int index, int count) {
        CheckRange(index, count);
        return std::span(_items).subspan(std::size_t(index), std::size_t(count));
    }
    std::span<const T> Range(int index, int count) const {
        CheckRange(index, count);
        return std::span(_items).subspan(std::size_t(index), std::size_t(count));
    }

    // Reserves at least double the old capacity when space runs out, so repeated adding does not
    // reallocate each time: single adds take the capacity from 0 to 4, and the fifth element takes
    // it to 8.
    void Grow(std::size_t added) {
        constexpr std::size_t DefaultCapacity = 4;
        const std::size_t needed = _items.size() + added;
        if (needed > _items.capacity()) _items.reserve(std::max({needed, 2 * _items.capacity(), DefaultCapacity}));
    }

    std::vector<T> _items;
    // Any new method that changes the number or order of elements must raise this, or running
    // walks will not notice.
    int _version = 0;
};
