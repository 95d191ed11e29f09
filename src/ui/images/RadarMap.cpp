/*
 * Draws a chart as a fan of triangles around its centre. BuildAxes works out the axis ends from
 * the angles and the rectangle, CornersOf turns values into corners along them, and Draw scales
 * those corners into `_currentList`, from which OnPopulateMesh builds the mesh. An animation only
 * changes the part given to Draw, frame by frame. The three corner lists must keep one length,
 * since they are indexed together.
 */
#include "ui/images/RadarMap.h"

#include <cmath>
#include <stdexcept>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

using Engine::Vector2;

ENGINE_COMPONENT(RadarMap);

RadarMap::RadarMap() {
    // Five axes at 0, 72, 144, 216 and 288 degrees, unless the data brings others.
    for (int i = 0; i < 5; ++i) PropAngles.Add() = float(i * 72);
}

void RadarMap::OnCreated() {
    HOTFIX(OnCreated);
    Graphic::OnCreated();
    BuildAxes();
}

void RadarMap::OnEnabled() {
    HOTFIX(OnEnabled);
    Graphic::OnEnabled();
    _resizeListener = GetRect().onResized.Add(this, [this] {
        // The flag is read at each resize, so it may change while the listener is attached.
        if (_autoResize) BuildAxes();
    });
}

void RadarMap::OnDisabled() {
    HOTFIX(OnDisabled);
    GetRect().onResized.Remove(_resizeListener);
    Graphic::OnDisabled();
}

void RadarMap::SetPropCount(int count) {
    HOTFIX(SetPropCount, count);
    // Also sets all corners to zero, so the old shape is gone until new values come.
    for (auto* const list : {&_maxPropVector, &_propList, &_currentList}) list->assign(std::size_t(count), {});
}

void RadarMap::BuildAxes() {
    HOTFIX(BuildAxes);
    SetPropCount(int(PropAngles.Size()));
    const Vector2 size = GetRect().SizeDelta();
    for (std::size_t i = 0; i < PropAngles.Size(); ++i) {
        // At 0 degrees this gives an end at (0, -size.y). CornersOf multiplies by the lower left
        // corner, which is negative when the pivot is in the middle, and so turns it upwards; 90
        // degrees then points left.
        const float angle = PropAngles[i] * Engine::RadiansPerDegree - Engine::Pi / 2;
        _maxPropVector[i] = {size.x * std::cos(angle), size.y * std::sin(angle)};
    }
    // Otherwise OnFrame would go on drawing the new shape at a part of its size.
    _isAnimating = false;
    SetPropList(std::vector<float>(PropAngles.Size(), 1));
}

std::vector<Vector2> RadarMap::CornersOf(std::span<const float> list) const {
    HOTFIX(CornersOf, list);
    // Callers come here before they change anything, so a wrong count leaves the chart as it was.
    if (list.size() != _maxPropVector.size())
        throw std::invalid_argument("A chart with " + std::to_string(_maxPropVector.size()) + " axes cannot show " +
                                    std::to_string(list.size()) + " values");
    const Vector2 lowerLeft = GetRect().LocalRect().min;
    std::vector<Vector2> corners;
    for (std::size_t i = 0; i < list.size(); ++i)
        corners.push_back(lowerLeft * _maxPropVector[i] * (list[i] / MAX_PROP_VALUE));
    return corners;
}

void RadarMap::SetPropList(std::span<const float> list) {
    HOTFIX(SetPropList, list);
    _propList = CornersOf(list);
    Draw(1);
}

void RadarMap::PlayAnimation(std::span<const float> list, float DurationTime) {
    HOTFIX(PlayAnimation, list, DurationTime);
    _propList = CornersOf(list);
    _isAnimating = true;
    _animationTime = DurationTime;
    _startTime = GetRuntime().Time().now;
    Draw(0);
}

void RadarMap::OnFrame() {
    HOTFIX(OnFrame);
    if (!_isAnimating) return;
    const auto elapsed = float(GetRuntime().Time().now - _startTime);
    // Decided before drawing, so the last frame shows exactly the full size: 0.6 of 0.5 seconds
    // draws 1, not 1.2. A duration of zero thus never divides.
    _isAnimating = elapsed < _animationTime;
    Draw(_isAnimating ? elapsed / _animationTime : 1);
}

void RadarMap::Draw(float part) {
    HOTFIX(Draw, part);
    for (std::size_t i = 0; i < _propList.size(); ++i) _currentList[i] = _propList[i] * part;
    SetVerticesDirty();
}

void RadarMap::OnPopulateMesh(Engine::UiMesh& mesh) {
    HOTFIX(OnPopulateMesh, mesh);
    mesh.Add({}, GetColor());
    for (const Vector2 corner : _currentList) mesh.Add(corner, GetColor());
    const auto count = std::uint32_t(_currentList.size());
    // Vertex 0 is the centre and the corners follow from 1. The remainder closes the ring: with
    // five corners the last triangle is 0, 5, 1.
    for (std::uint32_t i = 1; i <= count; ++i) mesh.AddTriangle(0, i, i % count + 1);
}
