/*
 * Blurs a square copy of the picture in two passes and lets a third combine it with the sharp
 * input, using depths and normals. Both targets are borrowed and given back within the frame, so
 * the pass keeps no textures of its own.
 */
#include "render/post/PostEffectDOF.h"

#include "engine/script/Hotfix.h"
#include "render/post/PostDrawing.h"

ENGINE_COMPONENT(PostEffectDOF);

void PostEffectDOF::ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) {
    HOTFIX(ProcessOnPostRender, input, output);
    if (!PostDrawing::HasDepthNormals()) return PostDrawing::Blit(input, output);
    enum Pass { Across, Upwards, Combine };
    constexpr int size = 1024;
    const PostDrawing::KeptTargets kept;
    Engine::Material& material = *_DOFMaterial.Get();
    BindDepthNormals(material);

    RenderTexturePtr halfBlurred = PostDrawing::Borrow(size, size), blurred = PostDrawing::Borrow(size, size);
    material.Set("_ColorBuffer", input);
    PostDrawing::DrawQuad(halfBlurred, _DOFMaterial, Across);
    material.Set("_ColorBuffer", halfBlurred);
    PostDrawing::DrawQuad(blurred, _DOFMaterial, Upwards);
    material.Set("_BlurBuffer", blurred);
    // The upward blur left _ColorBuffer on the half blurred target; the combining pass needs the
    // sharp picture there again.
    material.Set("_ColorBuffer", input);
    PostDrawing::DrawQuad(output, _DOFMaterial, Combine);
    PostDrawing::GiveBack(halfBlurred);
    PostDrawing::GiveBack(blurred);
}
