#pragma once

#include <span>
#include <vector>

#include "engine/ui/Graphic.h"

/// A filled radar chart: one axis for each value, from the centre outwards.
class RadarMap : public Engine::Graphic {
public:
    static constexpr float MAX_PROP_VALUE = 100;  ///< reaches the end of its axis

    RadarMap();

    Engine::FieldList<float> PropAngles{this, "PropAngles"};  ///< of the axes, in degrees; 0 points straight up

    void SetPropCount(int count);
    /// Both throw std::invalid_argument when there are more or fewer values than axes.
    void SetPropList(std::span<const float> list);
    /// Grows the chart from the centre.
    void PlayAnimation(std::span<const float> list, float DurationTime);

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

protected:
    void OnPopulateMesh(Engine::UiMesh& mesh) override;

private:
    /// The chart begins anew as a small one.
    void BuildAxes();
    std::vector<Engine::Vector2> CornersOf(std::span<const float> list) const;
    /// Draws the chart at a part of its size.
    void Draw(float part);

    Engine::Field<bool> _autoResize{this, "_autoResize"};  ///< follows the size of the rectangle
    std::vector<Engine::Vector2> _maxPropVector;           ///< the ends of the axes
    std::vector<Engine::Vector2> _propList, _currentList;  ///< the corners as they will be and as they are drawn
    bool _isAnimating = false;
    float _animationTime = 0;
    double _startTime = 0;
    std::uint64_t _resizeListener = 0;
};
