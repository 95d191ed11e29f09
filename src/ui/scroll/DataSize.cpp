/*
 * Stores the start and size of each item as a running sum, so positions are read directly and
 * offsets are found by search. A change of size shifts all later starts, and removal builds on
 * that. The searches rely on starts that do not decrease along the list.
 */
#include "ui/scroll/DataSize.h"

#include "engine/script/Hotfix.h"

void DataSize::AddSizeData(Engine::Vector2 size, int num) {
    HOTFIX(AddSizeData, size, num);
    _listLineSize.reserve(_listLineSize.size() + std::size_t(num));
    const float s = GetDirectionValue(size);
    for (int i = 0; i < num; ++i) {
        const float start =
            _listLineSize.empty() ? 0 : _listLineSize.back().start + _listLineSize.back().size + _spacing;
        _listLineSize.push_back({start, s});
        _totalSize = start + s;
    }
}

void DataSize::UpdateSizeData(int dataId, float s) {
    HOTFIX(UpdateSizeData, dataId, s);
    LineData& changed = _listLineSize.at(std::size_t(dataId));
    const float delta = s - std::exchange(changed.size, s);
    for (std::size_t i = std::size_t(dataId) + 1; i < _listLineSize.size(); ++i) _listLineSize[i].start += delta;
    _totalSize += delta;
}

void DataSize::RemoveAt(int idx) {
    HOTFIX(RemoveAt, idx);
    // A size of minus the spacing cancels the gap too. With spacing 10 and sizes 100 and 50 the
    // starts are 0 and 110; dropping the first shifts the second by -110 to 0 and the total from
    // 160 to 50.
    UpdateSizeData(idx, -_spacing);
    _listLineSize.erase(_listLineSize.begin() + idx);
    // Removing the only item would otherwise leave minus the spacing as the total.
    if (_listLineSize.empty()) _totalSize = 0;
}

void DataSize::Clear() {
    HOTFIX(Clear);
    _listLineSize.clear();
    _totalSize = 0;
}

const std::vector<int>& DataSize::GetOverlapsDataId(float from) {
    HOTFIX(GetOverlapsDataId, from);
    _listOverlapsDataId.clear();
    int i = FindBeginDataIdx(from);
    // What ends just where the search starts touches the edge as well.
    while (i > 0 && Comparer(from, from, GetLineData(i - 1)) == 0) --i;
    for (; i < Count(); ++i) {
        const int place = Comparer(from, from + _viewSize, GetLineData(i));
        if (place > 0) break;
        if (place == 0) _listOverlapsDataId.push_back(i);
    }
    return _listOverlapsDataId;
}

int DataSize::FindBeginDataIdx(float value) const {
    HOTFIX(FindBeginDataIdx, value);
    if (value == 0 || Count() <= MIN_BINARY_LENGTH) return 0;
    int probe = Count() / 2, step = probe, low = 0;
    // Narrows the range only to fewer than 512 items and leaves the rest to the caller's linear
    // scan. With 2000 items, item 1000 is tested once, and the answer is 1000 or 0.
    while (probe - low >= MIN_BINARY_LENGTH) {
        const float start = GetDataFloatPosition(probe);
        if (start == value) return probe;
        step /= 2;
        if (start < value) {
            low = probe;
            probe += step;
        } else {
            probe -= step;
        }
    }
    return low;
}

int DataSize::GetDataIndex(float offset) const {
    HOTFIX(GetDataIndex, offset);
    int i = FindBeginDataIdx(offset);
    while (i < Count() && GetDataFloatPosition(i) <= offset) ++i;
    return i - 1;
}

int DataSize::Comparer(float from, float to, const LineData& lineData) {
    HOTFIX_STATIC(DataSize, Comparer, from, to, lineData);
    if (lineData.start + lineData.size < from) return -1;
    return lineData.start > to ? 1 : 0;
}
