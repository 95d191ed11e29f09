/*
 * Turns a list of values into corner points around the local origin and draws them as a fan of
 * triangles. SetPropList works out the full corners in _propList and copies them to _currentList,
 * which is what OnPopulateMesh draws. While an animation runs, OnFrame rewrites _currentList as a
 * growing fraction of _propList.
 */
#include "ui/images/UIPolygon.h"

#include <numbers>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UIPolygon);

void UIPolygon::OnCreated() {
    HOTFIX(OnCreated);
    SetPropList(std::vector<float>(std::size_t(std::max(MaxPropCount.Get(), 0)), 1.0f));
}

void UIPolygon::SetPropCount(int count) {
    HOTFIX(SetPropCount, count);
    MaxPropCount = count;
    _propList.assign(std::size_t(count), {});
    _currentList = _propList;
    SetVerticesDirty();
}

void UIPolygon::SetPropList(const std::vector<float>& values) {
    HOTFIX(SetPropList, values);
    if (values.size() != _propList.size()) SetPropCount(int(values.size()));
    const Engine::Vector2 corner = GetRect().LocalRect().min;
    const float step = 2 * std::numbers::pi_v<float> / float(values.size());
    for (std::size_t i = 0; i < values.size(); ++i) {
        // For a rectangle centred on the origin, corner is negative, so the start angle of -90
        // degrees, with a sine of -1, gives a positive y.
        const float angle = float(i) * step - std::numbers::pi_v<float> / 2;
        _propList[i] = corner * Engine::Vector2(std::cos(angle), std::sin(angle)) * values[i];
    }
    _currentList = _propList;
    SetVerticesDirty();
}

void UIPolygon::PlayAnimation(float DurationTime) {
    HOTFIX(PlayAnimation, DurationTime);
    _status = AnimationStatus::ANIMATING;
    _animationTime = DurationTime;
    _startTime = GetRuntime().Time().now;
}

void UIPolygon::OnFrame() {
    HOTFIX(OnFrame);
    if (_status != AnimationStatus::ANIMATING) return;
    const float passed = float(GetRuntime().Time().now - _startTime);
    // The end is checked first, so a duration of 0 finishes at once and is never divided by.
    if (passed >= _animationTime) _status = AnimationStatus::FINISH;
    const float part = _status == AnimationStatus::FINISH ? 1 : passed / _animationTime;
    for (std::size_t i = 0; i < _propList.size(); ++i) _currentList[i] = _propList[i] * part;
    SetVerticesDirty();
}

void UIPolygon::OnPopulateMesh(Engine::UiMesh& mesh) {
    HOTFIX(OnPopulateMesh, mesh);
    if (_currentList.empty()) return;
    mesh.Add({}, GetColor());
    for (const Engine::Vector2 point : _currentList) mesh.Add(point, GetColor());
    const auto count = std::uint32_t(_currentList.size());
    // The modulo closes the ring: of 5 corners, the last triangle joins 5 and 5 % 5 + 1 = 1.
    for (std::uint32_t i = 1; i <= count; ++i) mesh.AddTriangle(0, i, i % count + 1);
}
