#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

/// A filled polygon with a corner for each of several values, as in a radar chart. At 1 a corner lies on the ellipse
/// that the rectangle encloses, at 0 in its middle; the first one points upwards, the others follow counter-clockwise.
class UIPolygon : public Engine::Graphic {
public:
    enum class AnimationStatus { NOT_START = 0, ANIMATING = 1, FINISH = 2 };

    Engine::Field<int> MaxPropCount{this, "MaxPropCount", 5};  ///< how many values there are

    /// All values are 0 then.
    void SetPropCount(int count);
    /// There may be more or fewer values than before.
    void SetPropList(const std::vector<float>& values);
    /// Lets the polygon grow from its middle.
    void PlayAnimation(float DurationTime);
    AnimationStatus Status() const { return _status; }

    void OnCreated() override;
    void OnFrame() override;

protected:
    void OnPopulateMesh(Engine::UiMesh& mesh) override;

private:
    using Points = std::vector<Engine::Vector2>;

    Points _propList;     ///< the corners as the values have them
    Points _currentList;  ///< the corners as they are drawn
    AnimationStatus _status = AnimationStatus::NOT_START;
    float _animationTime = 0.8f;
    double _startTime = 0;
};
