#include "ui/buttons/IndexRecordButton.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(IndexRecordButton);

void IndexRecordButton::OnClick() {
    HOTFIX(OnClick);
    onClick(index);
}
