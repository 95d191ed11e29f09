#include "ui/buttons/SwitchImageButton.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SwitchImageButton);

void SwitchImageButton::OnCreated() {
    HOTFIX(OnCreated);
    if (_selectIndex < 0) SelectImage(0);
}

void SwitchImageButton::SelectImage(int index) {
    HOTFIX(SelectImage, index);
    if (index < 0 || std::size_t(index) >= Images.Size()) return;
    _selectIndex = index;
    for (int i = 0; i < int(Images.Size()); ++i)
        if (Engine::Image* const image = Images[std::size_t(i)]) image->GetObject().SetActive(i == index);
    if (!MainButton) return;
    MainButton->targetGraphic = Images[std::size_t(index)].Get();
    MainButton->Refresh();
}
