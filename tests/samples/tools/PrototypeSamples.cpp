/*
 * Opens editor templates just as they are, one for each sample, with neither login nor input, so
 * every window shows its controls in their starting state.
 */
#include "samples/Sample.h"

namespace Samples {

WINDOW_SAMPLE(CrowdTest, controls) {
    stage.OpenTemplate("Editors/CrowdTest");
}

WINDOW_SAMPLE(NavigationTest, controls) {
    stage.OpenTemplate("Editors/NavigationTest");
}

WINDOW_SAMPLE(PropertyManagerTest, controls) {
    stage.OpenTemplate("Editors/PropertyManagerTest");
}

WINDOW_SAMPLE(ServicesTest, controls) {
    stage.OpenTemplate("Editors/ServicesTest");
}

WINDOW_SAMPLE(ShipMovementTest, controls) {
    stage.OpenTemplate("Editors/ShipMovementTest");
}

}  // namespace Samples
