/*
 * Registers the page of a player's captains with the engine.
 */
#include "tools/simulator/pages/SimulateEditorCaptainPage.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorCaptainPage);

}  // namespace SimulateEditor
