#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

/// A button with several images, one of which is seen.
class SwitchImageButton : public Engine::Component {
public:
    /// A number without an image changes nothing.
    void SelectImage(int index);
    /// The image that is seen; -1 without images.
    int SelectIndex() const { return _selectIndex; }

    void OnCreated() override;

private:
    Engine::Field<Engine::Button> MainButton{this, "MainButton", Engine::Unset::StaysEmpty};
    Engine::FieldList<Engine::Image> Images{this, "Images"};

    int _selectIndex = -1;
};
