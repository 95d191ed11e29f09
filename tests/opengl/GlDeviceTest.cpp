/*
 * Tests the OpenGL device by what ends up on a screen of 4 x 2 pixels, spelled in letters from the
 * top row. Some tests put objects before a camera and step the world; others run drawing commands
 * themselves under a view of their own. With AddCamera and UsePixelView alike, x goes from 0 to 4
 * and y from 0 to 2, so a quad from 1 to 3 fills the two middle columns. Shaders that a test needs
 * for itself are written to the world's folder, which then replaces the real content.
 */
#include "opengl/GlDevice.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/view/Camera.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/SpriteRenderer.h"
#include "opengl/DrawnWorld.h"

namespace Engine {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr Color Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};

/// A screen of 4 x 2 pixels, on which a pixel is a unit of the world.
class GlDeviceTest : public testing::Test {
protected:
    // Tests that expect complaints empty the list themselves; whatever is left here is a failure.
    ~GlDeviceTest() override { EXPECT_THAT(world.complaints, IsEmpty()); }

    Camera& AddCamera() {
        Camera& camera = SceneObject::Create("camera").Add<Camera>();
        camera.flat = true;
        // Half the height: the camera sees 2 units from top to bottom and 4 across, centred on (2,
        // 1). It looks towards growing z, so the thing with the smaller z is nearer.
        camera.flatSize = 1.0f;
        camera.GetTransform().SetPosition({2, 1, -10});
        return camera;
    }

    void UsePixelView() {
        // Takes x to x / 2 - 1 and y to y - 1, so that the corner (4, 2) becomes (1, 1). A quad at
        // z = 0 gets a depth of 0.5, halfway between near and far.
        graphics.Run(UseView{{}, Matrix::FromAxes({0.5f, 0, 0}, {0, 1, 0}, {0, 0, 1}, {-1, -1, 0}), {{}, {4, 2}}});
    }

    static std::shared_ptr<Mesh> Quad(float left, float right) {
        const auto mesh = std::make_shared<Mesh>();
        // Clockwise from the lower left, which is the front. With left greater than right the
        // order turns round and the quad shows its back.
        mesh->vertices = {{left, 0}, {left, 2}, {right, 2}, {right, 0}};
        mesh->coordinates = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
        mesh->triangles = {{0, 1, 2, 2, 3, 0}};
        mesh->FitBounds();
        return mesh;
    }

    static std::shared_ptr<Material> Paint(const Color& color, std::string_view shader = "Unlit") {
        const auto material = std::make_shared<Material>(shader);
        material->Set("_Color", color);
        return material;
    }

    /// Red and green above blue and white.
    static std::shared_ptr<Texture> Flag() {
        const auto texture = std::make_shared<Texture>(2, 2);
        // The bottom row comes first in a texture.
        texture->pixels = {ToPixel(Blue), ToPixel(Color::White()), ToPixel(Red), ToPixel(Green)};
        texture->filter = Texture::Filter::Point;
        return texture;
    }

    static MeshRenderer& Put(std::shared_ptr<Mesh> mesh, std::shared_ptr<Material> material, float z = 0) {
        auto& renderer = SceneObject::Create("thing").Add<MeshRenderer>();
        renderer.mesh = std::move(mesh);
        renderer.SetMaterial(std::move(material));
        renderer.GetTransform().SetPosition({0, 0, z});
        return renderer;
    }

    /// Writes a shader file, beside which the real ones are no longer found. Its vertices pass on `place`.
    std::shared_ptr<Material> Write(const std::string& name, const std::string& head, const std::string& fragment) {
        world.Service<Folders>().content = world.folder.path;
        world.folder.Write("Shaders/Place.glsl", R"(varying vec2 place;
            #ifdef VERTEX
            void main() { place = coordinate; gl_Position = _ObjectToClip * vec4(position, 1); }
            #endif)");
        world.folder.Write("Shaders/" + name + ".glsl",
                           head + "\n#include \"Place.glsl\"\n#ifdef FRAGMENT\n" + fragment + "\n#endif");
        return std::make_shared<Material>(name);
    }

    std::vector<std::string> Frame() {
        world.Step();
        return world.SpellScreen();
    }

    std::vector<std::string> Spell(const Texture& texture) {
        // Read fills the picture it is given, so the size has to match for the whole texture to be
        // seen.
        Texture picture(texture.width, texture.height);
        graphics.Device().Read(&texture, 0, 0, picture);
        return world.Spell(picture);
    }

    DrawnWorld world{4, 2};
    Graphics& graphics = world.graphics;
};

TEST_F(GlDeviceTest, NearThingsHideFarOnesAndGlassLetsThemThrough) {
    AddCamera();
    // Red at z = 1 hides green in column 1 and blue in columns 0 and 1. The half black glass in
    // front darkens what is behind it: green in column 2, and in column 3 the blue, which must
    // therefore be drawn before the glass.
    Put(Quad(0, 2), Paint(Red), 1);
    Put(Quad(1, 3), Paint(Green), 2);
    Put(Quad(2, 4), Paint({0, 0, 0, 0.5f}, "Sprite"), 0);
    Put(Quad(0, 4), Paint(Blue, "Sprite"), 3);
    EXPECT_THAT(Frame(), ElementsAre("RRgb", "RRgb"));
}

TEST_F(GlDeviceTest, OnlyFrontsAreSeenAlsoOfMirroredThings) {
    AddCamera();
    Put(Quad(0, 1), Paint(Red));
    // From right to left, so this one turns its back to the camera and appears only when faces are
    // inverted.
    Put(Quad(2, 1), Paint(Green));
    // The negative scale brings it to x from 2 to 3 and reverses its corners as well. It must
    // still count as a front.
    Put(Quad(-3, -2), Paint(Blue)).GetTransform().SetLocalScale({-1, 1, 1});
    EXPECT_THAT(Frame()[0], "R.B.");
    graphics.settings.facesAreInverted = true;
    EXPECT_THAT(Frame()[0], ".G..");
}

TEST_F(GlDeviceTest, ChangesAreUploadedWithTheirRevisionAndCopiesEndWithTheirOriginals) {
    AddCamera();
    const auto& device = dynamic_cast<const GlDevice&>(graphics.Device());
    // One frame first, so that whatever the device needs for itself is not counted as a copy made
    // by the test.
    world.Step();
    const std::size_t copies = device.CopyCount();
    {
        const auto mesh = Quad(0, 2);
        const auto flag = Flag();
        auto& renderer = Put(mesh, Paint(Color::White()));
        renderer.values.Set("_MainTex", flag);
        EXPECT_THAT(Frame(), ElementsAre("RG..", "BW.."));
        // Lower left pixel from blue to red, and the quad twice as wide. Neither shows until the
        // revisions advance, because the device goes on using its copies.
        flag->pixels[0] = ToPixel(Red);
        mesh->vertices[2].x = mesh->vertices[3].x = 4;
        EXPECT_THAT(Frame(), ElementsAre("RG..", "BW.."));
        flag->revision.Advance();
        mesh->revision.Advance();
        EXPECT_THAT(Frame(), ElementsAre("RRGG", "RRWW"));
        // Half the width starting from the middle: only the right column of the flag is left,
        // green above white.
        renderer.values.SetArea("_MainTex", {0.5f, 1}, {0.5f, 0});
        EXPECT_THAT(Frame(), ElementsAre("GGGG", "WWWW"));
        // The renderer holds on to the mesh and the texture too. It must go before the block ends,
        // or they would outlive it and their copies would still be counted.
        renderer.GetObject().DestroyNow();
    }
    world.Skip(0.1);
    EXPECT_EQ(device.CopyCount(), copies);
}

/// Stripes along a floor that reaches far back: plainly filtered they blur into grey, since each pixel covers much of
/// their length.
TEST_F(GlDeviceTest, ATextureStaysSharpAtASlant) {
    const auto stripes = std::make_shared<Texture>(64, 64);
    // Four texels white, four black. A row of 64 holds a whole number of such pairs, so the rows
    // are alike and the stripes run upwards.
    for (int i = 0; i < 64 * 64; ++i) stripes->pixels.push_back(ToPixel(i / 4 % 2 ? Color::White() : Color::Black()));
    stripes->filter = Texture::Filter::Trilinear;
    world.Service<Device>().screen.Resize(64, 64);
    const auto contrast = [&](int anisoLevel) {
        stripes->anisoLevel = anisoLevel;
        const auto material = Paint(Color::White());
        material->Set("_MainTex", stripes);
        // The step comes before the commands, since a new frame starts with a black screen.
        world.Step();
        // As wide as the screen, and 16 times as long as it is high there.
        graphics.Run(UseView{{}, Matrix::FromAxes({1, 0, 0}, {0, 0.0625f, 0}, {0, 0, 1}, {-1, 0, 0}), {{}, {64, 64}}});
        // The quad is 64 pixels wide but 2 * 0.0625 * 32 = 4 pixels high. With 64 x 64 texels, a
        // pixel covers one texel across and 16 along the stripes.
        graphics.Run(DrawMesh{Quad(0, 2), material});
        const auto picture = graphics.ReadScreen();
        // The quad fills rows 32 to 35, so row 34 lies inside it. The difference between its
        // brightest and darkest pixel tells how much of the stripes is left.
        const auto [darkest, brightest] =
            std::ranges::minmax(std::span(picture.pixels).subspan(34 * 64, 64), {}, &Pixel::r);
        return brightest.r - darkest.r;
    };
    EXPECT_GT(contrast(8), contrast(1) + 50);
}

TEST_F(GlDeviceTest, SpritesAndLinesAreDrawn) {
    AddCamera();
    auto& sprite = SceneObject::Create("sprite").Add<SpriteRenderer>();
    sprite.sprite = std::make_shared<Sprite>();
    sprite.sprite.Get()->texture = Flag();
    sprite.sprite.Get()->rect = {{}, {2, 2}};
    // Two texels at one per unit make a sprite of 2 x 2 units. Placed by its middle at (1, 1), it
    // fills the left half, with its columns swapped by the flip.
    sprite.sprite.Get()->pixelsPerUnit = 1;
    sprite.flipX = true;
    sprite.SetMaterial(Paint(Color::White()));
    sprite.GetTransform().SetPosition({1, 1, 0});
    auto& line = SceneObject::Create("line").Add<LineRenderer>();
    // y = 1.5 is the middle of the upper row, so the line fills that row only.
    line.points = std::vector<Vector3>{{2, 1.5f}, {3, 1.5f}, {4, 1.5f}};
    line.colors = LineGradient<Color>{{0, Blue}};
    line.SetMaterial(Paint(Color::White()));
    EXPECT_THAT(Frame(), ElementsAre("GRBB", "WB.."));
}

TEST_F(GlDeviceTest, ALineChangesItsColourAndFadesWhereItsGradientsSay) {
    AddCamera();
    auto& line = SceneObject::Create("line").Add<LineRenderer>();
    line.points = std::vector<Vector3>{{0, 1.5f}, {4, 1.5f}};
    // The four pixel centres lie at 0.125, 0.375, 0.625 and 0.875 of the line. Red holds for the
    // first two and green for the others; the alphas there are 1, 0.5, 0.5 and 0. The close pairs
    // of keys make the changes abrupt.
    line.colors = LineGradient<Color>{{0.5f, Red}, {0.501f, Green}};
    line.alphas = LineGradient<float>{{0.25f, 1}, {0.251f, 0.5f}, {0.75f, 0.5f}, {0.751f, 0}};
    line.SetMaterial(Paint(Color::White(), "Sprite"));
    EXPECT_THAT(Frame(), ElementsAre("Rrg.", "...."));
}

TEST_F(GlDeviceTest, ACameraClearsOnlyItsViewportAndEachFrameBeginsBlack) {
    Camera& camera = AddCamera();
    camera.backgroundColor = Blue;
    // The viewport is given in parts of the screen and starts at the bottom left, so this is the
    // upper right quarter: columns 2 and 3 of the top row.
    camera.viewport = Rect{{0.5f, 0.5f}, {0.5f, 0.5f}};
    EXPECT_THAT(Frame(), ElementsAre("..BB", "...."));
    graphics.settings.sky = Paint(Green);
    EXPECT_THAT(Frame(), ElementsAre("..GG", "...."));
    // With no camera to clear anything, the green of the last frame would remain if the screen did
    // not begin black.
    camera.SetEnabled(false);
    EXPECT_THAT(Frame(), ElementsAre("....", "...."));
}

TEST_F(GlDeviceTest, TheScreenFollowsItsSizeAlsoThroughNothing) {
    AddCamera().backgroundColor = Blue;
    Put(Quad(0, 2), Paint(Red));
    Screen& screen = world.Service<Device>().screen;
    // A screen without pixels has no rows to spell, and a frame must get through it without a
    // complaint.
    screen.Resize(0, 0);
    EXPECT_THAT(Frame(), IsEmpty());
    // The camera keeps its height of 2 units and now sees 6 across, from -1 to 5. The red from 0
    // to 2 thus moves to columns 1 and 2.
    screen.Resize(6, 2);
    EXPECT_THAT(Frame(), ElementsAre("BRRBBB", "BRRBBB"));
}

TEST_F(GlDeviceTest, ClipsLimitDrawingsByScissorAndStencil) {
    using Stencil = UseClip::Stencil;
    const auto draw = [&](const UseClip& clip, float left, float right, const Color& color) {
        graphics.Run(clip);
        graphics.Run(DrawMesh{Quad(left, right), Paint(color, "Sprite")});
    };
    UsePixelView();
    // Raise changes the stencil and paints nothing: columns 1 to 3 go from 0 to 1. The next one
    // raises only where it finds a 1, so column 1 alone gets to 2 and column 0 stays at 0.
    draw({{}, Stencil::Raise, 0}, 1, 4, Blue);
    draw({{}, Stencil::Raise, 1}, 0, 2, Blue);
    draw({{}, Stencil::Inside, 2}, 0, 4, Red);
    EXPECT_THAT(world.SpellScreen(), ElementsAre(".R..", ".R.."));
    // Takes column 1 back from 2 to 1, so that it counts as inside again for level 1.
    draw({{}, Stencil::Lower, 2}, 0, 2, Blue);
    // The edges are rounded to whole pixels: 3.2 becomes 3, which shuts out column 3, and 0.6
    // becomes 1, which shuts out the lower row. There the earlier red remains.
    draw({Rect{{0, 0.6f}, {3.2f, 2}}, Stencil::Inside, 1}, 0, 4, Green);
    EXPECT_THAT(world.SpellScreen(), ElementsAre(".GG.", ".R.."));
}

TEST_F(GlDeviceTest, PassesKeywordsAndValuesChooseWhatAShaderDraws) {
    const auto material = Write("Two", R"(#pragma default _Red 1
        #pragma keywords BLUE
        #pragma pass First
        #pragma pass Second blend=add)",
                                R"(uniform float _Red, _Green; out vec4 result;
        void main() {
        #if defined(PASS_First)
            result = vec4(_Red, _Green, 0, 1);
        #elif defined(BLUE)
            result = vec4(0, 0, 1, 1);
        #else
            result = vec4(0);
        #endif
        })");
    const auto draw = [&](int pass, const ShaderValues& own = {}) {
        world.Step();
        UsePixelView();
        graphics.Run(DrawMesh{Quad(0, 4), material, {}, 0, pass, own});
        return world.SpellScreen()[0][0];
    };
    // The second pass adds its colour to the first. Without the keyword it adds nothing to the
    // red; with it, blue makes magenta. Drawn alone on black, it is just blue.
    EXPECT_EQ(draw(AllPasses), 'R');
    material->SetKeyword("BLUE", true);
    EXPECT_EQ(draw(AllPasses), 'M');
    EXPECT_EQ(draw(1), 'B');
    // The shared values supply _Green, for which the shader has no default. They do not override
    // _Red, whose default of 1 stands, so the result is yellow.
    graphics.values.Set("_Green", 1.0f);
    graphics.values.Set("_Red", 0.0f);
    EXPECT_EQ(draw(0), 'Y');
    ShaderValues own;
    // A value given with the drawing itself comes before the default, which leaves only the green.
    own.Set("_Red", 0.0f);
    EXPECT_EQ(draw(0, own), 'G');
}

TEST_F(GlDeviceTest, AShaderReadsAllThreeTextureCoordinatesOfAMesh) {
    world.Service<Folders>().content = world.folder.path;
    world.folder.Write("Shaders/Three.glsl", R"(varying vec3 shown;
        #ifdef VERTEX
        void main() {
            shown = vec3(coordinate.y, secondCoordinate.y, thirdCoordinate.y);
            gl_Position = _ObjectToClip * vec4(position, 1);
        }
        #else
        out vec4 result;
        void main() { result = vec4(shown, 1); }
        #endif)");
    const auto mesh = Quad(0, 4);
    mesh->coordinates.assign(4, {0, 1});
    const auto draw = [&] {
        // The lists change between the drawings, and without a new revision the device would keep
        // using its old copy.
        mesh->revision.Advance();
        world.Step();
        UsePixelView();
        graphics.Run(DrawMesh{mesh, std::make_shared<Material>("Three")});
        return world.SpellScreen()[0][0];
    };
    EXPECT_EQ(draw(), 'R');
    mesh->secondCoordinates.assign(4, {0, 1});
    EXPECT_EQ(draw(), 'Y');
    // A list that is missing reads as zero. The green from before must vanish, leaving red and
    // blue.
    mesh->secondCoordinates.clear();
    mesh->thirdCoordinates.assign(4, {0, 1});
    EXPECT_EQ(draw(), 'M');
}

TEST_F(GlDeviceTest, AReplacementDrawsThePassOfEachRenderersTag) {
    Camera& camera = AddCamera();
    Put(Quad(0, 1), Paint(Red));
    Put(Quad(1, 2), Paint(Red, "Sprite"));
    // Has no RenderType, so no pass of the replacement fits and column 2 stays black. The other
    // two get green and blue from the replacement in place of their own red.
    Put(Quad(2, 3), Write("Untagged", "", "out vec4 result; void main() { result = vec4(1); }"));
    camera.replacementShader =
        Write("Kinds", "#pragma pass Solid RenderType=Opaque\n#pragma pass Glass RenderType=Transparent",
              R"(out vec4 result;
        #ifdef PASS_Solid
        void main() { result = vec4(0, 1, 0, 1); }
        #else
        void main() { result = vec4(0, 0, 1, 1); }
        #endif)")
            ->GetShader();
    camera.replacementTag = "RenderType";
    EXPECT_EQ(Frame()[0], "GB..");
}

TEST_F(GlDeviceTest, SeveralTargetsShareADepthThatCanBeSampled) {
    const auto bright = graphics.Borrow(4, 2, 0, RenderTexture::Format::HalfFloat), plain = graphics.Borrow(4, 2);
    const auto depth = graphics.Borrow(4, 2, 24, RenderTexture::Format::Depth);
    // Writes 4 into the first target, more than an ordinary one can hold. Times 0.125 it gives
    // 0.5, a dark red; cut off at 1 it would be almost black.
    const auto both = Write("Both", "", R"(layout(location = 0) out vec4 first; layout(location = 1) out vec4 second;
        void main() { first = vec4(4, 0, 0, 1); second = vec4(0, 1, 0, 1); })");
    const auto dim = Write("Dim", "", R"(uniform sampler2D _MainTex; uniform float _By; out vec4 result;
        void main() { result = vec4(texture(_MainTex, place).r * _By, 0, 0, 1); })");
    // One drawing fills both colour targets and the depth they share, which therefore have the
    // same size.
    graphics.Run(RenderTargets{{bright, plain}, depth});
    graphics.Run(ClearTargets{});
    UsePixelView();
    graphics.Run(DrawMesh{Quad(0, 2), both});
    EXPECT_EQ(Spell(*plain)[0], "GG..");
    dim->Set("_By", 0.125f);
    graphics.Run(FullScreenPass{bright, nullptr, dim});
    EXPECT_EQ(world.SpellScreen()[0], "rr..");
    dim->Set("_By", 1.0f);
    // Read as a picture, the depth is 0.5 where the quad was drawn and 1 where it was only
    // cleared.
    graphics.Run(FullScreenPass{depth, nullptr, dim});
    EXPECT_EQ(world.SpellScreen()[0], "rrRR");

    // Nothing is set up again after the passes to the screen. The drawing must still go to the
    // targets from above and under the same view.
    graphics.Run(DrawMesh{Quad(3, 4), both});
    EXPECT_EQ(Spell(*plain)[0], "GG.G") << "targets and view outlast a pass";
}

TEST_F(GlDeviceTest, AFullScreenPassCopiesScalesAndMayReadItsOwnTarget) {
    const auto target = graphics.Borrow(4, 2);
    // Without a material the pass just copies, and each texel of the flag becomes two pixels wide.
    graphics.Run(FullScreenPass{Flag(), target});
    EXPECT_THAT(Spell(*target), ElementsAre("RRGG", "BBWW"));
    const auto shift =
        Write("Shift", "", R"(uniform sampler2D _MainTex; uniform vec4 _MainTex_TexelSize; out vec4 result;
        void main() { result = texture(_MainTex, place - _MainTex_TexelSize.xy); })");
    // Each pixel takes the one to its lower left, wrapping around at the borders. The expected
    // rows consist of old pixels only: nothing written by this pass may be read by it.
    graphics.Run(FullScreenPass{target, target, shift});
    EXPECT_THAT(Spell(*target), ElementsAre("WBBW", "GRRG"));

    Texture part(3, 2);
    // Starts at column 2 and one row below the picture. Of the 3 x 2 pixels asked for, just two
    // lie inside; the others come back black.
    graphics.Device().Read(target.get(), 2, -1, part);
    EXPECT_THAT(world.Spell(part), ElementsAre("RG.", "..."));
}

TEST_F(GlDeviceTest, AShaderThatCannotBeDrawnIsMagentaAndLoggedOnce) {
    const std::string sound = "out vec4 result; void main() { result = vec4(1); }";
    const struct {
        std::shared_ptr<Material> material;
        int pass;
        testing::Matcher<std::string> complaint;
    } cases[] = {
        {Write("Typo", "", "void main() { rezult = 1; }"), AllPasses,
         AllOf(HasSubstr("rezult"), HasSubstr(":4("), HasSubstr("1 is Typo.glsl"))},
        {Write("Blend", "\n#pragma pass Main blend=alfa", sound), AllPasses,
         HasSubstr("Blend.glsl:2: \"alfa\" is none of: off alpha")},
        {Write("Lonely", "#include \"Gone.glsl\"", sound), AllPasses,
         AllOf(HasSubstr("Lonely.glsl:1"), HasSubstr("Gone"))},
        {Write("Short", "", sound), 1, HasSubstr("no pass 1")},
        {std::make_shared<Material>("Unknown"), AllPasses, HasSubstr("Shaders/Unknown.glsl")},
        {Write("../Outside", "", sound), AllPasses, HasSubstr("there is no file")},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.material->name);
        // Two frames, so that a complaint repeated with every drawing would be noticed. The
        // magenta has to appear in both.
        for (int frame = 0; frame < 2; ++frame) {
            world.Step();
            UsePixelView();
            graphics.Run(DrawMesh{Quad(0, 2), c.material, {}, 0, c.pass});
            EXPECT_EQ(world.SpellScreen()[0], "MM..");
        }
        // Expects exactly one complaint and empties the list for the next case.
        EXPECT_THAT(std::exchange(world.complaints, {}), ElementsAre(c.complaint));
    }
}

TEST_F(GlDeviceTest, AMeshWhoseListsDoNotFitIsLoggedOnceAndLeftOut) {
    AddCamera();
    const auto stray = Quad(0, 1), uneven = Quad(1, 2);
    // The quad has vertices 0 to 3, so index 4 points past the end. The other mesh has 3 colours
    // for 4 vertices.
    stray->triangles[0][5] = 4;
    uneven->colors.resize(3);
    for (const auto& mesh : {stray, uneven, Quad(2, 3)}) Put(mesh, Paint(Red));
    // An extra frame before the one that is spelled: there must still be one complaint for each of
    // the two meshes, and the third is drawn as usual.
    world.Step();
    EXPECT_EQ(Frame()[0], "..R.");
    EXPECT_THAT(std::exchange(world.complaints, {}), ElementsAre(HasSubstr("do not fit"), HasSubstr("do not fit")));
}

}  // namespace
}  // namespace Engine
