/*
 * Puts an open or closed state on a toggle and an image, leaving out whichever is unset.
 */
#include "tools/console/commands/PmUiCtrlBtn.h"

#include "engine/object/ComponentClass.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"

ENGINE_COMPONENT(PmUiCtrlBtn);

void PmUiCtrlBtn::ChangeImage(bool isOpen) {
    if (toggle) toggle->SetOn(isOpen);
    if (btnImage) btnImage->SetSprite(isOpen ? openedSprite : closedSprite);
}
