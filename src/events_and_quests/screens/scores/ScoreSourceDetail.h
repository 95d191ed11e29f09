#pragma once

#include <string>

#include "engine/template/Field.h"

class ActivitySourceInfo;
class UITextHandler;
namespace Engine {
class RectTransform;
}

/// Tells how the points of one group are earned. It stands beside the group's button.
class ScoreSourceDetail : public Engine::Component {
public:
    /// Shows it.
    void Set(ActivitySourceInfo& sources);
    /// Written once for each group.
    static std::string GetDetailText(ActivitySourceInfo& sources);

private:
    void SetPosition(Engine::RectTransform& rect);
    /// Whether it would stick out of the area when it stands in the middle.
    static bool IsOutOfRange(const Engine::RectTransform& rect, const Engine::RectTransform& root);

    Engine::Field<UITextHandler> DetailText{this, "DetailText"};
    Engine::Field<Engine::RectTransform> RootRect{this, "RootRect"};  ///< the area in which it has to stay
};
