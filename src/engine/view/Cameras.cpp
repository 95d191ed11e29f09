/*
 * Runs the cameras of a frame and the course of each single drawing. RunFrame updates visibility,
 * sorts a copy of the enabled cameras and calls Render, which raises the moments in order around
 * the culling. The picture itself is drawn by a listener of the drawing moment that the
 * constructor adds.
 */
#include "engine/view/Cameras.h"

#include "engine/loop/Runtime.h"
#include "engine/render/Graphics.h"
#include "engine/view/CameraDrawing.h"
#include "engine/view/Visibility.h"

namespace Engine {

Cameras::Cameras(Runtime& runtime) : _runtime(runtime) {
    runtime.AddStep(Stage::Visibility, [this] { RunFrame(); });
    moments.drawing.Add(CallbackList<Camera&>::Function::Unowned(
        [&runtime](Camera& camera) { runtime.Service<CameraDrawing>().Draw(camera); }));
}

Camera* Cameras::Main() const {
    Camera* main = nullptr;
    for (Camera* camera : Enabled())
        if (camera->GetObject().tag == Camera::MainTag && (!main || camera->GetId() < main->GetId())) main = camera;
    return main;
}

void Cameras::RunFrame() {
    // Stands before the check for resting, so visibility stays up to date even when frames draw
    // nothing.
    _runtime.Service<Visibility>().Update(Enabled());
    if (isResting) return;
    // Callbacks may enable or disable cameras, which reorders the live list, so the loop walks a
    // copy. A camera enabled meanwhile waits for the next frame; one disabled meanwhile is skipped
    // below.
    _drawing.assign(Enabled().begin(), Enabled().end());
    std::ranges::sort(_drawing, [](const Camera* a, const Camera* b) {
        return a->depth != b->depth ? a->depth < b->depth : a->GetId() < b->GetId();
    });
    // What ends in a callback keeps its memory until the frame is over.
    for (Camera* camera : _drawing)
        if (camera->IsActiveAndEnabled()) Render(*camera);
}

void Cameras::Render(Camera& camera) {
    // A callback may ask for the same camera again. Returning here prevents endless recursion and
    // keeps _seen unchanged while it is being walked.
    if (camera._rendering) return;
    camera._rendering = true;
    Graphics& graphics = _runtime.Service<Graphics>();
    const RenderTargets targets = graphics.Targets();
    Raise(&CameraMoments::beforeCulling, camera);
    _runtime.Service<Visibility>().FindSeen(camera, camera._seen);
    for (const Renderer* renderer : camera._seen)
        if (!renderer->beforeDrawing.Empty())
            _runtime.Guard("a renderer about to be drawn", [&] { renderer->beforeDrawing.Raise(camera); });
    Raise(&CameraMoments::beforeDrawing, camera);
    Raise(&CameraMoments::drawing, camera);
    Raise(&CameraMoments::afterDrawing, camera);
    // Gives back the targets found at the start, so a camera rendered within another's callback
    // does not redirect the outer drawing.
    if (graphics.Targets() != targets) graphics.Run(targets);
    camera._seen.clear();
    camera._rendering = false;
}

void Cameras::Raise(CallbackList<Camera&> CameraMoments::*moment, Camera& camera) {
    // Each list has its own Guard call, the shared one first.
    for (const CameraMoments* listeners : {&moments, &camera.moments})
        _runtime.Guard("a camera's drawing", [&] { (listeners->*moment).Raise(camera); });
}

}  // namespace Engine
