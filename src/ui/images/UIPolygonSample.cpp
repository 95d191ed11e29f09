/*
 * Pads or cuts ValueArray to the polygon's MaxPropCount and passes the result to SetPropList.
 */
#include "ui/images/UIPolygonSample.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UIPolygonSample);

void UIPolygonSample::OnStart() {
    HOTFIX(OnStart);
    UIPolygon& polygon = *Get<UIPolygon>();
    std::vector<float> values = ValueArray;
    values.resize(std::size_t(polygon.MaxPropCount));
    polygon.SetPropList(values);
}
