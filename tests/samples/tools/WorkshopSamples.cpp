/*
 * Shows the field panel for a slider on a bare object made just for it.
 */
#include "engine/ui/Slider.h"
#include "samples/Sample.h"
#include "tools/workshop/FieldPanel.h"

namespace Samples {

WINDOW_SAMPLE(FieldPanel, slider) {
    auto& panel = *stage.OpenTemplate("Editors/FieldPanel").Get<FieldPanel>();
    panel.Show(Engine::SceneObject::Create("Tester").Add<Engine::Slider>());
}

}  // namespace Samples
