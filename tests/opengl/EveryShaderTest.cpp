/*
 * Compiles each shader of the content folder in its passes, with no keyword, with each one alone
 * and with all together, and expects no complaint in the log.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/render/ShaderSource.h"
#include "opengl/DrawnWorld.h"
#include "opengl/GlShaders.h"

namespace Engine {
namespace {

TEST(EveryShaderTest, CompilesInEveryPassWithEachKeywordAndWithAll) {
    DrawnWorld world(1, 1);
    GlShaders programs(world.GetLog());
    const std::filesystem::path folder = world.Service<Folders>().content / "Shaders";
    std::vector<std::shared_ptr<Shader>> shaders;
    std::vector<std::string> included;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (!file.is_regular_file()) continue;
        shaders.push_back(
            world.Service<Shaders>().Find(file.path().lexically_relative(folder).replace_extension().string()));
        // The first entry is the shader's own file and the others are what it includes. Those are
        // parts, not shaders by themselves, and are taken out below.
        const auto& files = shaders.back()->source->files;
        included.insert(included.end(), files.begin() + 1, files.end());
    }
    std::erase_if(shaders,
                  [&](const auto& shader) { return std::ranges::count(included, shader->name + ".glsl") > 0; });
    // With a wrong or empty folder the loops below would pass without compiling anything.
    EXPECT_GT(shaders.size(), 20u);

    for (const auto& shader : shaders) {
        // The first variant collects all keywords and the second stays without. Three keywords
        // thus make five variants.
        std::vector<Material> variants(2, Material(shader));
        for (const NameId keyword : shader->source->keywords) {
            variants.front().SetKeyword(keyword, true);
            variants.emplace_back(shader).SetKeyword(keyword, true);
        }
        for (const Material& variant : variants)
            for (int pass = 0; pass < GlShaders::PassCount(*shader); ++pass)
                programs.Find(shader, pass, {variant, world.graphics.values});
    }
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
}  // namespace Engine
