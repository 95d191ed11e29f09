/*
 * Saves the part of the screen under a frame as a PNG. The routine works out the frame's size in
 * pixels, waits until the screen is drawn, reads the pixels and replaces the file of the last
 * crop.
 */
#include "ui/images/ImageCropper.h"

#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/render/Graphics.h"
#include "engine/render/Picture.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(ImageCropper);

void ImageCropper::OnCrop() {
    HOTFIX(OnCrop);
    StartRoutine(Crop());
}

Engine::Routine ImageCropper::Crop() {
    HOTFIX_ROUTINE(Crop);
    Engine::RectTransform& frame = CropFrameImage->GetRect();
    Engine::Canvas* const canvas = Engine::Canvas::Of(frame);
    // The canvas scale turns units into pixels: a width of 200 at a scale of 1.5 reads 300 pixels.
    const Engine::Vector2 size = frame.Size() * (canvas ? canvas->Root().ScaleFactor() : 1);
    Engine::Texture picture(int(size.x), int(size.y));
    co_await Engine::EndOfFrame();
    const Engine::Vector3 middle = Utility::UI::UIManager::Instance()->GetPositionWorldToScreen(frame.Position());
    // From the middle to the corner: a middle at 500 and a width of 300 start at 350.
    Engine::Service<Engine::Graphics>().ReadPixels(int(middle.x - size.x * 0.5f), int(middle.y - size.y * 0.5f),
                                                   picture);
    const auto path = Engine::Service<Engine::Folders>().data.parent_path() / "testscreen.png";
    Engine::ReplaceFile(path, Engine::EncodePng(picture, Engine::PngColors::WithoutAlpha));
}
