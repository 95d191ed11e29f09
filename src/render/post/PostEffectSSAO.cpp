/*
 * Draws an occlusion picture, blurs it in two passes and combines it with the input. Two small
 * targets are borrowed for the frame and take turns as source and destination, while _MainTex is
 * moved along before each draw that reads it.
 */
#include "render/post/PostEffectSSAO.h"

#include "engine/script/Hotfix.h"
#include "render/post/PostDrawing.h"

ENGINE_COMPONENT(PostEffectSSAO);

void PostEffectSSAO::ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) {
    HOTFIX(ProcessOnPostRender, input, output);
    enum Pass { Occlusion, Across, Upwards, Combine };
    constexpr int size = 512, depthBits = 16;
    const PostDrawing::KeptTargets kept;
    Engine::Material& material = *_ssaoMaterial.Get();
    BindDepthNormals(material);

    RenderTexturePtr occlusion = PostDrawing::Borrow(size, size, depthBits);
    RenderTexturePtr halfBlurred = PostDrawing::Borrow(size, size, depthBits);
    PostDrawing::DrawQuad(occlusion, _ssaoMaterial, Occlusion);
    material.Set("_MainTex", occlusion);
    PostDrawing::DrawQuad(halfBlurred, _ssaoMaterial, Across);
    material.Set("_MainTex", halfBlurred);
    // The second blur writes back over the raw occlusion, which nobody needs any more, so no third
    // target is required.
    PostDrawing::DrawQuad(occlusion, _ssaoMaterial, Upwards);
    material.Set("_OcclusionTexture", occlusion);
    // _MainTex still names the half blurred target here, and the combining pass needs the picture.
    material.Set("_MainTex", input);
    PostDrawing::DrawQuad(output, _ssaoMaterial, Combine);
    PostDrawing::GiveBack(occlusion);
    PostDrawing::GiveBack(halfBlurred);
}
