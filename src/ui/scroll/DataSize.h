#pragma once

#include <utility>
#include <vector>

#include "engine/maths/Vector.h"

/// Where the items of a long list lie along its axis. Fast for thousands of items.
class DataSize {
public:
    /// Up to this many items are looked through from the first one.
    static constexpr int MIN_BINARY_LENGTH = 512;

    struct LineData {
        float start, size;
    };

    DataSize(bool isHorizontal, float spacing, float viewSize)
        : _isHorizontal(isHorizontal), _spacing(spacing), _viewSize(viewSize) {}

    int Count() const { return int(_listLineSize.size()); }
    /// The farthest offset at which the view is filled; not above 0 when everything fits in.
    float TotalSize() const { return _totalSize - _viewSize; }
    float ViewSize() const { return _viewSize; }
    void SetViewSize(float size) { _viewSize = size; }

    void AddSizeData(Engine::Vector2 size, int num = 1);
    void UpdateSizeData(int dataId, float s);
    void UpdateSizeData(int dataId, Engine::Vector2 size) { UpdateSizeData(dataId, GetDirectionValue(size)); }
    void RemoveAt(int idx);
    void Clear();

    /// The items that lie in the view or touch its edges. The next call overwrites the list.
    const std::vector<int>& GetOverlapsDataId(float from);
    /// An item from which a search for an offset may start.
    int FindBeginDataIdx(float value) const;
    /// The item at an offset, the gap after it included; -1 before the first one and for an empty list.
    int GetDataIndex(float offset) const;

    const LineData& GetLineData(int dataId) const { return _listLineSize.at(std::size_t(dataId)); }
    float GetDataFloatPosition(int dataId) const { return GetLineData(dataId).start; }
    float GetDataSize(int dataId) const { return GetLineData(dataId).size; }
    Engine::Vector2 GetDataPosition(int dataId) const { return GetDirectionVector(GetDataFloatPosition(dataId)); }

    Engine::Vector2 GetDirectionVector(float value) const {
        return _isHorizontal ? Engine::Vector2{value, 0} : Engine::Vector2{0, value};
    }
    float GetDirectionValue(Engine::Vector2 vector) const { return _isHorizontal ? vector.x : vector.y; }

    /// -1 for an item before the range, 1 for one behind it, else 0.
    static int Comparer(float from, float to, const LineData& lineData);

private:
    bool _isHorizontal;
    float _spacing, _viewSize;
    float _totalSize = 0;  ///< the end of the last item
    std::vector<LineData> _listLineSize;
    std::vector<int> _listOverlapsDataId;
};
