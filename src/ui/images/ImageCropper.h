#pragma once

#include "engine/ui/Image.h"

/// Saves what the screen shows within a frame as a picture, "testscreen.png" beside the application's data folder.
class ImageCropper : public Engine::Component {
public:
    Engine::Field<Engine::Image> CropFrameImage{this, "CropFrameImage"};
    Engine::Field<Engine::Image> CropOutPutImage{this, "CropOutPutImage"};

    void OnCrop();

private:
    Engine::Routine Crop();
};
